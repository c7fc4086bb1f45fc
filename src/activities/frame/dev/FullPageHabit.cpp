/*
 * Hands FullPage::IsOpen to BotHabit as its covers check during static initialisation.
 */
#include "activities/frame/FullPage.h"
#include "guides/dev/player/BotHabit.h"

static const BotHabit::Register pages({.covers = FullPage::IsOpen});
