#pragma once
#include "engine/core/Command.h"
#include "levelflow/dev/LevelPlace.h"

struct BotSkill;
class Ym_FightConfig;

// For commands that let bots play.
Ym_FightConfig* OpenKitchenForBots(const Arguments& arguments, std::string_view option, LevelPlace& place); // which the option names: "1-3"
void TakeUpgrades(const LevelPlace& place, const Ym_FightConfig& tables, const CF2_1& row); // the player has those that its goal counts on
std::optional<bool> BotPlays(const LevelStart& start, const BotSkill& skill); // whether it won; nothing when the level didn't end
