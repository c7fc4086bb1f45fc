/*
 * Keeps the player's face and red dot up to date on the scene's badges: each one redraws when it
 * wakes, when a booking gives avatars, and when UpdateAll is called.
 */
#include "app/profile/UserAvatarItem.h"

#include "economy/booking/Booking.h"
#include "engine/scene/Scene.h"
#include "userdata/profile/AvatarDataManager.h"

void UserAvatarItem::UpdateAll() {
    for (UserAvatarItem* badge : Scene::FindAll<UserAvatarItem>(Search::All)) badge->UpdateView();
}

void UserAvatarItem::Awake() {
    Own(Booking::OnBooked().Add([this](const Receipt& receipt) {
        if (!receipt.given.avatars.empty()) UpdateView();
    }));
    UpdateView();
}

void UserAvatarItem::UpdateView() {
    Bind(*GetNode());
    m_Face->ShowPlayer();
    if (_retDot) _retDot->SetActive(AvatarDataManager::Instance().ExistUnViewdUnlockItem());
}
