#include "levelflow/pause/LevelRestart.h"

#include "economy/services/Store.h"
#include "engine/text/Text.h"
#include "level/control/Ym_FightManager.h"
#include "ui/dialogs/YmUIDialogManager.h"

bool LevelRestart::Possible() {
    auto* activities = Service<LevelActivities>::Get();
    return activities && activities->CanRestart(Ym_FightManager::Instance().Current());
}

void LevelRestart::ShowButtons(bool shown, Node& video, Node& replay) {
    m_Video.ShowButton(video, shown && m_Video.Available());
    replay.SetActive(shown && !video.ActiveSelf());
    replay.Find("Text")->Get<Text>()->SetText(std::to_string(Diamonds));
}

void LevelRestart::ForVideo(Object& popup) {
    m_Video.Play(popup, [](auto&) { OnRestartFight(0).Forget(); });
}

void LevelRestart::ForDiamonds() {
    if (Booking::CanPay({.diamonds = Diamonds})) OnRestartFight(Diamonds).Forget();
    else Store::OfferDiamonds();
}

Task<> LevelRestart::OnRestartFight(int diamonds) {
    Ym_FightManager& controller = Ym_FightManager::Instance();
    Task<bool> opens = controller.StartFight(controller.Again({})); // first, so that an offer's end gives nothing up
    YmUIDialogManager::OnCloseAllDialog();
    if (co_await opens && diamonds) Booking::Pay("level restarted", {.diamonds = diamonds});
}
