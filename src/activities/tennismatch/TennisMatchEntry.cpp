#include "activities/frame/EventEntryPopup.h"
#include "activities/leaderboard/CompetitionEntry.h"
#include "activities/leaderboard/pages/RankingPage.h"
#include "activities/tennismatch/TennisMatchManager.h"
#include "engine/motion/Tween.h"
#include "level/control/LevelStart.h"
#include "ui/dialogs/Bound.h"

namespace {

constexpr float Speed = 200; // pixels a second

// The page's board of multipliers. Its light is a window on a lit copy of them.
class TennisMatchBoardAniNode final : public Component, public Bound {
    COMPONENT(TennisMatchBoardAniNode)
public:
    void CheckBoardAnimation() { // the light glides from where it was seen last
        auto& tennis = TennisMatchManager::Instance();
        const float from = PlaceOf(tennis.GetLastMainPageUserLevel()), to = PlaceOf(tennis.GetUserLevel());
        if (from == to) return;
        tennis.UpdateLastMainPageUserLevel(tennis.GetUserLevel());
        auto glide = [this](float x) { UpdateRectMask(x); };
        Tween::Value(*this, from, to, std::abs(to - from) / Speed, glide, Ease::InOutQuart);
    }

    void Awake() override {
        Bind(*GetNode());
        UpdateRectMask(PlaceOf(TennisMatchManager::Instance().GetLastMainPageUserLevel()));
    }

private:
    Child<Node> _boardNodeRect{this, "content"}, _cursorNode{this, "cursor"}, m_Lit{this, "cursor/window/lit"};

    float PlaceOf(int level) const { return _boardNodeRect->Find(std::to_string(level))->Position().x; }
    void UpdateRectMask(float x) { // the light stands there
        _cursorNode->SetPosition(glm::vec2(x, 0));
        m_Lit->SetPosition(glm::vec2(-x, 0));
    }
};

const AssetKey invitation("Assets/Kitchen/Act_TennisMatch/map/Prefab/MainPopup.prefab");
const AssetKey page("Assets/Kitchen/Act_TennisMatch/map/Prefab/MainPage.prefab");
const AssetKey rules("Assets/Kitchen/Act_TennisMatch/map/Prefab/tips.prefab");
const AssetKey ball("Assets/Kitchen/Act_TennisMatch/map/Sprites/wqdzz_icon.png");

class TennisMatchEntry final : public CompetitionEntry {
    CompetitionManager& Manager() const override { return Tennis(); }
    std::string PopupKey(const PopupDataConfig&) const override { return invitation; }
    int MapReturnOrder() const override { return 80; }
    IconDot RedDot(const PopupDataConfig&) override { return {Tennis().ExsitNotObtainedAward(false)}; }

    Task<> Open(PopupDataConfig& row, bool automatic) override {
        if (Tennis().Opened()) return CompetitionEntry::Open(row, automatic);
        return EventEntryPopup::Show(row, automatic, {.join = [] { Tennis().SetUserStartTennisMatch(true); }, .rules = {.key = rules}});
    }
    Task<> OpenPage(PopupDataConfig&, bool automatic) override {
        auto moveLight = [](Node& root) { root.FindIn<TennisMatchBoardAniNode>()->CheckBoardAnimation(); };
        return RankingPage::Show(Tennis(),
                                 {.key = page, .rules = rules, .automatic = automatic, .entrance = "act_pop_in", .updating = moveLight});
    }
    bool AddScore(PopupDataConfig&, int balls) override {
        if (Tennis().Plays()) Tennis().IncreaseUserScore(balls);
        return true;
    }

    // ---- in a level
    static bool Counts(const LevelStart& start) { return start.params.isBlueLevel && Tennis().Plays(); }

    bool HasLeftIcon(const LevelStart&) const override { return Tennis().Plays(); }
    int LeftIconScore(bool) const override { return Tennis().GetUserLevel(); }
    std::vector<LevelAward> OnWin(const LevelStart& start) override {
        if (!Counts(start)) return {};
        const int balls = Tennis().GetUserLevel();
        Tennis().IncreaseUserScore();
        return {{.rewardType = Ym_RewardType::网球大作战_分数, .count = balls, .rewardIcon = ball}};
    }
    void OnLose(const LevelStart& start) override {
        if (Counts(start)) Tennis().ResetUserLevel();
    }
    void OnClearAllActData(const LevelStart& start) override { OnLose(start); }
    std::vector<Ym_ActFightConfirmCheck> ConfirmChecks(const LevelStart& start) const override {
        if (!Counts(start)) return {};
        return {{.Order = 130, .items = {{.Icon = ball, .Count = Tennis().GetUserLevel()}}}};
    }
};
const PopupEntry::Register<TennisMatchEntry> tennisMatch;

} // namespace
