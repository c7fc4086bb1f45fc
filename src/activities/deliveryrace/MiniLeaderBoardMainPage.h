#pragma once
#include "activities/deliveryrace/MiniLeaderBoardUserItem.h"
#include "activities/frame/rewards/GiftBar.h"
#include "activities/leaderboard/pages/CompetitionPage.h"
#include "economy/calendar/PopupEntry.h"
#include "ui/dialogs/TouchBlock.h"
#include "ui/words/TextId.h"
#include "ui/words/YmUILangText.h"

// The five lanes of the Delivery Race. When the vans have driven it takes the stage's result, and an ended stage leads to the
// next invitation.
class MiniLeaderBoardMainPage final : public CompetitionPage {
    DIALOG(MiniLeaderBoardMainPage, "Assets/Kitchen/Act_MiniLeaderBoard/map/Prefab/MainPage.prefab")
public:
    static Task<> Show(PopupDataConfig& row, bool automatic) { // ends at once without a board
        Race().Advance();
        if (Race().GetPlayerRankData()) co_await Open<MiniLeaderBoardMainPage>(row, automatic);
    }
    static EventRules::Sheet HowToPlay() { return {rules, Race().GuideKey()}; }

    void OnShowed() override {
        const bool first = IsFirstShow();
        EventPage::OnShowed();
        if (first) LeadsTo(Present());
    }

    void OnClosed() override {
        const bool invites = std::exchange(NeedReStartRank, false) && !Race().IsWon(); // a gift that is still owed keeps its stage
        if (invites) Race().SetOpened(false);
        EventPage::OnClosed();
        if (invites) LeadsTo(Config->Entry().Open(*Config, false));
        PopupEntry::RebuildIcons();
    }

private:
    static constexpr int LastDay = 2;
    static constexpr float BetweenLanes = 0.1f; // seconds
    static inline const AssetKey rules{"Assets/Kitchen/Act_MiniLeaderBoard/map/Prefab/tips.prefab"};
    static inline const TextId TryAgain{9303199}, TooLate{9303201};
    struct Stage {
        TextId running, won;
        int box;
    };
    static inline const Stage stages[MiniLeaderBoardManager::LastPhase] = {
        {TextId{9303195}, TextId{9303198}, 2}, {TextId{9303196}, TextId{9303198}, 4}, {TextId{9303197}, TextId{9303202}, 5}};

    std::vector<Ref<MiniLeaderBoardUserItem>> _cachedUserItem;
    bool NeedReStartRank = false; // the stage has ended

    Child<Node> _btnPlay{this, "Bg/btn_play"}, _content{this, "Bg/content"};
    Child<YmUILangText> _phaseText{this, "Bg/phase/Text"}, _descriptionText{this, "Bg/description"};
    Child<Text> _targetText{this, "Bg/target/Text"};
    Tap m_OnPlay{this, "Bg/btn_play", &MiniLeaderBoardMainPage::OpenActivityLevelPopup};

    static MiniLeaderBoardManager& Race() { return MiniLeaderBoardManager::Instance(); }
    static auto Standing() { return std::pair(Race().GetCurrentRankState(), Race().GetCurrentUserRanking()); }
    static const TextId& Description(const Stage& stage) {
        if (Race().IsWon()) return stage.won;
        if (Race().IsOver()) return TooLate;
        if (Race().IsLost()) return Race().DaysSinceStart() >= LastDay ? TooLate : TryAgain;
        return stage.running;
    }

    EventRules::Sheet Rules() const override { return HowToPlay(); }
    void OnDataAssigned() override { UpdateView(); }

    void UpdateView() {
        _cachedUserItem.clear();
        const Stage& stage = stages[Race().GetCurrentPhase() - 1];
        for (const YmLocRankDataAI& entry : Race().GetCurrentRankData()) {
            Node* node = _content->Find(std::to_string(_cachedUserItem.size() + 1));
            if (!node) break;
            MiniLeaderBoardUserItem& lane = *_cachedUserItem.emplace_back(node->Get<MiniLeaderBoardUserItem>());
            lane.SetData(entry, GiftBar::BoxPicture(stage.box));
            lane._giftBoxClickCallback = [this](const Node& box) { OnGiftBoxClicked(box); };
        }
        NeedReStartRank = RedDotLatch::Ended(Race().GetCurrentRankState());
        _phaseText->OnSetText(Race().GetCurrentPhase());
        _targetText->SetText(std::to_string(Race().GetCurrentRankTargetScore()));
        _descriptionText->OnSetLanCfgId(Description(stage));
        _btnPlay->SetActive(!NeedReStartRank && Race().IsActAvailable());
    }

    void OnTimeUp() override { LeadsTo(CloseOnceInFront()); }
    Task<> CloseOnceInFront() {
        co_await Until([this] { return !IsOpen() || InFront(); });
        if (IsOpen()) OnClose();
    }
    void OnGiftBoxClicked(const Node& box) { ShowGiftTips(box, Race().GetCurrentPhaseRewardData()); }

    // Again whenever a rival overtakes or arrives while the page is open.
    Task<> Present() {
        while (IsOpen()) {
            const auto shown = Standing();
            co_await Drive();
            if (IsOpen()) co_await CheckRankingComplete();
            if (NeedReStartRank) co_return;
            co_await Until([&] { return !IsOpen() || (InFront() && Race().IsActAvailable() && Standing() != shown); });
            if (IsOpen()) UpdateView();
        }
    }

    Task<> Drive() {
        TouchBlock block;
        std::vector<Task<>> drives;
        for (auto& lane : _cachedUserItem) drives.push_back(lane->Drive(BetweenLanes * float(drives.size())));
        for (Task<>& drive : drives) co_await drive;
    }

    Task<> CheckRankingComplete() {
        if (auto receipt = Race().ClaimStage()) {
            co_await OpenGift(*receipt);
        } else {
            if (Race().IsOver() && !Race().IsWon()) Race().ResetData();
            co_await ShowRulesOnce();
        }
    }

    Task<> OpenGift(Receipt receipt) {
        NeedReStartRank = true;
        co_await OpenBox(TakeOff(_cachedUserItem.at(0)->Gift()), receipt); // the first lane is the player's
        if (Alive()) OnClose();
    }
};
