/*
 * Registers a play command that compares one value in a save file with the expected text. For
 * example, "expect save ustats KEY 3" reads ustats.ndb.
 */
#include "engine/Files.h"
#include "engine/Play.h"
#include "foundation/YmGameUserData.h"
#include "foundation/YmKVDataBase.h"

// Reads the file itself: what isn't there would be lost with the process.
static const PlayCommand expectSave("expect save", "FILE KEY VALUE", "a save file holds this; \"none\" for a missing key", [](Play&, const PlayWords& words) {
    auto bytes = Files::Read(YmGameUserData::gamePersistentDataPath() / (words[0] + ".ndb"));
    if (!bytes) Play::Fail("there is no such file");
    std::string found = "none";
    // The loop runs to the end, so the last entry with this key counts.
    for (auto& entry : YmKVDataBase::FromBytes(std::move(*bytes))->ReadAllData())
        if (entry.key == words[1]) found = entry.value;
    if (found != words[2]) Play::Fail("it holds " + found);
});
