#pragma once
#include "activities/treasurehunt/HuntDraw.h"
#include "engine/layout/ScrollView.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Template.h"
#include "engine/text/Text.h"
#include "ui/dialogs/Bound.h"

// The rounds of a run from the bottom up, below the mark of the last one. It is as high as they need, or scrolls.
class HuntRoundList final : public Component, public Bound {
    COMPONENT(HuntRoundList)
public:
    void Lay(int rounds) {
        Bind(*GetNode());
        m_Rounds = rounds;
        const float step = m_Pattern->Size().y, height = step * float(rounds - 1);
        const float spare = std::max(0.f, _roundScrollRect->GetNode()->Size().y - height);
        GetNode()->SetSize(GetNode()->Size() - glm::vec2(0, spare));
        m_Content->SetSize({m_Content->Size().x, height});
        for (int round = 1; round < rounds; ++round) {
            Node* row = Copy(*m_Pattern, m_Content);
            row->SetName(std::to_string(round));
            row->SetActive(true);
            row->SetPosition(glm::vec2(0, step * (float(round) - 0.5f)));
        }
    }

    void UpdateView(int currentUserRound, bool atOnce) {
        for (int round = 1; round < m_Rounds; ++round) SetRoundAndUpdateView(*m_Content->Child(round - 1), round, currentUserRound);
        SetRoundAndUpdateView(*m_Last, m_Rounds, currentUserRound);

        const float view = _roundScrollRect->GetNode()->Size().y, middle = m_Pattern->Size().y * (float(currentUserRound) - 0.5f);
        const glm::vec2 offset(0, -std::max(0.f, std::min(middle - view / 2, m_Content->Size().y - view)));
        _roundScrollRect->StopMovement();
        if (atOnce) _roundScrollRect->SetOffset(offset);
        else Tween::MoveAnchored(*m_Content, offset, 0.3f, Ease::InOutQuart);
    }

private:
    int m_Rounds = 0;
    Child<ScrollView> _roundScrollRect{this, "list"};
    Child<Node> m_Content{this, "list/Content"}, m_Pattern{this, "round"}, m_Last{this, "last"};

    static void SetRoundAndUpdateView(Node& row, int round, int currentUserRound) {
        const bool golden = HuntDraw::IsSpecialRound(round);
        const std::string_view look = round == currentUserRound ? "green" : round < currentUserRound ? "won" : golden ? "yellow" : "blue";
        for (auto& face : row.Find("faces")->Children()) face->SetActive(face->Name() == look);
        for (Text* number : row.FindAllIn<Text>(Search::All)) number->SetText(std::to_string(round));
        row.Find("special")->SetActive(golden && round >= currentUserRound);
    }
};
