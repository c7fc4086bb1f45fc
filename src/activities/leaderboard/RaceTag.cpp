#include "activities/frame/level/Ym_ActFightDrop.h"
#include "activities/leaderboard/RaceEntry.h"
#include "ui/words/TextId.h"

namespace {

const TextId JoinIn{9303307}, Finished{9303194};

// The tag of a race: the player's place and the time left, or an invitation.
class RaceTag final : public Ym_ActFightDrop {
    COMPONENT(RaceTag)

    Child<Node> m_Place{this, "board/place"}, m_Prize{this, "board/prize"};
    Child<Text> m_txt{this, "board/place/Text"};

    CompetitionManager& Race() const { return m_ActConfig->Entry().As<RaceEntry>()->Manager(); }
    bool Enable() override { return Race().IsActAvailable() && Race().Opened(); }

    void OnUpdate(float elapsed) override {
        CompetitionManager& race = Race();
        const int place = race.Opened() ? race.GetCurrentUserRanking() : 0;
        m_Place->SetActive(place > 0);
        m_Prize->SetActive(place == 0);
        m_txt->SetText(std::to_string(place));
        if (!race.Opened()) m_time_text->SetText(JoinIn());
        else if (race.IsOver() || RedDotLatch::Ended(race.GetCurrentRankState())) m_time_text->SetText(Finished());
        else Ym_ActFightDrop::OnUpdate(elapsed);
    }
};

} // namespace
