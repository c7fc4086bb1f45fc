#pragma once
#include "config/game/CD2_1_Guide.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Puppet.h"
#include "ui/dialogs/Bound.h"
#include "ui/words/YmUILangText.h"

class GuideMarks;

// The cook and her bubble. She stands as near to her place as the screen allows, and never before what she speaks of.
class Ym_GuideCharacter final : public Component, public Bound {
    COMPONENT(Ym_GuideCharacter)
public:
    static constexpr int Order = -10; // after the marks

    void ShowCharacter(int textLanId, Enum_CD2_1_Guide_fa pose, glm::vec2 place);
    bool IsEntering() const;
    Task<> Leave();
    void Hide() { m_CharacterAni->GetNode()->SetActive(false); }

    void Awake() override { Bind(*GetNode()); }
    void LateUpdate() override;

private:
    glm::vec2 m_Place{0}, m_ScreenSize{0};

    Child<Animator> m_CharacterAni{this, "character"};
    Child<YmUILangText> m_CharacterText{this, "character/Text"};
    Child<Puppet> m_CharacterSpine{this, "character/head"};
    Child<Node> m_Bubble{this, "character/bubble"};

    float Hides(glm::vec2 place, const std::vector<Box>& marks) const; // how much of them
};
