/*
 * Times what the cloud save costs: a frame after a coin was given, packing all slots, restoring
 * them and committing a change. Each benchmark calls SignIn first, which fills the slot files,
 * starts the services on them and binds an account through a scripted phone answer. Each resets
 * the engine when it is done.
 */
#include "Bench.h"
#include "economy/booking/Booking.h"
#include "engine/core/Random.h"
#include "foundation/saves/YmGameUserData.h"
#include "foundation/saves/YmKVDataBase.h"
#include "platform/phone/LocalPhone.h"
#include "userdata/cloud/CloudSlot.h"
#include "userdata/cloud/YmRemoteStorage.h"

namespace {

Files::Path PathOf(const CloudSlot& slot) { return YmGameUserData::gamePersistentDataPath() / slot.file; }

// Signed in, with seven files of 100 kB.
void SignIn() {
    ResetEngine();
    Time::UseSteps();
    Files::UseEmptyDataFolder();
    for (const CloudSlot& slot : CloudSlot::All()) {
        // The key is named after the current count, so each write adds an entry (key_0, key_1 and
        // so on) until the file reaches its size. CloudPackAll relies on key_0 being there.
        YmKVDataBase file(PathOf(slot));
        while (file.GetBytes().size() < 100'000) file.WriteInt(fmt::format("key_{}", file.DataCount()), Random::Shared().Range(0, 100'000));
    }
    YmSaveManager::StartGameServices();
    Finish(BootMoment::PassAll());
    // The answer is scripted before the question is asked, so that the bind call below finds it.
    LocalPhone::Instance().Script("bind", "ok");
    LocalPhone::Instance().Ask(LocalPhone::MainClass, "bindFacebookAccount", {});
    Finish(YmRemoteStorage::Instance().OnUseLocal());
}

void CloudCoinChange(benchmark::State& state) {
    SignIn();
    for (auto _ : state) {
        Booking::Give("bench", {.coins = 1});
        Frame::Step();
    }
    ResetEngine();
}
BENCHMARK(CloudCoinChange)->Unit(benchmark::kMillisecond);

// All seven have changed.
void CloudPackAll(benchmark::State& state) {
    SignIn();
    for (int change = 0; auto _ : state) {
        state.PauseTiming();
        // Closing the files and changing them is preparation and stays out of the measured time.
        YmKVDataBase::CloseAll(YmGameUserData::gamePersistentDataPath());
        // The counter runs on over files and iterations, so key_0 gets a number it never had
        // before: 1 to 7 in the first round, 8 to 14 in the second. Writing the same number again
        // would not be a change.
        for (const CloudSlot& slot : CloudSlot::All()) YmKVDataBase(PathOf(slot)).WriteInt("key_0", ++change);
        state.ResumeTiming();
        YmRemoteStorage::Instance().SaveAllData();
        Frame::Step();
    }
    ResetEngine();
}
BENCHMARK(CloudPackAll)->Unit(benchmark::kMillisecond);

void CloudRestore(benchmark::State& state) {
    SignIn();
    for (auto _ : state) Finish(YmRemoteStorage::Instance().OnUseRemote());
    ResetEngine();
}
// With real time the library chooses the number of iterations by the wall clock instead of this
// thread's CPU time.
BENCHMARK(CloudRestore)->Unit(benchmark::kMillisecond)->UseRealTime();

void CloudCommit(benchmark::State& state) {
    SignIn();
    for (auto _ : state) {
        // A fresh coin before each commit, so that there is something new to commit every time.
        Booking::Give("bench", {.coins = 1});
        Finish(YmRemoteStorage::Instance().CommitData());
    }
    ResetEngine();
}
BENCHMARK(CloudCommit)->Unit(benchmark::kMillisecond);

} // namespace
