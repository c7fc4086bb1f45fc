#include "userdata/cloud/CloudCopy.h"

#include "engine/core/Log.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "userdata/cloud/CloudSlot.h"
#include "userdata/cloud/YmZip.h"
#include "userdata/map/GUserMapData.h"
#include "userdata/map/MapDataManager.h"
#include "userdata/player/GUserData.h"

namespace {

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
    data.redeemed = save->GetDataBase()->ReadBool(CloudSlot::RedeemedKey);
    for (auto& entry : save->GetDataBase()->ReadAllData())
        if (entry.key.starts_with(CloudSlot::OrderKeys)) data.orders.insert(entry.key);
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

} // namespace

AccountData CloudCopy::OfNobody() {
    AccountData data = Summarize("", "");
    data.saved = false;
    return data;
}

Task<CloudCopy> CloudCopy::Read(Where where) {
    auto& phone = YmBaseSDKManager::Instance();
    auto textOf = [&](const char* slot) { return where == Where::Local ? phone.GetData(slot) : phone.GetRemoteData(slot); };

    CloudCopy copy;
    copy.commit = textOf(CloudSlot::KEY___SyncCheck__);
    for (const CloudSlot& slot : CloudSlot::All()) {
        auto image = YmZip::GetZipBytes(textOf(slot.slot));
        if (!image || !YmKVDataBase::IsSound(*image)) {
            Log::Warning("the cloud's slot {} holds no save file", slot.slot);
            copy.sound = false;
        } else if (!image->empty()) {
            copy.files[slot.file] = std::move(*image);
        }
    }

    auto mainSave = copy.files.find(CloudSlot::Find(CloudSlot::KEY_GUserData)->file);
    auto mapSave = copy.files.find(CloudSlot::Find(CloudSlot::KEY_GUserMapData)->file);
    if (copy.files.empty() && copy.sound) {
        copy.summary = OfNobody();
    } else if (mainSave != copy.files.end() && mapSave != copy.files.end()) {
        AccountData data = Summarize(mainSave->second, mapSave->second);
        if (co_await IsOfThisGame(data)) copy.summary = data;
    }
    copy.sound = copy.sound && copy.summary && !copy.files.empty();
    if (auto& data = copy.summary)
        Log::Info("SDK{}记录，{}-{}，钻石：{}，金币：{}", where == Where::Local ? "本地" : "远程", data->globalLevel, data->starNum,
                  data->dimaond, data->coin);
    co_return copy;
}
