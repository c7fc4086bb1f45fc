#include "activities/cookingcompetition/Ym_Popup_Confirm_CookingCompetition.h"
#include "engine/dev/Play.h"

// The Cooking Competition's own question before a level is given up, over whatever is open.
static const PlayPlace question([](Play&, const PlayWords& words) {
    if (words[0] != "dishes-at-stake") return false;
    Ym_Popup_Confirm_CookingCompetition::Show().Forget();
    return true;
});
