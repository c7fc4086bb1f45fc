#pragma once
#include "economy/calendar/PopupEntry.h"
#include "economy/icons/DiscountLabel.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "ui/dialogs/Bound.h"

// The icon of a row beside the map: its time left, its red dot, and a tap that opens its popup. Each build of a panel makes new ones.
//     <entry-icon colour="orange" picture="Assets/…/cake.png"> <FloatItem/> </entry-icon>
class FloatItem : public Component, public Bound {
    COMPONENT(FloatItem)
public:
    int m_GuideStep = 0, m_GuideUntil = 0; // the lesson that points at it, for as long as that later one is due

    PopupDataConfig* Config() const { return _config; }
    virtual void UpdateItem(PopupDataConfig& config); // binds the row; may destroy its node to be left out
    virtual void UpdateItemView();                    // all that it shows but the time; again at its entry's RefreshIcon
    virtual void OnButtonClicked();
    virtual bool ComesFirst() { return false; } // in its panel, whatever its row says
    virtual void ShowAnimation() { SetShown(true); }
    virtual void HideAnimation() { SetShown(false); }
    virtual Task<> CheckCollectionAnimation(); // what the last level brought; at once with nothing to show
    virtual bool NeedGuide();
    Task<> ShowGuide(); // and then acts as a tap
    glm::vec3 GetRedDotPosition() const { return (redDot ? redDot.Get() : GetNode())->WorldPosition(); }

    // ---- the icons of the scene
    static FloatItem* Of(const PopupDataConfig& row);
    static Task<> CheckCollectionAnimations(); // all at once; ends when each has answered or is gone
    static FloatItem* FirstThatNeedsGuide();

    void Describe(Fields& f) override { f("guide", &m_GuideStep), f("guideUntil", &m_GuideUntil); }
    void Awake() override { AssignNodes(); }

protected:
    enum class Caption { Time, Start, Finish }; // what the pill says

    PopupDataConfig* _config = nullptr;
    Child<Node> _timeRoot{this, "time_bg", MayMiss};
    Child<Text> _itemCountDownText{this, "time_bg/Text", MayMiss};
    Child<Node> redDot{this, "reddot", MayMiss};
    Ref<Animator> _animator;

    virtual void AssignNodes();
    virtual void OnTimerUpdate() {}
    void OpenCountdown(std::int64_t seconds); // at its end the panels are rebuilt
    void ShowCaption(Caption caption);
    Task<> ShowCollection(std::string count); // "+12" hops on; ends whatever becomes of the icon

private:
    int _timerId = 0;
    bool _bIsAssigned = false;
    Subscription m_OnRefresh;
    Child<Node> _startText{this, "time_bg/startText", MayMiss}, _finishText{this, "time_bg/finishText", MayMiss};
    Child<DiscountLabel> m_Discount{this, "bg/discount/txt", MayMiss};
    Child<Text> m_DotText{this, "reddot/Text", MayMiss}, _collectCount{this, "little_icon/number", MayMiss};
    Tap m_OnTap{this, "", &FloatItem::OnButtonClicked};

    void CloseCountdown();
    void SetShown(bool shown);
};
