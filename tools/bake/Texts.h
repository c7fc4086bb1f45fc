#pragma once
#include "../../src/engine/files/BakedIndex.h"
#include "Files.h"

// Writes a table of texts for each language. The sources, content/texts/*.json, hold a text's nine wordings together,
// so that no language is forgotten:  {"9100004": {"en": "Continue", "zhcn": "继续", …}, …}
void BakeTexts(const std::vector<fs::path>& sources, const fs::path& baked, BakedIndex& index, std::vector<std::string>& errors);
