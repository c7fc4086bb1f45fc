#include "economy/bar/CurrencyBar.h"

#include "economy/bar/MoreCoinDialog.h"
#include "economy/lives/Lives.h"
#include "economy/lives/ThewDialog.h"
#include "economy/services/Adverts.h"
#include "economy/services/PlayNext.h"
#include "economy/services/SeasonStars.h"
#include "engine/draw/Afterimage.h"
#include "engine/frame/Time.h"
#include "engine/scene/Scene.h"
#include "foundation/core/Safely.h"
#include "foundation/tables/YmAsyncLoader.h"
#include "platform/clock/YmTimeSystem.h"
#include "ui/dialogs/GlobalEventInterrupter.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/dialogs/YmUIRootObject.h"
#include "ui/ScreenLessons.h"
#include "ui/words/TextId.h"
#include "userdata/map/MapDataManager.h"
#include "userdata/player/GUserData.h"

using enum CurrencyType;

namespace {

const AssetKey barTemplate("Assets/Kitchen/UI_Pub/Prefab/currency.prefab");
const TextId Thousands{9600007}, Millions{9600008}, Billions{9600009};
constexpr AnimatorId ID_ANI_SHOW = "Show", ID_ANI_BROKEN = "broken";
constexpr int LivesLesson = 870;

struct Loading {
    bool runs = false;
};

CurrencyBar* Present() { return dynamic_cast<CurrencyBar*>(Service<BalanceBar>::Get()); }

// Of the time to the next life: "29", "59".
std::pair<std::string, std::string> MinutesAndSeconds(int seconds) {
    return {fmt::format("{:02}", seconds / 60 % 60), fmt::format("{:02}", seconds % 60)};
}

} // namespace

CurrencyBar* CurrencyBar::Instance() {
    if (!Present() && !Instances::Of<Loading>().runs) Load().Forget();
    return Present();
}

Task<Ref<CurrencyBar>> CurrencyBar::Load() {
    if (Present()) co_return Present();
    Instances::Of<Loading>().runs = true;
    Ref<Template> prefab = co_await YmAsyncLoader::LoadAssetAsync<Template>(barTemplate);
    Instances::Of<Loading>().runs = false;
    if (!prefab) Log::Error("资源加载失败=====>{}", barTemplate.Text());
    if (prefab && !Present()) {
        YmUIRootObject::Instance(); // its camera shows the bar
        Node* node = prefab->Instantiate();
        node->SetKept(true);
        Present()->Hide();
    }
    co_return Present();
}

void CurrencyBar::Awake() {
    Bind(*GetNode());
    Service<BalanceBar>::Set(this);
    Own(Booking::OnBooked().Add([this](const Receipt&) { ForceUpdate(); }));
    Own(BarHolds::OnChanged().Add([this] { ForceUpdate(); }));
    Own(MapDataManager::Instance().OnCurrentWorld.Add([this] { UpdateCoinIcon(); }));
    Own(m_Animator->Listen([this](const Animator::Notice&) { m_Animator->SetBool(ID_ANI_SHOW, false); }));
    UpdateCoinIcon();
}

void CurrencyBar::OnDestroy() {
    if (Service<BalanceBar>::Get() == this) Service<BalanceBar>::Set(nullptr);
}

// ---------------------------------------------------------------- showing

void CurrencyBar::Show(CurrencyType types, bool immediately, int alignment) {
    bool changes = types != _currentDisplayType || alignment != CurrencyAlignment();
    GetNode()->SetActive(true);
    Wear({types, alignment, GetSortingOrder()});
    if (changes && !immediately) m_Animator->SetBool(ID_ANI_SHOW, true);
}

void CurrencyBar::SetLook(const Look& look) {
    if (auto after = m_AfterBorrower.lock()) *after = look;
    Wear(look);
}

Subscription CurrencyBar::Borrow() {
    auto after = std::make_shared<Look>(GetLook());
    m_AfterBorrower = after;
    Hide();
    return Subscription([bar = Ref<CurrencyBar>(this), after] {
        if (!bar) return;
        bar->pacIcon->SetActive(false);
        bar->Wear(*after);
    });
}

void CurrencyBar::Wear(const Look& look) {
    const bool sinks = look.order < m_Order; // below a dark ground that is still fading
    const bool changes = look.types != _currentDisplayType || look.alignment != CurrencyAlignment() || sinks;
    if (changes && std::exchange(m_IsSeen, false)) Afterimage::Leave(*m_Root_Group->GetNode(), Afterimage::Way::Fades);
    _currentDisplayType = look.types;
    UpdateLayoutAlignment(look.alignment);
    SetSortingOrder(look.order);
    Lives::Instance().Regenerate();
    ForceUpdate();
}

void CurrencyBar::Update() {
    m_UpdateTick += m_UpdateUI ? Time::Delta() : 0;
    if (m_UpdateTick < 1) return;
    m_UpdateTick = std::fmod(m_UpdateTick, 1.f);
    Lives::Instance().Regenerate();
    ForceUpdate();
}

void CurrencyBar::LateUpdate() {
    m_CoinPlus->SetActive(BarHolds::HasPlus() && CanExplainCoins());
    m_DiamondPlus->SetActive(BarHolds::HasPlus() && CanOpenShop());
    _parentCanvas->m_SortingOrder = m_Order; // no sooner, so that old balances fade where they were seen
    m_IsSeen = true;
}

void CurrencyBar::ForceUpdate() {
    Balances shown = BarHolds::Shown();
    auto* season = Service<SeasonStars>::Get();
    auto counter = [this](CurrencyType type, Node& group, Text& text, int value) {
        group.SetActive(Has(_currentDisplayType, type));
        text.SetText(ParseCurrencyValueString(type, value));
    };
    UpdateThew(shown);
    counter(COIN, *m_Coin, *m_Text_Coin, shown.coins);
    counter(DIAMOND, *m_Diamond, *m_Text_Diamond, shown.diamonds);
    counter(STAR, *m_Star, *m_Text_Star, season ? season->GetCurrentUserStar() : 0);
    _diamondClickTips->UpdateStatus();
}

void CurrencyBar::UpdateThew(const Balances& shown) {
    bool shows = Has(_currentDisplayType, THEW), unlimited = shown.unlimitedSeconds > 0, full = shown.lives >= Lives::Most();
    m_Thew->SetActive(shows && !unlimited);
    m_InfinityThew->SetActive(shows && unlimited);
    if (!shows) HeartBrokenCallback();

    m_InfinityThew_Text->SetText(YmTimeSystem::TimeSpanFormat(shown.unlimitedSeconds));
    m_Text_Thew->SetText(std::to_string(shown.lives));
    m_ThewPlus->SetActive(!full);
    m_Thew_Fll_Text->GetNode()->SetActive(full);
    m_Thew_Update_Text->GetNode()->SetActive(!full);
    const auto left = Lives::Instance().SecondsToNext();
    if (!left) return; // they are full already, and the last heart still flies here
    auto [minutes, seconds] = MinutesAndSeconds(*left);
    m_Thew_Update_Text->OnSetText(minutes, seconds);
}

void CurrencyBar::UpdateTextValue(CurrencyType type, int count) {
    if (type != COIN && type != DIAMOND) return;
    BarHolds::CountUp(type, count);
    (type == COIN ? m_Text_Coin : m_Text_Diamond)->SetText(std::to_string(count));
    TriggerScale(type);
}

std::string CurrencyBar::ParseCurrencyValueString(CurrencyType type, int value) {
    constexpr int unitBaseK = 1000, unitBaseM = 1'000'000, unitBaseB = 1'000'000'000;
    bool shortened = type == DIAMOND || type == COIN;
    if (shortened && value >= unitBaseB) return Billions(value / unitBaseB);
    if (shortened && value >= unitBaseM) return Millions(value / unitBaseM);
    if (type == DIAMOND && value >= 10 * unitBaseK) return Thousands(value / unitBaseK);
    return std::to_string(std::max(value, 0));
}

std::string CurrencyBar::getNextThewTimeString() {
    auto left = Lives::Instance().SecondsToNext();
    if (!left) return "";
    auto [minutes, seconds] = MinutesAndSeconds(*left);
    return minutes + ":" + seconds;
}

// ---------------------------------------------------------------- icons

Node* CurrencyBar::Icon(CurrencyType type) {
    Layout::Now(*m_Root_Group->GetNode()); // a counter may have come in this frame
    auto& lives = m_InfinityThew->ActiveSelf() ? m_InfinityIcon : m_ThewIcon;
    return (type == COIN ? m_Coin_icon : type == DIAMOND ? m_DiamondIcon : type == STAR ? m_StarIcon : lives)->GetNode();
}

void CurrencyBar::TriggerScale(CurrencyType type) { Icon(type)->Get<CurrencyBar_IconAni>()->TriggerScale(); }

Picture* CurrencyBar::GetWorldCoinIcon(int world) {
    int id = world ? world : Balances::Now().world;
    if (id >= 1 && id <= int(_worldCoins->Coins.size())) return _worldCoins->Coins[size_t(id - 1)].Get();
    if (world) Log::Error("找不到世界{}的金币icon,请检查!", world);
    else Log::Error("找不到当前世界的金币icon,请检查!");
    return nullptr;
}

Task<> CurrencyBar::DelayForSpeed(Ref<Animator> animator) {
    co_await Milliseconds(50);
    if (animator) animator->SetSpeed(1);
}

void CurrencyBar::UpdateCoinIcon() {
    for (YmCoinIcon* icon : Scene::FindAll<YmCoinIcon>(Search::All)) icon->UpdateCoinIcon();
    ForceUpdate();
}

// ---------------------------------------------------------------- the broken heart

void CurrencyBar::StopThewUpdateAndAdjustThew() {
    auto& save = GUserData::Instance();
    if (save.IsIthewInInfinite() || save.GetTempThewCostValue() < 1) return; // no heart will break
    m_LostLivesStay = BarHolds::Freeze(THEW, {.lives = std::clamp(save.GetThew(), 0, Lives::Most())});
}

void CurrencyBar::OnLivesLanded() {
    m_LostLivesStay.End();
    BarHolds::Release(THEW);
}

Task<> CurrencyBar::ChargeLostLives() {
    Lives::ChargeReserved();
    if (auto* bar = Instance()) co_await Detached(bar->CheckBrokenAnimation());
}

Task<> CurrencyBar::CheckBrokenAnimation() {
    int& lost = Lives::Instance().m_Lost;
    bool shows = Has(_currentDisplayType, THEW);
    if (shows && (GUserData::Instance().GetThew() == Lives::Most() || !m_Thew->ActiveInTree())) lost = 0;
    if (lost > 0 && shows) co_await BreakHeart(std::exchange(lost, 0));
    else m_LostLivesStay.End();
}

Task<> CurrencyBar::BreakHeart(int lost) {
    int left = GUserData::Instance().GetThew(), before = std::min(left + lost, Lives::Most());
    m_Text_Thew->GetNode()->SetActive(false);
    m_Thew_Broken_before->GetNode()->SetActive(true);
    m_Thew_Broken_before->SetText(std::to_string(before));
    m_HeartBrokenText->SetText(fmt::format("-{}", before - left));
    co_await Seconds(0.3f);

    Task<bool> lesson = ScreenLessons::Teach(LivesLesson, {m_ThewGuideNode.Get()});
    if (Alive() && m_HeartBrokenAnimator->Running()) {
        m_HeartBroken->HeartBrokenDelegate = [this] {
            m_LostLivesStay.End();
            HeartBrokenCallback();
        };
        m_HeartBrokenAnimator->SetBool(ID_ANI_BROKEN, true);
        co_await m_HeartBrokenAnimator->End("broken_in");
        m_HeartBrokenAnimator->SetBool(ID_ANI_BROKEN, false);
    }
    HeartBrokenCallback();
    m_LostLivesStay.End();
    co_await lesson;
}

void CurrencyBar::HeartBrokenCallback() {
    m_Thew_Broken_before->GetNode()->SetActive(false);
    m_Text_Thew->GetNode()->SetActive(true);
}

// ---------------------------------------------------------------- taps

// The bar lies over a dialog that is still opening, and must wait for it like the back key.
static bool TakesTouches() { return BarHolds::TouchEnable() && YmInputController::EscapeEventEnable(); }

void CurrencyBar::OnClickThew() {
    if (TakesTouches() && !YmUIDialogManager::GetDialog<ThewDialog>()) ThewDialog::Show();
}

bool CurrencyBar::CanExplainCoins() {
    auto* adverts = Service<Adverts>::Get();
    auto* scene = Service<PlayNext>::Get();
    bool open = YmUIDialogManager::GetDialog<MoreCoinDialog>() || (adverts && adverts->IsFreeCoinsOpen());
    return !open && (!scene || scene->ExplainsCoins());
}

void CurrencyBar::OnClickCoin() {
    if (TakesTouches() && CanExplainCoins()) MoreCoinDialog::Show();
}

bool CurrencyBar::CanOpenShop() {
    auto* store = Service<Store>::Get();
    return store && !store->IsShopOpen();
}

void CurrencyBar::TriggerDiamondClickAction() {
    if (!TakesTouches() || !CanOpenShop()) return;
    DiamondClickTips::NeedShowTips() = false;
    _diamondClickTips->UpdateStatus();
    DefaultLayoutAlignment();
    Service<Store>::Get()->OpenShop();
}
