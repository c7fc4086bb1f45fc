#pragma once
#include "engine/core/Object.h"
#include "level/kitchen/ToolParts.h"

class Image;
class Node;
class Ym_FightMono;

// The ring over a slot: how far it has cooked, how soon it burns, or that it can't.
class Ym_DeviceToolProgressbar {
public:
    using Kind = Ym_MonoDevice_CookingProgressbar_Type;

    void Init(Ym_FightMono* scene, Ym_MonoDevice_CookingProgressbar* marker);
    void Hide();
    void OnUpdateCooking1(float percent) { Show(Kind::Cooking, percent); }
    void OnUpdateCooking2(float percent);
    void UpdateProgressBarCooking2SuperCook() { Show(Kind::UsingItem, 100); }

private:
    static constexpr float WarningPercent = 63;
    Ref<Ym_FightMono> m_Scene;
    Ref<Ym_MonoDevice_CookingProgressbar> m_CookingProgressbar;
    Kind m_Kind = Kind::Cooking;
    Ref<Node> m_MonoProgressbar, m_Warning;
    Ref<Image> m_BarImage;

    void Show(Kind kind, float percent);
};
