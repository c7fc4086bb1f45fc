#pragma once
#include "engine/core/Subscription.h"
#include "engine/files/Files.h"
#include "engine/frame/DateTime.h"
#include "engine/frame/Task.h"

#include <deque>
#include <map>
#include <variant>

class Fields;

// What goes to the phone's side and comes back.
using PhoneValue = std::variant<std::monostate, bool, std::int32_t, std::int64_t, float, std::string>;
std::string TextOf(const PhoneValue& value);

// Stands in for the phone: named classes with named methods, which answer at once or by a later message.
// Left alone it is a healthy phone whose player has no social account. A play can change every answer:
//     phone login fail       also: ok, never, a text of its own, "ok after 3"; by a method's name also what it returns
// Advertising, billing and the like add their classes with `Add` and `AddRequest`.
class LocalPhone {
public:
    using Arguments = std::vector<PhoneValue>;
    using Method = std::function<PhoneValue(const Arguments&)>;
    struct Call {
        std::string method;
        Arguments arguments;
    };
    struct Notification {
        std::string id, title, body, group;
        std::string time; // local
        void Describe(Fields& f);
    };
    enum class Outcome { Ok, Failed, Silent };
    struct Scripted {
        Outcome outcome = Outcome::Ok;
        std::string text; // of its own, such as "cancel" or "twice"
        double seconds = 0;
        bool given = false; // there is a script
    };
    static constexpr const char* MainClass = "com.kestrum.libmediation.KestrumSDK";
    static constexpr const char* HelpDeskClass = "com.kestrum.libmediation.AISupportManager";
    static constexpr const char* NotchClass = "com.kestrum.device.YmNotchInfoManager";

    static LocalPhone& Instance();
    LocalPhone();

    void Add(const std::string& className, const std::string& method, Method does);
    PhoneValue Ask(const std::string& className, const std::string& method, const Arguments& arguments); // throws when nobody has it

    void AddRequest(std::string name, std::string okMessage, std::string failedMessage);
    void Script(const std::string& name, const std::string& answer); // from now on
    // Sends {"msg": ok} or what else the request's script says, `seconds` later at the soonest.
    Outcome Answer(const std::string& request, const std::string& ok = "", const std::string& failed = "", double seconds = 0);
    // For answers of another form.
    Scripted ScriptOf(const std::string& name) const;
    void Send(const std::string& message, const std::string& data, double seconds = 0);
    Files::Path ServerFolder() const; // which all phones of a player share
    const std::string& Account() const { return m_State.user; }

    Subscription Cover(); // something of the phone's lies over the game, which pauses until this ends: an ad, a purchase
    void PressBack();
    bool IsNetworkReachable() const { return ScriptOf("network").text != "off"; }
    const std::vector<Notification>& Notifications() const { return m_State.notifications; } // pending
    void TurnClock(TimeSpan by);                              // the player sets the phone's clock; the server's goes on
    DateTime ServerTime() const;                              // local
    const std::deque<Call>& Calls() const { return m_Calls; } // the latest ones, and the messages sent

    // Another phone, in a data folder of its own, whose accounts lie on the same server.
    void AddPhone(const Files::Path& dataFolder) const;
    void PutOnServer(const std::string& slot, std::string text); // as one of those would
    const std::map<std::string, std::string>& Scripts() const { return m_Scripts; }

private:
    using Slots = std::vector<std::pair<std::string, std::string>>;
    struct Copy { // of the cloud storage
        Slots slots;
        void Describe(Fields& f);
    };
    struct State {                        // phone.json, beside the save folder
        std::string device, server, user; // the server's folder, when it isn't beside this file
        bool social = false;
        std::int64_t ahead = 0; // of the server's clock, in seconds
        Slots slots;
        std::vector<Notification> notifications;
        void Describe(Fields& f);
    };
    struct Request {
        std::string ok, failed; // names of messages
    };

    std::map<std::string, std::map<std::string, Method>> m_Classes;
    std::map<std::string, Request> m_Requests;
    std::map<std::string, std::string> m_Scripts;
    std::deque<Call> m_Calls;
    State m_State;
    Copy m_Server;
    bool m_Changed = false;
    Subscription m_OnPause, m_OnQuit;

    void Record(const std::string& what, const Arguments& arguments);
    void AddMainClass();
    void AddCloudStorage();
    Task<> Bind();
    void Open();
    void Save();
    void SaveServer();
    Files::Path ServerFile() const;
    void UseAccount(const std::string& user);
    void ReportStorage(double seconds);
    void ShowDueNotifications();
};
