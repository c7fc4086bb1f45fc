#pragma once
#include "app/realname/AgeLimits.h"
#include "app/realname/YmAgeSDKData.h"
#include "app/realname/YmNetTime.h"
#include "engine/scene/Component.h"

enum class EventMessage {
    开始游戏 = 1,            // play
    显示认证窗口 = 2,        // ask for name and number
    游戏体验还剩下5分钟 = 4, // five minutes are left; never sent
    未成年人非游戏时间 = 5,  // a minor, outside the hour
    认证失败 = 6,            // refused
    认证成功 = 7,            // verified
    网络错误 = 8,            // no network
    时间同步中 = 9,          // the time is asked for again
    时间同步失败 = 10,       // it can't be had
};

struct YmAgeSDKParam {
    std::string AppId;        // by which the service knows the game; without one every check fails
    bool 启用实名认证 = true; // false: the age is what SetUserAge says
    bool UseLocalTime = false;
};

// The rules of the real-name check: who is verified, when they may play and what they may pay. It shows nothing. It tells
// its listener at the start, and every five seconds for as long as somebody may not play.
class YmAgeSDK final : public Component {
    COMPONENT(YmAgeSDK)
public:
    struct Result {
        EventMessage message;
        int code; // the service's status
    };
    bool CanInterruptGame = true;

    static YmAgeSDK& Instance();
    void Init(std::function<void(EventMessage)> onReceivedMessage, YmAgeSDKParam param = {});
    void ClearData();

    // ---- who plays
    Task<Result> SubmitUserID(std::string name, std::string id);
    bool IsValidate() const;
    AgeState GetUserState() const;
    int GetUserStateInt() const; // 0 unverified, 1 minor, 2 adult
    void SetUserAge(int age) { m_UserAge = age; }

    // ---- when
    DateTime Now() const;
    bool CheckPlayedTime() const;
    std::int64_t GetPlayLastSeconds() const; // -1: no end
    DateTime GetNextLoginDateTime() const;

    // ---- how much, in fen; -1: no limit
    bool CanPay() const { return MayPayAtAll() && Limits().canPay; }
    int PayOnceAmount() const { return MayPayAtAll() ? Limits().once : 0; }
    bool CanPayAmount(int amount) const;
    int GetNextCanPayAmount() const;
    int GetCurrentMonthPayAmount() const;
    int GetCurrentMonthLeftOverPayAmount() const;
    void Pay(int amount);

    void Update() override;

private:
    std::function<void(EventMessage)> m_OnReceivedMessage;
    YmAgeSDKParam m_YmAgeSDKParam;
    YmNetTime m_NetTime;
    YmAgeSDKData m_userdata;
    int m_UserAge = 0;
    bool m_NeedDoMessageCallBack = false; // the start's check is due
    float m_CheckTick = 0;
    int m_SyncNetTimeErrorCount = 0;

    void OnAdded() override;
    void OnDestroy() override;

    YmIDCard Card() const { return YmIDCard(m_userdata.userid); }
    const AgeLimits& Limits() const { return AgeLimits::Of(GetUserState()); }
    bool MayPayAtAll() const;
    bool LacksTime() const { return !m_YmAgeSDKParam.UseLocalTime && m_NetTime.NeedSynNetTime(); }
    void Send(EventMessage message) const;

    Task<Result> Verify(std::string name, std::string id);
    Task<> CheckAtStart();
    Task<> CheckHour(bool tellIfAllowed);
    Task<> RetryTime();
};
