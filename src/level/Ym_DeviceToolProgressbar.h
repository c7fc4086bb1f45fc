#pragma once

// What the ring over a slot shows.
class Ym_DeviceToolProgressbar {
public:
    enum class Kind { None, Cooking, Overcook, UsingItem };
    Kind Shown = Kind::None;
    float Percent = 0;

    void Hide() { Shown = Kind::None; }
    void OnUpdateCooking1(float percent) { Shown = Kind::Cooking, Percent = percent; }
    void OnUpdateCooking2(float percent) { Shown = Kind::Overcook, Percent = percent; }
    void UpdateProgressBarCooking2SuperCook() { Shown = Kind::UsingItem; }
};
