#pragma once
#include "engine/scene/Component.h"

#include <span>

// Shows the sign of the store's currency in the text of its node, or a price in it, and follows both.
//     CurrencyCodeUpdater::Show(*m_Price, [this] { return config->GetPriceString(); });
class CurrencyCodeUpdater final : public Component {
    COMPONENT(CurrencyCodeUpdater)
public:
    struct Symbol {
        std::string_view code, sign;
    };
    static std::span<const Symbol> CurrencySymbolMap(); // any other code is its own sign
    static std::string Sign();
    static void Show(const Component& text, std::function<std::string()> price);

    void Awake() override;
    void OnCurrencyCodeChanged();

private:
    std::function<std::string()> m_Words = Sign;
};
