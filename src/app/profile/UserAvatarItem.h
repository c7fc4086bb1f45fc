#pragma once
#include "ui/dialogs/Bound.h"
#include "userdata/profile/AvatarFace.h"

// Makes a <face/> the player's own. Its "red_dot", if it has one, tells of avatars and frames that nobody has looked at.
class UserAvatarItem final : public Component, public Bound {
    COMPONENT(UserAvatarItem)
public:
    static void UpdateAll(); // of the scene, inactive ones too

    void UpdateView();
    void UpdateTempAvatar(int avatarId) { m_Face->ShowAvatar(avatarId); }
    void UpdateTempAvatarFrame(int frameId) { m_Face->ShowFrame(frameId); }
    Node* GetAvatarIconObject() const { return _avatarIcon; }

    void Awake() override;

private:
    Child<AvatarFace> m_Face{this, ""};
    Child<Node> _avatarIcon{this, "icon"}, _retDot{this, "red_dot", MayMiss};
};
