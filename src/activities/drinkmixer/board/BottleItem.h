#pragma once
#include "engine/motion/Animator.h"
#include "engine/scene/Template.h"
#include "ui/dialogs/Bound.h"

// A bottle on the table, on a stage or on its way. Its node's place is where it stands.
class BottleItem final : public Component, public Bound {
    COMPONENT(BottleItem)
public:
    int Color = 0;
    std::function<void()> m_Touched;

    BottleItem& CopyInto(Node& parent) const { // at the same place and size
        Node* copy = Copy(*GetNode(), &parent);
        copy->SetActive(true);
        copy->SetWorldPosition(GetNode()->WorldPosition());
        return *copy->Get<BottleItem>();
    }
    Completion<bool> PlayAnimation(std::string_view state) {
        Animator& animator = *GetNode()->Get<Animator>();
        animator.Play(state);
        return animator.End(state);
    }

    void Describe(Fields& f) override { f("color", &Color); }
    void Awake() override { Bind(*GetNode()); }

private:
    Tap m_OnTap{this, "btn", &BottleItem::OnItemTouched, {.quick = true, .scale = false}};

    void OnItemTouched() {
        if (auto touched = m_Touched) touched();
    }
};
