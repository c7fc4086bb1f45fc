#pragma once
#include "engine/Component.h"

class Ym_FightDataManager;

// A kitchen: its room, and the looks of its devices, foods and order icons. The looks are the children of the nodes
// "ListDevice", "ListFood" and "ListFoodUI", and go by their names.
class Ym_FightLvMono final : public Component {
    COMPONENT(Ym_FightLvMono)
public:
    int WorldId = 0, KitchenId = 0;

    void Describe(Fields& f) override;
    void Init(Ym_FightDataManager& level);
    Ym_FightDataManager& Level() const { return *m_Level; }

    Node* GetDeviceByIdLv(int id, int lv) const; // of this level, else the nearest lower one
    Node* GetDeviceUnlock(int id) const;         // locked
    Node* GetFoodById(int id) const { return Look("ListFood", std::to_string(id)); }
    Node* GetFoodUIById(int id) const { return Look("ListFoodUI", std::to_string(id)); }

private:
    Ym_FightDataManager* m_Level = nullptr;
    Node* Look(std::string_view list, std::string_view name) const;
};
