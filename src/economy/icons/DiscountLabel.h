#pragma once
#include "engine/scene/Component.h"

// "-30%", which Chinese writes as the tenths that are left to pay: "7折". It follows the language. Its node has the words.
class DiscountLabel final : public Component {
    COMPONENT(DiscountLabel)
public:
    static float NumberFor(float percentOff); // 30, or 7 in Chinese

    void SetDiscount(float percentOff);
    void Awake() override;

private:
    float m_Discount = 0;

    void UpdateDiscount();
};
