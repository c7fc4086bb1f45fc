#include "economy/icons/RemotePackFloatItem.h"
#include "userdata/map/MapDataManager.h"

namespace {

// The car borrows kitchens of any world, so its download is that of its own pack and of all worlds' packs.
class DiningCarFloatItem final : public RemotePackFloatItem {
    COMPONENT(DiningCarFloatItem)
    static constexpr std::string_view packnameprex = "ym_remote_pack_";

    std::map<std::string, int> _packDownloadPercentages; // by the full name of each pack that it needs

    static std::string FullName(const std::string& pack) {
        return pack.find(packnameprex) != pack.npos ? pack : std::string(packnameprex) + pack;
    }

    void Need(const std::string& pack) {
        if (!pack.empty()) _packDownloadPercentages.emplace(FullName(pack), 0);
    }

    void UpdateItem(PopupDataConfig& config) override {
        Need(config.remotePackName);
        for (const MapWorld& world : MapDataManager::Instance().WorldConfigs()) Need(world.remotePackName);
        RemotePackFloatItem::UpdateItem(config);
    }

    void UpdateDownloadProgress(const std::string& packName, int percentage) override {
        int total = 0;
        for (auto& [pack, loaded] : _packDownloadPercentages) {
            if (pack == packName) loaded = percentage;
            total += loaded / int(_packDownloadPercentages.size());
        }
        RemotePackFloatItem::UpdateDownloadProgress(packName, total);
    }
};

} // namespace
