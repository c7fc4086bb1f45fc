#pragma once
#include "engine/layout/Image.h"
#include "engine/text/Text.h"
#include "level/display/Ym_FightTopActBar.h"

class Ym_FightDataManager;

// The bar at the top: who is still to come, how far the goal is, and how quickly the last dishes went out.
class Ym_FightTopTargetBar final : public Component, public Bound {
    COMPONENT(Ym_FightTopTargetBar)
public:
    float m_TargetBar_WidthMin = 5, m_TargetBar_WidthMax = 340; // of the progress at 0 and at the goal
    Ref<Node> m_CloseTarget;                                    // the closed sign: nobody else will come in
    Child<Image> m_ModeIcon{this, "ani/mode/icon"}, m_TargetIcon{this, "ani/ProgressBarG/iconAni/target_icon"},
        m_ConditionIcon{this, "ani/condition_icon"};
    Child<Ym_FightTopActBar> m_TopActBar{this, "ani/RightPanel"};

    Task<> Init(Ym_FightDataManager& level, Node* flights);

    // Its icons show once those of the banner have landed here, or at once without a banner.
    void TakeIcon(const Image& icon, Image& place, float delay, std::function<void()> landed) {
        StartRoutine(FlyIn(icon, place, delay, std::move(landed)));
    }
    void ShowMode();
    void ShowTarget();
    void ShowCondition();

    void OnUpdateUI();
    void OnUpdateIcon();                            // income counts twice
    void AddFlyTarget(const Node& from, int value); // a coin, a like or a dish goes from there to the goal

    void Describe(Fields& f) override;
    void Update() override;

private:
    Ym_FightDataManager* m_Level = nullptr;
    Ref<Node> m_FlyAniContainer;
    int m_ModeValue = -1, m_TargetValue = -1; // as they are shown

    Child<Text> m_ModeText{this, "ani/mode/text"}, m_TargetText{this, "ani/ProgressBarG/num_text"},
        m_price_text{this, "ani/ProgressBarG/iconAni/price/text"};
    Child<Node> m_Ground{this, "ani/ground"}, m_Mode{this, "ani/mode"}, m_TargetBarRect{this, "ani/ProgressBarG/ProgressBar/bar_color"};
    Child<Node> m_price{this, "ani/ProgressBarG/iconAni/price"}, m_price_2{this, "ani/ProgressBarG/iconAni/price_2"};
    Child<Image> m_TargetPriceIcon{this, "ani/ProgressBarG/iconAni/price/icon"};
    Child<Image> m_ComboBar{this, "ani/commbo/proobj/SkillProgress/batter"}, m_ComboIcon{this, "ani/commbo/proobj/time_bg/bar"};

    Task<> FlyIn(const Image& icon, Image& place, float delay, std::function<void()> landed);
    void CloseGap();
    int ModeValue() const;
    void ShowCombo();
};
