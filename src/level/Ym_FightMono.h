#pragma once
#include "engine/Component.h"
#include "ui/YmInputController.h"

#include <array>

class Ym_Customer;
class Ym_FightDataManager;
class Ym_FightLvMono;
class Ym_FightOrder;
class Ym_MonoCustomer;

// The root of a level's scene: steps the level in whole ticks, and holds its kitchen and its display.
class Ym_FightMono final : public Component, public YmEscapeListener {
    COMPONENT(Ym_FightMono)
public:
    Ref<Ym_FightLvMono> m_FightLvMono;

    Task<bool> Init(Ym_FightDataManager& level); // while its node is still inactive
    void Open(); // the scene shows
    Ym_FightOrder* GetOrderByPositionId(int position) const;
    Ym_MonoCustomer* MakeCustomer(Ym_Customer& customer);

    // Shared looks are the children of "Customers", "Progressbars" and "Effects", and go by their names.
    Node* Resource(std::string_view list, std::string_view name) const;
    Node* PlayEffectOnce(std::string_view name, Node& parent, float seconds); // in front of what is there; none when there is no such effect
    void PlayEffectOnceAndFollow(std::string_view name, Node& target, float seconds);

    void Update() override;
    void Awake() override;
    bool OnEscapePressed() override; // pauses, like losing the focus or getting it back
    void OnPause(bool paused) override;
    void OnFocus(bool) override;

private:
    std::array<Ref<Ym_FightOrder>, 4> m_Orders;
    Ref<Node> m_CustomerRoot;
    float m_Time = 0; // not yet stepped

    void InitDevice(Ym_FightDataManager& level);
    void InitDataBeforeFightStart(Ym_FightDataManager& level);
};
