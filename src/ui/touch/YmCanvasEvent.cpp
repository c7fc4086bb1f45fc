#include "ui/touch/YmCanvasEvent.h"

#include "foundation/scene/YmGameUtil.h"

namespace {
struct Covers {
    std::shared_ptr<int> active = std::make_shared<int>(0);
};
} // namespace

bool YmCanvasEvent::AnyActive() { return *Instances::Of<Covers>().active > 0; }

void YmCanvasEvent::OnEnable() {
    auto active = Instances::Of<Covers>().active;
    ++*active;
    m_Counted = Subscription([active] { --*active; });
}

void YmCanvasEvent::Update() { m_IsUIOverride = YmGameUtil::Instance().IsPointerOverGameObject(); }
