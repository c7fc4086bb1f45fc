/*
 * Times the popup calendar when it is crowded: listing the rows available, building the queue of
 * popups, and rebuilding the icons in the four panels. All three start from StartWithRows, which
 * begins a new player's game and adds the same sixty rows, so their times can be compared.
 */
#include "Bench.h"
#include "economy/dev/Fakes.h"
#include "economy/icons/FloatPanel.h"
#include "engine/scene/Template.h"

namespace {

// Sixty rows that pop up, of which forty run today.
void StartWithRows() {
    StartGame();
    FakeStore::Install();
    // Admits only names with the prefix given to the rows below, so that the rows of the game's
    // own tables don't count. The two prefixes have to stay the same.
    PopupManager::Instance().m_Admits = [](const PopupDataConfig& row) { return row.resourceName.starts_with("SampleOffer_"); };
    constexpr FloatPosition panels[] = {FloatPosition::Left, FloatPosition::Right, FloatPosition::Top, FloatPosition::Bottom};
    // Rows 3, 6 and so on up to 60 have "6,7" in adt; these are the twenty that don't run on the
    // day StartGame sets, a Monday. The panel comes from i % 4, so row 1 goes to the right and row
    // 4 to the left. As 3 and 4 have no common factor, each panel gets ten of the forty running
    // rows.
    for (int i = 1; i <= 60; ++i)
        PopupManager::Instance().AddRow({.id = i,
                                         .resourceName = fmt::format("SampleOffer_{}", i),
                                         .ref_product_id = "com.pomelune.revive2.399",
                                         .count_down = 24,
                                         .DisplayRefreshType_enum = Enum_PopupDataConfig_DisplayRefreshType::每天0点刷新,
                                         .autoTime = true,
                                         .adt = i % 3 ? "" : "6,7",
                                         .availableLevel = "1-1-1-0",
                                         .priority = i,
                                         .needAutoPopup = true,
                                         .displayCountPerDay = 1,
                                         .FloatPosition_enum = panels[i % 4]});
}

void EntriesListed(benchmark::State& state) {
    StartWithRows();
    // The result goes to DoNotOptimize, as the compiler might otherwise drop work whose result
    // nobody uses.
    for (auto _ : state) benchmark::DoNotOptimize(PopupManager::Instance().GetFightAvailablePopConfig());
    ResetEngine();
}
BENCHMARK(EntriesListed)->Unit(benchmark::kMicrosecond);

void EntriesQueued(benchmark::State& state) {
    StartWithRows();
    for (auto _ : state) benchmark::DoNotOptimize(PopupManager::Instance().BuildQueue().size());
    ResetEngine();
}
BENCHMARK(EntriesQueued)->Unit(benchmark::kMicrosecond);

// Forty icons, with the frame that lays them out.
void EntriesInFourPanels(benchmark::State& state) {
    StartWithRows();
    {
        // The inner block lets go of the template when the panels are built; the loop needs only
        // the nodes made from it.
        auto page = Template::Parse(
            R"(<page> <float-column/> <float-column position="Right"/> <float-row/> <float-row position="Bottom"/> </page>)", "bench");
        Finish(page->Prepare());
        for (FloatPanel* panel : page->Instantiate()->FindAllIn<FloatPanel>()) panel->Show();
        // Waits for the panels' first build, so that the loop times rebuilding only.
        Finish(FloatPanel::AllBuilt());
    }
    for (auto _ : state) {
        // The rebuild and the frame after it are measured together.
        PopupEntry::RebuildIcons();
        Frame::Step();
    }
    ResetEngine();
}
BENCHMARK(EntriesInFourPanels)->Unit(benchmark::kMillisecond);

} // namespace
