/*
 * Brings up the platform services and the player's save, and announces the moment of leaving on
 * pause and on quit. OnAdded publishes both this manager and the save through Service.
 */
#include "userdata/YmSaveManager.h"

#include "foundation/YmGameUserData.h"
#include "platform/GameServices.h"
#include "platform/SDKMessageHandler.h"
#include "platform/YmBaseSDKManager.h"
#include "platform/YmTimeSystem.h"
#include "userdata/GUserData.h"

void YmSaveManager::StartGameServices() {
    SDKMessageHandler::Instance();
    YmBaseSDKManager::Instance();
    YmTimeSystem::Instance();
    Instance();
}

YmSaveManager& YmSaveManager::Instance() { return GameService<YmSaveManager>(); }

void YmSaveManager::OnAdded() {
    Service<YmSaveManager>::Set(this);
    GUserData& save = GUserData::Instance();
    Service<PlayerSave>::Set(&save);
    // The choice is stored in the save, so it can be passed on only once that is there; without an
    // entry network time is on.
    YmBaseSDKManager::Instance().SetEnableNetWorkTime(save.GetDataBase()->ReadBool("EnableNetWorkTime", true));
}
void YmSaveManager::OnDestroy() {
    // Another manager may have registered since; its entry must stay.
    if (Service<YmSaveManager>::Get() == this) Service<YmSaveManager>::Set(nullptr);
}

void YmSaveManager::OnPause(bool paused) {
    if (paused && CanUpdateExitTime) m_OnExitTime.Call();
}
void YmSaveManager::OnQuit() {
    // Listeners run before the databases close, so what they write still gets in.
    // CanUpdateExitTime holds back the call on pause, not this one.
    m_OnExitTime.Call();
    YmKVDataBase::CloseAll(YmGameUserData::gamePersistentDataPath());
}
