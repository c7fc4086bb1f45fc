#pragma once
#include "activities/chefspass/GoldenTicketRewardConfig.h"
#include "economy/booking/Booking.h"
#include "engine/motion/Animator.h"
#include "ui/widgets/PropsItem.h"

// A card of the pass, on its page and in its pack: the kit's <pass-card>. It only shows.
class GoldenTicketRewardItem final : public Component, public Bound {
    COMPONENT(GoldenTicketRewardItem)
public:
    enum class State { Ahead, Locked, Ready, Taken };

    std::function<void(GoldenTicketRewardItem&)> OnItemClickCallback;

    static GoldenTicketRewardItem& Add(const Node& pattern, Node& row, const GoldenTicketRewardConfig& card);
    const GoldenTicketRewardConfig& Config() const { return *_config; }
    State GetState() const { return m_State; }
    glm::vec3 Top() const; // where a bubble's tail ends

    void UpdateView(State state, bool passed = false); // passed: the bar has come to its tier
    void ShowDotAnimation();                           // as the bar passes
    Task<> ShowCollectionAnimation(Node& above);       // the reward rises from it
    // Or it flies off to where it is kept; a box opens and shows the receipt. Ends 0.3 s after the landing.
    Task<> ShowCollectAnimation(Receipt receipt, float aniNodeScale = 1, bool inActiceSelf = false);

private:
    const GoldenTicketRewardConfig* _config = nullptr;
    State m_State = State::Ahead;

    Child<Animator> _animator{this, "content"}, _dotAnimator{this, "dot", MayMiss};
    Child<PropsItem> _propItem{this, "content/props"};
    Child<Node> _bgImage{this, "content/card_normal"}, m_ReadyFace{this, "content/card_ready"}, m_TakenFace{this, "content/card_taken"};
    Child<Node> _btnGet{this, "content/btn_get"}, _obtainedNode{this, "content/mask"}, _lockNode{this, "content/lock"};
    Child<Node> _extraIcon{this, "content/extra"}, _giftBoxIcon{this, "content/giftBox"}, _particle{this, "content/bling_get"};
    Child<Node> _dotAvailable{this, "dot/dot_available", MayMiss}, _dotOrigin{this, "dot/dot_origin", MayMiss};
    Child<Text> _levelText{this, "dot/level", MayMiss};
    Tap m_OnTap{this, {"content", "content/btn_get"}, &GoldenTicketRewardItem::OnItemBtnClicked, {.scale = false}};

    void SetData(const GoldenTicketRewardConfig& card);
    void FillCell(PropsItem& cell) const;
    void ShowGetBtnAnimation();
    void OnItemBtnClicked();
};
