#include "activities/frame/EventCompletePopup.h"
#include "engine/dev/Play.h"

static const PlayPlace end([](Play&, const PlayWords& words) { // its row has no last day yet
    if (words[0] == "endless-end") EventCompletePopup::Show("Assets/Kitchen/Act_EndlessChallenge/map/Prefab/Complete.prefab").Forget();
    return words[0] == "endless-end";
});
