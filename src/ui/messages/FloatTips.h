#pragma once
#include "engine/layout/Image.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "ui/dialogs/Bound.h"
#include "ui/words/YmUILangText.h"

// A short message that comes, stays a moment and goes. Any number can be on the screen.
class FloatTips final : public Component, public Bound {
    COMPONENT(FloatTips)
public:
    // Without a message it shows the template's own. 0 as sorting order: the template's.
    static void ShowTips(std::string msg, bool showParticle = false, int sortOrder = 0);
    static void ShowIconTips(std::string msg, std::string iconPath, bool showParticle);

private:
    Child<YmUILangText> _msgText{this, "bg/content/Text"};
    Child<Image> _icon{this, "bg/content/icon"};
    Child<Node> _particle{this, "bg/useprops_star"};

    static Task<> Show(std::string msg, std::string iconPath, bool showParticle, int sortOrder);
};

// The dark one, for what is said in passing.
class FloatTipsBlack final : public Component, public Bound {
    COMPONENT(FloatTipsBlack)
public:
    static void ShowTips(std::string msg, int sortOrder = 0) { Show(std::move(msg), sortOrder).Forget(); }

private:
    Child<YmUILangText> _msgText{this, "bg/Text"};

    static Task<> Show(std::string msg, int sortOrder);
};
