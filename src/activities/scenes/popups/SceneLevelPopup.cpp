#include "activities/scenes/popups/SceneLevelPopup.h"

#include "activities/scenes/SceneEvent.h"
#include "config/kitchen/Ym_FightDataLoader.h"
#include "economy/lives/ThewDialog.h"
#include "level/control/Ym_FightManager.h"
#include "levelflow/PopupLevelFlow.h"
#include "ui/dialogs/WhileLoading.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "userdata/player/GUserData.h"

namespace {

struct Opening {
    std::weak_ptr<void> busy; // held by the call that opens one
};

std::string Line(const char* text, const std::string& fromlocation, const LevelId& id) {
    return fmt::format(fmt::runtime(text), fromlocation, id.world, id.kitchen, id.level, id.star);
}

Task<> Start(SceneEvent* event, LevelStart start) {
    Log::Info("{}", Line(event->BeginLog(), "", start.id));
    co_await Ym_FightManager::Instance().StartFight(std::move(start));
}

} // namespace

Task<Ref<SceneLevelPopup>> SceneLevelPopup::Show(SceneEvent& event, std::string fromlocation) {
    if (!Instances::Of<Opening>().busy.expired()) co_return nullptr;
    auto busy = std::make_shared<int>();
    Instances::Of<Opening>().busy = busy;
    PopupLevelFlow::Instance();

    Subscription loading = WhileLoading();
    LevelId id = co_await event.NextLevel(fromlocation);
    Ym_FightConfig* tables = co_await Ym_FightDataLoader::Instance().LoadKitchenData(id.world, id.kitchen, event.Is.type);
    loading.End();
    const bool loaded = tables && tables->Loaded();
    const CF2_1* row = loaded ? event.LevelRow(*tables, id) : nullptr;
    if (!row) {
        Log::Error("{}", Line(loaded ? event.Is.noRow : event.Is.noTables, fromlocation, id));
        co_return nullptr;
    }

    auto fill = [&](SceneLevelPopup& popup) {
        popup.m_Event = &event;
        popup.m_Start = {.id = id,
                         .params = {.type = event.Is.type, .isFlagLevel = event.Is.flagLevels, .isBlueLevel = event.Is.kind.blue},
                         .lvConfig = row};
    };
    co_return co_await ShowOrRefill<SceneLevelPopup>(fill, event.Is.start);
}

Task<> SceneLevelPopup::OnUpdateUIGM() {
    if (co_await Show(*m_Event, "GM") && Alive()) co_await m_Event->Dress(SceneEvent::Window::Start, *GameObject());
}

void SceneLevelPopup::OnStart() {
    LevelEntryPopup::OnStart();
    OptionsCloseAni = YmUIDialogOptionsAni::默认动画;
    m_levelProp->Init(*m_LevelPopTip);
    m_ItemProp->SetCanBuyAutoSelect(true);
}

Task<> SceneLevelPopup::OnLoadRes(bool resume) {
    co_await LevelEntryPopup::OnLoadRes(resume);
    if (!resume && Alive()) co_await m_Event->Dress(SceneEvent::Window::Start, *GameObject());
}

void SceneLevelPopup::OnShow() {
    LevelEntryPopup::OnShow();
    OnUpdateUI();
    auto* activities = Service<LevelActivities>::Get();
    if (activities && m_Event->HasLeftIcons(m_Start)) activities->ShowLeftIcons(*m_ActLeftContainer, *this, m_Start);
}

void SceneLevelPopup::OnUpdateUI() {
    const LevelActivities::Title title = *m_Event->PauseTitle(m_Start);
    m_text->OnSetLanCfgId(title.text);
    m_text->OnSetText(title.number);
    m_levelProp->OnUpdateUI(*m_Start.lvConfig, m_Coin.Get(), *m_PopSprites);
    if (m_ActPro) m_ActPro->OnUpdateUI(m_Start.id.level, Ym_Popup_ActProgressEnum::Level);
}

// The start closes it, under the cover.
Task<> SceneLevelPopup::OnBtn_Play() {
    if (m_Starting || Closing()) co_return;
    LevelStart start = m_Start;
    start.items = m_ItemProp->GetUsingItemList();
    if (!GUserData::Instance().HaveEnoughIthewToPlay())
        co_return ThewDialog::Show([event = m_Event, start] { Start(event, start).Forget(); });
    m_Starting = true;
    co_await Start(m_Event, start);
    m_Starting = false;
}
