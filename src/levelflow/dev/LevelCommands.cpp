#include "levelflow/dev/LevelCommands.h"

#include "config/kitchen/Ym_FightDataLoader.h"
#include "engine/core/Log.h"
#include "engine/dev/Play.h"
#include "engine/frame/Time.h"
#include "engine/input/EventSystem.h"
#include "engine/scene/Scene.h"
#include "level/control/Ym_DynamicDifficulty.h"
#include "level/control/Ym_FightManager.h"
#include "level/control/Ym_FightMono.h"
#include "level/dev/LevelBot.h"
#include "levelflow/offers/Ym_Popup_Offer.h"
#include "levelflow/PopupLevelFlow.h"
#include "levelflow/SceneChange.h"
#include "levelflow/start/Ym_Popup_Level.h"
#include "ui/dialogs/GlobalEventInterrupter.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "userdata/map/MapDataManager.h"
#include "userdata/player/GUserFightData.h"
#include "userdata/saves/YmSaveManager.h"
#include "userdata/start/BootMoment.h"

#include <cstdio>

// ./play --level 1-1-5 starts a level at once; --bot plays it.

namespace {

constexpr float LongestLevel = 600; // seconds that a bot may take

const Command bot("--bot", "[SKILL]", "who plays with --level, --kitchen or --days: slow, new, average or good");

std::optional<LevelStart> ParseLevel(const std::string& text) {
    auto place = LevelPlace::Read(text);
    return place && place->id.level ? std::optional(place->Start(place->id.level, place->id.star)) : std::nullopt;
}

std::string ResultLine(const Ym_FightDataManager& level, std::uint64_t seed, bool won) {
    const Ym_FightTestData& f = level.Figures;
    std::string_view goal = f.TType == Enum_CF2_1_t::获得一定金币 ? "coins" : f.TType == Enum_CF2_1_t::获得一定点赞 ? "likes" : "dishes";
    return fmt::format(
        "{}-{}-{} star {} seed {}: {} in {:.1f} s, {} customers, {} dishes, {}/{} {} (combos {}), {} angry, {} burnt, {} binned",
        level.Id.world, level.Id.kitchen, level.Id.level, level.Id.star, seed, won ? "won" : "lost", level.m_CurrentFightTick,
        f.CustomerCount, f.FoodServeCount, f.TargetCount, level.m_CurrentTargetValueMax, goal,
        f.ComboCount3 + f.ComboCount4 + f.ComboCount5, f.CustomerAngryCount, f.FoodOverCookedCount, f.FoodTrashedCount);
}

Task<> OpenLevel(LevelStart start) {
    co_await BootMoment::PassAll();
    if (co_await Ym_FightManager::Instance().StartFight(start)) co_return;
    fmt::print(stderr, "level {}-{}-{} can't be opened\n", start.id.world, start.id.kitchen, start.id.level);
    Frame::Quit(1);
}

bool Prepare(const Arguments& arguments) {
    if (!BotSkill::Find(arguments.Get("--bot"))) {
        fmt::print(stderr, "no player \"{}\": slow, new, average or good\n", arguments.Get("--bot"));
        return false;
    }
    if (!YmSaveManager::StartGame(arguments)) return false;
    if (!arguments.Has("--verbose")) Log::PrintFrom(Log::Level::Error);
    EventSystem::Get();
    return true;
}

// A bot plays the level that the option names, or all of its kitchen, and tells how it went. Gives the exit code.
int WatchBot(const Arguments& arguments, std::string_view option) {
    LevelPlace place;
    Ym_FightConfig* tables = OpenKitchenForBots(arguments, option, place);
    if (!tables) return 1;
    int code = 0;
    for (const CF2_1& row : tables->m_CF2_1_Level->data) {
        if (place.id.level && (row.lv != place.id.level || row.s != place.id.star)) continue;
        if (!arguments.Has("--data")) TakeUpgrades(place, *tables, row); // a save has upgrades of its own
        LevelStart start = place.Start(row.lv, row.s);
        start.seed = std::uint64_t(arguments.Number("--seed", 1));
        if (std::optional<bool> won = BotPlays(start, *BotSkill::Find(arguments.Get("--bot"))))
            fmt::print("{}\n", ResultLine(*Ym_FightManager::Instance().FightData(), *start.seed, *won));
        else code = 1;
        std::fflush(stdout);
    }
    return code;
}

int PlayLevel(const Arguments& arguments) {
    auto start = ParseLevel(arguments.Get("--level"));
    if (!start) fmt::print(stderr, "a level is written like 1-1-1, with a star like 1-1-1-2, an event's like diningcar:1-2-3\n");
    if (start && arguments.Has("--bot")) return WatchBot(arguments, "--level");
    if (!start || !Prepare(arguments)) return 1;
    start->seed = arguments.Has("--seed") || Time::Stepped() ? std::uint64_t(arguments.Number("--seed", 1)) : Random::Shared().Next();
    PopupLevelFlow::Instance();
    OpenLevel(*start).Forget();
    return Frame::Run();
}

const Command level("--level", "[EVENT:]W-K-L[-STAR]", "starts a level", PlayLevel);
const Command kitchen("--kitchen", "[EVENT:]W-K", "a bot plays all its levels at each star, with the upgrades that they count on",
                      [](const Arguments& arguments) { return WatchBot(arguments, "--kitchen"); });

// ---------------------------------------------------------------- plays

const PlayPlace levels([](Play& play, const PlayWords& words) {
    auto named = ParseLevel(words[0]);
    if (!named) return false;
    PopupLevelFlow::Instance();
    LevelStart start = *named;
    start.seed = 1;
    for (std::size_t i = 1; i < words.size(); ++i) start.items.push_back(int(Play::Number(words[i])));
    OpenLevel(start).Forget();
    auto shows = [] { // it runs, or people talk first
        Ym_FightManager& controller = Ym_FightManager::Instance();
        return controller.FightState() == Ym_FightState::Start || (controller.FightMono() && controller.FightMono()->m_Story->Running());
    };
    if (!play.WaitFor(shows, 15)) Play::Fail("the level didn't start");
    return true;
});

// open start 1-1-7 [pink or flag]: the popup of a level that is reached, over the map
const PlayPlace starts([](Play& play, const PlayWords& words) {
    auto named = words[0] == "start" && words.size() > 1 ? ParseLevel(words[1]) : std::nullopt;
    if (!named) return false;
    const LevelId* id = &named->id;
    Task<MapWorld*> loading = Go([&]() -> Task<MapWorld*> {
        co_await BootMoment::PassAll();
        co_return co_await MapDataManager::Instance().GetMapWorldInfo(id->world);
    });
    MapWorld* world = play.WaitFor([&] { return loading.Done(); }, 15) ? loading.await_resume() : nullptr;
    const MapLevel* level = world ? world->GetLevelCfg(id->kitchen, id->level) : nullptr;
    if (!level) Play::Fail("the map has no such level");
    MapDataManager::Instance().SetCurrentMapWorldConfig(*world);
    if (auto* scenes = Service<SceneChange>::Get(); scenes && scenes->Leave(LevelType::MainLine, nullptr)) {
        play.Wait(0.5f);
        play.WaitFor([&] { return !scenes->Covers() && !GlobalEventInterrupter::Instance()->IsEventInterrupted(); }, 15);
    }
    const LevelType type = words.back() == "pink" ? LevelType::Pink : LevelType::MainLine;
    Ym_Popup_Level::Show(*level, {.type = type, .isFlagLevel = words.back() == "flag"}).Forget();
    auto shows = [] {
        auto* popup = YmUIDialogManager::GetDialog<Ym_Popup_Level>();
        return popup && popup->State() == YmUIDialogState::OnShowed;
    };
    if (!play.WaitFor(shows, 15)) Play::Fail("the level's popup didn't open");
    return true;
});

const PlayCommand earn("earn", "COINS COMBOS", "the level is won with so many", [](Play&, const PlayWords& words) {
    Ym_FightManager& controller = Ym_FightManager::Instance();
    if (!controller.FightMono()) Play::Fail("no level runs");
    controller.FightData()->m_CurrentBasicCoin = int(Play::Number(words[0]));
    controller.FightData()->m_CurrentCoinCombo = int(Play::Number(words[1]));
    controller.OnGMTriggerWin();
});

const PlayCommand expectCoins("expect coins", "PATH", "it reads what the save holds", [](Play& play, const PlayWords& words) {
    const Text* text = play.Get(words[0])->Get<Text>();
    std::string saved = std::to_string(Balances::Now().coins);
    if (!text || text->m_Text != saved) Play::Fail(fmt::format("it reads \"{}\", the save holds {}", text ? text->m_Text : "", saved));
});

const PlayCommand cook("cook", "[SKILL] [SECONDS]", "somebody plays the level to its end or to an offer, or for so long",
                       [](Play& play, const PlayWords& words) {
                           const BotSkill* skill = BotSkill::Find(words.empty() ? "" : words[0]);
                           if (!skill) Play::Fail("no player \"" + words[0] + "\"");
                           bool over = false;
                           Subscription ended = Ym_FightManager::Instance().OnEnded.Add([&](Ym_FightResultState) { over = true; });
                           LevelBot player(*skill);
                           float seconds = words.size() > 1 ? Play::Number(words[1]) : LongestLevel;
                           auto stops = [&] { return over || YmUIDialogManager::GetDialog<Ym_Popup_Offer>(); };
                           if (!play.WaitFor(stops, seconds) && words.size() < 2) Play::Fail("the level isn't over");
                       });

} // namespace

std::optional<bool> BotPlays(const LevelStart& start, const BotSkill& skill) {
    Ym_FightManager& controller = Ym_FightManager::Instance();
    std::optional<bool> won;
    Subscription ended = controller.OnEnded.Add([&](Ym_FightResultState state) { won = state == Ym_FightResultState::Win; });
    OpenLevel(start).Forget();
    LevelBot player(skill);
    for (double end = Time::Now() + LongestLevel; !Frame::Quits() && !won; Frame::Step()) {
        if (Time::Now() < end) continue;
        Log::Error("the level isn't over after {} s: {}", LongestLevel, controller.FightData()->Describe());
        break;
    }
    return won;
}

Ym_FightConfig* OpenKitchenForBots(const Arguments& arguments, std::string_view option, LevelPlace& place) {
    auto named = LevelPlace::Read(arguments.Get(option));
    if (!named || !Prepare(arguments)) return nullptr;
    place = *named;
    Ym_DynamicDifficulty::Instance().Enable = false; // each level as its tables have it, whoever won before
    Ym_FightConfig* tables = nullptr;
    Go([&]() -> Task<> {
        co_await BootMoment::PassAll();
        if (!place.OfEvent()) co_await MapDataManager::Instance().GetMapWorldInfo(place.id.world); // it tells where the keys are
        tables = co_await Ym_FightDataLoader::Instance().LoadKitchenData(place.id.world, place.id.kitchen, place.type);
    }).Forget();
    for (int i = 0; i < 60 && !tables; ++i) Frame::Step();
    if (tables && tables->Loaded() && (!place.id.level || tables->m_CF2_1_Level->GetLevelCfg(place.id.level, place.id.star))) return tables;
    fmt::print(stderr, "there is no {}\n", arguments.Get(option));
    return nullptr;
}

// On the way a player has what it has advised. Hard levels, and the stars beyond the way, are for who has everything.
void TakeUpgrades(const LevelPlace& place, const Ym_FightConfig& tables, const CF2_1& row) {
    constexpr int FullyUpgraded = 3; // stars
    GUserFightData& save = GUserFightData::Instance();
    save.ClearAllUpgradeStar(place.id.world, place.id.kitchen);
    if (place.IsForCollectors(row) || (row.IsHard() && !place.OfEvent() && !place.IsFirstHour()))
        for (const CF6& upgrade : tables.m_CF6_Upgrade->data)
            save.SetUpgradeStar(place.id.world, place.id.kitchen, upgrade.id, FullyUpgraded);
    else
        for (const CF2_1& earlier : tables.m_CF2_1_Level->data)
            if (earlier.lv <= row.lv)
                for (auto& advice : earlier.UpgradeOrderList) // the advised step leads to the next star
                    save.SetUpgradeStar(place.id.world, place.id.kitchen, advice.Id, advice.Star + 1);
}
