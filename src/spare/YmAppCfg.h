#pragma once
#include "engine/scene/Fields.h"

// The records of an application's configuration, as JSON names them. No server sends one today.

// An advertising unit's id in each network.
struct YmAds_id {
    std::string toutiao;
    std::string vivo;
    void Describe(Fields& f) {
        f("toutiao", &toutiao);
        f("vivo", &vivo);
    }
};

struct YmAds_switch {
    bool vivo = false;
    bool toutiao = false;
    void Describe(Fields& f) {
        f("vivo", &vivo);
        f("toutiao", &toutiao);
    }
};

struct YmAds_config {
    YmAds_id splash_id;
    YmAds_id interstitial_id;
    YmAds_id reward_id;
    YmAds_switch ads_switch;
    void Describe(Fields& f) {
        f("splash_id", &splash_id);
        f("interstitial_id", &interstitial_id);
        f("reward_id", &reward_id);
        f("ads_switch", &ads_switch);
    }
};

struct YmDTea {
    std::string tea_appid;
    void Describe(Fields& f) { f("tea_appid", &tea_appid); }
};

struct YmAppCfg {
    int update_seconds = 0;
    int fdiamond_seconds = 0;
    bool ads_switch = false;
    YmAds_config ads_config;
    YmDTea data_tea;
    bool show_adgift = false;
    void Describe(Fields& f) {
        f("update_seconds", &update_seconds);
        f("fdiamond_seconds", &fdiamond_seconds);
        f("ads_switch", &ads_switch);
        f("ads_config", &ads_config);
        f("data_tea", &data_tea);
        f("show_adgift", &show_adgift);
    }
};

struct YmDConfig {
    std::string app_config;
    void Describe(Fields& f) { f("app_config", &app_config); }
};
