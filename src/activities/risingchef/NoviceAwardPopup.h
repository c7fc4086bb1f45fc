#pragma once
#include "activities/frame/EventPage.h"
#include "activities/frame/rewards/RewardTrack.h"
#include "activities/risingchef/NoviceAwardManager.h"
#include "ui/words/YmUILangText.h"

// Rising Chef's milestones on a track. It stays while rewards are on their way, and closes after the last one.
class NoviceAwardPopup final : public EventPage {
    DIALOG(NoviceAwardPopup, "Assets/Kitchen/Act_NoviceAward/map/Prefab/NoviceAward.prefab")
public:
    void Init(Node* node) override;
    void OnShow() override;
    void OnClose(std::function<void()> completed = {}) override;

private:
    std::vector<const NoviceAwardConfig*> m_Rows;
    int collectAnimationCount = 0;
    bool m_BoxIsOpen = false, m_TimeIsUp = false;
    Child<RewardTrack> m_Track{this, "Bg/track"};
    Child<YmUILangText> _finalLevelText{this, "Bg/road/final"};
    Child<Node> _btnBox{this, "Bg/road/btn_box"};
    Child<CanvasGroup> m_Title{this, "Bg/frame/title"}, m_Time{this, "Bg/timeLimited"};
    Tap m_OnGo{this, "Bg/btn_go", &NoviceAwardPopup::OnGoBtnClicked};
    Tap m_OnBox{this, "Bg/road/btn_box", &NoviceAwardPopup::OnBoxBtnClicked, {.scale = false}};

    void OnTimeUp() override;
    void UpdateView();
    void ShowHead(bool shown); // it steps back for the bar
    Task<> OnGetBtnClicked(int step);
    Task<> CollectSingle(RewardTrackCell& cell, const NoviceAwardConfig& row);
    Task<> CollectBox(RewardTrackCell& cell, const NoviceAwardConfig& row);
    void OnBooked(const Receipt& receipt);
    void OnAwardCollected(); // the last that was on its way
    bool IsAnimationStatus() const { return collectAnimationCount > 0; }
    void OnGoBtnClicked();
    void OnBoxBtnClicked();
};
