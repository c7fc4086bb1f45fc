#pragma once
#include "engine/core/Log.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Template.h"
#include "ui/dialogs/Bound.h"

// A bottle on the table, on a stage or on its way. Its node's place is where it stands.
class BottleItem final : public Component, public Bound {
    COMPONENT(BottleItem)
public:
    using Touched = std::function<void(int color)>;

    int Color = 0;

    void SetTouchedCallback(Touched touched) { m_Touched = std::move(touched); } // none: it can't be touched
    BottleItem& CopyInto(Node& parent) const {                                   // at the same place and size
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
    Touched m_Touched;
    Tap m_OnTap{this, "btn", &BottleItem::OnItemTouched, {.quick = true, .scale = false}};

    void OnItemTouched() {
        if (auto touched = m_Touched) touched(Color);
        Log::Info("BottleItem touched------>");
    }
};

// Bottles and their stages stand around the middle of their parent, closer together when they are many.
inline void PlaceInRow(Node& node, size_t index, size_t count) {
    constexpr float MostApart = 132;
    const float apart = std::min(MostApart, node.Parent()->Size().x / float(count));
    node.SetPosition(glm::vec2((float(index) - float(count - 1) / 2) * apart, node.Position().y));
}
