#include "activities/season/scene/SeasonActivityMapScene.h"

#include "activities/frame/EventCompletePopup.h"
#include "activities/season/SeasonActivityDataManager.h"
#include "activities/season/SeasonRanking.h"
#include "app/scenes/EventScene.h"
#include "app/scenes/SceneLoader.h"
#include "config/game/CD2_1_Guide.h"
#include "economy/bar/CurrencyBar.h"
#include "ui/dialogs/TouchBlock.h"
#include "ui/ScreenLessons.h"
#include "ui/words/TextId.h"

namespace {

const TextId Rewards{9100045};
constexpr int BarLesson = int(Enum_CD2_1_Guide_gt::_980_高亮礼盒进度条), PlayLesson = int(Enum_CD2_1_Guide_gt::_990_点击右下角关卡按钮);

// That of the save's theme, else the first that there is.
std::string SceneKey() {
    std::string key = SeasonTheme::Key(Season().Theme().name, "SceneSeason");
    for (const SeasonTheme& theme : SeasonThemes)
        if (!Assets::Exists(key)) key = SeasonTheme::Key(theme.name, "SceneSeason");
    return key;
}
const EventScene restaurant({LevelType::Season, SceneKey, "加载季节活动餐厅场景...", EventMapScene::Ready});

// Once a level is won.
SeasonRanking* ShownRanking() {
    auto* ranking = Service<SeasonRanking>::Get();
    return ranking && Season().GetCurrentPassLevelCount() > 0 ? ranking : nullptr;
}

} // namespace

CurrencyType SeasonActivityMapScene::BarShows() const {
    using enum CurrencyType;
    return Season().NeedShowCurrencyStarBar() ? STAR | THEW | DIAMOND : THEW | DIAMOND;
}

Task<> SeasonActivityMapScene::Prepare() {
    m_Theme = Season().CurrentSeasonActivityName();
    if (auto* ranking = Service<SeasonRanking>::Get(); ranking && Season().Row() && ranking->GetOpenedRankingName().empty())
        ranking->Start(m_Theme);
    _progress->m_Bar->m_OnTap = [this](int box) { GiftBoxClickCallback(box); };
    for (const auto* gift : Season().GetRewardConfigs()) CommonRewardTips::CacheResource(gift->Gift());
    UpdateView();
    co_await InitDecoration();
}

Task<> SeasonActivityMapScene::Arrive() {
    co_await CheckThewAnimation();
    co_await TurnSigns();
    const bool finished = co_await UpdateViewAndCheckAward();
    if (!co_await m_Turn->Comes()) co_return;
    if (!Season().Row() && Season().GetCurrentPassLevelCount() > 0) co_await OnRankingClicked();
    else if (!finished) co_await CheckAwardComplete(); // else the player may look at the place
}

// ---------------------------------------------------------------- what it shows

void SeasonActivityMapScene::UpdateView() {
    const bool done = Season().CanBeDecorated() && DecorationManager::Instance().IsAllItemDecorated(m_Theme);
    const int won = Season().GetCurrentPassLevelCount(), total = Season().GetTotalNormalLevel();
    UpdateRankingUI();
    UpdateRoleStatus();
    if (_btnPhoto) _btnPhoto->SetActive(done);
    m_ButtonTips->SetActive(!done);
    _btnPlay->SetActive(won < total);
    _btnPlayInfinite->SetActive(won >= total);
    _levelText->SetText(std::to_string(std::min(won + 1, total)));
    _progress->GetNode()->SetActive(Season().GetCurrentPhase() == 1);
    if (Season().GetCurrentPhase() == 1) _progress->UpdateView();
}

void SeasonActivityMapScene::UpdateRoleStatus() {
    if (!_roleContainer) return;
    for (auto& role : _roleContainer->Children()) role->SetActive(DecorationManager::Instance().CanShowMapRoleItem(m_Theme, role->Name()));
}

void SeasonActivityMapScene::UpdateRankingUI() {
    SeasonRanking* ranking = ShownRanking();
    _rankingNode->SetActive(ranking);
    if (!ranking) return;
    _rankingText->SetText(std::to_string(ranking->GetCurrentUserRanking()));
    if (PopupDataConfig* row = Season().Row()) m_RankingTime->Run(*row, {});
    else m_RankingTime->ShowOver();
}

void SeasonActivityMapScene::GiftBoxClickCallback(int box) {
    ShowGiftTips(_progress->m_Bar->Box(box), Season().GetRewardConfigs().at(box)->Gift());
}

// ---------------------------------------------------------------- steps

Task<bool> SeasonActivityMapScene::UpdateViewAndCheckAward() {
    if (Season().GetCurrentPhase() > 1) { // it has no more boxes
        UpdateView();
        co_return false;
    }
    {
        TouchBlock block;
        co_await _progress->Collect();
    }
    UpdateView();
    co_await CheckAward();
    co_return Season().GetCurrentPhase() > 1;
}

Task<> SeasonActivityMapScene::CheckAward() {
    for (int box = 0; const auto* gift : Season().GetRewardConfigs()) {
        Node& place = _progress->m_Bar->Box(box++);
        if (!gift->IsDue()) continue;
        auto mark = [gift] { Season().MarkObtained(*gift); };
        if (!co_await OpenGift(place, gift->Gift(), mark, Rewards())) co_return;
        UpdateView();
    }
    if (Season().GetCurrentPhase() > 1) co_await EventCompletePopup::Show(SeasonTheme::Key(m_Theme, "Complete"));
    ShowBar();
}

Task<> SeasonActivityMapScene::CheckAwardComplete() {
    if (!co_await ShowPopups(FloatPosition::Right)) co_return;
    if (ScreenLessons::Due(PlayLesson) && !Season().IsEndlessMode()) co_await ShowLesson();
    else co_await CheckRankingStatus();
}

Task<> SeasonActivityMapScene::CheckRankingStatus() {
    if (auto* ranking = ShownRanking(); ranking && ranking->NeedShowGRankingPopup()) {
        ranking->SetShowRankingPopup(false);
        co_await OnRankingClicked();
    } else if (NeedAutoPopLevel && !m_AfterRules && !CanFix()) { // it would cover the green sign
        OpenLevelPopup("SeasonActivityMapScene");
    }
}

Task<> SeasonActivityMapScene::ShowLesson() {
    co_await ScreenLessons::Teach(BarLesson, {_guideNode.Get()});
    if (co_await ScreenLessons::Teach(PlayLesson, {_btnPlay.Get()})) OpenLevelPopup("SeasonActivityMapScene");
}

// After the season's end its page leads to the map.
Task<> SeasonActivityMapScene::OnRankingClicked() {
    if (auto* ranking = Service<SeasonRanking>::Get()) co_await ranking->ShowPage(m_Theme);
    if (!Alive()) co_return;
    if (!Season().Row()) co_return SceneLoader::Instance().LoadingMainScene().Forget();
    UpdateRankingUI();
    ShowBar();
}
