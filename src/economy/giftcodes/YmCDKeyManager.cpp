#include "economy/giftcodes/YmCDKeyManager.h"

#include "economy/calendar/PopupEntry.h"
#include "economy/giftcodes/CodeGift.h"
#include "economy/giftcodes/YmCDKeyDialog.h"
#include "economy/rewards/CommonRewardDialog.h"
#include "economy/rewards/RewardReport.h"
#include "economy/rewards/StageBox.h"
#include "economy/services/PlayNext.h"
#include "economy/shop/ShopDataConfig.h"
#include "engine/core/Log.h"
#include "engine/files/Json.h"
#include "level/control/Ym_FightManager.h"
#include "level/control/Ym_FightMono.h"
#include "platform/phone/LocalPhone.h"
#include "platform/phone/SDKMessageHandler.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "ui/dialogs/TouchBlock.h"
#include "ui/messages/FloatTips.h"
#include "ui/messages/OperationLoading.h"
#include "ui/words/TextId.h"
#include "userdata/map/MapDataManager.h"
#include "userdata/player/MainSave.h"
#include "userdata/saves/YmSaveManager.h"

#include <nlohmann/json.hpp>

namespace {
const TextId NoNetwork{9100089}, PleaseWait{9200025}, Unknown{9200047}, Used{9200048}, Invalid{9200049};
const TextId Redeemed{9200051}, WasFurther{9200052};
const std::map<int, const TextId*> ErrorTexts = {{6002, &Unknown}, {6003, &Used}, {9000, &Invalid}};
constexpr std::string_view AnyRedeemedKey = "GiftCodeRedeemed";
constexpr size_t LongestCode = 38; // bytes that a key of the save has room for, after the prefix

struct Failure {
    std::string cdkey;
    int errorCode = 0;
    void Describe(Fields& f) { f("cdkey", &cdkey), f("errorCode", &errorCode); }
};

std::string UseRecord(const std::string& cdKey) { return "CDKEY_USE_RECORD_PREFIX_" + cdKey; }
bool IsUsed(const std::string& cdKey) { return MainSave().ReadBool(UseRecord(cdKey)); }

// None where the message has no such member.
Json Member(const Json& json, const char* name) { return json.contains(name) ? json[name] : Json(); }
Json DataOf(const std::string& message) { return Member(Json::parse(message, nullptr, false), "data"); }

// In a level, and on the way out of it, the map is still the one that the player left.
bool IsInLevel() { return Ym_FightManager::Instance().FightMono() || GlobalEventInterrupter::Instance()->IsEventInterrupted(); }

// The jump passes over the gift box that the player is filling: a full one is opened first.
Task<> OpenFullBox(MapPlace place) {
    auto& map = MapDataManager::Instance();
    MapWorld* world = co_await map.GetMapWorldInfo(map.GetLatestWorld());
    MapStage* stage = world ? world->GetLatestUnlockedStage() : nullptr;
    if (!stage || stage->IsAwardObtained() || stage->GetCurrentObtainedKeyCount() < stage->key_count) co_return;
    if (std::tie(place.world, place.kitchen, place.level) <= std::tie(stage->WorldId, stage->kitchen_id, stage->MaxLevel)) co_return;
    if (auto receipt = OpenStageBox(*world, *stage)) CommonRewardDialog::ShowReward(*receipt).Forget();
}

Task<> Jump(MapPlace place) {
    TouchBlock block;
    co_await OpenFullBox(place);
    if (!co_await MapDataManager::Instance().JumpToLevle(place, {.updateCurrentWorldInfo = true}))
        Log::Error("a gift code leads to {}-{}-{}, where no level is open", place.world, place.kitchen, place.level);
}

const AtGameStart codes([] { Service<GiftCodes>::Set(&YmCDKeyManager::Instance()); });
} // namespace

YmCDKeyManager::YmCDKeyManager() {
    SDKMessageHandler::Instance().On("HandleCDKEYSuccess", [this](const std::string& message) { OnUseCDKEYSucceed(message); });
    SDKMessageHandler::Instance().On("HandleCDKeyFailed", [this](const std::string& message) { HandleCDKeyFailed(message); });
}

bool YmCDKeyManager::AnyRedeemed() { return MainSave().ReadBool(AnyRedeemedKey); }

void YmCDKeyManager::AskForCode() { YmCDKeyDialog::Show(); }

void YmCDKeyManager::VerifyCDKey(const std::string& cdKey) {
    if (!LocalPhone::Instance().IsNetworkReachable()) return FloatTipsBlack::ShowTips(NoNetwork());
    if (cdKey.size() > LongestCode) return FloatTips::ShowTips(Invalid());
    if (IsUsed(cdKey)) return FloatTipsBlack::ShowTips(Used());
    m_Waiting.End();
    m_Waiting = OperationLoading::ShowPatiently(PleaseWait, [] { FloatTipsBlack::ShowTips(NoNetwork()); });
    YmBaseSDKManager::Instance().verifyCDKey(cdKey);
}

void YmCDKeyManager::HandleCDKeyFailed(const std::string& message) {
    Failure failure;
    if (Json data = DataOf(message); !data.contains("errorCode")) Log::Error("a gift code's failure has no error code: {}", message);
    else if (ReadJson(failure, data, "HandleCDKeyFailed")) OnUseCDKeyFailed(failure.errorCode);
}

void YmCDKeyManager::OnUseCDKeyFailed(int errorCode) {
    m_Waiting.End();
    auto text = ErrorTexts.find(errorCode);
    FloatTips::ShowTips(text == ErrorTexts.end() ? std::to_string(errorCode) : (*text->second)());
}

void YmCDKeyManager::OnUseCDKEYSucceed(const std::string& message) {
    m_Waiting.End();
    Json data = DataOf(message), code = Member(data, "cdkey"), list = Member(Member(data, "type"), "data");
    if (list.is_string()) list = Json::parse(list.get<std::string>(), nullptr, false);
    std::string cdKey = code.is_string() ? code.get<std::string>() : code.is_number() ? code.dump() : "";
    if (cdKey.empty() || cdKey.size() > LongestCode || !list.is_array())
        return Log::Error("a gift code's answer can't be read: {}", message);
    Log::Info("OnUseCDKEYSucceed:{}", cdKey);
    if (IsUsed(cdKey)) return;

    CodeGift gift;
    for (const Json& entry : list)
        if (CDItem item; ReadJson(item, entry, "HandleCDKEYSuccess")) gift.Add(item);
    Redeem(std::move(cdKey), std::move(gift)).Forget();
}

Task<> YmCDKeyManager::Redeem(std::string cdKey, CodeGift gift) {
    if (!gift.jumps.empty() && IsInLevel()) co_await Until([] { return !IsInLevel(); });
    const bool further = std::ranges::any_of(gift.jumps, [](auto& place) { return !MapDataManager::Instance().HasReached(place); });
    for (MapPlace place : gift.jumps) co_await Jump(place); // first: after a kill the code is still good, and a second jump does no harm
    if (IsUsed(cdKey)) co_return;                           // the same answer came again meanwhile
    auto receipt = Booking::Give("gift code", gift.reward, [&] {
        for (ShopDataConfig* product : gift.owned) product->Purchase();
        MainSave().WriteBool(UseRecord(cdKey), true);
        MainSave().WriteBool(AnyRedeemedKey, true);
    });
    if (!receipt) co_return;
    YmBaseSDKManager::Instance().finishCDKey(cdKey);
    ReportReward(Enum_ZraProConfig_ResSourceGet::兑换码获得, receipt->given);
    PopupEntry::RebuildIcons();
    co_await CommonRewardDialog::ShowReward(*receipt);
    if (auto* scene = Service<PlayNext>::Get(); scene && further) scene->OnProgressRewritten();
    FloatTips::ShowTips(further || gift.jumps.empty() ? Redeemed() : WasFurther());
}
