#include "level/display/Popup_LevelTips.h"

#include "engine/frame/Time.h"
#include "engine/scene/Fields.h"

void Popup_LevelTips::Describe(Fields& f) { f("destroyOnHide", &m_DestoryOnHide); }

void Popup_LevelTips::Show(const Node& target, int lanId, std::vector<FormatArgument> args) {
    Bind(*GetNode());
    GetNode()->SetWorldPosition(glm::vec2(target.WorldPosition()));
    GetNode()->SetActive(true);
    m_Text->OnSetLanCfgId(lanId);
    if (!args.empty()) m_Text->OnSetText(std::move(args));
    m_Animator->Play("GiftTips_in");
    m_ShowTick = 0;
}

void Popup_LevelTips::Hide() {
    GetNode()->SetActive(false);
    if (m_DestoryOnHide) GetNode()->Destroy();
}

void Popup_LevelTips::Update() {
    m_ShowTick += Time::Delta();
    if (m_ShowTick > ShowSeconds) Hide();
}
