#pragma once
#include "level/kitchen/Ym_DeviceToolProgressbar.h"
#include "level/kitchen/Ym_FightTouchGameObject.h"

#include <array>

class Ym_DeviceTool;
class Ym_FightMono;
class Ym_MonoDevice_EntityAnimation;
class Ym_MonoDevice_Status_CookingAnimation1;

// What the player taps of a slot: the node "Device".
class Ym_MonoDeviceTouch final : public Ym_FightTouchGameObject {
    COMPONENT(Ym_MonoDeviceTouch)
};

// The view of one slot of a device.
class Ym_MonoDeviceTool final : public Component {
    COMPONENT(Ym_MonoDeviceTool)
public:
    int m_Order = 0;                    // the lowest is filled first
    int m_ShowLv = 1;                   // the lowest device level that has this slot
    int m_ShowLvEq = 0;                 // above 0: only this device level has it
    int m_Animation1LinkedDeviceId = 0; // the device whose figure comes over when something begins to cook here
    Ym_DeviceTool* m_DeviceTool = nullptr;

    void Describe(Fields& f) override;
    void Init(Ym_FightMono* scene);
    bool CanShow(int lv) const { return m_ShowLvEq > 0 ? lv == m_ShowLvEq : lv >= m_ShowLv; }
    Node* Storage() const { return m_Storage.Get(); }
    Ym_DeviceToolProgressbar& ProgressBar() { return m_Progressbar; }
    Ym_MonoDeviceTouch* Touch() const { return m_Touch.Get(); }

    void OnTouchDown();
    void OnTriggerFoodDiscard();
    void OnSimTouchDown();

    void OnUpdate(); // shows what the slot does
    void OnUpdatePause();
    void OnStartCooking(float milliseconds);
    void OnPlayCookingAnimation(int milliseconds); // a script lets it look busy for so long

private:
    Ref<Node> m_Storage;
    std::array<Ref<Component>, 10> m_Parts; // as the table in the source has them
    Ref<Ym_MonoDevice_EntityAnimation> entityAnimation;
    Ref<Ym_MonoDeviceTouch> m_Touch;
    Ref<Ym_MonoDevice_Status_CookingAnimation1> m_Cook; // a figure that works at other devices' slots
    Ym_DeviceToolProgressbar m_Progressbar;
    float m_SpecialCookingAnimationTime = 0;

    void Show();
    void CallCook();
};
