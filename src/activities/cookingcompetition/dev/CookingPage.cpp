#include "activities/cookingcompetition/Ym_Popup_Confirm_CookingCompetition.h"
#include "engine/dev/Gallery.h"
#include "userdata/start/BootMoment.h"

static const GalleryPage page("dishes-at-stake", "the Cooking Competition's own question before a level is given up", []() -> Task<> {
    co_await BootMoment::PassAll();
    co_await Ym_Popup_Confirm_CookingCompetition::Show();
});
