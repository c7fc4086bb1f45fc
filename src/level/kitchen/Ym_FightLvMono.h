#pragma once
#include "engine/scene/Component.h"

class Animator;
struct CF4;
class Ym_FightDataManager;

// A spot of a kitchen that the player has decorated. The level opens once all show what they should.
class KitchenDecoration {
public:
    virtual ~KitchenDecoration() = default;
    virtual Task<> ShowDecoration() = 0;
};

// A kitchen: its room, and the looks of its devices, foods and order icons. The looks are the children of the nodes
// "ListDevice", "ListFood" and "ListFoodUI", and go by their names.
class Ym_FightLvMono final : public Component {
    COMPONENT(Ym_FightLvMono)
public:
    int WorldId = 0, KitchenId = 0;

    void Describe(Fields& f) override;
    Task<> Init(Ym_FightDataManager& level);
    void Update() override;
    Ym_FightDataManager& Level() const { return *m_Level; }

    Node* GetDeviceByIdLv(int id, int lv) const; // of this level, else the nearest lower one
    Node* GetDeviceUnlock(int id) const;         // locked
    Node* GetFoodById(int id) const { return Look("ListFood", std::to_string(id)); }
    Node* GetFoodLook(int id, std::vector<int>& sides) const; // its own, or that of another dish with the parts to show
    Node* GetFoodUIById(int id) const { return Look("ListFoodUI", std::to_string(id)); }

    // What fits a food's level, the height of its stack and a special look best.
    Node* GetFoodByIdLv(int id, int lv, const CF4* cfg, int stackcount, std::string_view ex) const;
    Node* GetFoodUIByIdLv(int id, int lv, const CF4* cfg, int stackcount, std::string_view ex) const;

private:
    Ym_FightDataManager* m_Level = nullptr;
    bool m_Held = false;
    std::vector<std::pair<Ref<Animator>, float>> m_HeldMotions; // with their speeds
    using Names = std::vector<std::string>;
    Node* Look(std::string_view list, std::string_view name) const;
    Node* FirstLook(std::string_view list, const Names& names) const;
    Names GetFoodAssetsList(int id, int lv, const CF4* cfg, int stackcount, std::string_view ex) const;
    void DoRexList(Names& list, std::string_view text) const;
    void AddScriptLooks(Names& names, int id, int lv, int stackcount) const;
};
