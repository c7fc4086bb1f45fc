#pragma once
#include "engine/scene/Component.h"

// The lives that lost levels cost. One comes back every half hour, whatever is on the screen.
// A started level reserves one in GUserData (IncreaseTempThewCostValue) and a win releases it; what is left is charged here.
class Lives final : public Component {
    COMPONENT(Lives)
public:
    static constexpr int Thew_Update_Duration = 1800; // seconds

    static int Left(); // without the reserved ones
    static int Most();
    static void ChargeReserved();  // and clears the reservation, in one booking
    static void Change(int lives); // among the marks of a booking; a gift is Reward::lives
    static bool ForgetTimeAhead(); // true when the next life counted from a time that lies in the future; from now on it counts

    static Lives& Instance();
    int m_Lost = 0; // since the bar last broke a heart for them

    void Regenerate();                                            // once a second by itself
    std::optional<int> SecondsToNext() const { return m_ToNext; } // as of then; none while they are full

    void Update() override;

private:
    std::optional<int> m_ToNext;
    std::int64_t LastInvalidThewTime = 0; // seconds of this run: lives count from here while there is no network time
    bool canSendThewErrorMsg = true;
    float m_UpdateTick = 0;

    void OnAdded() override;
    void OnDestroy() override;
    void GiveDue(std::int64_t elapsed, bool known); // and sets the count-down
};
