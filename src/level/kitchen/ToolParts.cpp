/*
 * Gives the parts of a kitchen tool their behaviour: clips fitted to the cooking time, a figure
 * that follows its slot's status, and parts that depend on a device's level. Both
 * SetAnimationDuration methods go through Stretch, which alters the animator's speed and leaves
 * the clip alone. Most other parts only expose their fields, for the template to fill in.
 */
#include "level/kitchen/ToolParts.h"

#include "config/levels/RunningLevel.h"
#include "engine/core/Service.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"
#include "foundation/core/Lists.h"
#include "foundation/scene/YmAnimatorExt.h"
#include "level/rules/Ym_DeviceTool.h"

namespace {
// One play of the present clip takes the cooking time and a little more.
void Stretch(Node& node, float milliseconds, float more) {
    auto* animator = node.Get<Animator>();
    // The test for no states must come before front() below, which needs at least one.
    if (!animator || milliseconds <= 0 || animator->States().empty()) return;
    const AnimationClip* clip =
        animator->StateClip() ? animator->StateClip() : animator->States().front().clip.Raw(); // the scene may not show yet
    if (!clip) return;
    animator->SetOnce(true);
    // A clip of 2 s for 3934 ms of cooking plus 66 runs at 2000 / 4000 = 0.5. The lower limit
    // keeps the speed above zero even for a clip without length.
    animator->SetSpeed(std::max(0.01f, clip->Seconds() * 1000 / (milliseconds + more)));
}
} // namespace

void Ym_MonoDevice_Status_Cooking::Describe(Fields& f) { f("WithAni", &WithAni); }
void Ym_MonoDevice_Status_Cooking::Init() {
    auto* animator = GetNode()->Get<Animator>();
    if (!animator) return;
    // Undoes the speed an earlier Stretch left behind. For the same reason Init has to run before
    // SetAnimationDuration, or the fitted speed is lost.
    animator->SetSpeed(1);
    if (std::string state = animator->StateName(); !state.empty()) animator->Play(state);
}
void Ym_MonoDevice_Status_Cooking::SetAnimationDuration(float milliseconds) {
    if (WithAni) Stretch(*GetNode(), milliseconds, 66);
}

void Ym_MonoDevice_Status_MoveFood::Describe(Fields& f) { f("AniName", &AniName); }
Task<> Ym_MonoDevice_Status_MoveFood::PlayAnimation() {
    if (auto* animator = GetNode()->Get<Animator>()) co_await YmAnimatorExt::PlayAsync(*animator, AniName);
}

void Ym_FoodAni::Describe(Fields& f) { f("WithAni", &WithAni); }
void Ym_FoodAni::SetAnimationDuration(float milliseconds) {
    if (WithAni) Stretch(*GetNode(), milliseconds, 33);
}

void Ym_MonoDevice_CookingProgressbar::Describe(Fields& f) { f("PType", &PType), f("icon", &icon), f("tint", &tint); }

void Ym_MonoDevice_EntityAnimation::Describe(Fields& f) {
    f("m_AniIdle", &m_AniIdle), f("m_AniStart", &m_AniStart), f("m_AniStartLoop", &m_AniStartLoop), f("m_AniCooded", &m_AniCooded);
    f("m_AniStart2", &m_AniStart2), f("m_AniCooded2", &m_AniCooded2), f("m_AniReayTrans", &m_AniReayTrans), f("m_AniReay", &m_AniReay);
}

void Ym_MonoDevice_EntityAnimation::UpdateAnimation(int status) {
    // Cooking1_DonePre and Cooking1_Done share one state, so passing from one to the other doesn't
    // restart the clip. A status that isn't listed, or whose name is empty, leaves the figure as
    // it is.
    const std::pair<Ym_DeviceTool_Status, const std::string*> states[] = {{Ym_DeviceTool_Status::Idle, &m_AniIdle},
                                                                          {Ym_DeviceTool_Status::Cooking1, &m_AniStart},
                                                                          {Ym_DeviceTool_Status::Cooking1_DonePre, &m_AniCooded},
                                                                          {Ym_DeviceTool_Status::Cooking1_Done, &m_AniCooded},
                                                                          {Ym_DeviceTool_Status::Cooking2, &m_AniStart2},
                                                                          {Ym_DeviceTool_Status::Cooking2_Done, &m_AniCooded2},
                                                                          {Ym_DeviceTool_Status::Ready, &m_AniReayTrans}};
    auto* animator = GetNode()->Get<Animator>();
    for (auto [of, state] : states)
        if (int(of) == status && animator && !state->empty() && *state != _CurrentAniStateName) {
            // Remembered so that repeated calls with the same status don't start the clip over.
            _CurrentAniStateName = *state;
            animator->Play(*state);
        }
}

void Ym_MonoDeviceToolLock::Describe(Fields& f) { f("m_ShowLvEq", &m_ShowLvEq); }

void Ym_MonoDevice_Visiable::Describe(Fields& f) { f("DeviceId", &DeviceId), f("Level", &Level); }
void Ym_MonoDevice_Visiable::Init() {
    RunningLevel* level = Service<RunningLevel>::Get();
    // Without a running level or any ids the node keeps the active state it had.
    if (!level || DeviceId.empty()) return;
    auto devices = ReadIds(DeviceId);
    // One device is enough: with Level 2 and devices at levels 1 and 2, the part is shown. If none
    // qualifies, the node is switched off.
    GetNode()->SetActive(std::ranges::any_of(devices, [&](int device) { return level->GetDeviceLvById(device) >= Level; }));
}
