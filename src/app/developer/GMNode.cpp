/*
 * Names GMNode's field for loading, and switches a tool's node by two conditions that must both
 * hold.
 */
#include "app/developer/GMNode.h"

#include "foundation/tables/YmGameConfigManager.h"
#include "userdata/player/GUserData.h"

void GMNode::Describe(Fields& f) { f("menu", &m_GMMenuGameObject); }

void Ym_GM_Node::UpdateStatus() {
    GetNode()->SetActive(YmGameConfigManager::Instance().CanShowDebugView() && GUserData::CanShowDebugView());
}
