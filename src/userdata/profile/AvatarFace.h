#pragma once
#include "engine/scene/Component.h"

class Image;

// Anybody's avatar in its frame: the kit's <face/>. An id without a row shows the default one.
class AvatarFace final : public Component {
    COMPONENT(AvatarFace)
public:
    void Show(int avatarId, int frameId) { ShowAvatar(avatarId), ShowFrame(frameId); }
    void ShowPlayer();
    void ShowAvatar(int avatarId);
    void ShowFrame(int frameId);

    void Describe(Fields& f) override;

private:
    Ref<Image> m_Icon, m_Frame;
};
