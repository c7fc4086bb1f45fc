#include "userdata/cloud/CloudCopy.h"

#include "engine/core/Log.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "userdata/analytics/SGameLevelStats.h"
#include "userdata/cloud/CloudSlot.h"
#include "userdata/cloud/PaidOrder.h"
#include "userdata/cloud/YmZip.h"
#include "userdata/map/GUserMapData.h"
#include "userdata/map/MapDataManager.h"
#include "userdata/player/GUserData.h"

namespace {

using enum Belonging::Worth;

// All of it stays once it is there, if only as a 0. Lives, clocks and what an event remembers aren't worth a question.
const std::pair<std::string, Belonging::Worth> Valuables[] = {
    {std::string(PaidOrder::Delivered), Paid},
    {"GiftCodeRedeemed", Paid}, // no code gives its gift again
    {"star_", Earned},
    {"up_", Earned},
    {"AvatarUnlockedPrefix", Earned},
    {std::to_string(int(SGameLevelStats::Stat::总胜利次数)), Earned}, // also those of events
    {fmt::format("k.{}", int(GUserData::Key::S_金币)), Spendable},
    {fmt::format("k.{}", int(GUserData::Key::S_钻石)), Spendable},
    {fmt::format("k.{}", int(GUserData::Key::S_道具数量)), Spendable},
    {"12000", Mark}, // a product that was bought, such as the pass
    {"PurchaseRecordPrefix", Mark},
    {"KEY_REMOVE_INTERSTITIAL", Mark},
};

AccountData Summarize(std::string mainImage, std::string mapImage) {
    auto save = GUserData::ReadFromMemory(std::move(mainImage));
    auto map = GUserMapData::ReadFromMemory(std::move(mapImage));
    AccountData data{.coinWorld = map->GetCurrentWorldId()};
    data.worldNameId = MapDataManager::Instance().GetWorldNameId(data.coinWorld);
    map->GetLatestLevel(data.worldId, data.kitchenId, data.levelId);
    // Not by the store's own answer: for a save without a level that would write one, and tell analytics.
    data.globalLevel = 1;
    if (map->GetLatestGlobalLevelInt()) std::tie(data.globalLevel, data.starNum) = map->GetLatestGlobalLevel();
    data.allStars = map->GetAllStars();
    data.dimaond = save->GetConfigValueIntP1(GUserData::Key::S_钻石);
    data.coin = save->GetConfigValueIntP2(GUserData::Key::S_金币, data.coinWorld);
    return data;
}

Task<bool> IsOfThisGame(AccountData data) {
    auto& map = MapDataManager::Instance();
    MapWorld* world = map.GetWorld(data.worldId);
    if (!data.worldNameId || !world || !world->GetKitchenCfg(data.kitchenId)) co_return false;
    if (data.levelId == 1) co_return true; // also of a kitchen that has yet to open
    if (world->IsOpened()) co_await map.GetMapWorldInfo(data.worldId);
    co_return map.GetLevelCfg(data.worldId, data.kitchenId, data.levelId) != nullptr;
}

Belongings BelongingsOf(std::string image) {
    const auto file = YmKVDataBase::FromBytes(std::move(image));
    Belongings belongings;
    for (auto& [keys, worth] : Valuables) {
        if (worth == Mark) continue;
        for (const YmKVDataBase::Entry& entry : file->ReadAllData(keys))
            belongings[entry.key] = {worth, std::isdigit(uint8_t(entry.value[0])) ? std::atoi(entry.value.c_str()) : 1};
    }
    return belongings;
}

std::string TextOf(CloudCopy::Where where, const char* slot) {
    auto& phone = YmBaseSDKManager::Instance();
    return where == CloudCopy::Where::Local ? phone.GetData(slot) : phone.GetRemoteData(slot);
}

CloudCopy Unpack(CloudCopy::Where where) {
    CloudCopy copy{.commit = TextOf(where, CloudSlot::KEY___SyncCheck__)};
    for (const CloudSlot& slot : CloudSlot::All()) {
        auto image = YmZip::GetZipBytes(TextOf(where, slot.slot));
        if (!image || !YmKVDataBase::IsSound(*image)) {
            Log::Warning("the cloud's slot {} holds no save file", slot.slot);
            copy.sound = false;
        } else if (!image->empty()) {
            copy.files[slot.file] = std::move(*image);
        }
    }
    return copy;
}

} // namespace

std::optional<Belonging::Worth> Belonging::WorthOf(std::string_view key) {
    const auto* found = std::ranges::find_if(Valuables, [&](auto& valuable) { return key.starts_with(valuable.first); });
    return found == std::end(Valuables) ? std::nullopt : std::optional(found->second);
}

AccountData CloudCopy::OfNobody() {
    AccountData data = Summarize("", "");
    data.saved = false;
    return data;
}

Task<CloudCopy> CloudCopy::Read(Where where) {
    CloudCopy copy = Unpack(where);
    auto mainSave = copy.files.find(CloudSlot::Find(CloudSlot::KEY_GUserData)->file);
    auto mapSave = copy.files.find(CloudSlot::Find(CloudSlot::KEY_GUserMapData)->file);
    if (copy.files.empty() && copy.sound) {
        copy.summary = OfNobody();
    } else if (mainSave != copy.files.end() && mapSave != copy.files.end()) {
        AccountData data = Summarize(mainSave->second, mapSave->second);
        for (auto& [name, image] : copy.files) data.belongings.merge(BelongingsOf(image));
        if (co_await IsOfThisGame(data)) copy.summary = data;
    }
    copy.sound = copy.sound && copy.summary;
    if (auto& data = copy.summary)
        Log::Info("SDK{}记录，{}-{}，钻石：{}，金币：{}", where == Where::Local ? "本地" : "远程", data->globalLevel, data->starNum,
                  data->dimaond, data->coin);
    co_return copy;
}

bool CloudCopy::AreAlike() {
    return std::ranges::all_of(CloudSlot::All(), [](const CloudSlot& slot) {
        const std::string ours = TextOf(Where::Local, slot.slot), theirs = TextOf(Where::Remote, slot.slot);
        return ours == theirs ||
               BelongingsOf(YmZip::GetZipBytes(ours).value_or("")) == BelongingsOf(YmZip::GetZipBytes(theirs).value_or(""));
    });
}
