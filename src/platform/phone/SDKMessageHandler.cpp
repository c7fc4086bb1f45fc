#include "platform/phone/SDKMessageHandler.h"

#include "engine/core/Log.h"
#include "engine/files/Json.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/input/EventSystem.h"
#include "engine/scene/Scene.h"
#include "platform/phone/GameServices.h"
#include "platform/phone/LocalPhone.h"
#include "ui/touch/YmInputController.h"

#include <nlohmann/json.hpp>

Node* GameServicesNode() {
    constexpr std::string_view name = "GameServices";
    for (auto& root : Scene::Roots())
        if (root && root->Name() == name) return root.Get();
    Node* node = Node::New(std::string(name));
    node->SetKept(true);
    return node;
}

SDKMessageHandler& SDKMessageHandler::Instance() { return GameService<SDKMessageHandler>(); }

void SDKMessageHandler::OnAdded() {
    Service<SDKMessageHandler>::Set(this);
    m_Step = Frame::On(Frame::Phase::Answers, [this] { Deliver(); });

    // The back key is the phone's, and its answer the only way to who wants it: one press counts once.
    On("HandleEscapePressed", [](const std::string&) { YmInputController::DispatchEscapePressedEvent(); });
    YmInputController::EscapeEventEnable(); // takes the key for itself when it is first asked
    EventSystem::Get().SetBackListener([] { LocalPhone::Instance().PressBack(); });
}
void SDKMessageHandler::OnDestroy() {
    m_Step.End();
    m_Handlers.clear();
    if (Service<SDKMessageHandler>::Get() == this) Service<SDKMessageHandler>::Set(nullptr);
}

void SDKMessageHandler::Post(std::string message, std::string data, double seconds) {
    double due = Time::RealSeconds() + seconds;
    auto later = std::ranges::find_if(m_Answers, [&](const Answer& answer) { return answer.due > due; });
    m_Answers.insert(later, {due, std::move(message), std::move(data)});
}

void SDKMessageHandler::Deliver() {
    auto later = std::ranges::find_if(m_Answers, [now = Time::RealSeconds()](const Answer& answer) { return answer.due > now; });
    std::vector<Answer> due(std::make_move_iterator(m_Answers.begin()), std::make_move_iterator(later));
    m_Answers.erase(m_Answers.begin(), later);
    for (auto& answer : due) Receive(answer.message, answer.data);
}

void SDKMessageHandler::Receive(const std::string& message, const std::string& data) {
    auto handler = m_Handlers.find(message);
    if (handler == m_Handlers.end()) {
        if (m_Unknown.insert(message).second) Log::Warning("nobody handles the phone's message {}", message);
        return;
    }
    Safely(message, [call = handler->second, &data] { call(data); });
}

std::optional<std::string> SDKMessageHandler::Msg(const std::string& text) {
    Json json = Json::parse(text, nullptr, false);
    if (json.is_object())
        if (auto msg = json.find("msg"); msg != json.end()) return msg->is_string() ? msg->get<std::string>() : msg->dump();
    Log::Error("the phone's answer has no msg: {}", text);
    return std::nullopt;
}
