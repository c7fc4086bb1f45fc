#pragma once
#include "engine/layout/Image.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "level/control/LevelActivities.h"
#include "ui/dialogs/Bound.h"
#include "ui/looks/AnimationEventHandler.h"

// A cell of a win popup, for any kind of award: it pops up, and one that was paid twice counts up to that.
class Ym_Popup_Win_Award final : public Component, public Bound {
    COMPONENT(Ym_Popup_Win_Award)
public:
    using Cells = std::vector<Ref<Ym_Popup_Win_Award>>;
    int RewardCount = 0;

    static Task<Cells> Create(std::vector<LevelAward> awards, Ref<Node> cell); // copies of it, beside it; nothing shows yet
    static Task<> ShowAwardAnimation(Cells cells);                             // one after the other, then the doublings
    static Task<Ref<Picture>> GetSprite(Ym_RewardType type, int id = 0);       // of an item or an avatar; none for what events count

    Ym_RewardType ShowRewardType() const { return m_Award.rewardType; }
    Node& Icon() const { return *icon->GetNode(); }
    void OnSetNumber(int count);
    void OnSetAniNumberTarget(int target);
    void Update() override;

private:
    LevelAward m_Award;
    int NumStart = 0; // what it shows, on the way to RewardCount
    Child<Animator> ani{this, "ani"};
    Child<AnimationEventHandler> m_Doubles{this, "ani"};
    Child<AnimationEventHandler1> m_Bursts{this, "ani"};
    Child<Image> icon{this, "ani/icon"};
    Child<Text> text{this, "ani/text"};
    Child<Node> m_eff_db{this, "ani/db"}, m_eff_icon{this, "ani/icon/eff"};

    Task<> OnLoadIcon();
    void OnPlayAnimation();
    void OnPlayAnimationDouble();
    void ShowBoomEffect() { m_eff_icon->SetActive(true); }
};
