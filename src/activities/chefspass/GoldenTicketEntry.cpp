#include "activities/chefspass/GoldenTicketManager.h"
#include "activities/chefspass/pages/GoldenTicketFinishedPopup.h"
#include "activities/chefspass/pages/GoldenTicketPackPopup.h"
#include "activities/chefspass/pages/GoldenTicketPage.h"
#include "activities/frame/EventEntryPopup.h"
#include "activities/frame/level/Collecting.h"
#include "economy/icons/RemotePackFloatItem.h"
#include "economy/services/PassScore.h"
#include "economy/shop/ProductFamily.h"
#include "economy/shop/ShopDataManager.h"
#include "engine/scene/Scene.h"
#include "level/control/Ym_FightManager.h"
#include "platform/clock/YmTimeSystem.h"
#include "userdata/saves/AllOrNothing.h"

namespace {

const AssetKey ticket("Assets/Kitchen/UI_Pub/Sprites/icon/gold_icon.png");
constexpr int UsualLives = 5, GoldenLives = 8;
constexpr int EarlyTiers = 5; // in them the pack may pop up, from then on the page

bool IsHard(const CF2_1* level) { return level && level->IsHard(); }

// The pass and its two packs. Its month begins and ends only while the time can be trusted.
class GoldenTicketEntry final : public PopupEntry, public LevelActivities, public ProductFamily, public PassScore, public ThewLimit {
public:
    GoldenTicketEntry() {
        Service<PassScore>::Set(this);
        Service<ThewLimit>::Set(this);
    }

private:
    struct Stake { // what the running level pays
        int tickets = 0;
        bool hard = false, doubled = false;
    } m_Stake;
    Subscription m_OnChanged = Pass().OnChanged.Add([this] { RefreshIcon(); });

    static bool IsPass(const PopupDataConfig& row) { return row.resourceName == "GoldenTicket"; }
    static bool IsMainPack(const PopupDataConfig& row) { return row.resourceName == "GoldenTicketMainPack"; }
    bool Serves(std::string_view name) const override { return name.starts_with("GoldenTicket"); }

    // ---- its month
    int CountDown(const PopupDataConfig& row) const override {
        using namespace Stamps;
        if (!IsPass(row)) return 0;
        const Stamp start = row.GetCountDownStartTime(), first = FirstOfMonth(start ? start : YmTimeSystem::GetTimeStamp());
        return int((FirstOfMonth(first + 31 * Day) - first) / Hour);
    }
    Stamp LeftTime(const PopupDataConfig& row) const override {
        return IsPass(row) || !Pass().Row() ? PopupEntry::LeftTime(row) : Pass().Row()->GetLeftCountDownTime();
    }
    bool IsAvailable(const PopupDataConfig& row, bool countsLevels) const override {
        return (IsPass(row) || Pass().IsActAvailable()) && PopupEntry::IsAvailable(row, countsLevels);
    }
    bool EndsWhenBought(const PopupDataConfig&) const override { return false; }
    void Forget() override { Pass().CompleteCollectAnimation(); }

    bool TrustsPhone(const PopupDataConfig&) const override { return false; } // it may have been bought for the month
    void TurnRound(PopupDataConfig& row) override {
        PopupEntry::TurnRound(row);
        if (IsPass(row)) Pass().KeepActivity();
    }
    Round BeforeRestart(PopupDataConfig& row) override {
        if (!row.GetCountDownStartTime()) return Round::Restarts;
        if (Pass().ExsitNotObtainedAward(true)) return Round::StaysClosed; // until the map has settled it
        Pass().ResetAllGoldenTicketData(false);
        return Round::Restarts;
    }

    int MapReturnOrder() const override { return 20; }
    Task<> OnMapReturn(MapMoment moment, PopupDataConfig*) override {
        if (moment != MapMoment::Settlement || Pass().MonthsPast() < 1) co_return;
        if (Pass().OwesCards()) co_await GoldenTicketFinishedPopup::Show();
        else Pass().ResetAllGoldenTicketData(true);
    }

    // ---- on the map
    bool IsListed(const PopupDataConfig&) const override { return YmTimeSystem::IsNetworkTimeValid(); }
    IconDot RedDot(const PopupDataConfig&) const override { return {Pass().ExsitNotObtainedAward(true)}; }
    int TakeCollectCount(const PopupDataConfig& row) override {
        const int tickets = IsPass(row) ? Pass().GetActivityCollectCount() : 0;
        if (tickets) Pass().CompleteCollectAnimation();
        return tickets;
    }
    bool AddScore(PopupDataConfig&, int points) override {
        IncreaseScore(points);
        return true;
    }
    static bool HasNews() { return Pass().GetCurrentActLevel() >= EarlyTiers && Pass().ExsitNotDisplayAward(); }

    bool PopsUp(const PopupDataConfig& row) const override {
        if (!PopupEntry::PopsUp(row) || !YmTimeSystem::IsNetworkTimeValid() || !Pass().Row() || !Pass().Row()->IsAvailable(true))
            return false;
        if (IsPass(row)) return (Pass().GetCurrentActLevel() == 0 && !Pass().IsMainPopupDisplayed()) || HasNews();
        return IsMainPack(row) && !Pass().IsGoldenTicketPackPurchased() && Pass().GetCurrentActLevel() < EarlyTiers;
    }
    std::string PopupKey(const PopupDataConfig& row) const override {
        return Pass().Key(IsMainPack(row) ? "GoldenTicketPack" : row.resourceName);
    }

    Task<> Open(PopupDataConfig& row, bool automatic) override {
        if (IsMainPack(row)) co_await GoldenTicketPackPopup::ShowMainPack("地图页主动弹出", automatic);
        else if (!IsPass(row)) co_await GoldenTicketPackPopup::ShowPhasePack();
        else if (!Pass().IsMainPopupDisplayed()) co_await Invite(row, automatic);
        else if (!automatic || HasNews()) co_await GoldenTicketPage::Show();
    }
    static Task<> Invite(PopupDataConfig& row, bool automatic) {
        auto shown = [] { Pass().SetMainPopupDisplayed(true); };
        return EventEntryPopup::Show(row, automatic,
                                     {.next = GoldenTicketPage::Show, .shown = shown, .rules = {GoldenTicketPage::Rules().key, ""}});
    }

    // ---- in a level
    static bool Pays(const LevelStart& start) {
        return (start.params.type == LevelType::MainLine || start.params.type == LevelType::EndlessChallenge) && Pass().LevelsPay();
    }
    bool HasLeftIcon(const LevelStart&) const override { return Pass().LevelsPay(); }
    int LeftIconScore(bool hard) const override { return Pass().GetCurrentLevelScore(hard); }
    void CheckAct(LevelStart&) override { m_Stake = {.doubled = DoublePoints::Run()}; }
    void OnRunning(const LevelStart& start) override {
        if (!Pays(start)) return;
        const Ym_FightDataManager* level = Ym_FightManager::Instance().FightData();
        m_Stake.hard = start.params.type == LevelType::MainLine && IsHard(level ? level->LevelCfg : start.lvConfig);
        m_Stake.tickets = Pass().GetCurrentLevelScore(m_Stake.hard);
        AllOrNothing::Write([] {
            for (bool hard : {false, true}) Pass().ReduceCurrentLevelScore(hard); // each start lowers both kinds
        });
    }
    std::vector<LevelAward> OnWin(const LevelStart& start) override {
        const Stake won = m_Stake;
        AllOrNothing::Afterwards([this] { m_Stake = {}; }); // a win that the disk refused is booked again
        if (!won.tickets || !Pays(start)) return {};
        Pass().IncreaseScore(won.doubled ? 2 * won.tickets : won.tickets, won.hard);
        return {{.rewardType = Ym_RewardType::黄金券积分, .count = won.tickets, .ShowDoubleAni = won.doubled}};
    }
    std::vector<Ym_ActFightConfirmCheck> ConfirmChecks(const LevelStart& start) const override {
        if (!m_Stake.tickets || !Pays(start)) return {};
        return {{.Order = 160, .items = {{.Icon = ticket, .Count = m_Stake.tickets}}}};
    }
    std::string SidePanel(const LevelStart& start) const override {
        if (start.params.type != LevelType::MainLine || !Pass().LevelsPay() || Pass().IsGoldenTicketPackPurchased()) return {};
        return fmt::format("Assets/Kitchen/Act_GoldenTicket/fight/prefab/{}/ActIcon_LevelPanel.prefab", Pass().CurrentActivityId());
    }

    // ---- its product
    bool Sells(const ShopDataConfig& product) const override { return product.product_id_internal == GoldenTicketManager::ProductId; }
    std::optional<Reward> Goods(const ShopDataConfig& product) override { return product.OwnGoods() += Pass().Welcome(); }
    void OnDelivered(const ShopDataConfig& product, bool) override {
        Pass().OpenGoldenTrack();
        AllOrNothing::Afterwards([page = ShopDataManager::Instance().OrderOf(product).page] { Pass().ProcessGoldPayZraEvent(page); });
    }
    void ShowRestored(const ShopDataConfig&) override { // its order came late
        if (auto* pack = YmUIDialogManager::GetDialog<GoldenTicketPackPopup>()) pack->OnClose();
        if (auto* page = Scene::Find<GoldenTicketPage>()) page->UpdateView();
    }
    bool IsOnOffer(const ShopDataConfig& product) override { return Pass().IsActAvailable() && !product.IsPurchased(); }
    bool KeepsPurchase(const ShopDataConfig&) override { return true; } // the pass's own end takes it back
    std::string CellKey(const ShopDataConfig&) override { return Pass().Key("ShopGoldenTicketItem"); }

    // ---- for rewards and lives
    bool IsActAvailable() override { return Pass().IsActAvailable(); }
    void IncreaseScore(int score) override { Pass().IncreaseScore(score, false); }
    bool IsGoldenTicketPackPurchased() override { return Pass().IsGoldenTicketPackPurchased(); }
    void ShowMainPack(const std::string& page) override { GoldenTicketPackPopup::ShowMainPack(page).Forget(); }
    int MaxThew() override { return IsGoldenTicketPackPurchased() ? GoldenLives : UsualLives; }
};
const PopupEntry::Register<GoldenTicketEntry> chefsPass;

class Ym_Popup_LeftPanelGoldenTicket final : public Component, public Bound {
    COMPONENT(Ym_Popup_LeftPanelGoldenTicket)

    Tap m_OnAct{this, "Bg/btn_act", &Ym_Popup_LeftPanelGoldenTicket::OnBtn_btn_act};

    void Awake() override { Bind(*GetNode()); }
    Task<> OnBtn_btn_act() { return GoldenTicketPackPopup::ShowMainPack("战斗页"); }
};

} // namespace
