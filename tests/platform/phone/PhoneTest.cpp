#include "engine/files/Settings.h"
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
    auto text = [&](std::string name) {
        return [&heard, name](bool done, const std::string& text) { heard += fmt::format("{} {} {}, ", name, done, text); };
    };
    auto plain = [&](std::string name) { return [&heard, name](bool done) { heard += fmt::format("{} {}, ", name, done); }; };
    auto update = [&heard] { heard += "update, "; };

    const struct {
        const char* request;
        std::function<void()> ask;
        const char *ok, *failed;
    } cases[] = {
        {"login", [&] { sdk.InitAccountStorage(text("login"), update, plain("storage")); }, "login true phone, storage true, ",
         "login false , storage true, "},
        {"bind", [&] { sdk.BindFacebookAccount(text("social"), text("login"), text("bind"), plain("storage"), update); },
         "social true , login true social-1, bind true social-1, storage true, ",
         "social true , login false , bind false , storage true, "},
        {"logout", [&] { sdk.LogoutFacebook(plain("logout")); }, "logout true, ", "logout false, "},
        {"commit", [&] { sdk.Commitdata(text("commit")); }, "commit true , ", "commit false no network, "},
        {"choose", [&] { sdk.SetStorageRemote(text("choose")); }, "choose true , ", "choose false , "},
        {"delete", [&] { sdk.deleteAllData(plain("delete")); }, "delete true, ", "delete false, "},
        {"notifications", [&] { sdk.RequestNotificationAuthorization(plain("allowed")); }, "allowed true, ", "allowed false, "},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(c.request);
        for (auto& [script, expected] :
             {std::pair("fail", c.failed), std::pair("never", ""), std::pair("ok", c.ok), std::pair("ok after 3", c.ok)}) {
            SCOPED_TRACE(script);
            phone.Script(c.request, script);
            c.ask();
            EXPECT_EQ(heard, "") << "never inside the call";
            Frame::Step();
            if (std::string(script).ends_with("3")) {
                EXPECT_EQ(heard, "");
                Frame::For(3);
            }
            EXPECT_EQ(std::exchange(heard, ""), expected);
        }
    }

    // Whoever asked may be gone.
    Ref<Node> popup = Node::New("popup");
    sdk.Commitdata(WhileAlive(*popup, text("commit")));
    popup->Destroy();
    Frame::For(4);
    EXPECT_EQ(heard, "");
}

TEST_F(Phone, TwoPhonesShareAnAccount) {
    auto& sdk = YmBaseSDKManager::Instance();
    auto bind = [] {
        LocalPhone::Instance().Script("bind", "ok");
        bool differs = false;
        YmBaseSDKManager::Instance().BindFacebookAccount(nullptr, nullptr, nullptr, nullptr, [&differs] { differs = true; });
        Frame::Steps(2);
        return differs;
    };
    EXPECT_FALSE(bind());
    sdk.SetData("d0", "a save with \"quotes\" and 金币");
    sdk.Commitdata(nullptr);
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
    other.SetStorageRemote(nullptr);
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
    bool asked = false;
    sdk.saveToAlbum("no such picture", [&](bool saved) { asked = !saved; });
    for (const char* nonsense : {"", "{", "[1]", "{\"data\": 1}"})
        SDKMessageHandler::Instance().Receive("HandleSaveToAlbumResult", nonsense);
    SDKMessageHandler::Instance().Receive("HandleSomethingNew", "");
    EXPECT_FALSE(asked) << "the request stays open";
    Frame::Step();
    EXPECT_TRUE(asked);

    // A damaged phone file is set aside.
    ExpectError("phone.json");
    ResetEngine();
    Files::Replace(Files::DataFolder() / "phone.json", "{\"device\": [");
    YmSaveManager::StartGameServices();
    EXPECT_EQ(YmBaseSDKManager::Instance().GetDeviceUniqueNumber(), "phone");
    EXPECT_TRUE(Files::Read(Files::DataFolder() / "phone.json.damaged"));
}
TEST_F(Phone, ACompareOfTheStoragesIsAskedForAndNeverAnswered) {
    YmBaseSDKManager::Instance().SyncCompareStorage([](bool) { ADD_FAILURE(); });
    Frame::For(2);
    EXPECT_EQ(Told("syncCompareStorage"), "\n");
}

} // namespace
