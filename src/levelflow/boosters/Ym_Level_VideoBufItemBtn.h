#pragma once
#include "level/control/LevelStart.h"
#include "levelflow/boosters/Ym_Level_VideoBufItem.h"
#include "levelflow/boosters/Ym_Popup_VideoBufItem.h"
#include "levelflow/widgets/LevelVideo.h"

// A video for a booster, as long as the level lacks one of the three.
class Ym_Level_VideoBufItemBtn final : public Component, public Bound {
    COMPONENT(Ym_Level_VideoBufItemBtn)
public:
    void Init(Ym_Popup_VideoBufItem& draw, Ym_Level_VideoBufItem& row);
    void OnCheckBufItemAdStatus(const LevelStart& level, bool hard);

private:
    static constexpr int FirstLevel = 40; // of the map, from which it is offered

    LevelStart m_Level;
    LevelVideo m_Video{{VideoPlace::Booster, "vadfronttool", 20002, 20003}};
    Ref<Ym_Popup_VideoBufItem> m_Pop;
    Ref<Ym_Level_VideoBufItem> m_VideoBufItem;
    Child<Ym_PopSprites> m_PopSprites{this, ""};
    Child<Image> m_bg{this, "video"};
    Tap m_OnVideo{this, "video", &Ym_Level_VideoBufItemBtn::OnBtn_Ad};

    void Refresh();
    void OnBtn_Ad();
    Task<> OnAdsRewarded();
};
