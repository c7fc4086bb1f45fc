#include "economy/dev/Fakes.h"
#include "engine/dev/Gallery.h"
#include "engine/scene/Template.h"
#include "level/control/Ym_FightManager.h"
#include "levelflow/dev/FakeEvents.h"
#include "levelflow/offers/Ym_Popup_Offer.h"
#include "levelflow/pause/LevelStakes.h"
#include "levelflow/pause/Ym_Popup_Quit.h"
#include "levelflow/PopupLevelFlow.h"
#include "levelflow/start/LevelOnMap.h"
#include "levelflow/start/Ym_Popup_Level.h"
#include "ui/dialogs/YmUIRootObject.h"
#include "userdata/map/MapDataManager.h"
#include "userdata/start/BootMoment.h"

namespace {

using Cause = Ym_Popup_Offer::Cause;
using Item = Reward::Item;

const MapLevel& Level(int kitchen, int level) { return *MapDataManager::Instance().GetLevelCfg(1, kitchen, level); }

void Offer(Cause cause) { Ym_Popup_Offer::Show(cause).Forget(); }
void Win(int combos) {
    Controller().FightData()->m_CurrentBasicCoin = 1068;
    Controller().FightData()->m_CurrentCoinCombo = combos;
    PopupLevelFlow::Instance().ShowResult(true).Forget();
}
void Warn() { LevelStakes::OnCheckActConfirmPause().Forget(); }

// A button of the page: how far the player has come, the level that runs behind the popup, and the popup.
struct Sight {
    const char* button;
    void (*show)();
    int level = 0; // of the first kitchen; 0: none runs
    std::vector<int> boosters = {};
    MapPlace reached = {1, 2, 25, 0};
};
const Sight sights[] = {
    {"start", [] { Ym_Popup_Level::Show(Level(1, 13)).Forget(); }},
    {"hard", [] { Ym_Popup_Level::Show(Level(1, 15)).Forget(); }},
    {"pink", [] { Ym_Popup_Level::Show(Level(1, 7), {.type = LevelType::Pink}).Forget(); }},
    {.button = "beginner", .show = [] { Ym_Popup_Level::Show(Level(1, 2)).Forget(); }, .reached = {1, 1, 2, 0}},
    {"buy", [] { PopupLevelFlow::Instance().OfferItem(int(Item::糖果)).Forget(); }, 7},
    {"win", [] { Win(180); }, 7},
    {"rich",
     [] {
         FakeEvents::Install().awards = {{.rewardType = Ym_RewardType::钥匙, .count = 1},
                                         {.rewardType = Ym_RewardType::黄金券积分, .count = 15, .ShowDoubleAni = true}};
         Win(180);
     },
     7,
     {int(Item::双倍收入)}},
    {"full", [] { FakeJar::Install().diamonds = 450, Win(0); }, 7},
    {"lose", [] { Controller().LoseConditionType = Enum_CF2_1_lc::烤糊, PopupLevelFlow::Instance().ShowResult(false).Forget(); }, 13},
    {"pause", [] { PopupLevelFlow::Instance().ShowPause(); }, 7, {int(Item::超级炊具)}},
    {"angry", [] { Offer(Cause::Angry); }, 7},
    {"burnt", [] { FakeStore::Install().m_PaidInLastWeek = 999, Offer(Cause::Burnt); }, 7},
    {"binned", [] { FakeEvents::Install().stakes = FakeEvents::Things(3), Offer(Cause::Binned); }, 7},
    {"customers", [] { FakeEvents::Install().stakes = {FakeEvents::Progress()}, Offer(Cause::Customers); }, 7},
    {"time", [] { Booking::Pay("gallery", {.diamonds = Balances::Now().diamonds}), Offer(Cause::Time); }, 7},
    {"free",
     [] {
         Offer(Cause::Burnt);
         Go([]() -> Task<> {
             co_await Until(YmUIDialogManager::GetDialog<Ym_Popup_Offer>);
             YmUIDialogManager::GetDialog<Ym_Popup_Offer>()->SetItemFreeUse();
         }).Forget();
     },
     7},
    {"things", [] { FakeEvents::Install().stakes = FakeEvents::Things(3), Warn(); }, 7},
    {"streak", [] { FakeEvents::Install().stakes = {FakeEvents::Progress()}, Warn(); }, 7},
    {"restart", [] { FakeEvents::Install().restarts = true, Warn(); }, 7},
    {"quit", [] { Ym_Popup_Quit::Show().Forget(); }, 7},
};

class LevelFlowPage final : public Component {
    COMPONENT(LevelFlowPage)
public:
    void Awake() override {
        GetNode()->SetKept(true);
        Own(Controller().OnStarting.Add([this](const LevelStart&) { List().SetActive(false); }));
        YmUIButton::BindEventTouched(*GetNode()->Find("again"), [this] { List().SetActive(true); });
        for (const Sight& sight : sights)
            YmUIButton::BindEventTouched(*List().Find(sight.button), [this, &sight] { Show(sight).Forget(); });
    }

private:
    Node& List() { return *GetNode()->Find("list"); }

    Task<> Show(const Sight& sight) {
        FakeStore::Install().m_PaidInLastWeek = 0;
        FakeAdverts::Install();
        FakeJar::Install().diamonds = 290;
        FakeEvents::Install() = {};
        Booking::Give("gallery", {.diamonds = 100, .items = {{Item::超级炊具, 1}, {Item::立即烹饪无限, 900}}, .lives = 5});
        co_await MapDataManager::Instance().JumpToLevle(sight.reached, {.back = true, .updateCurrentWorldInfo = true});
        Level(1, 7).UnlockToStarGrade(1); // whatever it has won here
        if (sight.level) co_await OpenLevel(sight);
        sight.show();
    }

    static Task<> OpenLevel(const Sight& sight) {
        LevelStart start = LevelOnMap(Level(1, sight.level));
        start.items = sight.boosters;
        PopupLevelFlow::Instance();
        co_await Controller().StartFight(start);
        co_await Until([] { return Controller().FightState() != Ym_FightState::Init; });
    }
};

Task<> Open() {
    co_await BootMoment::PassAll();
    YmUIRootObject::Instance(); // its camera shows the page
    (co_await Assets::Load<Template>("gallery/levelflow"))->Instantiate();
}

const GalleryPage page("levelflow", "the popups before, in and after a level", Open);

} // namespace
