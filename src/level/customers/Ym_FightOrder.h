/*
 * Declares the bubble that links a customer with the dishes he is shown. Init comes first, since
 * SetFood, Show and the timed waits use the level it stores; SetFood and Show then prepare a
 * showing, and Hide ends it. The queries read the dishes' ServeFlag, so they follow a serving
 * without a count of their own.
 */
#pragma once
#include "engine/layout/Image.h"
#include "level/customers/Ym_FightOrderActIcon.h"
#include "level/customers/Ym_MonoUIFood.h"

#include <array>

class Ym_Customer;
class Ym_Food;
struct Ym_CustomerPosCfg;

// The bubble over one of the four places: what is still wanted, what is in the air, and how long the customer will wait.
class Ym_FightOrder final : public Component, public Bound {
    COMPONENT(Ym_FightOrder)
public:
    static constexpr float OpenSeconds = 0.5f, FlySeconds = 0.2f, TickSeconds = 0.6f;

    int PositionIndex = 0;
    // Served dishes stay in it, switched off, until SetFood replaces them.
    std::vector<Ref<Ym_MonoUIFood>> m_FightOrderFoodList;
    Child<Node> m_ComboPosition{this, "ComboPosition"}, m_HeartIcon{this, "PatienceBar/heart_icon"};
    Child<Ym_FightOrderActIconContainer> m_ActIcon{this, "ActIcon"};

    void Init(Ym_FightDataManager& level, int position);
    void SetFood(const std::array<int, 3>& foods);
    void Show(bool init, Ym_Customer& customer); // takes dishes once it is open
    void Hide(bool immediate);
    void PlaceOverCustomer(const Ym_CustomerPosCfg& layout);
    void OnUpdatePatience(float patience, float percent);
    void Update() override;

    bool HasRequestFood() const { return Any({Ym_MonoUIFood_ServeFlag::WaitServe}); }
    // Also true while the last dish is in the air, when HasRequestFood is already false.
    bool HasRequestFoodOrAnimation() const { return Any({Ym_MonoUIFood_ServeFlag::WaitServe, Ym_MonoUIFood_ServeFlag::MarkServe}); }
    bool IsOrderCompleted() const { return !HasRequestFoodOrAnimation(); }
    // False for the first OpenSeconds of a showing and again from Hide on.
    bool WantFood(int foodId) const { return m_OrderShowAniCompleted && GetServeFoodById(foodId); }
    Ym_MonoUIFood* GetServeFoodById(int foodId) const;
    Ym_MonoUIFood* GetWaitServeFood() const;
    std::vector<int> GetServeFoodList() const;

    void OnServeFood(Ym_Food& food);
    void OnUseItemServeFood(int foodId, const Node& itemIcon); // by magic: the item's picture flies in from where it is
    void OnTriggerServeOrderGood();                            // the heart pops
    void OnComplete();
    void OnDestroy() override;

private:
    // The order matters: ShowMood takes the value as an index into its colour tables, where None
    // has an empty entry.
    enum class Mood { None, Green, Yellow, Red };

    Ym_FightDataManager* m_Level = nullptr;
    // Null outside a showing, from Hide until the next Show.
    Ref<Ym_Customer> m_Customer;
    bool m_OrderShowAniCompleted = false, m_ShowGoodIcon = false;
    Mood m_ColorIndex = Mood::None;
    int m_Showing = 0; // each wait belongs to one showing

    Child<Animator> m_Animator{this, ""};
    Child<Node> m_ItemList{this, "ItemList"}, m_ItemFlyParent{this, "ItemFly"};
    Child<Image> m_BarColor{this, "PatienceBar/bar_color"}, m_BarLight{this, "PatienceBar/bar_light"};

    bool Any(std::initializer_list<Ym_MonoUIFood_ServeFlag> flags) const;
    void After(float seconds, std::function<void()> call);
    void ShowMood(float percent);
    void Fly(const Node& picture, glm::vec2 from, float scale, Ym_MonoUIFood& dish);
    void Serve(Ym_MonoUIFood& dish, int foodId, bool magic);
    void Arrive(Ym_MonoUIFood& dish, int foodId, bool more, bool magic);
};
