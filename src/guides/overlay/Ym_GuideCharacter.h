#pragma once
#include "config/game/CD2_1_Guide.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Puppet.h"
#include "foundation/scene/YmAnimatorExt.h"
#include "guides/overlay/GuideMarks.h"
#include "ui/dialogs/Bound.h"
#include "ui/words/YmUILangText.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

// The cook and her bubble. She stands as near to her place as the screen allows, and never before what she speaks of.
class Ym_GuideCharacter final : public Component, public Bound {
    COMPONENT(Ym_GuideCharacter)
public:
    static constexpr int Order = -10; // after the marks

    void ShowCharacter(int textLanId, Enum_CD2_1_Guide_fa pose, glm::vec2 place) {
        using enum Enum_CD2_1_Guide_fa;
        m_Place = place;
        m_Screen = {};
        m_CharacterAni->GetNode()->SetActive(true);
        m_CharacterAni->Play("guide_character_in");
        m_CharacterText->OnSetLanCfgId(textLanId);
        m_CharacterSpine->Clear();
        m_CharacterSpine->Play(pose == 举手 ? "idle_2" : pose == 抱胸 ? "idle_3" : "idle_1", true);
        LateUpdate();
    }

    bool IsEntering() const { return m_CharacterAni->Running() && !m_CharacterAni->StateEnded(); }
    Task<> Leave() {
        if (m_CharacterAni->Running()) co_await YmAnimatorExt::PlayAsync(*m_CharacterAni, "guide_character_out");
        Hide();
    }
    void Hide() { m_CharacterAni->GetNode()->SetActive(false); }

    void Awake() override { Bind(*GetNode()); }

    void LateUpdate() override {
        if (!m_CharacterAni->Running()) return;
        const Box screen = RestingArea(*GetNode()->Parent()->Find("beside-notch"));
        const Box figure = RestingArea(*m_CharacterSpine->GetNode()), bubble = RestingArea(*m_Bubble);
        const std::vector<Box>& marks = GetNode()->FindUp<GuideMarks>()->Covered();
        const bool sameScreen = std::exchange(m_Screen, screen) == screen;
        if (sameScreen && Hides(GetNode()->Position(), marks) == 0) return;

        const glm::vec2 least = screen.min + Margin - glm::min(figure.min, bubble.min);
        const glm::vec2 most = screen.max - Margin - glm::max(figure.max, bubble.max);
        auto cost = [&](glm::vec2 place) { return std::pair(Hides(place, marks), glm::distance(place, m_Place)); };
        glm::vec2 best = glm::clamp(m_Place, least, most);
        for (float x = least.x; x < most.x + SearchStep; x += SearchStep)
            for (float y = least.y; y < most.y + SearchStep; y += SearchStep)
                if (glm::vec2 place = glm::min(glm::vec2(x, y), most); cost(place) < cost(best)) best = place;
        GetNode()->SetPosition(best);
    }

private:
    static constexpr float Margin = 12, SearchStep = 20;
    static Box RestingArea(const Node& part) {
        return {part.Area().min + glm::vec2(part.Position()), part.Area().max + glm::vec2(part.Position())};
    }

    glm::vec2 m_Place{0};
    Box m_Screen; // beside its notch

    Child<Animator> m_CharacterAni{this, "character"};
    Child<YmUILangText> m_CharacterText{this, "character/Text"};
    Child<Puppet> m_CharacterSpine{this, "character/head"};
    Child<Node> m_Bubble{this, "character/bubble"};

    float Hides(glm::vec2 place, const std::vector<Box>& marks) const { // how much of them
        float hidden = 0;
        for (const Box& own : {RestingArea(*m_CharacterSpine->GetNode()), RestingArea(*m_Bubble)})
            for (const Box& mark : marks) {
                glm::vec2 shared = glm::min(own.max + place + Margin, mark.max) - glm::max(own.min + place - Margin, mark.min);
                if (shared.x > 0 && shared.y > 0) hidden += shared.x * shared.y;
            }
        return hidden;
    }
};
