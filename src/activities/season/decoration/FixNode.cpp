#include "activities/season/decoration/FixNode.h"

#include "activities/season/decoration/FixFailedDialog.h"
#include "activities/season/SeasonActivityDataManager.h"
#include "engine/text/TextRenderer.h"

void FixNode::Awake() {
    Bind(*GetNode());
    _touchNode->m_TouchedCallback = WhileAlive(*this, [this] { OnItemTouched(); });
    Own(SeasonActivityDataManager::Instance().OnStarValueChangedAction.Add([this] { OnStarStatusChanged(); }));
}

void FixNode::SetData(const DecorationConfig& cfg, int unseenStars, Commit touchedCallback) {
    _cfg = &cfg;
    m_UnseenStars = unseenStars;
    _itemClickCallback = std::move(touchedCallback);
    UpdateView();
}

bool FixNode::Affordable() const { return SeasonActivityDataManager::Instance().GetCurrentUserStar() >= _cfg->costStar; }

void FixNode::UpdateView() {
    if (!_cfg || !_text) return;
    _text->Get<TextRenderer>()->m_Text = std::to_string(_cfg->costStar);
    const bool green = SeasonActivityDataManager::Instance().GetCurrentUserStar() - m_UnseenStars >= _cfg->costStar;
    _bgGreen->SetActive(green);
    _bgBrown->SetActive(!green);
}

void FixNode::OnItemTouched() {
    if (!_cfg) return;
    if (!Affordable()) FixFailedDialog::Show(*_cfg);
    else if (_itemClickCallback) _itemClickCallback(*_cfg);
}
