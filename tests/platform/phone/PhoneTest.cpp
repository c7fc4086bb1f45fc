#include "engine/files/Settings.h"
#include "engine/frame/Time.h"
#include "engine/scene/Node.h"
#include "ExpectError.h"
#include "Game.h"
#include "platform/phone/SDKMessageHandler.h"
#include "platform/phone/YmBaseSDKManager.h"

namespace {
using Phone = Game;

// What callers hear of a request, as the phone's script has it.
TEST_F(Phone, AnswersAsTheScriptSays) {
    auto& sdk = YmBaseSDKManager::Instance();
    auto& phone = LocalPhone::Instance();
    std::string heard;
    auto hear = [&heard](std::string name, YmBaseSDKManager::Reply reply) {
        Go([&heard, name, reply]() -> Task<> {
            const PhoneReply said = co_await reply;
            heard += fmt::format("{} {} {}, ", name, said.success, said.text);
        }).Forget();
    };

    const struct {
        const char* request;
        std::function<void()> ask;
        const char *ok, *failed;
    } cases[] = {
        {"login",
         [&] {
             auto steps = sdk.InitAccountStorage();
             hear("login", steps.login), hear("storage", steps.storage);
         },
         "login true phone, storage true , ", "login false , storage true , "},
        {"bind",
         [&] {
             auto steps = sdk.BindFacebookAccount();
             hear("network", steps.network), hear("login", steps.login), hear("bind", steps.bound), hear("storage", steps.storage);
         },
         "network true , login true social-1, bind true social-1, storage true , ",
         "network true , login false , bind false , storage true , "},
        {"logout", [&] { hear("logout", sdk.LogoutFacebook()); }, "logout true , ", "logout false , "},
        {"commit", [&] { hear("commit", sdk.Commitdata()); }, "commit true , ", "commit false no network, "},
        {"choose", [&] { hear("choose", sdk.SetStorageRemote()); }, "choose true , ", "choose false , "},
        {"delete", [&] { hear("delete", sdk.deleteAllData()); }, "delete true , ", "delete false , "},
        {"notifications", [&] { hear("allowed", sdk.RequestNotificationAuthorization()); }, "allowed true , ", "allowed false , "},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(c.request);
        for (auto& [script, expected] :
             {std::pair("fail", c.failed), std::pair("never", ""), std::pair("ok", c.ok), std::pair("ok after 3", c.ok)}) {
            SCOPED_TRACE(script);
            phone.Script(c.request, script);
            Time::Pass(30); // what had no answer until now gets none
            c.ask();
            heard.clear();
            Frame::Step();
            if (std::string(script).ends_with("3")) {
                EXPECT_EQ(heard, "");
                Frame::For(3);
            }
            EXPECT_EQ(std::exchange(heard, ""), expected);
        }
    }

    const auto first = sdk.Commitdata(), second = sdk.Commitdata();
    Frame::For(3);
    EXPECT_TRUE(first.Done() && second.Done()) << "neither takes the other's answer";
}

TEST_F(Phone, TwoPhonesShareAnAccount) {
    auto& sdk = YmBaseSDKManager::Instance();
    auto bind = [] {
        LocalPhone::Instance().Script("bind", "ok");
        YmBaseSDKManager::Instance().BindFacebookAccount();
        Frame::Steps(2);
        return std::ranges::count(LocalPhone::Instance().Calls(), "HandleStorageUpdate", &LocalPhone::Call::method) > 0;
    };
    EXPECT_FALSE(bind());
    sdk.SetData("d0", "a save with \"quotes\" and 金币");
    sdk.Commitdata();
    Files::Path second = Files::DataFolder() / "second";
    LocalPhone::Instance().AddPhone(second);
    Lifecycle::OnQuit().Call();

    ResetEngine();
    Files::SetDataFolder(second);
    YmSaveManager::StartGameServices();
    EXPECT_TRUE(bind()) << "the server holds another save";
    auto& other = YmBaseSDKManager::Instance();
    EXPECT_EQ(other.GetData("d0"), "");
    EXPECT_EQ(other.GetRemoteData("d0"), "a save with \"quotes\" and 金币");
    other.SetStorageRemote();
    EXPECT_EQ(other.GetData("d0"), other.GetRemoteData("d0"));
}

TEST_F(Phone, FaultsStayOnItsSide) {
    auto& sdk = YmBaseSDKManager::Instance();
    Settings::Set("vibration_enable", 0);
    sdk.triggerVibrator(YmBaseSDKManager::VibratorLevel::Medium);
    Settings::Set("vibration_enable", 1);
    sdk.triggerVibrator(YmBaseSDKManager::VibratorLevel::Medium);
    EXPECT_EQ(Told("triggerVibrator"), "2\n");

    ExpectError("the phone has no");
    PhoneClass(LocalPhone::MainClass).Call("makeCoffee");
    ExpectError("the phone's answer has no msg");
    const auto asked = sdk.saveToAlbum("no such picture");
    for (const char* nonsense : {"", "{", "[1]", "{\"data\": 1}"})
        SDKMessageHandler::Instance().Receive("HandleSaveToAlbumResult", nonsense);
    SDKMessageHandler::Instance().Receive("HandleSomethingNew", "");
    EXPECT_FALSE(asked.Done()) << "the request stays open";
    Frame::Step();
    EXPECT_TRUE(asked.Done());

    // A damaged phone file is set aside.
    ExpectError("phone.json");
    ResetEngine();
    Files::Replace(Files::DataFolder() / "phone.json", "{\"device\": [");
    YmSaveManager::StartGameServices();
    EXPECT_EQ(YmBaseSDKManager::Instance().GetDeviceUniqueNumber(), "phone");
    EXPECT_TRUE(Files::Read(Files::DataFolder() / "phone.json.damaged"));

    // An account's copy that can't be read isn't an empty one, and an account's name leads nowhere else.
    const Files::Path copy = LocalPhone::Instance().ServerFolder() / "chef.json";
    Files::Replace(copy, R"({"slots": [["a0", "half)");
    ExpectError("chef.json");
    ResetEngine();
    Files::Replace(Files::DataFolder() / "phone.json", R"({"device": "phone", "user": "../chef", "social": true})");
    YmSaveManager::StartGameServices();
    std::optional<bool> ready;
    Go([&]() -> Task<> { ready = (co_await YmBaseSDKManager::Instance().InitAccountStorage().storage).success; }).Forget();
    Frame::Steps(3);
    EXPECT_EQ(ready, false);
    EXPECT_TRUE(std::filesystem::exists(Files::Path(copy) += ".damaged"));
    ResetEngine();
    YmSaveManager::StartGameServices();
    EXPECT_NE(YmBaseSDKManager::Instance().GetRemoteData("a0"), "") << "nor at the next start";
}
TEST_F(Phone, ACompareOfTheStoragesIsAskedForAndNeverAnswered) {
    YmBaseSDKManager::Instance().SyncCompareStorage();
    Frame::For(2);
    EXPECT_EQ(Told("syncCompareStorage"), "\n");
}

} // namespace
