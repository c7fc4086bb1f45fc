#include "activities/drinkmixer/DrinkMixerConfig.h"

static constexpr std::string_view ColorNames[] = {"红", "橙", "黄", "绿", "青", "蓝", "紫"}; // in the order of BottleColor

void DrinkMixerConfig::Describe(Fields& f) {
    f("level", &level), f("phase", &phase), f("colors", &colors);
    f("reward_coin", &reward_coin), f("reward_diamond", &reward_diamond), f("reward_props", &reward_props).To("items");
}

void DrinkMixerConfig::Derive() {
    BottleColors.clear();
    for (const std::string& name : ReadNames(colors)) {
        auto known = std::ranges::find(ColorNames, name);
        BottleColors.push_back(int(BottleColor::RED) + (known == std::end(ColorNames) ? 0 : int(known - ColorNames)));
    }
    PropsDictionary = ItemList::Read(reward_props, fmt::format("等级{}道具列表数据配置错误", level));
}
