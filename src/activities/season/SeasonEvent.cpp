#include "activities/scenes/popups/SceneEntryPopup.h"
#include "activities/scenes/SceneEvent.h"
#include "activities/season/SeasonActivityDataManager.h"
#include "activities/season/SeasonRanking.h"
#include "activities/season/Ym_SeasonFightManager.h"
#include "engine/core/Format.h"
#include "engine/layout/Image.h"
#include "level/control/Ym_FightManager.h"
#include "ui/dialogs/YmGameResManager.h"
#include "ui/words/TextId.h"
#include "ui/words/YmUILangText.h"

namespace {

const AssetKey starIcon("Assets/Kitchen/UI_Pub/Sprites/icon/activity_icon.png");
const AssetKey coinIcon("Assets/Kitchen/Act_Season/map/Sprites/icon_activity.png");
const AssetKey startPicture("Assets/Kitchen/Act_Season/Fight/Sprites/{0}/level_decorate.png", "1,2");
const AssetKey winPicture("Assets/Kitchen/Act_Season/Fight/Sprites/{0}/win_icon.png", "1,2");
const AssetKey winningChef("Assets/Kitchen/KitchenFight/Spine/Girl_Win.prefab");
const AssetKey losingChef("Assets/Kitchen/KitchenFight/Spine/Girl_Lose.prefab");

// One kitchen has a chef of her own where its content brings one, and one shows the icons of other events.
constexpr int OwnChefKitchen = 6, LeftIconsKitchen = 5;
constexpr const char* ownWinningChef = "Assets/Kitchen/Act_Season/Fight/Prefab/1/ShawarmaGirl_Win.prefab";
constexpr const char* ownLosingChef = "Assets/Kitchen/Act_Season/Fight/Prefab/1/ShawarmaGirl_Lose.prefab";
constexpr const char* ownBannerChef = "Assets/Kitchen/Act_Season/Fight/Prefab/1/ShawarmaAvatar.prefab";

const TextId ComingSoon{9305001}, LevelName{9301022}, EndlessLevelName{9301112};

int Kitchen() { return Ym_SeasonFightManager::Instance().FightKitchen(); }
std::string Chef(const char* own, std::string usual) { return Kitchen() == OwnChefKitchen && Assets::Exists(own) ? own : usual; }

// What the running level has earned for the ranking, which ends with the season.
int SeasonCoins() {
    constexpr int ForALikeOrDish = 10;
    if (Season().IsOver()) return 0;
    const Ym_FightDataManager* level = Ym_FightManager::Instance().FightData();
    if (!level || !level->LevelCfg) return 0;
    switch (level->LevelCfg->t_enum) {
    case Enum_CF2_1_t::获得一定点赞:
    case Enum_CF2_1_t::上一定的菜品: return level->m_CurrentTargetValue * ForALikeOrDish;
    case Enum_CF2_1_t::获得一定金币:
        return (level->m_CurrentBasicCoin + std::max(0, level->m_CurrentCoinCombo)) *
               (level->Items.IsUsingItem(Enum_CD0_GConfig_data::双倍收入) ? 2 : 1);
    default: return 0;
    }
}

// The Season: one entry for the rows of all themes. Card, scene and completion lie in the theme's folder.
class SeasonEvent final : public SceneEvent {
public:
    SeasonEvent()
        : SceneEvent({.name = "Season",
                      .type = LevelType::Season,
                      .kind = {.coin = coinIcon, .devicesFromTable = true},
                      .model = 4,
                      .rules = "Assets/Kitchen/Act_Season/map/Prefab/Tips.prefab",
                      .start = "Assets/Kitchen/Act_Season/Fight/Prefab/1/popup_level_season.prefab",
                      .lose = "Assets/Kitchen/Act_Season/Fight/Prefab/1/popup_lose_season.prefab",
                      .win = "Assets/Kitchen/Act_Season/Fight/Prefab/1/popup_win_season.prefab",
                      .introduced = &Season().m_Season.introduced,
                      .rulesKey = SeasonActivityDataManager::SeasonActivityActivityGuideKey,
                      .restarts = true,
                      .begins = "开始季节活动关卡：{1}-{2}-{3}[{4}] (0)",
                      .noTables = "季节活动关卡配置错误1：wid={1}, kitchenId={2}, level={3}, star={4}",
                      .noRow = "季节活动关卡配置错误2：wid={1}, kitchenId={2}, level={3}, star={4}"}) {
        // Endless levels count from 1 again, where the first dishes are taught.
        Own(Ym_FightManager::Instance().OnStarted.Add([](const LevelStart& start) {
            Ym_FightManager::Instance().FoodGuideDisableFlag = start.params.type == LevelType::Season && Season().IsEndlessMode();
        }));
    }

private:
    // ---- on the map
    bool Serves(std::string_view name) const override { return SeasonTheme::Named(name); }
    bool InDateWindow(const PopupDataConfig& row) const override { return SeasonActivityDataManager::InDates(row); }
    void TurnRound(PopupDataConfig& row) override {
        if (InDateWindow(row)) PopupEntry::TurnRound(row); // it is never marked finished
    }
    std::string PopupKey(const PopupDataConfig& row) const override { return SeasonTheme::Key(row.resourceName, "MainPopup"); }

    Task<> Open(PopupDataConfig& row, bool automatic) override {
        co_await Season().Join(row);
        if (!Season().Holds(row)) co_return;
        if (Season().IsTrailerMode(row)) co_await PopupBase::Show<SceneEntryPopup>(row, automatic);
        else co_await SceneEvent::Open(row, automatic);
    }

    int MapReturnOrder() const override { return 30; }
    Task<> OnMapReturn(MapMoment moment, PopupDataConfig*) override {
        if (moment != MapMoment::Settlement || !Season().IsOver()) co_return;
        co_await Season().Settle();
        RebuildIcons();
    }

    bool AddScore(PopupDataConfig& row, int wins) override {
        if (!row.IsAvailable() || !Season().Begin(row)) return false;
        Season().IncreaseCurrentUserStar(wins);
        return true;
    }

    // ---- its levels
    int GetUserLevel() const override { return Season().GetUserFightLevel(); }
    Task<LevelId> NextLevel(std::string) override { co_return LevelId{Ym_SeasonFightManager::FightWorld, Kitchen(), GetUserLevel(), 1}; }
    const CF2_1* LevelRow(Ym_FightConfig& tables, LevelId&) override { return Ym_SeasonFightManager::GetLevelConfig(tables); }
    const char* BeginLog() const override {
        return Season().IsEndlessMode() ? "开始季节活动关卡[无尽模式]：{1}-{2}-{3}[{4}] (0)" : Is.begins;
    }
    bool HasLeftIcons(const LevelStart& start) const override { return start.id.kitchen == LeftIconsKitchen; }

    std::optional<LevelKind> KindOf(LevelType type) const override {
        std::optional<LevelKind> kind = SceneEvent::KindOf(type);
        if (kind) kind->cook = Chef(ownBannerChef, "");
        return kind;
    }

    std::optional<Title> PauseTitle(const LevelStart& start) const override {
        return Title{Season().IsEndlessMode() ? EndlessLevelName : LevelName, start.id.level};
    }

    std::vector<Ym_ActFightConfirmCheck> ConfirmChecks(const LevelStart& start) const override {
        constexpr int BeforeTheLife = 180;
        if (start.params.type != Is.type) return {};
        Ym_ActFightConfirmCheck check{.Order = BeforeTheLife};
        if (const int coins = SeasonCoins(); coins > 0) check.items.push_back({.Icon = coinIcon, .Count = coins});
        if (!Season().IsEndlessMode()) check.items.push_back({.Icon = starIcon, .Count = 1});
        return {check};
    }

    std::vector<LevelAward> OnSaveWin() override {
        std::vector<LevelAward> awards;
        Season().IncreaseCurrentUserStar(1);
        if (Season().NeedAddStar()) awards.push_back({.rewardType = Ym_RewardType::季节活动积分, .count = 1, .rewardIcon = starIcon});
        if (const int coins = SeasonCoins(); coins > 0) {
            awards.push_back({.rewardType = Ym_RewardType::季节活动金币, .count = coins, .rewardIcon = coinIcon});
            if (auto* ranking = Service<SeasonRanking>::Get()) Safely("the season's ranking", [&] { ranking->IncreaseUserCoins(coins); });
        }
        return awards;
    }

    // ---- its popups
    Task<> Dress(Window window, Node& node) override {
        const Ref<Node> popup(&node);
        if (window == Window::Card) DressCard(node);
        if (window == Window::Start) co_await ShowPicture(node.Find("Bg/dect"), startPicture);
        if (window == Window::Lose) co_await PlaceChef(node.Find("Bg/CharacterLeft"), Chef(ownLosingChef, losingChef));
        if (window != Window::Win) co_return;
        co_await ShowPicture(node.Find("Bg/ele/hero"), winPicture);
        if (popup) co_await PlaceChef(popup->Find("Bg/ele/CharacterLeft"), Chef(ownWinningChef, winningChef));
    }

    static void DressCard(Node& card) {
        const bool trailer = Season().Row() && Season().IsTrailerMode(*Season().Row());
        card.Find("Bg/btn_play")->SetActive(!trailer);
        card.Find("Bg/timeLimited")->SetActive(!trailer);
        card.Find("Bg/trailer")->SetActive(trailer);
        card.Find("Bg/frame/title/Text")->Get<YmUILangText>()->OnSetLanCfgId(trailer ? int(ComingSoon) : Season().Theme().title);
    }

    static Task<> ShowPicture(Ref<Node> place, const AssetKey& pattern) {
        const std::string key = *Format(pattern, Kitchen());
        Ref<Picture> picture;
        if (Assets::Exists(key)) picture = co_await YmGameResManager::LoadAssetAsync<Picture>(key);
        if (!place) co_return;
        place->Get<Image>()->SetPicture(picture.Get());
        place->SetActive(bool(picture));
    }

    static Task<> PlaceChef(Ref<Node> place, std::string key) {
        Ref<Template> chef = co_await YmGameResManager::LoadPrefab(std::move(key));
        if (chef && place) chef->Instantiate(place.Get());
    }
};
const PopupEntry::Register<SeasonEvent> season;

} // namespace
