#include "platform/phone/LocalPhone.h"

#include "engine/core/Log.h"
#include "engine/core/Service.h"
#include "engine/draw/Screen.h"
#include "engine/files/Json.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/scene/Scene.h"
#include "platform/ads/LocalAds.h"
#include "platform/giftcodes/LocalGiftCodes.h"
#include "platform/phone/PhoneScreen.h"
#include "platform/phone/SDKMessageHandler.h"
#include "platform/phone/SignInSheet.h"
#include "ui/messages/FloatTips.h"
#include "ui/messages/MessageTips.h"
#include "ui/words/TextId.h"

#include <spawn.h>
#include <unistd.h>
#include <charconv>
#include <nlohmann/json.hpp>
#include <random>

namespace {
constexpr const char* StateFile = "phone.json";
const TextId ExitTitle{9301015}, ExitQuestion{9301020}, Stay{9200024}, NoSuchPage{9606514};

struct ServerCopy { // of the account in use
    bool damaged = false;
    bool lost = false; // it was damaged at an earlier start. The account isn't empty until a phone has saved there again
};
constexpr const char* Unreadable = "?";

std::string& SlotOf(std::vector<std::pair<std::string, std::string>>& slots, const std::string& key) {
    auto found = std::ranges::find(slots, key, [](auto& slot) -> auto& { return slot.first; });
    return found != slots.end() ? found->second : slots.emplace_back(key, "").second;
}

// The desktop's browser, without a shell in between.
void OpenLink(const std::string& url) {
    if (Time::Stepped() || !(url.starts_with("https://") || url.starts_with("http://"))) return;
    const char* words[] = {"xdg-open", url.c_str(), nullptr};
    pid_t child = 0;
    if (posix_spawnp(&child, words[0], nullptr, nullptr, const_cast<char**>(words), environ) != 0) Log::Warning("can't open {}", url);
}

// A page of another program, which the desktop lacks.
PhoneValue ShowMissingPage(const LocalPhone::Arguments&) {
    FloatTipsBlack::ShowTips(NoSuchPage());
    return {};
}

// Where the desktop keeps pictures, whatever it calls the folder.
Files::Path PicturesFolder() {
    const char* home = std::getenv("HOME");
    if (Time::Stepped() || !home) return Files::DataFolder() / "pictures";
    std::string folders = Files::Read(Files::Path(home) / ".config/user-dirs.dirs").value_or("");
    constexpr std::string_view entry = "XDG_PICTURES_DIR=\"$HOME/";
    size_t begin = folders.find(entry);
    if (begin == folders.npos) return Files::Path(home) / "Pictures";
    begin += entry.size();
    return Files::Path(home) / folders.substr(begin, folders.find('"', begin) - begin);
}

bool CopyToPictures(const Files::Path& picture) {
    auto bytes = Files::Read(picture);
    return bytes && Files::Replace(PicturesFolder() / picture.filename(), *bytes);
}

// A value of the same type, read from a script.
PhoneValue ReadAs(const PhoneValue& type, const std::string& text) {
    return std::visit(
        [&](auto value) -> PhoneValue {
            using T = decltype(value);
            if constexpr (std::is_same_v<T, std::string>) return text;
            else if constexpr (std::is_same_v<T, bool>) return text == "true" || text == "1";
            else if constexpr (!std::is_same_v<T, std::monostate>) std::from_chars(text.data(), text.data() + text.size(), value);
            return value;
        },
        type);
}
} // namespace

std::string TextOf(const PhoneValue& value) {
    return std::visit(
        [](const auto& v) -> std::string {
            using T = std::decay_t<decltype(v)>;
            if constexpr (std::is_same_v<T, std::monostate>) return "";
            else return fmt::format("{}", v);
        },
        value);
}

void LocalPhone::Notification::Describe(Fields& f) {
    f("id", &id), f("title", &title), f("body", &body), f("group", &group), f("time", &time);
}
void LocalPhone::Copy::Describe(Fields& f) { f("slots", &slots); }
void LocalPhone::State::Describe(Fields& f) {
    f("device", &device);
    f("server", &server);
    f("user", &user);
    f("social", &social);
    f("ahead", &ahead);
    f("slots", &slots);
    f("notifications", &notifications);
}

LocalPhone& LocalPhone::Instance() { return Instances::Of<LocalPhone>(); }

LocalPhone::LocalPhone() {
    AddMainClass();
    AddCloudStorage();
    LocalAds::AddTo(*this);
    LocalGiftCodes::AddTo(*this);
    Add(HelpDeskClass, "showFaqSections", ShowMissingPage);
    for (auto method : {"updateLanguage", "updateUserInfo"}) Add(HelpDeskClass, method, [](auto&) { return PhoneValue(); });
    Add(NotchClass, "getNotchHeight", [](auto&) { return Screen::Notch(); });
    Open();
    m_OnPause = Lifecycle::OnPause().Add([this](bool paused) { paused ? Save() : ShowDueNotifications(); });
    m_OnQuit = Lifecycle::OnQuit().Add([this] { Save(); });
}

// ---------------------------------------------------------------- calls and answers

void LocalPhone::Add(const std::string& className, const std::string& method, Method does) {
    m_Classes[className][method] = std::move(does);
}

PhoneValue LocalPhone::Ask(const std::string& className, const std::string& method, const Arguments& arguments) {
    auto& methods = m_Classes[className];
    auto found = methods.find(method);
    if (found == methods.end()) throw std::runtime_error(fmt::format("the phone has no {}.{}", className, method));
    Record(method, arguments);
    PhoneValue answer = found->second(arguments);
    auto script = m_Scripts.find(method);
    return script == m_Scripts.end() ? answer : ReadAs(answer, script->second);
}

void LocalPhone::Record(const std::string& what, const Arguments& arguments) {
    Call& call = m_Calls.emplace_back(Call{what, {}});
    for (auto& argument : arguments) {
        auto* text = std::get_if<std::string>(&argument);
        call.arguments.push_back(text && text->size() > 4000 ? PhoneValue(text->substr(0, 4000)) : argument); // whole saves pass here
    }
    if (m_Calls.size() > 1000) m_Calls.pop_front();
}

void LocalPhone::Send(const std::string& message, const std::string& data, double seconds) {
    Record(message, {data});
    SDKMessageHandler::Instance().Post(message, data, seconds);
}

void LocalPhone::AddRequest(std::string name, std::string okMessage, std::string failedMessage) {
    m_Requests[std::move(name)] = {std::move(okMessage), std::move(failedMessage)};
}

void LocalPhone::Script(const std::string& name, const std::string& answer) {
    if (answer == "usual") m_Scripts.erase(name);
    else m_Scripts[name] = answer;
}

LocalPhone::Scripted LocalPhone::ScriptOf(const std::string& name) const {
    auto found = m_Scripts.find(name);
    if (found == m_Scripts.end()) return {};
    Scripted scripted{.text = found->second, .given = true};
    if (size_t after = scripted.text.rfind(" after "); after != std::string::npos) {
        scripted.seconds = std::atof(scripted.text.c_str() + after + 7);
        scripted.text.resize(after);
    }
    if (scripted.text == "fail") scripted.outcome = Outcome::Failed;
    if (scripted.text == "never") scripted.outcome = Outcome::Silent;
    if (scripted.text == "ok" || scripted.outcome != Outcome::Ok) scripted.text.clear();
    return scripted;
}

LocalPhone::Outcome LocalPhone::Answer(const std::string& name, const std::string& ok, const std::string& failed, double seconds) {
    Scripted scripted = ScriptOf(name);
    if (scripted.outcome == Outcome::Silent) return Outcome::Silent;
    bool fails = scripted.outcome == Outcome::Failed;
    const Request& request = m_Requests.at(name);
    bool twice = scripted.text == "twice";
    std::string text = fails ? failed : scripted.text.empty() || twice ? ok : scripted.text;
    for (int times = twice ? 2 : 1; times--;)
        Send(fails ? request.failed : request.ok, JsonText(Json{{"msg", text}}), seconds + scripted.seconds);
    return scripted.outcome;
}

Subscription LocalPhone::Cover() {
    Lifecycle::Pause(true);
    return Subscription([] { Lifecycle::Pause(false); });
}

void LocalPhone::PressBack() {
    if (auto* screen = Scene::Find<PhoneScreen>()) screen->Cancel();
    else Send("HandleEscapePressed", "");
}

void LocalPhone::TurnClock(TimeSpan by) {
    m_State.ahead += std::int64_t(by.TotalSeconds());
    m_Changed = true;
    Time::SetClock(Time::ClockUtc() + by);
}
DateTime LocalPhone::ServerTime() const { return Time::ClockUtc().AddSeconds(-double(m_State.ahead)).ToLocal(); }

// ---------------------------------------------------------------- the main class

void LocalPhone::AddMainClass() {
    // What the game may ask or tell, and what a healthy phone returns. All calls are recorded.
    const std::pair<const char*, PhoneValue> answers[] = {
        {"getUMPStatus", 3},
        {"getVersionName", "1.0.1"},
        {"getChannelName", ""},
        {"getTorvelBid", ""},
        {"GetOnlineParam", ""},
        {"getUpdateDescription", ""},
        {"getNotificationSetupTime", "0"},
        {"getTimeToLaunchViaNotification", "0"},
        {"hasNewVersion", false},
        {"isForceUpdateVersion", false},
        {"getSocialPageState", true},
        {"showRatting", true},
        {"isVibrationSupported", true},
        {"triggerVibrator", {}},
        {"adjustTrack", {}},
        {"trackFirebaseEvent", {}},
        {"sendEvent", {}},
        {"trackZRAEvent", {}},
        {"trackZRAUserAddEvent", {}},
        {"trackZRAUserSetEvent", {}},
        {"trackZRAUserSetOnceEvent", {}},
        {"preInAppRatting", {}},
        {"sendEmail", {}},
        {"loginFacebook", {}},
        {"showMaxDebuger", {}},
        {"openCloudArchive", {}},
    };
    for (auto& [method, answer] : answers) Add(MainClass, method, [answer = answer](auto&) { return answer; });
    for (auto page : {"gotoUpdate", "intentToMarket", "joinQQGroup"}) Add(MainClass, page, ShowMissingPage);

    const std::tuple<const char*, const char*, const char*> requests[] = {
        {"time", "HandleTimeResult", "HandleTimeResult"},
        {"notifications", "HandleNotificationAuthorizeComplete", "HandleNotificationAuthorizeComplete"},
        {"album", "HandleSaveToAlbumResult", "HandleSaveToAlbumResult"},
        {"page", "HandleResumeFromMarket", "HandleResumeFromMarket"}, // back from a social page
        {"login", "HandleLoginSuccess", "HandleLoginFailed"},
        {"bind", "HandleBindingSuccess", "HandleBindingFailed"},
        {"logout", "HandleLogoutSuccess", "HandleLogoutFailed"},
        {"storage", "HandleStorageSuccess", "HandleStorageFailed"},
        {"choose", "HandleStorageSaveSuccess", "HandleStorageSaveFailed"},
        {"commit", "HandleSaveSuccess", "HandleSaveFailed"},
    };
    for (auto& [name, ok, failed] : requests) AddRequest(name, ok, failed);

    auto add = [this](const char* method, Method does) { Add(MainClass, method, std::move(does)); };
    add("getServerTime", [this](auto&) { return Answer("time", ServerTime().Text("yyyyMMddHHmmss")), PhoneValue(); });
    add("requestNotificationAuthorization", [this](auto&) { return Answer("notifications", "true", "false"), PhoneValue(); });
    add("saveToAlbum",
        [this](auto& a) { return Answer("album", CopyToPictures(TextOf(a.at(0))) ? "true" : "false", "false"), PhoneValue(); });
    constexpr float ReadIn = 2; // seconds, before the reward covers the words
    add("intentToFacebookMainPage", [this](auto& a) { return Answer("page", "facebook", "", ReadIn), ShowMissingPage(a); });
    add("followWeibo", [this](auto& a) { return Answer("page", "weibo", "", ReadIn), ShowMissingPage(a); });
    add("showWebsite", [](auto& a) { return OpenLink(TextOf(a.at(0))), PhoneValue(); });
    add("showExit", [](auto&) {
        MessageTips::ShowMessage(ExitTitle, ExitQuestion, ExitTitle, Stay, [](bool quit) {
            if (quit) Frame::Quit();
        });
        return PhoneValue();
    });
    add("getDeviceUniqueNumber", [this](auto&) { return m_State.device; });

    add("addNotification", [this](auto& a) {
        std::string time = Time::ClockUtc().AddSeconds(double(std::get<std::int64_t>(a.at(4)))).ToLocal().Text();
        std::erase_if(m_State.notifications, [&](auto& old) { return old.id == TextOf(a[0]); });
        m_State.notifications.push_back({TextOf(a[0]), TextOf(a[1]), TextOf(a[2]), TextOf(a[3]), time});
        m_Changed = true;
        return PhoneValue();
    });
    add("removePendingNotificationWithIdentifier", [this](auto& a) {
        m_Changed |= std::erase_if(m_State.notifications, [&](auto& old) { return old.id == TextOf(a.at(0)); }) > 0;
        return PhoneValue();
    });
    add("removeAllPendingNotifications", [this](auto&) {
        m_State.notifications.clear();
        m_Changed = true;
        return PhoneValue();
    });
}

void LocalPhone::ShowDueNotifications() {
    std::string now = Time::Clock().Text();
    size_t due = std::erase_if(m_State.notifications, [&](auto& notification) { return notification.time <= now; });
    if (due) Send("HandleNotificationTriggered", "");
    m_Changed |= due > 0;
}

// ---------------------------------------------------------------- accounts and cloud storage

void LocalPhone::AddCloudStorage() {
    auto add = [this](const char* method, std::function<void(const Arguments&)> does) {
        Add(MainClass, method, [does = std::move(does)](auto& a) { return does(a), PhoneValue(); });
    };

    add("login", [this](auto&) {
        if (Answer("login", m_State.user) != Outcome::Silent) ReportStorage(ScriptOf("login").seconds);
    });
    add("bindFacebookAccount", [this](auto&) { Bind().Forget(); });
    add("logoutNetWork", [this](auto&) {
        if (Answer("logout") != Outcome::Ok) return;
        m_State.social = false;
        UseAccount(m_State.device);
        Save();
    });
    Add(MainClass, "isSocialAccount", [this](auto&) { return m_State.social; });
    Add(MainClass, "getArchiveId", [this](auto&) { return m_State.user; });

    add("setData", [this](auto& a) {
        SlotOf(m_State.slots, TextOf(a.at(0))) = TextOf(a.at(1));
        m_Changed = true;
    });
    Add(MainClass, "getData", [this](auto& a) { return SlotOf(m_State.slots, TextOf(a.at(0))); });
    Add(MainClass, "getRemoteData",
        [this](auto& a) { return Instances::Of<ServerCopy>().lost ? Unreadable : SlotOf(m_Server.slots, TextOf(a.at(0))); });
    add("commitdata", [this](auto&) {
        if (Answer("commit", "", "no network") == Outcome::Ok) {
            m_Server.slots = m_State.slots;
            SaveServer();
        }
        Save();
    });
    add("syncCompareStorage", [](auto&) {}); // no answer is known for it
    add("setStorage", [this](auto& a) {
        if (Answer("choose") != Outcome::Ok) return;
        bool remote = std::get<std::int32_t>(a.at(0)) == 1;
        (remote ? m_State.slots : m_Server.slots) = (remote ? m_Server.slots : m_State.slots);
        m_Changed = true;
        SaveServer();
        Save();
    });
    add("deleteAllData", [this](auto&) {
        Scripted script = ScriptOf("delete");
        if (script.outcome == Outcome::Silent) return;
        bool done = script.outcome == Outcome::Ok;
        for (int times = script.text == "twice" ? 2 : 1; times--;)
            Send("HandleDeleteDataResult", done ? "success" : "failed", script.seconds); // plain text
        if (!done) return;
        m_State.slots.clear();
        m_Server.slots.clear();
        m_Changed = true;
        SaveServer();
        Save();
    });
}

// The player answers in the sheet, unless a script does. As everywhere here, the files are written before an answer is delivered.
Task<> LocalPhone::Bind() {
    const Scripted script = ScriptOf("bind");
    bool signsIn = script.text != "cancel";
    if (!script.given) signsIn = co_await SignInSheet::Ask();
    if (script.outcome == Outcome::Silent) co_return;
    if (!signsIn) {
        for (auto message : {"HandleLoginFailed", "HandleBindingFailed"}) Send(message, "", script.seconds);
        co_return;
    }
    const std::string user = script.text.empty() || script.text == "twice" ? "social-1" : script.text; // whom the player chooses
    const std::string account = JsonText(Json{{"msg", user}});
    Send("HandleFBLoginSuccess", account, script.seconds);
    Send(script.outcome == Outcome::Ok ? "HandleLoginSuccess" : "HandleLoginFailed", account, script.seconds);
    if (Answer("bind", user) == Outcome::Ok) {
        m_State.social = true;
        UseAccount(user);
        Save();
    }
    ReportStorage(script.seconds);
}

void LocalPhone::PutOnServer(const std::string& slot, std::string text) {
    SlotOf(m_Server.slots, slot) = std::move(text);
    SaveServer();
}

void LocalPhone::UseAccount(const std::string& user) {
    m_State.user = user;
    m_Changed = true;
    m_Server = {};
    auto text = Files::Read(ServerFile());
    const bool damaged = text && !ReadJsonText(m_Server, *text, ServerFile().string());
    std::error_code unreachable;
    Instances::Of<ServerCopy>() = {damaged, !text && std::filesystem::exists(ServerFile() += ".damaged", unreachable)};
    if (!damaged) return;
    m_Server = {}; // half a copy would pass for a save
    Files::SetAside(ServerFile());
}

// The storage is ready, and the server may hold another save than the phone.
void LocalPhone::ReportStorage(double seconds) {
    if (Instances::Of<ServerCopy>().damaged) return Send(m_Requests.at("storage").failed, "", seconds);
    if (Answer("storage", "", "", seconds) != Outcome::Ok) return;
    bool differs = std::ranges::any_of(
        m_Server.slots, [&](auto& slot) { return !slot.second.empty() && slot.second != SlotOf(m_State.slots, slot.first); });
    if (differs) Send("HandleStorageUpdate", "", seconds + ScriptOf("storage").seconds);
}

// ---------------------------------------------------------------- files

void LocalPhone::Open() {
    Files::Path file = Files::DataFolder() / StateFile;
    if (auto text = Files::Read(file); text && !ReadJsonText(m_State, *text, file.string())) {
        m_State = {};
        Files::SetAside(file);
    }
    if (m_State.device.empty()) {
        std::random_device random;
        m_State.device = Time::Stepped() ? "phone" : fmt::format("phone-{:08x}{:08x}", random(), random());
        m_Changed = true;
    }
    UseAccount(m_State.user.empty() ? m_State.device : m_State.user);
}

void LocalPhone::Save() {
    if (m_Changed) m_Changed = !Files::Replace(Files::DataFolder() / StateFile, WriteJsonText(m_State, true));
}

void LocalPhone::AddPhone(const Files::Path& dataFolder) const {
    State other;
    other.device = "phone in " + dataFolder.filename().string();
    other.server = ServerFolder().string();
    if (!std::filesystem::exists(dataFolder / StateFile)) Files::Replace(dataFolder / StateFile, WriteJsonText(other, true));
}

Files::Path LocalPhone::ServerFolder() const {
    return m_State.server.empty() ? Files::DataFolder() / "server" : Files::Path(m_State.server);
}
Files::Path LocalPhone::ServerFile() const { return ServerFolder() / Files::Path(m_State.user + ".json").filename(); }
void LocalPhone::SaveServer() {
    if (Files::Replace(ServerFile(), WriteJsonText(m_Server, true))) Instances::Of<ServerCopy>().lost = false;
}
