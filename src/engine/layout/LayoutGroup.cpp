#include "engine/layout/LayoutGroup.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

#include <algorithm>

void LayoutGroup::Describe(Fields& f) {
    f("vertical", &m_Vertical);
    f("left", &m_Left), f("top", &m_Top), f("right", &m_Right), f("bottom", &m_Bottom);
    f("spacing", &m_Spacing);
    f("align", &m_Align);
    f("perLine", &m_PerLine);
    f("fitWidth", &m_FitWidth), f("fitHeight", &m_FitHeight);
    f("shrink", &m_Shrink);
}

void LayoutGroup::SetAlign(int place) {
    m_Align = place;
    MarkLayout(*this);
}

void LayoutGroup::LayOut() {
    // Worked out along the line and across it, then turned: x and y are swapped in a vertical group.
    auto turned = [this](glm::vec2 v) { return m_Vertical ? glm::vec2(v.y, v.x) : v; };
    struct Line {
        std::vector<Node*> nodes;
        glm::vec2 size{0};
    };
    std::vector<Line> lines;
    for (auto& child : GetNode()->Children()) {
        if (!child->ActiveSelf() || !child->HasRect()) continue;
        if (lines.empty() || (m_PerLine > 0 && int(lines.back().nodes.size()) == m_PerLine)) lines.emplace_back();
        Line& line = lines.back();
        glm::vec2 size = turned(child->Size());
        line.size.x += size.x + (line.nodes.empty() ? 0 : m_Spacing);
        line.size.y = std::max(line.size.y, size.y);
        line.nodes.push_back(child.Raw());
    }
    glm::vec2 content{0};
    for (auto& line : lines) content = {std::max(content.x, line.size.x), content.y + line.size.y};
    if (!lines.empty()) content.y += m_Spacing * (lines.size() - 1);

    glm::vec2 size = GetNode()->Size(), needed = turned(content) + glm::vec2(m_Left + m_Right, m_Top + m_Bottom);
    if (m_FitWidth) size.x = needed.x;
    if (m_FitHeight) size.y = needed.y;
    if (m_FitWidth || m_FitHeight) GetNode()->SetSize(size);
    if (m_Shrink) GetNode()->SetScale(std::min(1.f, turned(size / needed).x));

    glm::vec2 part{(m_Align % 3) * 0.5f, (m_Align / 3) * 0.5f}; // of the free space that lies left of and above the content
    Box area = GetNode()->Area();
    glm::vec2 corner = glm::vec2(area.min.x + m_Left, area.max.y - m_Top) + (size - needed) * part * glm::vec2(1, -1);
    float across = 0;
    for (auto& line : lines) {
        float along = (content.x - line.size.x) * turned(part).x;
        for (Node* node : line.nodes) {
            glm::vec2 own = node->Size(), pivot = node->GetRect().pivot;
            glm::vec2 from = turned({along, across + (line.size.y - turned(own).y) * turned(part).y}); // right and down
            node->SetPosition(glm::vec2(corner.x + from.x + own.x * pivot.x, corner.y - from.y - own.y * (1 - pivot.y)));
            along += turned(own).x + m_Spacing;
        }
        across += line.size.y + m_Spacing;
    }
}
