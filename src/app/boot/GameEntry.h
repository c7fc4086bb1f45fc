#pragma once
#include "app/film/StartVideo.h"
#include "app/loading/SceneLoading.h"
#include "app/scenes/SceneLoader.h"
#include "economy/bar/CurrencyBar.h"
#include "engine/files/Settings.h"
#include "foundation/tables/YmAsyncLoader.h"
#include "level/control/Ym_FightManager.h"
#include "levelflow/PopupLevelFlow.h"
#include "levelflow/start/LevelOnMap.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "userdata/analytics/ZRAPro_SGameEvent.h"
#include "userdata/map/MapDataManager.h"
#include "userdata/player/GUserData.h"
#include "userdata/player/GUserGuideData.h"
#include "userdata/start/BootMoment.h"

// The way from the Play button into the game: the film at the first start, then the first level or the map.
class GameEntry {
public:
    static void Prepare() { // loads what Play will show first
        SceneLoading::Load().Forget();
        CurrencyBar::Load().Forget();
        if (!GUserData::Instance().PlayedStartVideo()) StartVideo::Prepare();
    }

    static Task<> StartGame() {
        ReportStart();
        BootMoment::Pass(BootMoment::PlayPressed);
        InitLimitedPack();
        Ref<StartVideo> m_StartVideo;
        if (!GUserData::Instance().PlayedStartVideo()) m_StartVideo = co_await StartVideo::LoadAndPlay();
        if (m_StartVideo) co_await Seconds(StartVideo::FadeSeconds); // the loading screen comes unseen behind it
        else YmKitchenSoundsManager::StopMusic();

        auto loaded = co_await SceneLoader::Instance().LoadMainTemplate();
        co_await GUserGuideData::Instance().Init();
        co_await CurrencyBar::Load();
        co_await LoadComplete(std::move(loaded), std::move(m_StartVideo));
    }

private:
    static constexpr const char* FirstStartReported = "idfaSentFlag";
    static constexpr std::string_view NeverPlayed = "1_1_1_0";
    using Item = Enum_CD0_GConfig_data;
    static constexpr Item WarmedItems[] = {Item::双倍收入, Item::小蛋糕, Item::立即烹饪, Item::糖果, Item::自动上菜, Item::超级炊具};

    static void ReportStart() {
        using enum ZRAPro_SGameEvent::ZRA_USER_EVENT;
        auto& phone = YmBaseSDKManager::Instance();
        auto& analytics = ZRAPro_SGameEvent::Instance();
        if (Settings::Get(FirstStartReported, 0) == 0) {
            Settings::Set(FirstStartReported, 1);
            analytics.SendUserEvent(USER_SETONCE,
                                    ZRAParam().AddParam("is_debug", "release").AddParam("gaid_idfa", phone.GetDeviceUniqueNumber()));
        }
        analytics.SendUserEvent(USER_SET, ZRAParam().AddParam("last_version", phone.GetVersionName()));
    }

    static void InitLimitedPack() {
        auto pass = [] { BootMoment::Pass(BootMoment::TimeValid); };
        if (YmBaseSDKManager::NetworkTimeValid()) pass();
        else YmBaseSDKManager::Instance().OnNetworkTimeValid = pass;
    }

    static Task<> LoadComplete(SceneLoading::Loaded loaded, Ref<StartVideo> film) {
        PreLoad().Forget();
        YmDebug::Log("资源更新加载...完成");

        if (film) co_await film->ShowSkip();
        film = nullptr;
        if (MapDataManager::Instance().GetLatestLevelString() == NeverPlayed && co_await StartFirstLevel()) co_return;
        co_await SceneLoader::Instance().BuildMap(loaded);
    }

    static Task<> PreLoad() {
        for (Item item : WarmedItems)
            co_await YmAsyncLoader::LoadAssetAsync<Picture>(fmt::format("Assets/Kitchen/KitchenFight/UI/Sprite/icon/{}.png", int(item)));
        co_await YmAsyncLoader::LoadAssetAsync<Picture>("Assets/Kitchen/UI_Pub/Sprites/skip_ads/reward_skip.png");
    }

    // False when there is none. A start that fails finds its own way to the map.
    static Task<bool> StartFirstLevel() {
        auto& map = MapDataManager::Instance();
        MapWorld* world = co_await map.GetMapWorldInfo(1);
        MapLevel* first = world ? map.GetLevelCfg(1, 1, 1) : nullptr;
        if (!first) co_return false;
        PopupLevelFlow::Instance();
        co_await Ym_FightManager::Instance().StartFight(LevelOnMap(*first));
        co_return true;
    }
};
