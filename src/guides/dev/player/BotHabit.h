#pragma once
#include <string_view>
#include <vector>

class PlayerBot;
struct Receipt;

// What the player bot must know of an event beyond the usual: it opens every icon, taps btn_get and btn_start, and closes.
// It stands in the event's own dev folder:
//     static const BotHabit::Register cake({.row = "Cake", .gifts = "CakeObtained_", .steps = 6, .taps = {"cake/btn_cut"}});
struct BotHabit {
    std::string_view row = {}; // its resourceName

    // ---- for the diary
    std::string_view gifts = {};            // how the reasons of its bookings begin
    int steps = 0;                          // so many of them finish a round, and one more was paid twice; 0: they have no end,
    bool (*best)(const Receipt&) = nullptr; // and its best gift finishes it
    bool paid = false;                      // only a spender gets that far
    bool more = false;                      // it may go on paying after its steps
    bool luck = false;                      // the average player may well leave it empty-handed
    std::string_view prize = {};            // how the reason for a place on its board begins,
    float prizeShare = 0;                   // and in what share of its rounds the average player gets one
    int (*points)() = nullptr;              // of this round,
    int pointsADay = 0;                     // and how many the average player gains

    // ---- asked at each look, wherever the player is
    std::vector<std::string_view> taps = {}; // each is tried once, and again after something was gained
    bool (*move)(PlayerBot&) = nullptr;      // true when it has done something, or wants to wait
    bool (*covers)() = nullptr;              // a page that is no dialog lies over the map, and is to be left like one

    static const std::vector<BotHabit>& All() { return List(); }
    struct Register {
        explicit Register(BotHabit&& habit) { List().push_back(std::move(habit)); }
    };

private:
    static std::vector<BotHabit>& List() {
        static std::vector<BotHabit> habits;
        return habits;
    }
};
