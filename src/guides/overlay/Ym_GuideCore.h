#pragma once
#include "config/game/CD2_1_Guide.h"
#include "engine/scene/Node.h"
#include "ui/widgets/Ym_GuideMaskImage.h"

// Something that a step points at.
struct YmGuideCfg {
    Ref<Node> m_GObject;
    Enum_CD2_1_Guide_ht m_TargetType = Enum_CD2_1_Guide_ht::高亮; // how it is marked, if it is the first
    Ym_GuideTargetType m_HighlightType = Ym_GuideTargetType::圆;
    glm::vec2 m_Size{180};
    bool AutoSize = false; // its own rectangle and a margin instead, if it has one

    glm::vec2 HoleSize() const { return AutoSize && m_GObject->HasRect() ? m_GObject->Size() + 16.f : m_Size; }
};

enum class GuideTouch { Background, Tap, Double, Long, Down, Up }; // all but the first on the hit button

// One step of a tutorial: what it points at, and what follows. Ym_Guide shows it. A step that can't go on throws, with the reason.
class Ym_GuideCore : public Object {
public:
    using Mode = Enum_CD2_1_Guide_c;
    enum class Reaction { None, Advance, Close };

    const int m_GuideType;                    // 0: it brings a row of its own
    const CD2_1_Guide* m_GuideData = nullptr; // none: it fails
    std::vector<YmGuideCfg> m_GuideCfgs;      // the first one gets circle, hand and hit button
    GuideTouch m_Wanted = GuideTouch::Tap;    // on its target
    bool DoNext = false;                      // there is nothing to show
    std::optional<glm::vec2> m_Place;         // of the cook, in place of the authored one

    explicit Ym_GuideCore(int guideType, Node* page = nullptr);
    std::string Name() const;

    virtual Task<> OnShow() = 0;                     // gets ready, and finds its targets
    virtual bool Completed() const { return false; } // what it waits for is there
    virtual Ref<Ym_GuideCore> Next() { return nullptr; }
    virtual void OnNext() {} // the player has followed it: it acts for them

    // An event's page closes when its time is up, and a late reward hides the one that it comes over.
    bool Overtaken() const { return m_Page.Raw() && !m_Page->ActiveInTree(); }
    Reaction React(GuideTouch touch);
    void Save() const; // as seen, if its row says so

    static const CD2_1_Guide* RowOf(int guideType);

protected:
    void AddTarget(Enum_CD2_1_Guide_ht ht, Node& targetObj, Ym_GuideTargetType hlt, glm::vec2 size, bool autosize) {
        m_GuideCfgs.push_back({&targetObj, ht, hlt, size, autosize});
    }
    [[noreturn]] static void ErrorStop(const std::string& reason) { throw std::runtime_error(reason); }

private:
    Ref<Node> m_Page;   // that its subject lies on, or the part of it
    int m_CalmTaps = 0; // where a double tap is wanted
};
