#pragma once
#include "economy/booking/Booking.h"
#include "engine/scene/Scene.h"
#include "ui/dialogs/Bound.h"
#include "userdata/profile/AvatarDataManager.h"
#include "userdata/profile/AvatarFace.h"

// Makes a <face/> the player's own. Its "red_dot", if it has one, tells of avatars and frames that nobody has looked at.
class UserAvatarItem final : public Component, public Bound {
    COMPONENT(UserAvatarItem)
public:
    static void UpdateAll() { // of the scene, inactive ones too
        for (UserAvatarItem* badge : Scene::FindAll<UserAvatarItem>(Search::All)) badge->UpdateView();
    }

    void UpdateView() {
        Bind(*GetNode());
        m_Face->ShowPlayer();
        if (_retDot) _retDot->SetActive(AvatarDataManager::Instance().ExistUnViewdUnlockItem());
    }

    void UpdateTempAvatar(int avatarId) { m_Face->ShowAvatar(avatarId); }
    void UpdateTempAvatarFrame(int frameId) { m_Face->ShowFrame(frameId); }
    Node* GetAvatarIconObject() const { return _avatarIcon; }

    void Awake() override {
        Own(Booking::OnBooked().Add([this](const Receipt& receipt) {
            if (!receipt.given.avatars.empty()) UpdateView();
        }));
        UpdateView();
    }

private:
    Child<AvatarFace> m_Face{this, ""};
    Child<Node> _avatarIcon{this, "icon"}, _retDot{this, "red_dot", MayMiss};
};
