/*
 * Binds the menu's children by their paths when it awakes, and inherits the Start that destroys
 * its node, so the menu and everything below it go before a player could use them.
 */
#include "app/developer/GMNode.h"
#include "engine/text/Text.h"
#include "ui/dialogs/Bound.h"

namespace {

// The developers' menu.
class GMMode final : public SelfRemoving, public Bound {
    COMPONENT(GMMode)
public:
    bool ShowGMPanel = false, ShowPropPanel = false;

    void Awake() override { Bind(*GetNode()); }

private:
    Child<Text> showPropText{this, "ShowProp/Text"}, m_payCountText{this, "Mask/paycout"};
    Child<Node> m_GMMenuPanel{this, "GMPanel"}, _propPanel{this, "PropPanel"}, LoadingNode{this, "GM_Loading"}, maskNode{this, "Mask"};
    Child<YmUIButton> m_YmUIButtonShow{this, "ShowGM"}, m_YmUIButtonHide{this, "HideGM"}, ShowPropBtn{this, "ShowProp"};
};

} // namespace
