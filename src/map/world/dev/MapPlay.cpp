/*
 * Registers a play command that moves the map's camera to a node given by its path. It first waits
 * for event interruptions to end, then looks the node up and gives its world position to the map.
 */
#include "engine/dev/Play.h"
#include "map/world/GameMapScene.h"
#include "ui/dialogs/GlobalEventInterrupter.h"
#include "userdata/map/MapDataManager.h"

namespace {

const PlayCommand look("look", "PATH", "the map's camera jumps to the node, seen or not: road/pier/50",
                       [](Play& play, const PlayWords& words) {
                           play.WaitFor([] { return !GlobalEventInterrupter::Instance()->IsEventInterrupted(); }, 5);
                           GameMapScene* map = GameMapScene::Instance();
                           // Paths start below the first child of worldContent, so neither name
                           // belongs in PATH.
                           Node* world = map ? map->GetNode()->Find("worldContent")->Child(0) : nullptr;
                           Node* node = world ? world->Find(words[0]) : nullptr;
                           // A missing map also ends here, and the lines below rely on Fail not
                           // returning.
                           if (!node) Play::Fail("the map has no node \"" + words[0] + "\"");
                           map->AdjustCameraPosition(node->WorldPosition());
                           play.Wait(0.1f);
                       });

} // namespace
