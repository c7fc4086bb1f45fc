#pragma once
#include "app/settings/UIPopup_Setting.h"
#include "engine/scene/Component.h"
#include "foundation/saves/YmKVDataBase.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "userdata/player/MainSave.h"

// Leads to the social page while a gift waits there, until the player has looked.
class SocialRedDot final : public Component {
    COMPONENT(SocialRedDot)
public:
    void UpdateView() {
        const char* taken = YmGameConfigManager::Instance().IsChannelCN() ? "KEY_BIND_FB" : "KEY_BIND_WEIBO";
        GetNode()->SetActive(UIPopup_Setting::HasSocialPage() && UIPopup_Setting::NeedShowSocialDot() && !MainSave().ReadBool(taken));
    }
    void Awake() override { UpdateView(); }
};
