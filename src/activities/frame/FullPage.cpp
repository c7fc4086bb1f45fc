#include "activities/frame/FullPage.h"

#include "economy/bar/CurrencyBar.h"
#include "engine/draw/Afterimage.h"
#include "engine/scene/Scene.h"
#include "foundation/tables/YmAsyncLoader.h"
#include "map/camera/YmCameraController.h"
#include "map/main/MapMainUI.h"
#include "ui/dialogs/WhileLoading.h"
#include "ui/sound/YmBackgroundMusic.h"

namespace {

struct Pages {
    Ref<FullPage> open;
    Listeners<> closed;
};
Pages& The() { return Instances::Of<Pages>(); }

} // namespace

bool FullPage::IsOpen() { return bool(The().open); }
Listeners<>& FullPage::OnClosed() { return The().closed; }

// ---------------------------------------------------------------- opening

Task<> FullPage::Open(std::string key, std::function<void(FullPage&)> configure) {
    if (IsOpen()) co_return;
    Ref<Template> prefab;
    {
        const Subscription loading = WhileLoading();
        prefab = co_await YmAsyncLoader::LoadAssetAsync<Template>(key);
    }
    if (IsOpen()) co_return;
    Ref<FullPage> page = prefab ? prefab->Instantiate()->Get<FullPage>() : nullptr;
    if (!page) co_return Log::Error("no page in {}", key);

    The().open = page;
    page->Bind(*page->GetNode());
    configure(*page);
    page->TakeScreen();
    page->StartRoutine(page->OnOpen());
    co_await page->m_Gone;
    if (auto next = std::exchange(page->m_Next, nullptr)) co_await next();
}

void FullPage::TakeScreen() {
    BlockInput(true);
    YmInputController::AddEscapeListener(*this);
    if ((m_Map = MapMainUI::Instance())) m_Map->HideMainUI();
    if ((m_Camera = Scene::Find<YmCameraController>())) m_Camera->EventEnable = false;
    if (auto* bar = CurrencyBar::Instance()) m_BarBefore = bar->GetLook();
    m_BarIsDeaf = BarHolds::HidePlus();
    ShowBalances(CurrencyType::NONE, CurrencyBar::Middle);
}

// ---------------------------------------------------------------- open

void FullPage::BlockInput(bool blocked) {
    m_Block.reset();
    if (blocked) m_Block.emplace();
}

void FullPage::ShowBalances(CurrencyType types, int alignment) {
    auto* bar = CurrencyBar::Instance();
    if (!bar) return;
    bar->SetSortingOrder(GetNode()->Get<Canvas>()->m_SortingOrder + 1);
    bar->Show(types, false, alignment);
}

void FullPage::PlayTune(Sound tune) {
    m_OwnTune = true;
    YmKitchenSoundsManager::PlayM(tune);
}

bool FullPage::OnEscapePressed() {
    if (!m_Closing) OnBack();
    return true;
}

// ---------------------------------------------------------------- closing

void FullPage::Close() {
    if (Alive() && !std::exchange(m_Closing, true)) Leave().Forget();
}

Task<> FullPage::Leave() {
    StopRoutines();
    if (YmUIDialogManager::IsAnyDialogShow()) YmUIDialogManager::OnCloseAllDialog();
    BlockInput(true);
    GiveScreenBack();
    if (auto* music = Scene::Find<YmBackgroundMusic>(); music && m_OwnTune) music->Play();
    if (m_Map) m_Map->ShowMainUI().Forget();
    co_await OnLeave();
    GetNode()->Destroy();
}

Task<> FullPage::OnLeave() {
    Afterimage::Leave(*GetNode(), Afterimage::Way::Fades);
    co_return;
}

void FullPage::GiveScreenBack() {
    m_BarIsDeaf.End();
    if (auto before = std::exchange(m_BarBefore, std::nullopt))
        if (auto* bar = Service<BalanceBar>::Get()) bar->SetLook(*before);
}

void FullPage::OnDestroy() {
    if (The().open != this) return;
    Ref<FullPage> kept = std::exchange(The().open, nullptr);
    if (!m_Closing) m_Next = nullptr; // its scene went
    BlockInput(false);
    GiveScreenBack();
    if (m_Camera) m_Camera->EventEnable = true;
    YmInputController::RemoveEscapeListener(*this);
    OnClosed().Call();
    m_Gone.Set();
}
