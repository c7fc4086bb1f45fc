#pragma once
#include "engine/scene/Component.h"

#include <deque>
#include <map>
#include <optional>
#include <set>

// Where the phone's answers arrive: a message's name and one text. Whoever handles a message registers for it.
class SDKMessageHandler final : public Component {
    COMPONENT(SDKMessageHandler)
public:
    using Handler = std::function<void(const std::string& data)>;
    static SDKMessageHandler& Instance();

    void On(std::string message, Handler handler) { m_Handlers[std::move(message)] = std::move(handler); }
    void Post(std::string message, std::string data, double seconds = 0); // reaches its handler in a later frame's step for answers
    void Receive(const std::string& message, const std::string& data);    // now

    // The text of "msg" in {"msg": "..."}. None, and a line in the log, when there is none.
    static std::optional<std::string> Msg(const std::string& json);

private:
    struct Answer {
        double due;
        std::string message, data;
    };
    std::map<std::string, Handler, std::less<>> m_Handlers;
    std::set<std::string> m_Unknown; // messages that nobody handled, each logged once
    std::vector<Answer> m_Answers;
    Subscription m_Step;

    void OnAdded() override;
    void OnDestroy() override;
    void Deliver();
};
