#pragma once
#include "guides/overlay/Ym_GuideCore.h"

// A step that points at whatever a page, a popup or the map hands in, and does nothing else.
class Ym_GuideMap final : public Ym_GuideCore {
public:
    Ym_GuideMap(int guideType, std::vector<Ref<Node>> targets) : Ym_GuideCore(guideType), _targets(std::move(targets)) {}
    Task<> OnShow() override;

private:
    std::vector<Ref<Node>> _targets;
};
