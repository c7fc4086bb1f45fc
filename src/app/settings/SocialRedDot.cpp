/*
 * Shows or hides its own node from the build, a flag of this run and the save, asked anew on each
 * call.
 */
#include "app/settings/SocialRedDot.h"

#include "app/settings/UIPopup_Setting.h"
#include "foundation/saves/YmKVDataBase.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "userdata/player/MainSave.h"

void SocialRedDot::UpdateView() {
    const char* taken = YmGameConfigManager::Instance().IsChannelCN() ? "KEY_BIND_FB" : "KEY_BIND_WEIBO";
    GetNode()->SetActive(UIPopup_Setting::HasSocialPage() && UIPopup_Setting::NeedShowSocialDot() && !MainSave().ReadBool(taken));
}
