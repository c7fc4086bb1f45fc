#pragma once
#include "levelflow/offers/Ym_FightLeftPanelRestore.h"
#include "ui/lists/Ym_ScrollPage.h"

// What is sold beside an offer, page by page: a revive pack, and what an event adds. The offer slides aside for them.
class Ym_FightLeftPanel final : public Component, public Bound {
    COMPONENT(Ym_FightLeftPanel)
public:
    void Init(Node& popupBg, std::function<void()> useItemRetry);
    Task<> Show(Reward::Item item); // that continues the level

private:
    Ref<Node> m_PopupBg;
    Ref<Ym_FightLeftPanelRestore> m_Pack;
    std::function<void()> m_UseItemRetry;
    bool m_Loading = false;
    Child<Ym_ScrollPage> m_ScrollPage{this, "Container"};
    Child<Node> m_Content{this, "Container/Viewport/Content"};

    Task<> CheckRestorePanel(Reward::Item item);
};
