#pragma once
#include "engine/scene/Component.h"

class Ym_Device;
class Ym_FightLvMono;

// The place of a device in its kitchen. The look of its level is put in when a level starts.
class Ym_MonoDevice final : public Component {
    COMPONENT(Ym_MonoDevice)
public:
    int Id = 0;                  // 0: its node's name says it
    bool ShowLockObject = false; // shows a locked look where the level has no such device

    void Describe(Fields& f) override;
    void CheckID();
    void Init(Ym_Device& device, Ym_FightLvMono& kitchen);
    void ShowUnlock(Ym_FightLvMono& kitchen);
    void BindAnimation(const Ym_Device& device, Ym_FightLvMono& kitchen); // slots of another device press along

private:
    Node* PutIn(Node* look, int lv);
};
