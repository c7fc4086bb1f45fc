#pragma once
#include "engine/motion/Puppet.h"
#include "ui/dialogs/Bound.h"

// Something that lives on the map. The puppet of its child "spine" plays its clips by chance, none twice in a row.
class MapSpineItem final : public Component, public Bound {
    COMPONENT(MapSpineItem)
public:
    void Awake() override { Bind(*GetNode()); }
    void Start() override;

private:
    Child<Puppet> _skeleton{this, "spine"};
    std::vector<std::string> _animations;

    void OnRoleAnimationComplete(const std::string& completed);
};
