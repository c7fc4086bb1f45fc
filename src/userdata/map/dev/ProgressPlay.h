#pragma once

struct MapPlace;

// What else a player has behind them when a play says `reached`.
struct AfterReached {
    explicit AfterReached(void (*catchUp)(const MapPlace& place));
};
