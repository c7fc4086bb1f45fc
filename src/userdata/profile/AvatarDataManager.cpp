#include "userdata/profile/AvatarDataManager.h"

#include "config/game/AddressableAssetManager.h"
#include "userdata/player/MainSave.h"
#include "userdata/profile/YmRandomName.h"

namespace {

constexpr std::string_view SelectedAvatarIdKey = "SelectedAvatarIdKey", SelectedAvatarFrameIdKey = "SelectedAvatarFrameIdKey",
                           UserNameKey = "UserNameKey";

int ReadOrStore(std::string_view key, int first) {
    if (!MainSave().ReadInt(key)) MainSave().WriteInt(key, first);
    return MainSave().ReadInt(key, first);
}

} // namespace

void AvatarDataManager::Init() { YmRandomName::Instance().Init(); }

const std::vector<AvatarConfig>& AvatarDataManager::AvatarConfigs() const {
    static const std::vector<AvatarConfig> none;
    auto* table = AddressableAssetManager::Instance().GetAssets<AvatarConfig>("AvatarConfig");
    return table ? table->data : none;
}

AvatarDataManager::Rows AvatarDataManager::GetAllConfigsByType(Type type) const {
    Rows rows;
    for (const AvatarConfig& row : AvatarConfigs())
        if (row.Type_enum == type) rows.push_back(&row);
    return rows;
}

AvatarDataManager::Rows AvatarDataManager::GetAvailableConfigsByType(Type type) const {
    Rows rows = GetAllConfigsByType(type);
    std::erase_if(rows, [](const AvatarConfig* row) { return !row->IsInAvailableDate(); });
    return rows;
}

const AvatarConfig* AvatarDataManager::GetAvatar(int avatarId) const {
    auto row = std::ranges::find(AvatarConfigs(), avatarId, &AvatarConfig::id);
    return row == AvatarConfigs().end() ? nullptr : &*row;
}

// An id without a row stays in the save: it may come from a newer version on another phone.
int AvatarDataManager::GetSelectedAvatarId() {
    int id = ReadOrStore(SelectedAvatarIdKey, AvatarConfig::DefaultAvatar);
    return IsAvatarExist(id) ? id : AvatarConfig::DefaultAvatar;
}

int AvatarDataManager::GetSelectedAvatarFrameId() {
    const AvatarConfig* frame = GetAvatar(ReadOrStore(SelectedAvatarFrameIdKey, AvatarConfig::DefaultFrame));
    if (frame && frame->IsUnlocked()) return frame->id;
    if (frame) SetSelectedAvatarFrameId(AvatarConfig::DefaultFrame);
    return AvatarConfig::DefaultFrame;
}

void AvatarDataManager::SetSelectedAvatarId(int avatarId) { MainSave().WriteInt(SelectedAvatarIdKey, avatarId); }
void AvatarDataManager::SetSelectedAvatarFrameId(int avatarFrameId) { MainSave().WriteInt(SelectedAvatarFrameIdKey, avatarFrameId); }
void AvatarDataManager::SetUserName(std::string_view userName) { MainSave().WriteString(UserNameKey, userName); }

std::string AvatarDataManager::GetUserName() {
    std::string name = MainSave().ReadString(UserNameKey);
    return name.empty() ? DrawUserName() : name;
}

std::string AvatarDataManager::DrawUserName() {
    const CDRN* row = YmRandomName::GetRandomCDRN(YmRandomName::Instance().Users());
    if (!row) return {};
    SetUserName(row->n);
    return row->n;
}

void AvatarDataManager::UnlockItemById(int avatarItemId) {
    if (const AvatarConfig* row = GetAvatar(avatarItemId)) row->Unlock();
}

bool AvatarDataManager::IsAvatarUnlocked(int avatarItemId) const {
    const AvatarConfig* row = GetAvatar(avatarItemId);
    return row && row->IsUnlocked();
}

DateTime AvatarDataManager::GetAvatarUnlockedDateTime(int avatarItemId) const {
    const AvatarConfig* row = GetAvatar(avatarItemId);
    return row ? row->GetAvatarUnlockedDateTime() : DateTime();
}

bool AvatarDataManager::ExistUnViewdUnlockItem() const {
    return std::ranges::any_of(AvatarConfigs(), [](const AvatarConfig& row) { return row.IsUnlocked() && !row.IsViewed(); });
}

std::vector<int> AvatarDataManager::IdsBut(Type type, int own) const {
    std::vector<int> ids;
    for (const AvatarConfig* row : GetAllConfigsByType(type))
        if (row->id != own) ids.push_back(row->id);
    return ids;
}
