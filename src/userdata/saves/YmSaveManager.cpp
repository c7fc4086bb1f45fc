#include "userdata/saves/YmSaveManager.h"

#include "config/game/AddressableAssetManager.h"
#include "engine/draw/Window.h"
#include "engine/files/Files.h"
#include "engine/files/LogFile.h"
#include "foundation/saves/SaveFileState.h"
#include "foundation/saves/YmGameUserData.h"
#include "platform/clock/YmTimeSystem.h"
#include "platform/notifications/YmLocalNotificationManager.h"
#include "platform/phone/GameServices.h"
#include "platform/phone/SDKMessageHandler.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "platform/phone/YmNotchInfoManager.h"
#include "ui/dialogs/YmUIRootObject.h"
#include "userdata/analytics/ZRAPro_SGameEvent.h"
#include "userdata/map/GUserMapData.h"
#include "userdata/player/GUserData.h"
#include "userdata/player/Progress.h"
#include "userdata/saves/AllOrNothing.h"
#include "userdata/saves/SaveFolder.h"
#include "userdata/start/BootMoment.h"
#include "userdata/support/YmAIHelper.h"

static std::vector<void (*)()>& Starts() {
    static std::vector<void (*)()> starts;
    return starts;
}
AtGameStart::AtGameStart(void (*start)()) { Starts().push_back(start); }

bool YmSaveManager::StartGame(const Arguments& arguments) {
    if (!Files::LockDataFolder()) { // it would meet files that are held, and take them for an empty save
        fmt::print(stderr, "another game is running on {}\n", Files::DataFolder().string());
        return false;
    }
    LogFile::Start(arguments);
    Window::Start(arguments);
    const SaveFolder::Trouble trouble =
        Window::Shown() ? SaveFolder::Trouble::None : SaveFolder::FindTrouble(); // a player reads it on the title
    if (trouble != SaveFolder::Trouble::None) {
        const char* what = trouble == SaveFolder::Trouble::CantWrite ? "can't be written" : "holds the save of a newer version";
        fmt::print(stderr, "{} {}\n", Files::DataFolder().string(), what);
        return false;
    }
    StartGameServices();
    AddressableAssetManager::Instance().LoadTables().Forget();
    return true;
}

// The cloud's answer counts on the title screen alone.
static const BootMoment played(BootMoment::PlayPressed, [] { YmTimeSystem::Instance().m_SaveMayReturn = false; });

void YmSaveManager::StartGameServices() {
    SDKMessageHandler::Instance();
    YmBaseSDKManager::Instance();
    SaveFolder::Examine();
    YmTimeSystem::Instance().m_SaveMayReturn = SaveFileState::AnyIncomplete();
    YmUIRootObject::Instance();
    YmNotchInfoManager::Instance();
    YmLocalNotificationManager::Instance();
    YmAIHelper::Instance();
    Instance();
    for (auto start : Starts()) start();
}

YmSaveManager& YmSaveManager::Instance() { return GameService<YmSaveManager>(); }

void YmSaveManager::OnAdded() {
    Service<YmSaveManager>::Set(this);
    GUserData& save = GUserData::Instance();
    Service<PlayerSave>::Set(&save);
    Service<StoredSettings>::Set(&save);
    Service<MapProgress>::Set(&GUserMapData::Instance());
    Service<PlayerMap>::Set(&GUserMapData::Instance());

    auto& phone = YmBaseSDKManager::Instance();
    phone.SetEnableNetWorkTime(save.GetDataBase()->ReadBool("EnableNetWorkTime", true));
    m_OnStorageReady = phone.OnStorageReady().Add([&phone] {
        ZRAPro_SGameEvent::Instance().SendUserEvent(ZRAPro_SGameEvent::ZRA_USER_EVENT::USER_SET,
                                                    ZRAParam().AddParam("torvel_bid", phone.GetTorvelBid()));
    });
    SDKMessageHandler::Instance().On("HandleResumeFromMarket", [](const std::string& data) {
        if (auto page = SDKMessageHandler::Msg(data)) RewardSocialPage(*page);
    });
}

// Diamonds for following the game's page, once for each.
void YmSaveManager::RewardSocialPage(const std::string& page) {
    const char* key = page == "weibo" ? "KEY_BIND_WEIBO" : page == "facebook" ? "KEY_BIND_FB" : nullptr;
    auto& save = GUserData::Instance();
    if (!key || save.GetDataBase()->ReadBool(key)) return;
    constexpr int diamonds = 20;
    bool given = AllOrNothing::Write([&] {
        save.AddConfigValueIntP1(GUserData::Key::S_钻石, diamonds);
        save.GetDataBase()->WriteBool(key, true);
    });
    if (auto* show = Service<RewardShow>::Get(); show && given) show->ShowDiamonds(diamonds);
}
void YmSaveManager::OnDestroy() {
    if (Service<YmSaveManager>::Get() == this) Service<YmSaveManager>::Set(nullptr);
}

void YmSaveManager::OnPause(bool paused) {
    if (paused && CanUpdateExitTime) m_OnExitTime.Call();
}
void YmSaveManager::OnQuit() {
    m_OnExitTime.Call();
    YmKVDataBase::CloseAll(YmGameUserData::gamePersistentDataPath());
}
