/*
 * Collects functions under the moments of the start and runs those of a moment when it passes.
 * PassAll loads texts, tables, sounds and guide data first, since the works may need them, and
 * then passes the five moments in order.
 */
#include "userdata/start/BootMoment.h"

#include "config/game/AddressableAssetManager.h"
#include "engine/core/Log.h"
#include "engine/core/Service.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "ui/words/YmLanguageManager.h"
#include "userdata/player/GUserGuideData.h"

// Made at the first call, so a static BootMoment in another file can join whatever the order of
// static construction.
static auto& Works() {
    static std::vector<std::pair<BootMoment::When, void (*)()>> works;
    return works;
}

BootMoment::BootMoment(When when, void (*work)()) { Works().emplace_back(when, work); }

void BootMoment::Pass(When when) {
    for (auto& [moment, work] : Works()) {
        try {
            if (moment == when) work();
        } catch (const std::exception& error) { Log::Error("at the start: {}", error.what()); }
    }
}

Task<> BootMoment::PassAll() {
    struct ShortWay {
        bool taken = false;
    };
    if (!YmLanguageManager::Instance().Ready()) co_await YmLanguageManager::Instance().Init();
    co_await AddressableAssetManager::Instance().LoadTables();
    co_await YmKitchenSoundsManager::Instance().InitSoundsManager();
    co_await GUserGuideData::Instance().Init();
    // The flag is set before the moments pass: a second call still loads, but ends here.
    if (std::exchange(Instances::Of<ShortWay>().taken, true)) co_return;
    for (When when : {SaveSettled, ConsentChecked, AdsAllowed, PlayPressed, TimeValid}) Pass(when);
}
