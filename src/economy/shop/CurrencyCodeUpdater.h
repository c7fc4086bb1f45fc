#pragma once
#include "engine/scene/Component.h"

#include <span>

// Shows the sign of the store's currency in the text of its node, and follows it.
class CurrencyCodeUpdater final : public Component {
    COMPONENT(CurrencyCodeUpdater)
public:
    struct Symbol {
        std::string_view code, sign;
    };
    static std::span<const Symbol> CurrencySymbolMap(); // any other code is its own sign
    static std::string Sign();

    void Awake() override;
    void OnCurrencyCodeChanged();
};
