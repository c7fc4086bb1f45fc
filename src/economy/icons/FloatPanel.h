#pragma once
#include "economy/calendar/PopupDataConfig.h"
#include "engine/layout/ScrollView.h"
#include "engine/motion/Animator.h"
#include "ui/dialogs/Bound.h"

class FloatItem;
class Template;

// The icons at one edge of a map. It scrolls when they are too many, and is rebuilt by PopupEntry::RebuildIcons.
class FloatPanel final : public Component, public Bound {
    COMPONENT(FloatPanel)
public:
    FloatPosition _position = FloatPosition::Left;
    float m_Margin = 0; // of its parent's height, for what stands above and below: on a low screen it shrinks to leave that free

    void Show(); // builds it the first time
    void Hide();
    static Task<> AllBuilt(); // no panel of the scene is loading icons any more
    void OnDataChanged(int eventId);
    void RemoveEventAction();
    std::shared_ptr<void> KeepIcons(); // a rebuild waits for as long as one holds this

    void Describe(Fields& f) override { f("position", &_position), f("margin", &m_Margin); }
    void Awake() override;
    void LateUpdate() override;

private:
    Child<ScrollView> _scrollRect{this, "ScrollView"};
    Child<Node> _arrowMin{this, "arrow_min", MayMiss}, _arrowMax{this, "arrow_max", MayMiss};
    Ref<Animator> _rootAniamtor;
    std::vector<Ref<FloatItem>> _items;
    std::weak_ptr<void> m_Kept;
    bool _bIsDataInitialized = false;
    bool m_Building = false, m_BuildAgain = false;

    bool Vertical() const { return _position == FloatPosition::Left || _position == FloatPosition::Right; }
    Task<> Build();
    void AddIcon(PopupDataConfig& row, Template& made);
    void UpdateScroll();
    void OnScrollRectValueChanged(glm::vec2 position);
    void Slide(bool in);
};
