#pragma once
#include "config/game/CD2_2.h"
#include "engine/layout/Image.h"
#include "engine/layout/ScrollView.h"
#include "engine/motion/Animator.h"
#include "level/display/Ym_PopSprites.h"
#include "ui/dialogs/Bound.h"
#include "ui/words/YmUILangText.h"

// A line: who speaks, and what is said.
class Ym_FightStoryItem final : public Component, public Bound {
    COMPONENT(Ym_FightStoryItem)
public:
    void Init(const CD2_2& cfg, const Ym_PopSprites& portraits);
    void Play(Enum_CD2_2_d side) { m_Animator->Play(side == Enum_CD2_2_d::左 ? "left" : "right"); }

private:
    Child<Image> m_icon{this, "icon"};
    Child<YmUILangText> m_Title{this, "bg/Title"}, m_Text{this, "bg/Text"};
    Child<Animator> m_Animator{this, ""};
};

// What people say to each other before a level, like a chat: a tap brings the next line, a button after the last one ends it.
class Ym_FightStory final : public Component, public Bound {
    COMPONENT(Ym_FightStory)
public:
    using Lines = std::vector<const CD2_2*>;
    static Task<> InitStory(); // reads the stories, once
    static const Lines* Find(int world, int kitchen, int level) { return CD2_2::Helper::DataInstance().GetConfig(world, kitchen, level); }

    Completion<> StartStory(const Lines& lines);
    void Stop();
    void Update() override;

private:
    static constexpr float LineHeight = 190;

    Lines StoryList;
    int CurrentIndex = 0;
    Enum_CD2_2_d CurrentDir = Enum_CD2_2_d::左;
    bool m_ShowCompletedButton = false, m_MoveScrollView = false;
    Completion<> m_Completed;

    Child<Node> m_Content{this, "Content/Scroll/Viewport/Content"}, m_Prefab{this, "Prefab"}, m_Tap2Continue{this, "Continue"};
    Child<Node> m_Left{this, "Prefab/Left"}, m_Right{this, "Prefab/Right"}, m_CompletedButton{this, "Prefab/btn_com"};
    Child<Ym_PopSprites> m_Sprites{this, ""};
    Child<ScrollView> m_ScrollRect{this, "Content/Scroll"};
    Tap m_OnClick{this, {"Content/Scroll/Viewport", "Touch"}, &Ym_FightStory::OnClick, {.quick = true, .scale = false}};
    TouchDown m_OnTouchDown{this, {"Content/Scroll/Viewport", "Touch"}, &Ym_FightStory::OnTouchDown, {.quick = true, .scale = false}};

    void ShowStory(int index);
    void ShowCompletedButton();
    Node& Append(const Node& source, glm::vec2 at, float height); // the list is so high then, and scrolls to its end
    void OnClick();
    void OnTouchDown() { m_MoveScrollView = false; }
};
