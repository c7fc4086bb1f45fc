// advance 1-1-15: the bot plays the whole game, from whatever is on the screen.
#include "engine/dev/Play.h"
#include "engine/frame/Time.h"
#include "guides/dev/player/PlayerBot.h"
#include "level/control/LevelStart.h"
#include "userdata/map/MapDataManager.h"

namespace {

constexpr float Hour = 3600;
constexpr int MostRests = 20;

void Advance(Play& play, const PlayWords& words) {
    LevelId id;
    const BotSkill* skill = BotSkill::Find(words.size() > 1 ? words[1] : "good");
    if (std::sscanf(words[0].c_str(), "%d-%d-%d", &id.world, &id.kitchen, &id.level) != 3 || !skill)
        Play::Fail("it is written like: advance 1-1-15 good");
    auto there = [&] { return MapDataManager::Instance().GetLevelStarNum(id.world, id.kitchen, id.level) > 0 || Frame::Quits(); };
    for (int rests = 0; rests < MostRests; ++rests) {
        PlayerBot player({.skill = skill, .levels = INT32_MAX, .curious = false});
        while (!player.Done() && !there()) player.Step();
        if (there()) return play.Step();
        Lifecycle::Pause(true); // until a life or two are back
        Time::Pass(Hour);
        Lifecycle::Pause(false);
    }
    Play::Fail("it loses again and again");
}

void TakeOver(Play& play, const PlayWords& words) {
    const int levels = int(Play::Number(words[0]));
    PlayerBot player({.skill = BotSkill::Find("good"), .levels = levels, .curious = words.size() > 1});
    while (!player.Done() && !Frame::Quits() && (words.size() > 1 || player.Count().levels < levels)) player.Step();
    play.Step();
}

const PlayCommand bot("bot", "LEVELS [sitting]", "it takes over until so many levels have ended, or for a whole sitting", TakeOver);
const PlayCommand advance("advance", "W-K-L [SKILL]", "the bot plays on until that level has a star", Advance);

} // namespace
