#pragma once
#include "engine/layout/Canvas.h"
#include "guides/overlay/Ym_GuideCore.h"

// A step that points at whatever a page, a popup or the map hands in, and does nothing else.
class Ym_GuideMap final : public Ym_GuideCore {
public:
    Ym_GuideMap(int guideType, std::vector<Ref<Node>> targets)
        : Ym_GuideCore(guideType, targets.empty() || !targets[0] ? nullptr : targets[0]->Parent()), _targets(std::move(targets)) {}

    Task<> OnShow() override {
        co_await Milliseconds(20);
        if (_targets.empty() || std::ranges::any_of(_targets, [](auto& node) { return !node; })) ErrorStop("找不到引导目标节点");
        const Holes holes = holesOfSteps.contains(m_GuideType) ? holesOfSteps.at(m_GuideType) : Holes::Circles;
        for (const Ref<Node>& node : _targets) m_GuideCfgs.push_back(Hole(*node, holes, m_GuideCfgs.empty(), m_GuideData->ht_enum));
    }

private:
    enum class Holes {
        Circles,
        Rounded,
        ByShape, // what isn't square gets a rectangle of its very size
        Row,     // a circle, then a row across the screen
    };
    static inline const std::map<int, Holes> holesOfSteps = {
        {610, Holes::Rounded},  {950, Holes::ByShape},  {960, Holes::Row},      {980, Holes::ByShape},  {1010, Holes::ByShape},
        {1030, Holes::ByShape}, {1031, Holes::ByShape}, {1040, Holes::ByShape}, {1050, Holes::ByShape}, {1060, Holes::ByShape}};
    static constexpr float NearlySquare = 10, BesideRow = 280;
    static YmGuideCfg Hole(Node& node, Holes holes, bool first, Enum_CD2_1_Guide_ht mark) {
        constexpr auto Rounded = Ym_GuideTargetType::圆角矩形;
        const glm::vec2 size = node.Size();
        Canvas* canvas = node.FindUp<Canvas>();
        if (holes == Holes::ByShape && node.HasRect() && std::abs(size.x - size.y) > NearlySquare) return {&node, mark, Rounded, size};
        if (holes == Holes::Row && !first && canvas)
            return {&node, mark, Rounded, {canvas->Root().GetNode()->Size().x - BesideRow, size.y}};
        return {&node, mark, holes == Holes::Rounded ? Rounded : Ym_GuideTargetType::圆, glm::vec2(180), true};
    }

    std::vector<Ref<Node>> _targets;
};
