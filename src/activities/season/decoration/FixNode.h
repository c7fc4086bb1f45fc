#pragma once
#include "activities/season/decoration/DecorationConfig.h"
#include "activities/season/decoration/FixFailedDialog.h"
#include "activities/season/decoration/KitchenTouchedProp.h"
#include "activities/season/SeasonActivityDataManager.h"
#include "engine/text/TextRenderer.h"
#include "ui/dialogs/Bound.h"

// The sign over a spot, with the price of its next fix: green when the stars are enough, else brown. The kit's <fix-sign>.
class FixNode final : public Component, public Bound {
    COMPONENT(FixNode)
public:
    using Commit = std::function<void(const DecorationConfig&)>;

    void SetData(const DecorationConfig& cfg, int unseenStars, Commit touchedCallback) { // those don't colour it yet
        _cfg = &cfg;
        m_UnseenStars = unseenStars;
        _itemClickCallback = std::move(touchedCallback);
        UpdateView();
    }

    void Awake() override {
        Bind(*GetNode());
        _touchNode->m_TouchedCallback = WhileAlive(*this, [this] { OnItemTouched(); });
        Own(SeasonActivityDataManager::Instance().OnStarValueChangedAction.Add([this] { OnStarStatusChanged(); }));
    }

private:
    const DecorationConfig* _cfg = nullptr;
    int m_UnseenStars = 0;
    Commit _itemClickCallback;
    Child<KitchenTouchedProp> _touchNode{this, ""};
    Child<Node> _bgGreen{this, "bg_green"}, _bgBrown{this, "bg_brown"}, _text{this, "number"};

    bool Affordable() const { return SeasonActivityDataManager::Instance().GetCurrentUserStar() >= _cfg->costStar; }

    void UpdateView() {
        if (!_cfg || !_text) return;
        _text->Get<TextRenderer>()->m_Text = std::to_string(_cfg->costStar);
        const bool green = SeasonActivityDataManager::Instance().GetCurrentUserStar() - m_UnseenStars >= _cfg->costStar;
        _bgGreen->SetActive(green);
        _bgBrown->SetActive(!green);
    }

    void OnStarStatusChanged() { UpdateView(); }

    void OnItemTouched() {
        if (!_cfg) return;
        if (!Affordable()) FixFailedDialog::Show(*_cfg);
        else if (_itemClickCallback) _itemClickCallback(*_cfg);
    }
};
