/*
 * Fills a device's place in the kitchen with the look for its level and creates one rule-side slot
 * for each tool shown in it. Init replaces what stood there and rebuilds the device's tool list.
 * BindAnimation walks the tool lists of two devices, so both need their Init first.
 */
#include "level/kitchen/Ym_MonoDevice.h"

#include "engine/core/Log.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Template.h"
#include "foundation/core/Lists.h"
#include "level/kitchen/LevelLook.h"
#include "level/kitchen/Ym_FightLvMono.h"
#include "level/kitchen/Ym_MonoDeviceTool.h"
#include "level/rules/Ym_Device.h"
#include "level/rules/Ym_FightDataManager.h"

void Ym_MonoDevice::Describe(Fields& f) { f("Id", &Id), f("ShowLockObject", &ShowLockObject); }

void Ym_MonoDevice::CheckID() {
    // An Id that is set wins. A node named "12" gives 12, and a name that is no number gives 0.
    if (Id < 1) Id = ReadNumber(GetNode()->Name()).value_or(0);
}

Node* Ym_MonoDevice::PutIn(Node* look, int lv) {
    // Happens before look is checked, so with no look the place ends up empty.
    for (auto children = GetNode()->Children(); auto& child : children) child->Destroy();
    if (!look) {
        Log::Error("未找到设备:{},lv:{}的组件！！！", Id, lv);
        return nullptr;
    }
    Node* node = Copy(*look, GetNode());
    node->SetName(fmt::format("{}_{}", Id, lv));
    node->SetPosition(glm::vec3(0));
    return node;
}

void Ym_MonoDevice::Init(Ym_Device& device, Ym_FightLvMono& kitchen) {
    device.DeviceObj = this;
    device.m_ToolList.clear();
    if (device.Lv < 1 && !ShowLockObject) Log::Error("设备:{}等级为0！！！", Id);
    // A device at level 0 is shown at level 1, unless ShowLockObject keeps the 0.
    int lv = ShowLockObject ? device.Lv : std::max(1, device.Lv);
    Node* look = PutIn(kitchen.GetDeviceByIdLv(Id, lv), lv);
    if (!look) return;
    for (auto* tool : look->FindAllIn<Ym_MonoDeviceTool>(Search::All)) {
        tool->GetNode()->SetActive(tool->CanShow(lv));
        // A tool that isn't for this level is switched off and gets no slot, so the level decides
        // how many slots the device has.
        if (!tool->CanShow(lv)) continue;
        // The tool gathers its parts here, before a slot is bound to it.
        tool->Init(kitchen.Level().Scene());
        device.m_ToolList.push_back(new Ym_DeviceTool(kitchen.Level(), device));
        device.m_ToolList.back()->Bind(*tool);
    }
    for (auto* lock : look->FindAllIn<Ym_MonoDeviceToolLock>(Search::All)) lock->GetNode()->SetActive(lock->m_ShowLvEq == lv);
    LevelLook::InitAll(*look);
}

void Ym_MonoDevice::ShowUnlock(Ym_FightLvMono& kitchen) { PutIn(kitchen.GetDeviceUnlock(Id), 0); }

void Ym_MonoDevice::BindAnimation(const Ym_Device& device, Ym_FightLvMono& kitchen) {
    const auto& scripts = kitchen.Level().Tables().m_VisualConfig;
    // The device's own setting goes first; the script's link is asked for when that is below 1.
    int id = device.Cfg ? device.Cfg->p61 : 0;
    if (id < 1 && scripts) id = scripts->GetVisualDeviceTouchAnimationLink(device.Id);
    const Ym_Device* linked = id > 0 ? kitchen.Level().GetDeviceById(id) : nullptr;
    if (!linked) return;
    // Pairs each slot with each slot of the linked device: 2 and 3 slots make 6 links. It works
    // one way, and a second call would add the links again.
    for (auto& tool : device.m_ToolList)
        for (auto& other : linked->m_ToolList)
            if (auto* touch = tool->m_ToolObject->Touch(); touch && other->m_ToolObject->Touch())
                touch->m_LinkedAniTransforms.push_back(other->m_ToolObject->Touch()->GetNode());
}
