#pragma once
#include "guides/overlay/Ym_GuideCore.h"
#include "guides/steps/GuideSteps.h"

class Ym_DeviceTool;
class Ym_FightDataManager;
class Ym_FightRightItem;
class Ym_Com_Item;
class Ym_Food;
class Ym_Popup_UpgradeItem;
class YmUIDialog;

// What a lesson is about, as its caller hands it in. Each step passes it on to the next.
struct GuideSubject {
    Ref<YmUIDialog> popup = {};
    Ref<Node> node = {}; // "given"
    Ref<Object> food = {};
    std::function<void()> press = {};
};

// Runs a row of the table of steps.
class Ym_GuideFight final : public Ym_GuideCore {
public:
    Ym_GuideFight(const GuideStep& step, GuideSubject subject);

    static bool IsUpgraded(const GuideStep::Trigger& when); // beyond what the lesson would do

    Task<> OnShow() override;
    bool Completed() const override;
    Ref<Ym_GuideCore> Next() override;
    void OnNext() override;

private:
    const GuideStep& m_Step;
    GuideSubject m_Subject;
    Ref<Ym_DeviceTool> m_Tool; // of its target
    Ref<Ym_Food> m_Food;

    void HoldLevel() const;
    Node* Find(const GuideStep::Target& target);
    void Do(const GuideStep::Deed& deed);
    void SpeedUp(int device, float times) const;
    void Discard() const;
    void GrantBooster(int item) const;

    // These throw when it isn't there.
    static Ym_FightDataManager& Level();
    static Ym_FightRightItem& ItemButton(int item);
    template <class T>
    T& Popup() const;
    Ym_Com_Item& Booster(int item) const;
    Ym_Popup_UpgradeItem& UpgradeRow(int upgrade) const;
};
