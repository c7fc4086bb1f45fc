#include "activities/deliveryrace/MiniLeaderBoardManager.h"
#include "activities/frame/rewards/GiftBar.h"
#include "activities/leaderboard/board/YmLocRankData.h"
#include "activities/leaderboard/pages/CompetitionPage.h"
#include "activities/leaderboard/pages/RankingRow.h"
#include "activities/leaderboard/RaceEntry.h"
#include "economy/calendar/PopupEntry.h"
#include "economy/rewards/YmGiftBoxRewardView.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "ui/dialogs/TouchBlock.h"
#include "ui/dialogs/YmGameResManager.h"
#include "ui/words/TextId.h"
#include "ui/words/YmUILangText.h"
#include "userdata/profile/AvatarFace.h"

namespace {

constexpr float BeforeTheRoad = -100, NextToNothing = 0.01f, AppearSeconds = 0.3f, DriveSeconds = 0.5f;
const AssetKey rules("Assets/Kitchen/Act_MiniLeaderBoard/map/Prefab/tips.prefab");
const TextId TryAgain{9303199}, TooLate{9303201};

const struct Stage {
    TextId running, won;
    int box;
} stages[MiniLeaderBoardManager::LastPhase] = {
    {TextId{9303195}, TextId{9303198}, 2}, {TextId{9303196}, TextId{9303198}, 4}, {TextId{9303197}, TextId{9303202}, 5}};

constexpr int LastDay = 2;
constexpr float BetweenLanes = 0.1f; // seconds
MiniLeaderBoardManager& Race() { return MiniLeaderBoardManager::Instance(); }
auto Standing() { return std::pair(Race().GetCurrentRankState(), Race().GetCurrentUserRanking()); }

const TextId& Description(const Stage& stage) {
    if (Race().IsWon()) return stage.won;
    if (Race().IsOver()) return TooLate;
    if (Race().IsLost()) return Race().DaysSinceStart() >= LastDay ? TooLate : TryAgain;
    return stage.running;
}

// One lane of the Delivery Race: who drives, the van with its wins, and the gift for whoever leads.
class MiniLeaderBoardUserItem final : public Component, public Bound {
    COMPONENT(MiniLeaderBoardUserItem)
public:
    std::function<void(const Node& box)> _giftBoxClickCallback;

    void SetData(const YmLocRankDataAI& entry, const std::string& giftPicture) { // the van stands where it was seen last
        auto& race = MiniLeaderBoardManager::Instance();
        Bind(*GetNode());
        RankingRow::ShowWho(entry, *_avatar, *_userName);
        _scoreText->SetText(std::to_string(entry.Score));
        _bgNode->SetActive(entry.IsPlayer);
        _carBlue->SetActive(entry.IsPlayer);
        _carYellow->SetActive(!entry.IsPlayer);
        _giftNode->SetActive(entry.Rank == 1);
        YmGameResManager::SetSprite(*_giftNode->Get<Image>(), giftPicture);

        m_Last = race.GetRankingLastProgress(ProgressKey());
        m_Share = std::clamp(float(entry.Score) / float(std::max(1, race.GetCurrentRankTargetScore())), 0.f, 1.f);
        _avatar->GetNode()->SetScale(m_Last < 0 ? 0.f : 1.f);
        _carNode->SetPosition(PlaceAt(m_Last));
    }

    Task<> Drive(float delay) { // to where it is now
        if (std::abs(m_Share - m_Last) <= NextToNothing) co_return;
        MiniLeaderBoardManager::Instance().UpdateRankingLastProgress(m_Share, ProgressKey());
        if (m_Last < 0) {
            co_await Tween::Value(*this, 0.f, 1.f, delay, [](float) {});
            co_await Tween::Scale(*_avatar->GetNode(), 1.f, AppearSeconds, Ease::OutBack);
        }
        co_await Tween::Move(*_carNode, PlaceAt(m_Share), DriveSeconds);
    }

    YmRewardGift& Gift() const { return *_giftNode->Get<YmRewardGift>(); }

private:
    float m_Last = -1, m_Share = 0; // of the road; below 0: not seen yet

    Child<AvatarFace> _avatar{this, "avatar"};
    Child<Text> _userName{this, "name/Text"}, _scoreText{this, "roadMask/road/car/text"};
    Child<Node> _bgNode{this, "bg"}, _road{this, "roadMask/road"}, _carNode{this, "roadMask/road/car"}, _giftNode{this, "giftbox"};
    Child<Node> _carBlue{this, "roadMask/road/car/blue"}, _carYellow{this, "roadMask/road/car/yellow"};
    Tap m_OnGift{this, "giftbox", &MiniLeaderBoardUserItem::OnGiftBtnClicked};

    std::string ProgressKey() const { return "_PREFIX" + GetNode()->Name(); }
    glm::vec2 PlaceAt(float share) const { return {share < 0 ? BeforeTheRoad : share * _road->Size().x, _carNode->Position().y}; }
    void OnGiftBtnClicked() { _giftBoxClickCallback(*_giftNode); }
};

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
    std::vector<Ref<MiniLeaderBoardUserItem>> _cachedUserItem;
    bool NeedReStartRank = false; // the stage has ended

    Child<Node> _btnPlay{this, "Bg/btn_play"}, _content{this, "Bg/content"};
    Child<YmUILangText> _phaseText{this, "Bg/phase/Text"}, _descriptionText{this, "Bg/description"};
    Child<Text> _targetText{this, "Bg/target/Text"};
    Tap m_OnPlay{this, "Bg/btn_play", &MiniLeaderBoardMainPage::OpenActivityLevelPopup};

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

const AssetKey flagIcon("Assets/Kitchen/UI_Float/Sprites/gq_wm_icon.png");
const TextId Invitations[MiniLeaderBoardManager::LastPhase] = {TextId{9303191}, TextId{9303192}, TextId{9303193}};

class MiniLeaderBoardEntry final : public RaceEntry {
    MiniLeaderBoardManager& Manager() const override { return MiniLeaderBoardManager::Instance(); }
    int MapReturnOrder() const override { return 60; }
    bool AddScore(PopupDataConfig&, int wins) override { return Manager().AddScore(wins); }

    void Turn(PopupDataConfig& row) override {
        Manager().ResetOldData();
        RaceEntry::Turn(row);
    }
    // Each period begins at the first stage, once a won one is paid.
    Round NextRound(PopupDataConfig&) override { return Manager().IsWon() ? Round::StaysClosed : Round::Restarts; }
    bool PopsUp(const PopupDataConfig& row) const override {
        const YmLocRankState state = GetCurrentRankState();
        const bool hasResult = state == YmLocRankState::超时结束 || state == YmLocRankState::玩家达成目标结束;
        return RaceEntry::PopsUp(row) && (!Manager().Opened() || hasResult);
    }
    Standing GetStanding(const PopupDataConfig& row) override {
        Standing standing = RaceEntry::GetStanding(row);
        standing.rank = Manager().GetCurrentUserRanking(); // also after the end
        return standing;
    }

    EventEntryPopup::Invitation Invitation(PopupDataConfig& row) override {
        const int phase = Manager().GetCurrentPhase();
        return {.join = [this] { Manager().StartLocalRank(); },
                .next = [this, &row] { return OpenPage(row, false); },
                .shown = [this, phase] { Manager().Report("expo", phase); },
                .rules = {.key = MiniLeaderBoardMainPage::HowToPlay().key},
                .phase = phase,
                .description = Invitations[phase - 1]};
    }
    Task<> OpenPage(PopupDataConfig& row, bool automatic) override { return MiniLeaderBoardMainPage::Show(row, automatic); }

    std::vector<LevelAward> OnWin(const LevelStart& start) override {
        if (Counts(start)) Manager().AddScore(1);
        return {};
    }
    Ym_ActFightConfirmCheck AtStake() const override { return {.Order = 120, .items = {{.Icon = flagIcon, .Count = 1}}}; }
};
const PopupEntry::Register<MiniLeaderBoardEntry> miniLeaderBoard;

} // namespace
