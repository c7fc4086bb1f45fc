#include "levelflow/offers/Ym_Popup_Offer.h"

#include "economy/bar/CurrencyBar.h"
#include "engine/draw/Afterimage.h"
#include "engine/scene/Template.h"
#include "level/control/Ym_FightManager.h"
#include "level/display/GoalIcons.h"
#include "levelflow/pause/LevelStakes.h"
#include "ui/dialogs/YmGameResManager.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "ui/words/TextId.h"
#include "userdata/player/GUserData.h"

#include <numbers>

using Item = Reward::Item;

namespace {
struct Terms {
    std::array<int, 3> prices; // of a level's first continue for diamonds, its second, and all later ones
    LevelVideo::Kind video;
    bool slip; // something forbidden happened; else the day is over
};
constexpr Terms Slip{{50, 80, 120}, {VideoPlace::RetryChance, "vadcontinue", 20016, 20017, true}, true};
constexpr Terms DayOver{{80, 100, 150}, {VideoPlace::Continue, "vadlost", 20016, 20015, true}, false};

const TextId LoseProgress{9301045};
constexpr float AfterAnother = 0.2f; // seconds that it stays when a video or a reward has covered it
constexpr float PulseSeconds = std::numbers::pi_v<float> / 10;

} // namespace

struct Ym_Popup_Offer::Row {
    const Terms& terms;
    Item item;
    int asset, lesson; // which of its templates; the tutorial that makes it free once
    const char* picture;
    TextId why, warning;
};

static const Ym_Popup_Offer::Row rows[] = {
    // in the order of the causes
    {Slip, Item::重试机会, 0, 780, "cause-angry", TextId{9602050}, TextId{9301044}},
    {Slip, Item::重试机会, 0, 750, "cause-burnt", TextId{9602051}, TextId{9301044}},
    {Slip, Item::重试机会, 0, 720, "cause-bin", TextId{9602052}, TextId{9301044}},
    {DayOver, Item::获得3个新顾客, 1, 800, "cause-door", TextId{9602053}, TextId{9301043}},
    {DayOver, Item::获得额外30秒, 2, 820, "cause-clock", TextId{9602054}, TextId{9301042}},
};

LevelAnswer Ym_Popup_Offer::Show(Cause cause) {
    const Row& row = rows[int(cause)];
    auto* lessons = Service<LevelLessons>::Get();
    const bool free = lessons && lessons->IsContinueFree(row.lesson);
    if (row.terms.slip && !free) Controller().ConditionTriggered = true;
    auto fill = [&](Ym_Popup_Offer& popup) {
        popup.m_Row = &row;
        popup.m_FreeUse = free;
    };
    const auto popup = co_await YmUIDialogManager::ShowDialog<Ym_Popup_Offer>(fill, std::string(Templates()[row.asset]));
    co_await Until([&] { return !popup; });
    co_return popup.Raw() ? popup->m_Paid : std::nullopt;
}

void Ym_Popup_Offer::OnStart() {
    OptionsCloseAni = YmUIDialogOptionsAni::默认动画;
    m_Video.emplace(m_Row->terms.video);
    m_Restart.emplace(m_Row->terms.video.page);
    m_LeftPanel->Init(*m_PopupBg, WhileAlive(*this, [this] { OnUseItemRetry(); }));
    m_CauseIcon->SetPicture(m_Assets->GetSpriteByName(m_Row->picture));
    m_CauseText->OnSetLanCfgId(m_Row->why);
    m_content_text->OnSetLanCfgId(m_Row->warning);
}

Task<> Ym_Popup_Offer::OnLoadRes(bool) { m_Coin = co_await LoadFightCoinIcon(Controller().Current().params.type); }

void Ym_Popup_Offer::OnShow() {
    YmUIDialog::OnShow();
    if (m_Paid) return;
    m_Goal->OnUpdateUI(*Controller().FightData()->LevelCfg, m_Coin.Get());
    OnUpdateUI();
    if (auto* bar = CurrencyBar::Instance()) bar->Show(CurrencyType::DIAMOND, true, CurrencyBar::Right);
    if (!m_Row->terms.slip) YmKitchenSoundsManager::Play(Sound::ContinueOffer);
}

void Ym_Popup_Offer::OnShowed() {
    YmUIDialog::OnShowed();
    if (m_Paid) return;
    auto* lessons = Service<LevelLessons>::Get();
    bool taught = lessons && lessons->CheckOffer(m_Row->lesson, *this);
    if (!taught && !m_FreeUse) m_LeftPanel->Show(m_Row->item).Forget();
}

void Ym_Popup_Offer::OnUpdateUI() {
    const int stock = m_ShownStock = GUserData::Instance().GetItemCount(m_Row->item);
    const bool restarts = m_FlagConfirm && !m_FreeUse && LevelRestart::Possible();
    Afterimage::SetActive(*m_Content, !m_FlagConfirm);
    m_ActConfirm->SetActive(m_FlagConfirm);
    m_FreeUseIconObject->SetActive(m_FreeUse);
    m_ItemNumberObject->SetActive(!m_FreeUse);
    m_ItemNumber->SetText(std::to_string(stock));
    m_TextPrice->SetText(std::to_string(GetPrice()));

    m_BtnUseCenter->SetActive(m_FreeUse || stock > 0);
    m_btn_cost->SetActive(!m_FreeUse && stock < 1);
    m_Video->ShowButton(*m_btn_ad, !m_FreeUse && !restarts && m_Video->Available());
    m_Restart->ShowButtons(restarts, *m_btn_ad_restart, *m_btn_replay);
}

int Ym_Popup_Offer::GetPrice() const { return m_Row->terms.prices[std::clamp(Controller().ConditionCount, 0, 2)]; }

void Ym_Popup_Offer::OnUpdateDialog(float dt) {
    if (m_Paid && (m_CloseDelay -= dt) <= 0 && !Closing()) OnClose();
    if (!Decided() && GUserData::Instance().GetItemCount(m_Row->item) != m_ShownStock) OnUpdateUI(); // a pack that came late
    if (!Pulses()) return;
    m_AniTime += dt;
    m_ActConfirm->SetScale(Pulses() ? 1 + 0.1f * std::sin(10 * m_AniTime) : 1);
}

// ---------------------------------------------------------------- going on

void Ym_Popup_Offer::SetItemFreeUse() {
    m_FreeUse = true;
    OnUpdateUI();
}

void Ym_Popup_Offer::OnBtn_btn_use() {
    if (Decided()) return;
    if (m_FreeUse) return GoOn({.diamonds = -1});
    if (TakeItem()) return GoOn({});
    const int price = GetPrice();
    if (!Booking::Pay("level continued", {.diamonds = price})) return Store::OfferDiamonds();
    YmKitchenSoundsManager::Play(Sound::SpendDiamonds);
    ++Controller().ConditionCount;
    GoOn({.diamonds = price});
}

bool Ym_Popup_Offer::TakeItem() { return Booking::Pay("level continued", {.items = {{m_Row->item, 1}}}).has_value(); }

void Ym_Popup_Offer::GoOn(LevelContinue paid, float delay) {
    m_Paid = paid;
    m_CloseDelay = delay;
}

// A revive pack has brought the item.
void Ym_Popup_Offer::OnUseItemRetry() {
    if (!Decided() && TakeItem()) GoOn({}, AfterAnother);
}

void Ym_Popup_Offer::OnBtn_btn_ad() {
    if (Decided()) return;
    m_Video->Play(*this, [this](auto&) {
        if (!Decided()) GoOn({.watchedAd = true}, AfterAnother);
    });
}

void Ym_Popup_Offer::OnBtn_btn_ad_restart() {
    if (!Decided()) m_Restart->ForVideo(*this);
}

void Ym_Popup_Offer::OnBtn_btn_replay() {
    if (!Decided()) m_Restart->ForDiamonds();
}

// ---------------------------------------------------------------- giving up

bool Ym_Popup_Offer::Pulses() const { return m_FlagConfirm && m_AniTime < PulseSeconds; }

void Ym_Popup_Offer::OnBtn_Close() {
    if (Decided() || Pulses()) return;
    if (m_FlagConfirm || !ShowStakes()) return OnClose();
    m_FlagConfirm = true;
    OnUpdateUI();
}

bool Ym_Popup_Offer::OnEscapePressed() {
    OnBtn_Close();
    return true;
}

bool Ym_Popup_Offer::ShowStakes() {
    if (auto progress = LevelStakes::OnCheckActConfirmProgress(); progress && !progress->panel.empty()) {
        ShowProgress(progress->panel).Forget();
        return true;
    }
    LevelStakes::Items items = LevelStakes::OnCheckActConfirmItem();
    LevelStakes::ShowItems(items, *m_ItemPrefab, *m_ActDetail);
    return !items.empty();
}

Task<> Ym_Popup_Offer::ShowProgress(std::string panel) {
    m_ActDetail->OnSetLanCfgId(LoseProgress);
    Ref<Template> bar = co_await YmGameResManager::LoadPrefab(std::move(panel));
    if (bar && Alive()) bar->Instantiate(m_ActProgress);
}
