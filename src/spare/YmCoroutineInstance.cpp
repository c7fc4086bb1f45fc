/*
 * Runs callbacks and web requests as routines of one component, for callers that have none.
 * Instance finds or makes that component, and the other methods wrap their work in a task for
 * StartRoutine.
 */
#include "spare/YmCoroutineInstance.h"

#include "engine/files/Web.h"
#include "engine/scene/Scene.h"
#include "foundation/core/YmDebug.h"

// Looked up at each call, since a stored pointer would dangle once the scene is gone.
YmCoroutineInstance& YmCoroutineInstance::Instance() {
    static constexpr std::string_view name = "__YmCoroutineInstance__";
    Node* host = Scene::Find(name);
    if (!host) host = Node::New(std::string(name));
    return *host->GetOrAdd<YmCoroutineInstance>();
}

namespace {
Task<> CallAfter(Wait wait, std::function<void()> completed) {
    co_await wait;
    completed();
}
} // namespace

void YmCoroutineInstance::Delay(float seconds, std::function<void()> completed) {
    StartRoutine(CallAfter(Seconds(seconds), std::move(completed)));
}
void YmCoroutineInstance::DelayFrame(std::function<void()> completed) { StartRoutine(CallAfter(EndOfFrame(), std::move(completed))); }

void YmCoroutineInstance::HttpRequestGet(std::string url, std::function<void(const std::string& text)> success,
                                         std::function<void()> failed) {
    // Indexed by the number of the answer's result, so the order must follow that enum.
    static constexpr std::string_view kinds[] = {"", "ConnectionError: ", "ProtocolError: ", "DataProcessingError: ", "Unknown Error: "};
    // Captures copies, because the method returns before the answer comes. A coroutine lambda
    // keeps its captures in the lambda object, so Go gets the lambda and not the task of a call.
    auto request = [=]() -> Task<> {
        WebAnswer answer = co_await Web::Get(url);
        if (answer) co_return success(answer.text);
        YmDebug::LogError("{}{}", kinds[int(answer.result)], answer.error);
        failed();
    };
    StartRoutine(Go(request));
}
