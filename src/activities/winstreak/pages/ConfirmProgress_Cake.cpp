#include "activities/frame/rewards/GiftBar.h"
#include "activities/winstreak/WinStreakDataManager.h"
#include "engine/core/Log.h"
#include "engine/motion/Tween.h"
#include "ui/dialogs/YmGameResManager.h"

namespace {

// What giving up would do to the cake: its bar runs empty again and again, past the gifts that are still to win.
class ConfirmProgress_Cake final : public Component, public Bound {
    COMPONENT(ConfirmProgress_Cake)

    static constexpr float AniDelay = 0.5f, PercentASecond = 100 / 1.5f;

    float m_Percent = 0; // of the streak
    Child<YmTweenProgressBar> m_ProgressArea{this, "Progress/inside"};
    Child<Node> m_Gifts{this, "Progress/Gift"}, m_Pos{this, "Progress/Pos"};
    Child<Text> m_Wins{this, "Progress/Pos/wins/Text"};

    void Awake() override {
        Bind(*GetNode());
        const WinStreakDataManager cake(StreakType::叠蛋糕);
        const auto rows = cake.GetPhaseActivityData();
        if (rows.empty()) return Log::Error("叠蛋糕活动配置数据为空");
        auto share = [full = float(std::max(1, rows.back()->level))](int wins) { return std::min(1.f, float(wins) / full); };
        for (int i = 0; i < std::min(int(rows.size()), m_Gifts->ChildCount()); ++i) {
            Node& gift = *m_Gifts->Child(i);
            Place(gift, share(rows[i]->level));
            gift.SetActive(!rows[i]->IsAwardObtained());
            gift.Find("Count")->Get<Text>()->SetText(std::to_string(rows[i]->level));
            YmGameResManager::SetSprite(*gift.Get<Image>(), GiftBar::BoxPicture(rows[i]->Box()));
        }
        Place(*m_Pos, share(cake.Wins()));
        m_Wins->SetText(std::to_string(cake.Wins()));
        m_Percent = 100 * share(cake.Wins());
    }
    void OnEnable() override { StartRoutine(Drain()); }

    void Place(Node& node, float share) const { node.SetPosition(glm::vec2(m_Gifts->Size().x * (share - 0.5f), node.Position().y)); }

    Task<> Drain() {
        do {
            m_ProgressArea->SetPercent(m_Percent);
            co_await Seconds(AniDelay);
            co_await Tween::Value(
                *this, m_Percent, 0, m_Percent / PercentASecond, [this](float now) { m_ProgressArea->SetPercent(now); }, Ease::Linear);
        } while (m_Percent > 0);
    }
};

} // namespace
