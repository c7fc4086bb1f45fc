#include "economy/rewards/AvatarPanel.h"

#include "economy/rewards/RewardObject.h"
#include "foundation/tables/YmAsyncLoader.h"

Task<> AvatarPanel::CacheAvatarResource(std::vector<int> avatars) {
    for (int avatar : avatars) co_await YmAsyncLoader::LoadAssetAsync<Picture>(RewardObject::BuildFilePath(avatar));
}

void AvatarPanel::ShowPicture(Image& image, int avatar) { image.m_Picture = Assets::Loaded<Picture>(RewardObject::BuildFilePath(avatar)); }

void AvatarPanel::Show(const std::vector<int>& avatars) {
    Bind(*GetNode());
    GetNode()->SetActive(true);
    ShowPicture(*_avatarIcon1, avatars[0]);
    if (avatars.size() > 1) ShowPicture(*_avatarIcon2, avatars[1]);
    _animator->Play(avatars.size() > 1 ? "get_head_in2" : "get_head_in");
}
