#pragma once
#include "economy/booking/Reward.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Template.h"
#include "ui/dialogs/Bound.h"

// A bubble that tells for five seconds what a gift box holds. A screen has one, the kit's <reward-tips/>, and moves it about.
class CommonRewardTips final : public Component, public Bound {
    COMPONENT(CommonRewardTips)
public:
    void ShowRewardTips(glm::vec3 position, const Reward& reward, std::function<void()> dismissed = {});
    void RemoveTips();
    static void CacheResource(const Reward& reward); // begins to load its icons, so that its bubble opens with them
    static glm::vec3 PlaceOver(const Node& box);     // of the interface: near its top, where a bubble's tail belongs

    void Describe(Fields& f) override { f("cell", &_prefabObj); }

private:
    Ref<Template> _prefabObj;
    Child<Animator> _animator{this, "ani"};
    Child<Node> _rewardsContent{this, "ani/group"};
    std::function<void()> _dismissCallback;

    void UpdateRewardItems(const Reward& reward);
    Task<> Stay();
};
