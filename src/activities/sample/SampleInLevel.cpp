// What the picnic shows around a level: its tag, its left icon and its page beside an offer.
#include "activities/frame/EventRules.h"
#include "activities/frame/level/Ym_ActFightDrop.h"
#include "activities/frame/level/Ym_Popup_LeftIcon.h"
#include "activities/sample/SampleSave.h"

namespace {

const AssetKey rules("Assets/Kitchen/Act_Sample/map/Prefab/tips.prefab");

class SampleTag final : public Ym_ActFightDrop {
    COMPONENT(SampleTag)

    Child<Text> m_Berries{this, "board/berries"};

    Task<> OnInit() override {
        co_return m_Berries->SetText(fmt::format("{}/{}", SampleSave::Instance().Berries(), SampleSave::BerriesForTheGift));
    }
};

class SampleLeftIcon final : public Ym_Popup_LeftIcon {
    COMPONENT(SampleLeftIcon)

    void Init(YmUIDialog& dialog, PopupDataConfig& act, const LevelStart& start) override {
        Ym_Popup_LeftIcon::Init(dialog, act, start);
        SetScore(SampleSave::BerriesForAWin);
    }
};

class SampleSidePanel final : public Component, public Bound {
    COMPONENT(SampleSidePanel)

    Tap m_OnTap{this, "Bg/btn_act", &SampleSidePanel::OnBtn_btn_act};

    void Awake() override { Bind(*GetNode()); }
    Task<> OnBtn_btn_act() { return EventRules::ShowTips({.key = rules}); }
};

} // namespace
