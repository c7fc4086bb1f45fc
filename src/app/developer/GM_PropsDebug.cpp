/*
 * Reads a count and gives it to the items whose boxes are ticked; text that is no number changes
 * nothing.
 */
#include "app/developer/GM_PropsDebug.h"

#include "engine/layout/Toggle.h"
#include "foundation/core/Lists.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "userdata/player/GUserData.h"

void GM_PropsDebug::Awake() {
    Bind(*GetNode());
    _toggle_109141->SetActive(YmGameConfigManager::Instance().IsChannelCN());
}

void GM_PropsDebug::OnButtonClicked() {
    const std::optional<int> count = ReadNumber(m_Count->GetText());
    if (!count) return;
    // Boxes whose names aren't numbers are skipped. A count of 0 adds 1, and -3 is passed on as it
    // is.
    for (Toggle* toggle : m_Toggles->FindAllIn<Toggle>(Search::BelowStart))
        if (auto item = ReadNumber(toggle->GetNode()->Name()); item && toggle->On())
            GUserData::Instance().AddItemCount(GUserData::Item(*item), *count == 0 ? 1 : *count);
}
