#pragma once
#include "guides/overlay/Ym_GuideCore.h"

// A step that points at whatever a page, a popup or the map hands in, and does nothing else.
class Ym_GuideMap final : public Ym_GuideCore {
public:
    Ym_GuideMap(int guideType, std::vector<Ref<Node>> targets);
    Task<> OnShow() override;
    bool Overtaken() const override { return _page && !*_page; } // an event's page closes when its time is up

private:
    std::vector<Ref<Node>> _targets;
    std::optional<Ref<Node>> _page; // that they lie on
};
