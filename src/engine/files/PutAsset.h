#pragma once
#include "engine/files/Asset.h"

// For tests: whoever loads the key gets this asset, until it is released.
void PutAsset(const AssetClass& type, std::string key, Ref<Asset> asset);
