#pragma once
#include "activities/treasurehunt/HuntTheme.h"
#include "activities/treasurehunt/page/TreasureHuntPropsItem.h"
#include "engine/motion/Animator.h"

// A hat or a jar: the kit's <hunt-box>. It hops in, fidgets, shows what it held and leaves; the page tells it when.
class TreasureHuntBoxItem final : public Component, public Bound {
    COMPONENT(TreasureHuntBoxItem)
public:
    int index = 0; // from 1

    void InitBox(const HuntTheme& theme, std::function<void(TreasureHuntBoxItem&)> onClick);
    void UpdateView(int round, int jokerBox); // without a joker's box the round is new, and it hops in
    void ShowStandbyAnimation();
    Task<> ShowRewardAnimation(bool userAction, const TreasureHuntRewardConfig* prize); // none: the joker
    Task<> ShowBoxOutAnimation();
    Node& Prize() const { return *_propsItem->GetNode(); }
    Node* GetGuideNode() const { return _itemBtn.Get(); } // what a finger touches
    void SimTouched() { _itemBtn->Get<YmUIButton>()->SimTouched(); }

    void Describe(Fields& f) override { f("index", &index); }

private:
    const HuntTheme* m_Theme = nullptr;
    std::function<void(TreasureHuntBoxItem&)> _onClickCallback;

    Child<Animator> _animator{this, ""};
    Child<TreasureHuntPropsItem> _propsItem{this, "box/prize/PropsItem"};
    Child<Node> _itemBtn{this, "btn"}, _jokerNode{this, "box/joker"}, _particleNode{this, "shine"};
    Tap m_OnTap{this, "btn", &TreasureHuntBoxItem::OnItemClick, {.quick = true, .scale = false}};

    void OnItemClick() { _onClickCallback(*this); }
    Task<> Enter();
    Task<> Play(std::string state);
    Task<> SoundOfReveal(bool userAction, bool joker);
    Wait ItsTurn() const { return Seconds(float(index - 1) * 0.1f); }
};
