#pragma once
#include "foundation/core/YmSingleton.h"
#include "userdata/saves/SaveStore.h"

// The picnic's round, "sample.ndb".
class SampleSave final : public SaveStore, public YmSingleton<SampleSave> {
public:
    static constexpr int BerriesForAWin = 12, BerriesForTheGift = 24;

    SampleSave() : SaveStore("sample.ndb") {}

    int Berries() { return GetDataBase()->ReadInt("berries"); }
    void SetBerries(int count) { GetDataBase()->WriteInt("berries", count); }
    bool OwesGift() { return Berries() >= BerriesForTheGift; }
    bool Introduced() { return GetDataBase()->ReadBool("introduced"); }
    void SetIntroduced(bool introduced) { GetDataBase()->WriteBool("introduced", introduced); }
};
