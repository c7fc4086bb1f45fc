#pragma once
#include "activities/scenes/popups/Ym_Popup_ActProgressItem.h"
#include "engine/layout/Image.h"

enum class Ym_Popup_ActProgressEnum { Level, Lose, Win, Confirm }; // where it is shown
enum class Ym_Popup_ActProgressAni { None, AniIncrease, AniDecrease };

// The five steps of a stage with its gift, and a bar up to the one being played: the kit's <step-strip>.
// It walks on after a win, and back after a loss.
class StepStrip final : public Component, public Bound {
    COMPONENT(StepStrip)
public:
    static constexpr int Steps = 5;
    std::vector<Ref<Picture>> m_Gifts; // one for each stage
    int maxLevel = 0;                  // a later level shows as this one; 0: as all passed

    void OnUpdateUI(int level, Ym_Popup_ActProgressEnum itemEnum);
    void PlayAniIncrease(int currentLv, int nextLv);
    void PlayAniDecrease(int currentLv, int nextLv, bool loop);

    int GetStartLv(int lv) const;
    Ym_Popup_ActProgressItem* GetItemBuyLv(int startLv, int lv) const; // none outside the stage
    Ym_Popup_ActProgressAni Status() const { return m_AniStatus; }
    float BarWidth() const { return m_Pro->Size().x; }

    void Describe(Fields& f) override { f("gifts", &m_Gifts), f("maxLevel", &maxLevel); }
    void Update() override;

private:
    using Look = Ym_Popup_ActProgressItem::Look;

    Ym_Popup_ActProgressEnum m_ProgressEnum{};
    Ym_Popup_ActProgressAni m_AniStatus{};
    bool m_AniLoop = false;
    int m_AniInitLv = 0, m_AniCurrentLv = 0, m_AniStartLv = 0, m_AniTargetLv = 0;
    float m_AniCurrentProgress = 0, m_AniWaitSeconds = 0;
    Child<Node> m_Pro{this, "Pro"}, m_Indicator{this, "Indicator"};
    Child<Image> m_Icon{this, "Gift/Icon"};

    void UpdateItemUI(int level);
    void Begin(Ym_Popup_ActProgressAni status, int currentLv, int nextLv, float wait);
    void StepOn();
    void StepBack();
    void OnItemPlayAniTo(int lv, Look look);
    void SetBar(float width);
};
