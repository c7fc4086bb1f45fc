#include "app/scenes/SceneLoader.h"
#include "economy/bar/CurrencyBar.h"
#include "economy/calendar/dev/EntriesPlay.h"
#include "economy/dev/Fakes.h"
#include "engine/dev/Gallery.h"
#include "userdata/start/BootMoment.h"

static const GalleryPage page("entries", "the map, with the sample event and offers in its panels", []() -> Task<> {
    co_await BootMoment::PassAll();
    co_await CurrencyBar::Load();
    FakeStore::Install();
    LoadEntries("content/gallery/entries/nine.json");
    SceneLoader::Instance().LoadingMainScene().Forget();
});
