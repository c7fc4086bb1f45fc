#pragma once
#include "engine/text/Text.h"
#include "ui/dialogs/Bound.h"
#include "ui/touch/YmInputController.h"
#include "ui/words/YmUILangText.h"

class Template;

// The waiting sign while the game asks somebody else: a shop, a login. It takes touches and the back key.
// Shows aren't counted: the last call wins, with its text.
class OperationLoading final : public Component, public Bound, public EscapeBlocker {
    COMPONENT(OperationLoading)
public:
    static void Show(std::string message = {});
    static void Show(int textId); // below 1: no message
    static void Remove();
    // Shows until the subscription ends. After 30 seconds it goes by itself, and calls; time in which the game is paused isn't counted.
    static Subscription ShowPatiently(int textId, std::function<void()> tooLate);

private:
    struct State;
    Child<Node> _messageContent{this, "loading_ani/content"};
    Child<YmUILangText> _messageText{this, "loading_ani/content/Text"};

    static Task<> Load();
    void SetMessage(const std::string& message);
};
