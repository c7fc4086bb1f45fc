#include "activities/season/scene/SeasonActivityMapScene.h"
#include "activities/season/SeasonActivityDataManager.h"
#include "economy/comeback/RerunRewardDialog.h"
#include "engine/dev/Play.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/scene/Scene.h"
#include "platform/clock/YmTimeSystem.h"

namespace {

const PlayCommand wins("season wins", "N", "books so many wins in the season that runs", [](Play&, const PlayWords& words) {
    for (PopupDataConfig* row : SceneEvent::Of(LevelType::Season)->Rows())
        if (row->Entry().AddScore(*row, int(Play::Number(words[0])))) return;
    Play::Fail("no season runs");
});

const PlayCommand opens("season opens", "", "away until its trailer is over; no comeback gift follows", [](Play& play, const PlayWords&) {
    Lifecycle::Pause(true);
    for (PopupDataConfig* row : SceneEvent::Of(LevelType::Season)->Rows())
        while (row->IsAvailable() && SeasonActivityDataManager::IsTrailerMode(*row)) Time::Pass(Stamps::Hour);
    Lifecycle::Pause(false);
    play.Step();
    play.WaitFor(YmTimeSystem::IsNetworkTimeValid, 2);
    RerunRewardDialog::UpdateExitTime();
});

const PlayCommand look("season look", "SPOT", "the scene's camera jumps to it", [](Play& play, const PlayWords& words) {
    auto* camera = Scene::Find<EventCameraController>();
    for (auto* spot : Scene::FindAll<KitchenDecorationItem>())
        if (camera && spot->GetNode()->Name() == words[0]) {
            camera->LookAt(spot->Sign());
            return play.Step();
        }
    Play::Fail("the scene has no such spot");
});

} // namespace
