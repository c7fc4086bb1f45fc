#pragma once
#include "config/game/AvatarConfig.h"
#include "foundation/core/YmSingleton.h"

// The player's avatar, frame and name, and all that there are. It remembers nothing: every answer comes from the save.
class AvatarDataManager : public SingleTon<AvatarDataManager> {
public:
    using Type = Enum_AvatarConfig_Type;
    using Rows = std::vector<const AvatarConfig*>;

    const std::vector<AvatarConfig>& AvatarConfigs() const;
    Rows GetAllConfigsByType(Type type) const;
    Rows GetAvailableConfigsByType(Type type) const; // within their dates
    const AvatarConfig* GetAvatar(int avatarId) const;
    bool IsAvatarExist(int avatarId) const { return GetAvatar(avatarId); }

    int GetSelectedAvatarId();
    void SetSelectedAvatarId(int avatarId);
    int GetSelectedAvatarFrameId(); // the default one again, once the chosen one is locked
    void SetSelectedAvatarFrameId(int avatarFrameId);
    std::string GetUserName(); // any text at all: show it with the kit's <player-name>
    void SetUserName(std::string_view userName);
    std::string DrawUserName(); // a random one becomes the player's

    void UnlockItemById(int avatarItemId); // rewards go through Booking
    bool IsAvatarUnlocked(int avatarItemId) const;
    DateTime GetAvatarUnlockedDateTime(int avatarItemId) const;
    bool ExistUnViewdUnlockItem() const;

    // What rivals may wear: all but the player's own.
    std::vector<int> GetAIAvatarIds() { return IdsBut(Type::头像, GetSelectedAvatarId()); }
    std::vector<int> GetAIAvatarFrameIds() { return IdsBut(Type::头像框, GetSelectedAvatarFrameId()); }

protected:
    void Init() override;

private:
    std::vector<int> IdsBut(Type type, int own) const;
};
