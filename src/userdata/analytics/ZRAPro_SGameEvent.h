#pragma once
#include "foundation/core/YmDebug.h"
#include "foundation/core/YmSingleton.h"
#include "userdata/analytics/ZRAParam.h"

#include <set>

// Sends events to the maker's analytics. A set of parameters is sent once.
class ZRAPro_SGameEvent final : public YmSingleton<ZRAPro_SGameEvent> {
public:
    enum class ZRA_USER_EVENT { USER_ADD, USER_SET, USER_SETONCE };

    void SendEvent_LevelEnter();
    void SendEvent_LevelResult(int status); // 0 won, 1 lost, 2 quit
    void SendEvent_LevelEnterWinningstreak(bool isWin);
    void SendEvent_Purchase(ZRAParam param) { Send("purchase", param); }
    void SendEvent_Activity(ZRAParam param) { Send("activity_event", param); }
    void SendEvent_VideoAd(ZRAParam param) { Send("video_ad", param); }
    void SendEvent_AdVideo(const std::string& status);
    void SendEvent_InterstitialAd(const std::string& adPlatform);
    void SendEvent_ResourceGet(ZRAParam param) { Send("resget", AddEnergy(param)); }
    void SendEvent_ResourceUse(ZRAParam param) { Send("resuse", AddEnergy(param)); }
    void SendEvent_LifeErrorInfo(const std::string& message);
    void SendEventWithEventIdAndParam(const std::string& event, ZRAParam param) { Send(event, param); }
    void SendUserLogoutEvent();
    void SendUserDeleteDataEvent();
    void SendEvent_ATT(const std::string& page, const std::string& eventName);

    void SendUserEvent(ZRA_USER_EVENT kind, ZRAParam param); // properties of the player
    void SendUserLoginEvent(const std::string& userId, const std::string& platform);
    void SendMessage(const std::string& event, const std::string& json);

    void InitErrorMessageEvent(); // from now on errors are reported, each text once
    void ZRA_Report(LogType type, const std::string& log);

private:
    std::set<std::string> SendError;

    void Send(const std::string& event, ZRAParam& param, int add = ZRAParam::Everything) { SendMessage(event, param.ToJsonString(add)); }
    static ZRAParam& AddEnergy(ZRAParam& param); // minutes of infinite thew
};
