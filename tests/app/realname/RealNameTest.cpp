#include "app/realname/YmAgeSDK.h"
#include "engine/core/Log.h"
#include "engine/core/Service.h"
#include "engine/files/Settings.h"
#include "ExpectError.h"
#include "Game.h"
#include "ui/messages/SupportDesk.h"
#include "userdata/cloud/CloudSlot.h"
#include "userdata/start/BootMoment.h"

namespace {

using enum AgeState;
using enum EventMessage;

// Made up: there is no region 99.
std::string NumberOf(std::string_view born, std::string_view serial = "001") {
    std::string number = fmt::format("990000{}{}", born, serial);
    int sum = 0;
    for (char digit : number) sum = (sum + digit - '0') * 2 % 11;
    return number + "10X98765432"[sum];
}

DateTime May(int day, int hour, int minute = 0, int second = 0) { return {2026, 5, day, hour, minute, second}; } // the 8th is a Friday

class RealName : public Game {
protected:
    std::vector<EventMessage> m_Told;

    static YmAgeSDK& Check() { return YmAgeSDK::Instance(); }
    static Files::Path Record() { return Files::DataFolder() / "ymagesdk_ud.json"; }
    void Start(const char* verify, const char* time = "ok") {
        Check().Destroy();
        m_Told.clear();
        if (verify) LocalPhone::Instance().Script("verify", verify);
        LocalPhone::Instance().Script("nettime", time);
        Check().Init([this](EventMessage message) { m_Told.push_back(message); }, {.AppId = "game"});
    }
    static EventMessage Submit(std::string_view born) { return Await(Check().SubmitUserID("测试员", NumberOf(born))).message; }
};

TEST_F(RealName, Numbers) {
    std::string withX;
    for (int serial = 100; !withX.ends_with('X'); ++serial) withX = NumberOf("19900101", std::to_string(serial));
    const struct {
        std::string number;
        bool valid;
        AgeState band;
    } cases[] = {
        {withX, true, 成年},
        {withX.substr(0, 17) + "x", true, 成年},
        {withX.substr(0, 17) + "3", false, 成年},
        {withX.substr(0, 17), false, 未认证},
        {withX + "1", false, 未认证},
        {NumberOf("19000101"), false, 成年},
        {NumberOf("20270101"), false, 未认证},
        {NumberOf("19900230"), false, 未认证},
        {NumberOf("20080504"), true, 成年},
        {NumberOf("20080505"), true, 年龄16到18},
        {NumberOf("20100505"), true, 年龄8到16},
        {NumberOf("20180504"), true, 年龄8到16},
        {NumberOf("20180505"), true, 年龄8岁以下},
    };
    for (auto& [number, valid, band] : cases) {
        EXPECT_EQ(YmIDCard(number).Validate(), valid) << number;
        EXPECT_EQ(YmIDCard(number).GetAgeState(), band) << number;
    }
}

TEST_F(RealName, HoursOfMinors) {
    const struct {
        DateTime now;
        bool plays;
        int left;
        DateTime next;
    } cases[] = {
        {May(7, 20, 30), false, 0, May(8, 20)},
        {May(8, 20), true, 3600, May(8, 20)},
        {May(8, 20, 59, 30), true, 30, May(8, 20, 59, 30)},
        {May(8, 21), true, 0, May(9, 20)},
        {May(8, 21, 0, 1), false, 0, May(9, 20)},
        {May(9, 19), false, 0, May(9, 20)},
        {May(10, 21, 30), false, 0, May(15, 20)},
    };
    for (auto& [now, plays, left, next] : cases) {
        SCOPED_TRACE(now.Text());
        EXPECT_EQ(AgeLimits::InPlayWindow(now), plays);
        EXPECT_EQ(AgeLimits::GetPlayedLastSeconds18(now), left);
        EXPECT_EQ(AgeLimits::GetNextPlayTime18(now), next);
    }
}

TEST_F(RealName, PaymentsCountForTheirMonth) {
    const struct {
        const char* born;
        int paid, next;
    } cases[] = {{"19900101", 90000, -1}, {"20200101", 0, 0}, {"20090101", 35000, 5000}, {"20110101", 0, 5000}, {"20110101", 18000, 2000}};
    Start("3");
    for (auto [born, paid, next] : cases) {
        Check().ClearData();
        Submit(born);
        Check().Pay(paid);
        EXPECT_EQ(Check().GetNextCanPayAmount(), next) << born;
        EXPECT_EQ(Check().CanPayAmount(3000), next < 0 || next >= 3000) << born;
    }
    Away(TimeSpan::Days(365).TotalSeconds());
    Check().Pay(100);
    Start("3");
    Frame::For(1);
    EXPECT_EQ(Check().GetCurrentMonthPayAmount(), 100) << "a year later, in the same month";
}

TEST_F(RealName, OnlyARefusalErasesAPendingCheck) {
    Start("1");
    EXPECT_EQ(Submit("19900101"), 认证成功);
    for (auto [answer, told] : {std::pair("fail", 开始游戏), {"1", 开始游戏}, {"2", 显示认证窗口}, {"3", 显示认证窗口}}) {
        Start(answer);
        Frame::For(1);
        EXPECT_EQ(m_Told, std::vector{told}) << answer;
    }
}

TEST_F(RealName, TheTimeIsAskedForSixTimes) {
    ExpectError("同步时间出错");
    Start("1");
    Submit("19900101");
    Start("1", "fail");
    Frame::For(15);
    EXPECT_EQ(m_Told, (std::vector{时间同步中, 时间同步中, 时间同步中, 时间同步中, 时间同步中, 时间同步失败}));
}

TEST_F(RealName, NameAndNumberStayInTheirFile) {
    std::string everywhere;
    const int listener = Log::Listen([&](Log::Level, std::string_view line) { everywhere += line; });
    Settings::Set("host.realname", "http://localhost:1");
    Start(nullptr);
    EXPECT_EQ(Submit("19900101"), 网络错误);
    Start("3");
    EXPECT_EQ(Submit("19900101"), 认证成功);
    EXPECT_EQ(std::filesystem::status(Record()).permissions(), std::filesystem::perms(0600));

    ExpectError("record is damaged");
    const std::string record = *Files::Read(Record());
    Files::Replace(Record(), record.substr(0, record.find(NumberOf("19900101")) + 18));
    Start("3");
    Frame::For(1);
    EXPECT_EQ(m_Told, std::vector{显示认证窗口});

    Log::Unlisten(listener);
    for (auto& call : LocalPhone::Instance().Calls())
        for (auto& argument : call.arguments) everywhere += TextOf(argument);
    for (const CloudSlot& slot : CloudSlot::All()) everywhere += *slot.Image();
    for (std::string secret : {std::string("测试员"), NumberOf("19900101")}) EXPECT_EQ(everywhere.find(secret), everywhere.npos);
}

TEST_F(RealName, OtherChannelsHaveNoCheck) {
    Await(BootMoment::PassAll());
    EXPECT_FALSE(Service<RealNameCheck>::Get() || Service<YmAgeSDK>::Get() || std::filesystem::exists(Record()));
}

} // namespace
