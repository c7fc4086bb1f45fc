// The start and the map in plays.
#include "app/boot/SMainStart.h"
#include "app/scenes/SceneLoader.h"
#include "economy/bar/CurrencyBar.h"
#include "engine/dev/Play.h"
#include "userdata/start/BootMoment.h"

namespace {

const PlayPlace boot([](Play& play, const PlayWords& words) {
    if (words[0] != "boot") return false;
    SMainStart::Open().Forget();
    // This is the whole test of the place: the splash node must turn up within a second.
    if (!play.WaitFor([&] { return play.Find("company"); }, 1)) Play::Fail("no splash within a second");
    return true;
});

const PlayPlace map([](Play& play, const PlayWords& words) {
    if (words[0] != "map") return false;
    // Shared, because the task runs on its own and may still write to it after this function has
    // given up waiting.
    auto built = std::make_shared<bool>(false);
    Go([built]() -> Task<> {
        co_await BootMoment::PassAll();
        co_await CurrencyBar::Load();
        co_await SceneLoader::Instance().LoadingMainScene();
        *built = true;
    }).Forget();
    // Loading alone isn't enough: the loader's cover must be gone too, within fifteen seconds.
    if (!play.WaitFor([&] { return *built && !SceneLoader::Instance().Covers(); }, 15)) Play::Fail("the map didn't open");
    return true;
});

} // namespace
