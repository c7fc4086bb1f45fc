#include "economy/calendar/PopupEntry.h"

#include "economy/calendar/PopupManager.h"
#include "economy/services/Store.h"
#include "foundation/core/YmEventDispatcher.h"
#include "foundation/tables/Enum_CD0_GConfig.h"
#include "userdata/player/MainSaveGone.h"
#include "userdata/saves/YmSaveManager.h"

namespace {

struct Entries {
    std::vector<Ref<PopupEntry>> all;
    bool made = false;
    Subscription forget = OnMainSaveGone().Add([this] {
        for (auto& entry : all) Safely(*entry, [&] { entry->Forget(); });
    });
    ~Entries() {
        forget.End();
        for (auto& entry : all) entry->Destroy();
    }
};

struct GeneralEntry final : PopupEntry {
    bool Serves(std::string_view) const override { return false; }
    Task<> Open(PopupDataConfig&, bool) override { co_return; }
};

const AtGameStart made([] { PopupEntry::All(); }); // they may be services of other rooms

} // namespace

std::vector<PopupEntry* (*)()>& PopupEntry::Makers() {
    static std::vector<PopupEntry* (*)()> makers;
    return makers;
}

std::vector<Ref<PopupEntry>>& PopupEntry::Made() {
    Entries& entries = Instances::Of<Entries>();
    if (!std::exchange(entries.made, true))
        for (auto make : Makers()) Safely("making an entry", [&] { entries.all.emplace_back(make()); });
    return entries.all;
}

PopupEntry& PopupEntry::General() { return Instances::Of<GeneralEntry>(); }

PopupEntry* PopupEntry::Serving(std::string_view name) {
    for (auto& entry : Made())
        if (entry->Serves(name)) return entry.Get();
    return nullptr;
}

std::vector<PopupDataConfig*> PopupEntry::Rows() const {
    std::vector<PopupDataConfig*> rows;
    for (PopupDataConfig& row : PopupManager::Instance().PopupDataConfigs())
        if (row.m_Entry == this && row.TakesPart()) rows.push_back(&row);
    return rows;
}

PopupDataConfig* PopupEntry::Row() const {
    auto rows = Rows();
    return rows.empty() ? nullptr : rows[0];
}

std::string PopupEntry::PopupKey(const PopupDataConfig& row) const {
    return fmt::format("Assets/Kitchen/Act_{0}/map/Prefab/{0}.prefab", row.resourceName);
}
std::string PopupEntry::PeripheryKey(const PopupDataConfig& row) {
    return fmt::format("Assets/Kitchen/UI_Pub/Prefab/PeripheryPopup/{}.prefab", row.resourceName);
}
std::string PopupEntry::IconKey(const PopupDataConfig& row) const {
    return fmt::format("Assets/Kitchen/UI_Float/Prefab/items/{}.prefab", row.resourceName);
}

float PopupEntry::Discount(const PopupDataConfig& row) const {
    auto* store = Service<Store>::Get();
    const auto product = store && !row.ref_product_id.empty() ? store->FindByProductId(row.ref_product_id) : std::nullopt;
    return product && !product->purchased ? product->discount : 0;
}

void PopupEntry::RebuildIcons() { YmEventDispatcher::Instance().DoEventAction(int(Enum_CD0_GConfig_event::更新地图悬窗数据)); }
