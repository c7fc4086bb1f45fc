#pragma once
#include "economy/calendar/PopupDataConfig.h"
#include "engine/frame/Task.h"

// The red dot of an icon: {}, {true}, or IconDot::Number(3).
struct IconDot {
    bool shown = false;
    int number = 0;
    static IconDot Number(int number) { return {number > 0, number}; }
};

// After each load of the map: first what only tells, while touches are blocked; then what has ended is settled.
enum class MapMoment { Tips, Settlement };

// All that makes an event or offer differ from its row's columns. docs/events.md tells how to write one.
//     class CakeEvent final : public PopupEntry {
//         bool Serves(std::string_view name) const override { return name == "Cake"; }
//         Task<> Open(PopupDataConfig& row, bool automatic) override { return PopupBase::Show<CakePopup>(row, automatic); }
//     };
//     static const PopupEntry::Register<CakeEvent> cake;
// It is made anew with each start of the game, before tables are loaded. Each hook's base is the general rule, which an
// override may call. One that throws is logged, and its row is passed over. Questions are const: they change nothing.
class PopupEntry : public Object {
public:
    using Stamp = Stamps::Stamp;
    enum class Round { Restarts, StaysOpen, StaysClosed };

    virtual bool Serves(std::string_view name) const = 0; // a row's resourceName

    // ---- its time
    virtual int CountDown(const PopupDataConfig& row) const { return row.GeneralCountDown(); } // hours
    virtual Stamp CountDownStart(const PopupDataConfig& row) const { return row.StoredStart(); }
    virtual Stamp LeftTime(const PopupDataConfig& row) const { return row.GeneralLeftTime(); }
    virtual bool InDateWindow(const PopupDataConfig& row) const { return row.GeneralDateWindow(); }
    virtual bool IsAvailable(const PopupDataConfig& row, bool countsLevels) const { return row.GeneralAvailable(countsLevels); }
    virtual bool StaysFinished(const PopupDataConfig&) const { return false; } // whatever its refresh type: once is for ever
    virtual bool EndsWhenBought(const PopupDataConfig&) const { return true; }

    // ---- its rounds, which PopupManager::TurnRounds turns. What the others write is saved together with the row's new state
    virtual bool TrustsPhone(const PopupDataConfig&) const { return true; } // for its rounds, while the server is silent
    virtual void TurnRound(PopupDataConfig& row) { row.GeneralTurn(); }
    virtual Round BeforeRestart(PopupDataConfig&) { return Round::Restarts; } // the row still has its old start: 0 before the first round
    virtual void AfterRestart(PopupDataConfig&) {}                            // also when its next days of the month have begun
    virtual void OnFinished(PopupDataConfig&) {}
    virtual void OnFinishExpired(PopupDataConfig&) {}
    virtual void Forget() {} // the save was closed, wiped or replaced: drop what is remembered of it, and read nothing now

    // ---- in the queue; asked before the row's availability
    virtual bool HeedsDailyLimit(const PopupDataConfig&) const { return true; }
    virtual bool PopsUp(const PopupDataConfig& row) const { return row.IsSessionDisplayCountAvailable(); }
    virtual bool PopsUpLast(const PopupDataConfig&) const { return false; } // whatever its columns say, if it is available

    // ---- its popup. The task ends when the player is through with all that it opened.
    virtual Task<> Open(PopupDataConfig& row, bool automatic) = 0;
    virtual std::string PopupKey(const PopupDataConfig& row) const; // "Assets/Kitchen/Act_NAME/map/Prefab/NAME.prefab"; empty: it has none
    static std::string PeripheryKey(const PopupDataConfig& row);    // that of an offer: "…/UI_Pub/Prefab/PeripheryPopup/NAME.prefab"

    // ---- its icon
    virtual bool IsListed(const PopupDataConfig&) const { return true; }   // in panels and around levels, while its row is available
    virtual bool KeepsIcon(const PopupDataConfig&) const { return false; } // asked first: the icon stands, whatever the row says
    virtual std::string IconKey(
        const PopupDataConfig& row) const; // "Assets/Kitchen/UI_Float/Prefab/items/NAME.prefab"; empty: none for now
    virtual IconDot RedDot(const PopupDataConfig&) const { return {}; }
    virtual float Discount(const PopupDataConfig& row) const;          // on its tag, in per cent; 0: the product is bought
    virtual int TakeCollectCount(const PopupDataConfig&) { return 0; } // "+12" hops on: what the last level brought; once
    void RefreshIcon() { m_OnRefreshIcon.Call(); }                     // its live icons show dot and numbers anew
    Listeners<>& OnRefreshIcon() { return m_OnRefreshIcon; }
    static void RebuildIcons(); // some row may have begun or ended

    // ---- on the map. Each entry is asked once, lower orders first; `row` is its first, and may be over or missing.
    virtual Task<> OnMapReturn(MapMoment, PopupDataConfig* /*row*/) { co_return; }
    virtual int MapReturnOrder() const { return 0; }
    virtual bool LeadsToPlay(const PopupDataConfig&) const {
        return false;
    } // "play next" leads here now, by EnterPlay, and not to the next level
    virtual void EnterPlay(PopupDataConfig& row) { Open(row, false).Forget(); }

    // ---- for plays: `score NAME N` adds points as a won level does. False: it counts none.
    virtual bool AddScore(PopupDataConfig&, int /*points*/) { return false; }

    // ---- who it is. Any further role is one more interface of the same object: row.Entry().As<LevelActivities>().
    std::vector<PopupDataConfig*> Rows() const; // those that take part
    PopupDataConfig* Row() const;               // the first of them, or none
    template <class Role>
    Role* As() {
        return dynamic_cast<Role*>(this);
    }
    template <class Role = PopupEntry>
    static std::vector<Role*> All() {
        std::vector<Role*> all;
        for (auto& entry : Made())
            if (Role* role = entry->template As<Role>()) all.push_back(role);
        return all;
    }
    template <class T>
    static T& Get() { // an entry, for its own popups
        return *All<T>().at(0);
    }

    template <class T>
    struct Register {
        Register() {
            Makers().push_back([]() -> PopupEntry* { return new T; });
        }
    };
    template <class T>
    static T& Add() { // for this game alone, before the registered ones: tests make up their own
        Ref<T> entry(new T);
        Made().insert(Made().begin(), entry);
        return *entry;
    }
    static PopupEntry* Serving(std::string_view name);
    static PopupEntry& General(); // overrides nothing

private:
    Listeners<> m_OnRefreshIcon;

    static std::vector<PopupEntry* (*)()>& Makers();
    static std::vector<Ref<PopupEntry>>& Made();
};
