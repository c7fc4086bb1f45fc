#pragma once
#include "engine/scene/Fields.h"

// The records of content that a store would deliver in packs. Today all content comes with the game.

struct YmGooglePlayAssetDeliveryCfg {
    static constexpr std::string_view CfgFileName = "YmGooglePADCfg.json";
};

struct YmGoogleRemoteAssetPackData {
    std::string PackName;
    std::vector<std::string> AssetBundles;
    void Describe(Fields& f) {
        f("PackName", &PackName);
        f("AssetBundles", &AssetBundles);
    }
};

struct YmGoogleRemoteAssetPackDataCfg {
    std::vector<YmGoogleRemoteAssetPackData> assetList;
    void Describe(Fields& f) { f("assetList", &assetList); }
};

struct YmGooglePlayAssetPackCfg {
    std::string PackName;
    std::vector<std::string> AssetBundles;
    std::string AssetPath;
    bool Loaded = false;
    void Describe(Fields& f) {
        f("PackName", &PackName);
        f("AssetBundles", &AssetBundles);
        f("AssetPath", &AssetPath);
        f("Loaded", &Loaded);
    }
};
