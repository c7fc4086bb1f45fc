#include "activities/scenes/SceneEvent.h"
#include "engine/dev/Play.h"

static const PlayCommand expectKitchen("expect kitchen", "ROW W-K…", "the event's next level lies in one of these",
                                       [](Play& play, const PlayWords& words) {
                                           PopupEntry* entry = PopupEntry::Serving(words[0]);
                                           if (!entry || !entry->As<SceneEvent>())
                                               Play::Fail("no event with a scene is called " + words[0]);
                                           Task<LevelId> next = entry->As<SceneEvent>()->NextLevel("a play");
                                           if (!play.WaitFor([&] { return next.Done(); }, 5)) Play::Fail("it doesn't know");
                                           const LevelId id = next.await_resume();
                                           if (std::string name = fmt::format("{}-{}", id.world, id.kitchen);
                                               !std::ranges::count(words, name))
                                               Play::Fail("it is " + name);
                                       });
