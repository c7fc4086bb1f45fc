#pragma once
#include "engine/core/Command.h"
#include "levelflow/dev/LevelPlace.h"

struct BotSkill;
class Ym_FightConfig;

// Starts level 1-1-1, or the one that --level names, and gives the exit code.
int PlayLevel(const Arguments& arguments);

// For commands that let bots play a whole kitchen.
Ym_FightConfig* OpenKitchenForBots(const Arguments& arguments, std::string_view option, LevelPlace& place); // which the option names: "1-3"
void TakeAdvice(const LevelId& kitchen, const CF2_1& row);                    // the player has the upgrades that the level advises
std::optional<bool> BotPlays(const LevelStart& start, const BotSkill& skill); // whether it won; nothing when the level didn't end
