#pragma once
#include "economy/booking/Reward.h"
#include "economy/rewards/RewardOptions.h"
#include "engine/scene/Template.h"
#include "ui/dialogs/Turn.h"

class Animator;
class AvatarPanel;
class PropsItem;
class YmUIButton;
class YmUILangText;

// The steps of every reward's screen: new avatars, the cells, Get, the flights to the bar, owned avatars turning into
// diamonds. Its template says which parts it has and where they lie. Each step ends when the view is destroyed.
class RewardView final : public Component, public StandsAlone {
    COMPONENT(RewardView)
public:
    int itemPerRow = 5;
    float m_AutoPause = 0.7f; // seconds that one can look at the cells before they fly by themselves
    Ref<Node> m_Mask;         // a dark ground of its own, which steps aside for the flights

    // Call it in the frame of the booking, and keep it until the view is gone: the bar stays as it was, and takes no taps.
    static std::vector<Subscription> HoldBar(const Receipt& receipt);
    static Task<> CacheResource(Receipt receipt);                   // the bar, and the avatars' pictures
    static bool FillsTheBag(std::span<const Ref<PropsItem>> cells); // one of them flies into the bar's bag

    void Take(const Receipt& receipt, const RewardOptions& options); // and the bar, until it is destroyed
    void ShowRewards();                                              // early, for a box that bursts
    Task<> Run();
    void OnGetButtonClicked(); // counts while Get is offered

    void Describe(Fields& f) override;

private:
    // ---- of its template; the first four are needed
    Ref<Template> m_Cell, m_Row;
    Ref<Node> _rewardContainer;
    Ref<YmUIButton> _getButton;
    Ref<Node> _continueObject;
    Ref<YmUILangText> _titleText, _subTitleText;
    Ref<AvatarPanel> m_NewAvatars;    // without it they get cells
    Ref<Animator> _transAnimator;     // the kit's <owned-avatar/>
    std::vector<Ref<Node>> m_Scenery; // goes when the cells fly

    Receipt m_Receipt;
    bool _bAutoColletion = false, _bIsRewardDisplayed = false, m_Tapped = false;
    std::optional<double> m_CollectAt; // game time
    std::vector<Ref<PropsItem>> _rewardItems;

    void LayoutRewards();
    Task<> TapOn(Ref<YmUIButton> button, std::optional<double> latest = {});
    Task<> ShowAvatarReward();
    Task<> WaitForGet();
    Task<> Collect();
    Task<> ShowAvatarTransAnimation(int avatar);
};
