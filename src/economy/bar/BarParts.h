#pragma once
#include "engine/pictures/Picture.h"
#include "engine/scene/Component.h"

#include <glm/vec2.hpp>

// A counter's icon: it jumps when something lands on it, and eases back.
class CurrencyBar_IconAni final : public Component {
    COMPONENT(CurrencyBar_IconAni)
public:
    void TriggerScale();
    void Awake() override;
    void Update() override;

private:
    static constexpr float m_ScaleSize = 0.2f;
    glm::vec2 m_DefaultScale{1};
};

// The bag, which does the same for items.
class PackIcon final : public Component {
    COMPONENT(PackIcon)
public:
    void TriggerScale();
    void Awake() override;
    void Update() override;

private:
    float m_DefaultScale = 1;
};

// Draws the eye to the diamonds' plus, until it has opened the shop once in this run.
class DiamondClickTips final : public Component {
    COMPONENT(DiamondClickTips)
public:
    static bool& NeedShowTips();
    void UpdateStatus();
};

// Its clip tells when the heart is in two.
class HeartBroken final : public Component {
    COMPONENT(HeartBroken)
public:
    std::function<void()> HeartBrokenDelegate; // called once

    void OnHeartBrokened();
    void Describe(Fields& f) override;
};

// The coin of each world, from world 1 on.
class YmWorldCoins final : public Component {
    COMPONENT(YmWorldCoins)
public:
    std::vector<Ref<Picture>> Coins;

    void Describe(Fields& f) override;
};

// Gives the Image or SpriteRenderer of its node a world's coin. Without a bar it keeps what it shows.
class YmCoinIcon final : public Component {
    COMPONENT(YmCoinIcon)
public:
    bool m_ShowLatest = true; // else that of the world on screen

    void UpdateCoinIcon();
    void UpdateCoinIcon(Picture* coin);
    void Describe(Fields& f) override;
    void Awake() override { UpdateCoinIcon(); }
};
