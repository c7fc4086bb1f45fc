#include "guides/overlay/Ym_GuideCharacter.h"

#include "foundation/scene/YmAnimatorExt.h"
#include "guides/overlay/GuideMarks.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

namespace {
constexpr float Margin = 12, SearchStep = 20;

Box RestingArea(const Node& part) { return {part.Area().min + glm::vec2(part.Position()), part.Area().max + glm::vec2(part.Position())}; }
} // namespace

void Ym_GuideCharacter::ShowCharacter(int textLanId, Enum_CD2_1_Guide_fa pose, glm::vec2 place) {
    using enum Enum_CD2_1_Guide_fa;
    m_Place = place;
    m_ScreenSize = {};
    m_CharacterAni->GetNode()->SetActive(true);
    m_CharacterAni->Play("guide_character_in");
    m_CharacterText->OnSetLanCfgId(textLanId);
    m_CharacterSpine->Clear();
    m_CharacterSpine->Play(pose == 举手 ? "idle_2" : pose == 抱胸 ? "idle_3" : "idle_1", true);
    LateUpdate();
}

bool Ym_GuideCharacter::IsEntering() const { return m_CharacterAni->Running() && !m_CharacterAni->StateEnded(); }

Task<> Ym_GuideCharacter::Leave() {
    if (m_CharacterAni->Running()) co_await YmAnimatorExt::PlayAsync(*m_CharacterAni, "guide_character_out");
    Hide();
}

float Ym_GuideCharacter::Hides(glm::vec2 place, const std::vector<Box>& marks) const {
    float hidden = 0;
    for (const Box& own : {RestingArea(*m_CharacterSpine->GetNode()), RestingArea(*m_Bubble)})
        for (const Box& mark : marks) {
            glm::vec2 shared = glm::min(own.max + place + Margin, mark.max) - glm::max(own.min + place - Margin, mark.min);
            if (shared.x > 0 && shared.y > 0) hidden += shared.x * shared.y;
        }
    return hidden;
}

void Ym_GuideCharacter::LateUpdate() {
    if (!m_CharacterAni->Running()) return;
    const Box screen = GetNode()->Parent()->Area(), figure = RestingArea(*m_CharacterSpine->GetNode()), bubble = RestingArea(*m_Bubble);
    const std::vector<Box>& marks = GetNode()->FindUp<GuideMarks>()->Covered();
    const bool sameScreen = std::exchange(m_ScreenSize, screen.Size()) == screen.Size();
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
