#pragma once
#include "config/game/ZraProConfig.h"
#include "foundation/tables/Enum_CD0_GConfig.h"

#include <string>
#include <variant>
#include <vector>

// The parameters of one analytics event, in the order in which they were added.
//     ZRAParam().AddParam("event_page", "shop").AddResouce(Enum_ZraProConfig_ResType::钻石数量, 20)
class ZRAParam {
public:
    // What the game adds by itself when the event is sent.
    enum Add { Nothing = 0, DefaultValues = 1, DebugMode = 2, AdsType = 4, OwnedResources = 8, Everything = 15 };

    // Text and numbers are sent, anything else only keeps its place. A key that is there already takes the new value.
    template <class T>
    ZRAParam& AddParam(std::string_view key, const T& value, bool addToResType = false) {
        if constexpr (std::is_same_v<T, bool>) return Put(key, std::monostate(), addToResType);
        else if constexpr (std::is_integral_v<T>) return Put(key, std::int64_t(value), addToResType);
        else if constexpr (std::is_floating_point_v<T>) return Put(key, value, addToResType);
        else return Put(key, std::string(value), addToResType);
    }
    ZRAParam& WorldID(int id) { return AddParam("world_id", id); }
    ZRAParam& KitchenID(int id) { return AddParam("kitchen_id", id); }
    ZRAParam& Model(int model) { return AddParam("model", model); }
    ZRAParam& Level(int id) { return AddParam("level_id", id); }
    ZRAParam& Star(int star) { return AddParam("star", star); }
    ZRAParam& PurchaseID(const std::string& id) { return AddParam("purchase_id", id); }
    ZRAParam& SetResSourcePosition(Enum_ZraProConfig_ResSourceGet source);
    ZRAParam& SetResSourcePosition(Enum_ZraProConfig_ResSourceUse source);
    ZRAParam& SetResSourcePosition(const std::string& source) { return AddParam("res_source", source); }
    ZRAParam& AddResouce(Enum_ZraProConfig_ResType type, int count);                    // listed in "res_type"; nothing for none
    bool AddResouce_Item(Enum_CD0_GConfig_data item, int count);                        // a booster or an item of a level
    static Enum_ZraProConfig_ResType PropResTypeFromPropId(Enum_CD0_GConfig_data item); // also what continues a level; else 0

    // Facts of the running level; false when there is none.
    bool ParseParamFight();
    bool ParseParamFightLevelEnter();
    bool ParseParamFightLevelResult(const std::string& result);
    void AddOwnedResources();

    bool Has(std::string_view key) const { return Find(key) != nullptr; }
    std::string ToJsonString(int add);

private:
    using Value = std::variant<std::monostate, std::int64_t, float, double, std::string>;
    struct ZRAResourceParamData {
        std::string key;
        Value value;
        bool addto_res_type;
    };
    std::vector<ZRAResourceParamData> _paramsDictionary;

    ZRAParam& Put(std::string_view key, Value value, bool addToResType);
    const ZRAResourceParamData* Find(std::string_view key) const;
    void AddDefaultValues(int add);
};
