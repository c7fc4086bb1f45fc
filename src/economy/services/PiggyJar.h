#pragma once

// The piggy bank, into which each win drops diamonds. The shop registers it as Service<PiggyJar>; without it there is no jar.
class PiggyJar {
public:
    virtual ~PiggyJar() = default;
    virtual bool TakesPart() const = 0; // its popup row is active for a win (GetActivePopupByPN), and it collects
    virtual int GetCurrentStorageDiamond() const = 0;
    virtual int Capacity() const = 0;
    virtual bool IsPiggyBankFull() const = 0;
    virtual void IncreaseDiamond(int count) = 0; // inside the win's booking; up to its capacity
    virtual void UpdateView() {}                 // its dialog, if that is open
};
