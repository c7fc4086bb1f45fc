#include "activities/frame/ActivityReport.h"
#include "activities/winstreak/pages/WinStreakPage.h"
#include "engine/motion/Tween.h"
#include "ui/dialogs/TouchBlock.h"
#include "ui/sound/YmKitchenSoundsManager.h"

namespace {

// A stage on which each gift lights one more instrument, and a bar of all wins with the gifts along it.
class WinStreakMusicFestivalPopup final : public WinStreakPage {
    DIALOG(WinStreakMusicFestivalPopup, "Assets/Kitchen/Act_WinStreakMusicFestival/map/Prefab/WinStreakMusicFestival.prefab")
public:
    static constexpr StreakType Type = StreakType::音乐节;
    WinStreakMusicFestivalPopup() : WinStreakPage(Type) {}

    void OnShow() override {
        WinStreakPage::OnShow();
        Report("expo", m_Streak.GetCurrentActivityPhase());
    }

private:
    const WinStreakDataManager::Rows m_Rows = m_Streak.GetActivityData(); // one for each phase
    Child<Node> _phaseContainer{this, "Bg/content/phase"};
    Child<Node> _mainBarImage{this, "Bg/content/mianBar/night"}; // slides over the stage from the right, its soft edge first
    Child<GiftBar> _progress{this, "Bg/content/bar"};
    Child<Text> _userWinLevel{this, "Bg/content/bar/wins/Text"};

    static void Report(const char* action, int stage) { ReportActivity("winning_write_the_music", action, std::to_string(stage)); }
    int TotalWins() const { return m_Streak.Wins() + m_Streak.GetTotalWinCountBeforePhase(m_Streak.GetCurrentActivityPhase()); }
    // The light ends halfway between two instruments, and takes the whole stage with the last.
    float DarkWith(int lit) const { return lit < int(m_Rows.size()) ? 0.9f - 0.8f * float(lit) / float(m_Rows.size()) : 0; }
    glm::vec2 NightAt(float dark) const { return {_mainBarImage->Parent()->Size().x / 2 - dark * _mainBarImage->Size().x, 0}; }

    void UpdateView() override {
        ShowBoxes();
        _userWinLevel->SetText(std::to_string(TotalWins()));
        _progress->SetPercent(m_Streak.m_Percent);
        _progress->m_OnTap = [this](int step) { ShowGiftTips(_progress->Box(step), m_Rows[step]->Gift()); };
        _mainBarImage->SetPosition(NightAt(m_Streak.m_Dark));
        for (int step = 0; step < int(m_Rows.size()); ++step)
            if (m_Rows[step]->IsAwardObtained()) UpdateSign(step);
    }
    void ShowBoxes() override {
        std::vector<GiftBar::Step> steps;
        for (Row row : m_Rows) steps.push_back(StepOf(row, m_Streak.GetTotalWinCountBeforePhase(row->phase) + row->level));
        _progress->SetSteps(steps);
    }
    Node& UpdateSign(int step) { // its instrument is lit
        Node& light = *_phaseContainer->Child(std::clamp(step, 0, _phaseContainer->ChildCount() - 1))->Find("light");
        light.SetActive(true);
        return light;
    }
    void PlaySignScaleAnimation(int step) {
        UpdateSign(step).Get<Animator>()->Play("lights_up");
        YmKitchenSoundsManager::Play(Enum_CD11_Sounds_gt::首次达到阶段节点);
    }
    void OnGiftBooked(Row row) override { Report("get_resource", row->level); }

    Task<> Present() override {
        while (Row due = co_await ShowProgress()) {
            if (!co_await OpenGift(due, *_progress, due->phase - 1, Sound::GiftOpen)) co_return;
            if (m_Complete) co_return YmKitchenSoundsManager::Play(Enum_CD11_Sounds_gt::谱写乐章活动胜利);
        }
    }

    // The bar moves, and the light reaches the instrument of the gift that is due. Gives that gift, while the page is open.
    Task<Row> ShowProgress() {
        if (!IsOpen()) co_return nullptr;
        const Row due = m_Streak.Due();
        std::optional<TouchBlock> block;
        if (due) block.emplace();
        const float percent = _progress->PercentAt(TotalWins());
        const float dark = DarkWith(due ? due->phase : m_Streak.GetCurrentActivityPhase() - 1);
        m_Streak.m_Percent = percent;
        m_Streak.m_Dark = dark;

        co_await _progress->GrowTo(percent, 0.2f);
        if (IsOpen()) co_await Tween::Move(*_mainBarImage, NightAt(dark), 1, Ease::InOutQuart);
        if (!due || !IsOpen()) co_return nullptr;
        PlaySignScaleAnimation(due->phase - 1);
        co_return co_await Pause(1.1f) ? due : nullptr;
    }
};

const PopupEntry::Register<WinStreakPage::Entry<WinStreakMusicFestivalPopup>> festival;

} // namespace
