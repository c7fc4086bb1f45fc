#pragma once
#include "guides/dev/player/Finger.h"
#include "level/dev/LevelBot.h"

#include <set>

class GameMapScene;
class PopupDataConfig;

// Somebody who sits down with the game, at whatever is on the screen: they look at each icon, take what they are given,
// play their levels, collect once more and come to rest on the map. By touch alone. It lasts as long as one start of the game.
//     PlayerBot player({.skill = BotSkill::Find("good")});
//     while (!player.Done()) player.Step();
class PlayerBot {
public:
    struct Manner {
        const BotSkill* skill = BotSkill::Find("average");
        int levels = 8;      // or fewer, when the lives are used up
        int sceneLevels = 2; // of them, in each event that has a scene
        bool curious = true; // opens the icons
        bool spender = false;
        std::set<std::string>* bought = nullptr; // by which buttons, at earlier sittings: a spender tries each once
    };
    struct Tally {
        int levels = 0, wins = 0, lossesInARow = 0;
        int nearly = 0;       // levels lost with nine tenths of the goal
        int shortOfCoins = 0; // levels lost without the advised upgrade, for want of coins
        int purchases = 0;
        bool outOfLives = false;
    };

    Listeners<PopupDataConfig&> OnVisit; // it has tapped that icon

    explicit PlayerBot(Manner manner);
    void Step(); // a frame of the game, and now and then a move. Throws when it finds no way on
    bool Done() const { return m_Phase == Phase::Done; }
    const Tally& Count() const { return m_Tally; }
    const LevelBot& Cook() const { return m_Cook; }
    bool TakesAdvice() const { return m_TakesAdvice; } // some level advises the upgrade that it buys

    // ---- for habits; paths as the Finger reads them
    Node* Sees(std::string_view path) const { return m_Finger.Find(path); }
    bool Tap(std::string_view path);
    bool Try(std::string_view path); // each such button once, and again after something was gained
    bool Try(Node& node);
    void Approach(const Node& node); // taps it, or drags it into reach
    bool Buy(std::string_view path); // a spender does, the first time and then now and again
    bool Spends() const { return m_Manner.spender; }
    static bool Spares(int coins); // it has so much that this is little
    bool WantsSceneLevel() const;  // of the event whose icon it tapped last
    void GotOn();                  // it isn't stuck, although nothing was booked

private:
    enum class Phase { LooksAround, Plays, Collects, Done };

    const Manner m_Manner;
    Tally m_Tally;
    Phase m_Phase;
    Finger m_Finger;
    LevelBot m_Cook;
    std::vector<Subscription> m_Listening;

    double m_NextLook = 0, m_GotOnAt, m_LevelEndedAt;
    int m_IdleLooks = 0;
    Ref<Node> m_OnTop;       // the dialog that it has read
    std::set<int> m_Visited; // rows, in this phase
    std::set<std::string_view> m_Peeked;
    std::vector<Ref<Node>> m_Tried;
    int m_SceneLevelsLeft = 0;
    bool m_InScene = false, m_LacksUpgrade = false, m_TakesAdvice = true;

    void OnLevelEnded(bool won);
    void CheckForDeadEnd();
    bool Cooks() const;
    bool HasTime() const;
    bool Move();
    bool TakeWhatIsGiven();
    bool Peek();
    bool Spend();
    bool Upgrade();
    bool StartLevel();
    bool Leave();
    void MoveOnMap(GameMapScene& map);
    bool VisitIcon();
    bool ChooseWorld();
    void Begin(Phase phase);
};
