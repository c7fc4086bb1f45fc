#include "activities/dailytask/DailyTaskTips.h"

#include "activities/dailytask/DailyTaskDataManager.h"
#include "activities/dailytask/DailyTaskFloatItem.h"
#include "activities/frame/FullPage.h"
#include "economy/bar/BarHolds.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "foundation/scene/YmAnimatorExt.h"
#include "foundation/tables/YmAsyncLoader.h"
#include "map/main/MapMainUI.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/sound/YmKitchenSoundsManager.h"

namespace {

const AssetKey tipTemplate("Assets/Kitchen/Act_DailyTask/map/Prefab/daily_task_tips.prefab");
constexpr float Stays = 1, Shrinks = 0.3f; // seconds

struct Chain {}; // lives while tips are shown
std::weak_ptr<Chain>& Running() { return Instances::Of<std::weak_ptr<Chain>>(); }

} // namespace

const DailyTaskRecordItem* DailyTaskTips::Due() {
    auto* finished = DailyTasks().GetNotObtainedAward();
    return finished ? finished : DailyTasks().GetTaskNotaHinted();
}

bool DailyTaskTips::AreShown() { return !::Running().expired(); }
bool DailyTaskTips::MustWait() { return YmUIDialogManager::IsAnyDialogShow() || FullPage::IsOpen() || StandsAlone::Any(); }

Task<> DailyTaskTips::CheckTips() {
    if (AreShown()) co_await Until([] { return !AreShown(); });
    if (!Due()) co_return;
    auto chain = std::make_shared<Chain>();
    ::Running() = chain;
    Ref<Template> prefab = co_await YmAsyncLoader::LoadAssetAsync<Template>(tipTemplate);
    if (!prefab) Log::Error("资源加载失败=====>{}", tipTemplate.Text());

    Ref<MapMainUI> map = MapMainUI::Instance();
    while (prefab && map && Due() && !MustWait()) {
        auto* icon = Scene::Find<DailyTaskFloatItem>();
        if (!icon) break;
        Node* tip = prefab->Instantiate(map->GetNode());
        tip->Get<DailyTaskTips>()->m_Icon = Ref<FloatItem>(icon);
        if (!co_await tip->Get<DailyTaskTips>()->ShowTips(*Due())) break;
    }
}

// The icon may still be sliding in, as after a page that fills the screen.
void DailyTaskTips::LateUpdate() {
    if (m_Icon) GetNode()->SetWorldPosition(m_Icon->GetRedDotPosition());
}

Task<bool> DailyTaskTips::ShowTips(DailyTaskRecordItem task) {
    Bind(*GetNode());
    ShowTask(*task.ReferenceDailyTaskConfig);
    _tick->SetActive(task.IsOwed());
    m_New->SetActive(!task.IsOwed());
    YmKitchenSoundsManager::Play(task.IsOwed() ? Sound::CheckIn : Sound::PopupOpen);
    DailyTasks().SetTaskHintedAtIndex(task.Index);
    co_await YmAnimatorExt::PlayAsync(*_animator, "tips_in");
    co_await Seconds(Stays);
    if (!Alive()) co_return false; // the map is gone; the next one pays
    co_return co_await HideTips(task);
}

Task<bool> DailyTaskTips::HideTips(DailyTaskRecordItem task) {
    Ref<Node> tip = GetNode();
    // Its coins would bring the bar in over whatever has opened meanwhile: then it comes again afterwards.
    auto receipt = task.IsOwed() && !MustWait() ? DailyTasks().ClaimTask(task.Index) : std::nullopt;
    if (receipt) Pay(*receipt).Forget();
    co_await Tween::Scale(*tip, 0.f, Shrinks, Ease::InQuad);
    tip->Destroy();
    co_return receipt || !task.IsOwed();
}

Task<> DailyTaskTips::Pay(Receipt receipt) {
    Subscription oldNumbers = BarHolds::Freeze(receipt);
    co_await RewardCells::Collect(_rewardItems, true);
}
