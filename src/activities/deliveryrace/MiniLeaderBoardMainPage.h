#pragma once
#include "activities/deliveryrace/MiniLeaderBoardUserItem.h"
#include "activities/leaderboard/pages/CompetitionPage.h"
#include "ui/words/YmUILangText.h"

// The five lanes of the Delivery Race. When the vans have driven it takes the stage's result, and an ended stage leads to the
// next invitation.
class MiniLeaderBoardMainPage final : public CompetitionPage {
    DIALOG(MiniLeaderBoardMainPage, "Assets/Kitchen/Act_MiniLeaderBoard/map/Prefab/MainPage.prefab")
public:
    static Task<> Show(PopupDataConfig& row, bool automatic); // ends at once without a board
    static EventRules::Sheet HowToPlay();

    void OnShowed() override;
    void OnClosed() override;

private:
    std::vector<Ref<MiniLeaderBoardUserItem>> _cachedUserItem;
    bool NeedReStartRank = false; // the stage has ended

    Child<Node> _btnPlay{this, "Bg/btn_play"}, _content{this, "Bg/content"};
    Child<YmUILangText> _phaseText{this, "Bg/phase/Text"}, _descriptionText{this, "Bg/description"};
    Child<Text> _targetText{this, "Bg/target/Text"};
    Tap m_OnPlay{this, "Bg/btn_play", &MiniLeaderBoardMainPage::OpenActivityLevelPopup};

    EventRules::Sheet Rules() const override { return HowToPlay(); }
    void OnDataAssigned() override { UpdateView(); }
    void UpdateView();
    void OnTimeUp() override { LeadsTo(CloseOnceInFront()); }
    Task<> CloseOnceInFront();
    void OnGiftBoxClicked(const Node& box);
    Task<> Present();
    Task<> Drive();
    Task<> CheckRankingComplete();
    Task<> OpenGift(Receipt receipt);
};
