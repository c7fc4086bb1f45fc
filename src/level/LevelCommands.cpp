#include "config/Ym_FightDataLoader.h"
#include "engine/Command.h"
#include "engine/EventSystem.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Time.h"
#include "engine/Window.h"
#include "level/LevelBot.h"
#include "level/Ym_FightManager.h"
#include "userdata/GUserFightData.h"
#include "userdata/YmSaveManager.h"

#include <cstdio>

// ./play --level 1-1-1 starts a level at once; --bot plays it.

namespace {

constexpr float LongestLevel = 600; // seconds that a bot may take

const Command bot("--bot", "[SKILL]", "somebody plays for you: new, average or good");

// "1-1-1", or with a star "1-1-1-2"
std::optional<LevelId> ParseLevel(const std::string& text) {
    LevelId id;
    int read = 0, parts = std::sscanf(text.c_str(), "%d-%d-%d%n-%d%n", &id.world, &id.kitchen, &id.level, &read, &id.star, &read);
    if (parts < 3 || read != int(text.size())) return std::nullopt;
    return id;
}

std::string ResultLine(const Ym_FightDataManager& level, std::uint64_t seed, bool won) {
    const Ym_FightTestData& f = level.Figures;
    std::string_view goal = f.TType == Enum_CF2_1_t::获得一定金币 ? "coins" : f.TType == Enum_CF2_1_t::获得一定点赞 ? "likes" : "dishes";
    return fmt::format("{}-{}-{} star {} seed {}: {} in {:.1f} s, {} customers, {} dishes, {}/{} {} (combos {}), {} angry, {} burnt, {} binned", level.Id.world,
                       level.Id.kitchen, level.Id.level, level.Id.star, seed, won ? "won" : "lost", level.m_CurrentFightTick, f.CustomerCount, f.FoodServeCount, f.TargetCount,
                       level.m_CurrentTargetValueMax, goal, f.ComboCount3 + f.ComboCount4 + f.ComboCount5, f.CustomerAngryCount, f.FoodOverCookedCount, f.FoodTrashedCount);
}

// The exit code.
int PlayLevel(const LevelStart& start, const BotSkill* skill) {
    Ym_FightManager& controller = Ym_FightManager::Instance();
    std::optional<Ym_FightResultState> result;
    std::optional<bool> loaded;
    Subscription ended = controller.OnEnded.Add([&](Ym_FightResultState state) { result = state; });
    Go([&]() -> Task<> {
        loaded = co_await controller.StartFight(start);
        if (*loaded) controller.OnStart();
    }).Forget();
    while (!loaded && !Frame::Quits()) Frame::Step();
    if (!loaded || !*loaded) return 1;
    std::optional<LevelBot> player;
    if (skill) player.emplace(*skill);
    for (double end = Time::Now() + LongestLevel; !Frame::Quits() && !(skill && result); Frame::Step()) {
        if (!skill || Time::Now() < end) continue;
        Log::Error("the level isn't over after {} s: {}", LongestLevel, controller.FightData()->Describe());
        return 1;
    }
    if (result) fmt::print("{}\n", ResultLine(*controller.FightData(), *start.seed, *result == Ym_FightResultState::Win));
    std::fflush(stdout);
    return 0;
}

bool Prepare(const Arguments& arguments, const BotSkill*& skill) {
    skill = arguments.Has("--bot") ? BotSkill::Find(arguments.Get("--bot")) : nullptr;
    if (arguments.Has("--bot") && !skill) {
        fmt::print(stderr, "no player \"{}\": new, average or good\n", arguments.Get("--bot"));
        return false;
    }
    if (!Files::LockDataFolder()) {
        fmt::print(stderr, "another game is running on {}\n", Files::DataFolder().string());
        return false;
    }
    Window::Start(arguments);
    YmSaveManager::StartGameServices();
    EventSystem::Get();
    return true;
}

const Command level("--level", "W-K-L[-STAR]", "starts a level", [](const Arguments& arguments) {
    LevelStart start;
    auto id = ParseLevel(arguments.Get("--level"));
    const BotSkill* skill = nullptr;
    if (!id) fmt::print(stderr, "a level is written like 1-1-1, with a star like 1-1-1-2\n");
    if (!id || !Prepare(arguments, skill)) return 1;
    start.id = *id;
    start.seed = arguments.Has("--seed") || Time::Stepped() ? std::uint64_t(arguments.Number("--seed", 1)) : Random::Shared().Next();
    return PlayLevel(start, skill);
});

const Command kitchen("--kitchen", "W-K", "a bot plays all its levels at each star, with the upgrades that they have advised so far", [](const Arguments& arguments) {
    LevelId id;
    const BotSkill* skill = nullptr;
    if (std::sscanf(arguments.Get("--kitchen").c_str(), "%d-%d", &id.world, &id.kitchen) != 2 || !Prepare(arguments, skill)) return 1;
    if (!skill) skill = BotSkill::Find("");
    Ym_FightConfig* tables = nullptr;
    Go([&]() -> Task<> { tables = co_await Ym_FightDataLoader::Instance().LoadKitchenData(id.world, id.kitchen); }).Forget();
    for (int i = 0; i < 60 && !tables; ++i) Frame::Step();
    if (!tables || !tables->Loaded()) return 1;
    int code = 0;
    for (const CF2_1& row : tables->m_CF2_1_Level->data) {
        for (auto& advice : row.UpgradeOrderList) GUserFightData::Instance().SetUpgradeStar(id.world, id.kitchen, advice.Id, advice.Star + 1); // the advised step leads to it
        LevelStart start;
        start.id = {id.world, id.kitchen, row.lv, row.s};
        start.seed = std::uint64_t(arguments.Number("--seed", 1));
        code |= PlayLevel(start, skill);
    }
    return code;
});

} // namespace
