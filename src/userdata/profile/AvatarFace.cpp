#include "userdata/profile/AvatarFace.h"

#include "engine/layout/Image.h"
#include "ui/dialogs/YmGameResManager.h"
#include "userdata/profile/AvatarDataManager.h"

static void ShowPicture(Image& image, int id, int otherwise) {
    YmGameResManager::SetSprite(image, AvatarConfig::PictureOf(AvatarDataManager::Instance().IsAvatarExist(id) ? id : otherwise));
}

void AvatarFace::ShowAvatar(int avatarId) { ShowPicture(*m_Icon, avatarId, AvatarConfig::DefaultAvatar); }
void AvatarFace::ShowFrame(int frameId) { ShowPicture(*m_Frame, frameId, AvatarConfig::DefaultFrame); }

void AvatarFace::ShowPlayer() {
    auto& profile = AvatarDataManager::Instance();
    Show(profile.GetSelectedAvatarId(), profile.GetSelectedAvatarFrameId());
}

void AvatarFace::Describe(Fields& f) { f("icon", &m_Icon), f("frame", &m_Frame); }
