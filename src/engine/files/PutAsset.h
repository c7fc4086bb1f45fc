#pragma once
#include "engine/files/Asset.h"

// For tests: whoever loads the key gets this asset, until it is released. Without one its loads fail.
void PutAsset(const AssetClass& type, std::string key, Ref<Asset> asset);
