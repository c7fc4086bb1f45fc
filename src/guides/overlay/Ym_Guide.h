#pragma once
#include "guides/overlay/GuideMarks.h"
#include "guides/overlay/Ym_GuideCharacter.h"
#include "guides/overlay/YmGuideScriptData.h"
#include "ui/dialogs/Turn.h"

enum class Ym_GuideStatus { Hide = 0, InitShow = 1, ShowAni = 11, Show = 12, Hiding = 21 };

// The overlay of all tutorials, one for the whole run. It shows one step after the other and takes every touch meanwhile.
// Whatever goes wrong, it closes, and the game goes on.
class Ym_Guide final : public Component, public Bound, public EscapeBlocker, public StandsAlone {
    COMPONENT(Ym_Guide)
public:
    inline static bool Enable = false;             // the game starts with tutorials
    static constexpr float EnableTouchTick = 0.2f; // seconds for which a new step takes no touch
    static constexpr float LongestLoss = 0.5f;     // seconds that a target may be out of sight
    static constexpr float LongestWait = 15;       // for a food

    static Task<> Load();
    static Ym_Guide* Instance(); // none until it is loaded
    static bool Active();        // a tutorial runs, also between its steps

    // A tutorial from this step on. It ends with the scene, or with `owner`. `followed` is false when it failed or was waved away.
    // False while another one runs: it is refused, and `followed` comes after that one.
    static bool ShowSync(Ref<Ym_GuideCore> step, Completion<bool> followed = {}, Node* owner = nullptr);
    // The whole tutorial, at once. Without `all` only while a step shows, whose cook walks out first.
    static void Hide(bool all = true, bool clearHighlight = false);

    Ym_GuideCore* CurrentGuide() const { return m_GuideStatus == Ym_GuideStatus::Show ? m_CurrentGuide.Get() : nullptr; }

    void Update() override;

private:
    using Reaction = Ym_GuideCore::Reaction;

    Ym_GuideStatus m_GuideStatus = Ym_GuideStatus::Hide;
    Ref<Ym_GuideCore> m_CurrentGuide;
    Routine m_Tutorial;
    Ref<Node> m_Scene;                       // lies in the scene, to go with it
    std::vector<Completion<bool>> m_Waiting; // the tutorial's own first, then those that were refused
    float m_EnableTouchTick = 0;
    Reaction m_Reaction = Reaction::None;
    YmGuideScriptData m_GuideData;

    Child<GuideMarks> m_Marks{this, ""};
    Child<Ym_GuideCharacter> m_CharacterObj{this, "character"};
    Child<Node> m_BlockButton{this, "BlockButton"}, m_Background{this, "Background"};
    static constexpr TouchOptions Unseen{.quick = true, .scale = false}; // a button that pauses after a tap hears no double tap
    Tap m_OnBackground{this, "Background", &Ym_Guide::OnTouch<GuideTouch::Background>, Unseen};
    Tap m_OnTarget{this, "guide/btnTarget", &Ym_Guide::OnTouch<GuideTouch::Tap>, Unseen};
    DoubleTap m_OnDouble{this, "guide/btnTarget", &Ym_Guide::OnTouch<GuideTouch::Double>, Unseen};
    LongPress m_OnLong{this, "guide/btnTarget", &Ym_Guide::OnTouch<GuideTouch::Long>, Unseen};
    TouchDown m_OnDown{this, "guide/btnTarget", &Ym_Guide::OnTouch<GuideTouch::Down>, Unseen};
    TouchUp m_OnUp{this, "guide/btnTarget", &Ym_Guide::OnTouch<GuideTouch::Up>, Unseen};

    Task<> Run();
    Task<> Prepare(Ym_GuideCore& step);
    Task<bool> AwaitEnd(Ym_GuideCore& step); // true: it advances
    void Watch(const Ym_GuideCore& step, float& unseenFor) const;
    glm::vec2 PlaceOfCook(const Ym_GuideCore& step) const;
    void Close(bool followed);

    template <GuideTouch Touch>
    void OnTouch() {
        if (CurrentGuide() && m_EnableTouchTick > EnableTouchTick && m_Reaction == Reaction::None)
            m_Reaction = m_CurrentGuide->React(Touch);
    }
};
