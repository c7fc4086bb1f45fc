#include "activities/frame/level/Ym_ActFightDrop.h"
#include "activities/frame/rewards/GiftBar.h"
#include "activities/winstreak/WinStreakEntry.h"
#include "engine/motion/Tween.h"
#include "foundation/scene/YmAnimatorExt.h"
#include "ui/dialogs/YmGameResManager.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "ui/widgets/PropsItem.h"
#include "userdata/player/Boosters.h"

namespace {

const AssetKey tick("Assets/Kitchen/UI_Pub/kit/tick.png");

// The tag of all three streaks: a picture for each step, the wins on the way to the next gift, and that gift.
// After a level it moves from how it stood before to how it stands now.
class WinStreakTag final : public Ym_ActFightDrop {
    COMPONENT(WinStreakTag)
public:
    void Describe(Fields& f) override { f("pictures", &m_Pictures), f("drops", &m_Drops), f("lights", &m_Lights), f("sound", &m_Sound); }

private:
    using Standing = WinStreakDataManager::Standing;
    using Pictures = std::vector<Ref<Picture>>;
    struct Face {
        std::size_t step = 0; // rows behind it
        int count = 0, target = 1;
        std::string gift; // a picture's key; a tick when it is claimed
        float Fill() const { return float(count) / float(target); }
    };

    Pictures m_Pictures;
    Pictures m_Drops;  // what falls onto each of them to make the next
    Pictures m_Lights; // or what fills it as the bar does
    int m_Sound = 0;   // when a step is done
    Face m_Before, m_After;
    Child<Image> m_bql_0{this, "board/ani/picture"}, m_bql_0_icon{this, "board/ani/picture/light"}, m_bql_1{this, "board/ani/drop"};
    Child<Image> m_gift{this, "board/gift"};
    Child<Animator> m_ani{this, "board/ani"};
    Child<YmTweenProgressBar> m_Mask{this, "board/bar/inside"};
    Child<Text> m_Text{this, "board/bar/Text"};

    WinStreakEntry& Entry() const { return *m_ActConfig->Entry().As<WinStreakEntry>(); }
    static Picture* At(const Pictures& pictures, std::size_t step) {
        return pictures.empty() ? nullptr : pictures[std::min(step, pictures.size() - 1)].Get();
    }

    Face FaceAt(Standing standing) const {
        const auto rows = Entry().m_Streak.GetActivityData();
        if (rows.empty()) throw std::runtime_error(TextOf(Entry().m_Streak.Kind().type) + "活动配置数据为空");
        auto behind = [&](auto* row) { return std::pair(row->phase, row->level) <= std::pair(standing.phase, standing.wins); };
        const std::size_t step = std::ranges::count_if(rows, behind);
        const WinStreakConfig& next = *rows[std::min(step, rows.size() - 1)];
        return {step, std::min(standing.wins, next.level), std::max(1, next.level), GiftOf(next)};
    }
    std::string GiftOf(const WinStreakConfig& row) const {
        if (row.ActivityType_enum != StreakType::冰激凌挑战) return row.IsAwardObtained() ? tick : GiftBar::BoxPicture(row.Box());
        const ItemList items = row.Gift().items;
        const Booster* newest = items.empty() ? nullptr : Booster::Find(items.back().first);
        return newest ? PropsItem::IconOf(int(newest->item)) : "";
    }

    Task<> OnInit() override {
        const Standing now = Entry().m_Streak.Now();
        m_After = FaceAt(now);
        m_Before = FaceAt(m_EntryType == Ym_ActFightDropEntryType::PopLevel ? now : Entry().m_BeforeResult.value_or(now));
        co_return Draw(m_Before);
    }
    void OnShow() override {
        Ym_ActFightDrop::OnShow();
        if (m_Before.count == m_After.count && m_Before.step == m_After.step) return;
        StartRoutine(m_EntryType == Ym_ActFightDropEntryType::Win ? Grow() : Drain());
    }
    void OnBtn_bg() override { Entry().ShowPopupFromLevel().Forget(); }

    void Draw(const Face& face) {
        m_bql_0->SetPicture(At(m_Pictures, face.step));
        m_bql_0_icon->SetPicture(At(m_Lights, face.step));
        m_gift->GetNode()->SetActive(!face.gift.empty());
        if (!face.gift.empty()) YmGameResManager::SetSprite(*m_gift, face.gift);
        OnUpdateText(face.count, face.target);
        SetFill(face.Fill());
    }
    void OnUpdateText(int count, int target) { m_Text->SetText(fmt::format("{}/{}", count, target)); }
    void SetFill(float fill) {
        m_Mask->SetPercent(100 * fill);
        m_bql_0_icon->m_FillAmount = fill;
    }
    Tween MoveBar(float from, float to) { // its whole length in a second
        return Tween::Value(*this, from, to, std::abs(to - from), [this](float fill) { SetFill(fill); }, Ease::Linear);
    }

    Task<> Grow() {
        constexpr float UntilItLands = 0.45f;
        const bool stepDone = m_After.step > m_Before.step;
        co_await MoveBar(m_Before.Fill(), stepDone ? 1 : m_After.Fill());
        if (stepDone) {
            OnUpdateText(m_Before.target, m_Before.target);
            m_bql_1->SetPicture(At(m_Drops, m_Before.step));
            YmKitchenSoundsManager::PlayDelay(m_Sound, UntilItLands);
            co_await YmAnimatorExt::PlayAsync(*m_ani, "activityicon_up");
            m_bql_1->SetPicture(nullptr);
        }
        const bool stageDone = stepDone && Entry().m_Streak.Kind().type == StreakType::音乐节; // it stays full until the next begins
        Draw(stageDone ? Face{m_After.step, m_Before.target, m_Before.target, m_Before.gift} : m_After);
    }
    Task<> Drain() {
        co_await MoveBar(m_Before.Fill(), 0);
        Draw(Entry().m_Streak.HasGifts() ? Face{m_Before.step, 0, m_Before.target, m_Before.gift} : m_After);
    }
};

} // namespace
