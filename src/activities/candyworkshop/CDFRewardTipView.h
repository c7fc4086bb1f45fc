#pragma once
#include "engine/scene/Node.h"

// A bubble that explains double points, for five seconds or until the next touch. There is one at most.
class CDFRewardTipView final : public Component {
    COMPONENT(CDFRewardTipView)
public:
    static Task<> ShowTips(Ref<Node> below);
    static void RemoveTips();
};
