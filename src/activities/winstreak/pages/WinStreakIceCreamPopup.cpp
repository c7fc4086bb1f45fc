#include "activities/winstreak/pages/WinStreakIceCreamPopup.h"

#include "engine/core/Format.h"
#include "ui/dialogs/TouchBlock.h"
#include "ui/widgets/PropsItem.h"
#include "ui/words/TextId.h"
#include "userdata/player/GUserData.h"

static const PopupEntry::Register<WinStreakPage::Entry<WinStreakIceCreamPopup>> iceCream;
static const AssetKey conePicture("Assets/Kitchen/Act_WinStreakIceCream/map/Sprite/bql_{0}.png", "0,1,2,3");
static const TextId StartsWithThese{9303132}, StartsWithAll{9303133};
constexpr int LastCard = 3;

void WinStreakIceCreamPopup::UpdateView() {
    m_Developer->SetActive(GUserData::CanShowDebugView());
    m_Wins->SetText(std::to_string(m_Streak.Wins()));
    SetSprite(m_Cone, *Format(conePicture, std::min(LastCard, m_Streak.GetCurrentActivityLevelOfPhase())));
    _progressBar->SetPercent(m_Streak.m_Percent);
    for (int level = 1; Row row : m_Streak.GetPhaseActivityData()) {
        if (Node* card = Card(level)) UpdateCard(*card, level, *row);
        ++level;
    }
}

void WinStreakIceCreamPopup::UpdateCard(Node& card, int level, const WinStreakConfig& row) {
    const int reached = m_Streak.GetCurrentActivityLevelOfPhase();
    const ItemList items = row.Gift().items;
    for (std::size_t i = 0; PropsItem * cell : card.Find("award")->FindAllIn<PropsItem>(Search::All)) {
        cell->GetNode()->SetActive(i < items.size());
        if (i < items.size()) cell->UpdateItem(int(items[i].first), items[i].second).Forget();
        ++i;
    }
    card.Find("today")->SetActive(level == reached);
    card.Find("mask")->SetActive(level < reached && row.IsAwardObtained());
    card.Find("num/passed")->SetActive(level <= reached);
    card.Find("num/Text")->Get<Text>()->SetText(std::to_string(row.level));
    YmUIButton::BindEventTouched(card, WhileAlive(*this, [this, level] { OnRewardItemClicked(level); }));
}

// The first card stands near the bar's start, and the others share the rest.
float WinStreakIceCreamPopup::Percent() const {
    constexpr float FirstCard = 12;
    const auto rows = m_Streak.GetPhaseActivityData();
    float percent = 0;
    for (int from = 0; Row row : rows) {
        const float share = row == rows.front() ? FirstCard : (100 - FirstCard) / float(rows.size() - 1);
        percent += share * std::clamp(float(m_Streak.Wins() - from) / float(std::max(1, row->level - from)), 0.f, 1.f);
        from = row->level;
    }
    return percent;
}

Task<> WinStreakIceCreamPopup::Present() {
    m_Streak.m_Percent = Percent();
    co_return _progressBar->SetPercentWithDuration(Percent(), 0.5f);
}

void WinStreakIceCreamPopup::OnRewardItemClicked(int level) {
    constexpr float Stays = 3;
    m_TipText->OnSetLanCfgId(level == LastCard ? StartsWithAll : StartsWithThese);
    m_Tip->SetWorldPosition(glm::vec2(Card(level)->WorldPosition()));
    m_Tip->SetActive(true);
    m_Tip->Get<Animator>()->Play("grow_in");
    m_TipStays.Stop();
    m_TipStays = Tween::Value(*m_Tip, 0.f, 1.f, Stays, [](float) {}).Then([this] { m_Tip->SetActive(false); });
}

Task<> WinStreakIceCreamPopup::CheckAwardStatus() {
    co_await Present();
    const Row due = m_Streak.Due();
    if (!due || !WinStreakDataManager::processReward(*due, [due] { due->SetAwardObtained(); })) co_return;
    if (Node* card = Card(m_Streak.GetCurrentActivityLevelOfPhase())) {
        TouchBlock block;
        m_BoostersFly = true; // it doesn't close before they have landed
        std::vector<Task<>> flights;
        for (PropsItem* cell : card->FindAllIn<PropsItem>()) flights.push_back(cell->ShowCollectAnimation());
        for (Task<>& flight : flights) co_await flight;
        m_BoostersFly = false;
    }
    if (IsOpen()) UpdateView();
}

void WinStreakIceCreamPopup::OnClose(std::function<void()> completed) {
    if (!m_BoostersFly || !Config->IsAvailable()) WinStreakPage::OnClose(std::move(completed));
}

Task<> WinStreakIceCreamPopup::ShowWith(int wins) {
    m_Streak.SetStanding({.wins = wins});
    UpdateView();
    return Present();
}
