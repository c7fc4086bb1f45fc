/*
 * Gives tests a running game and saves to start it from. Each start goes to a fresh copy, so a
 * save can be used again by later tests.
 */
#pragma once
#include "engine/frame/Time.h"
#include "guides/dev/player/Month.h"
#include "guides/overlay/Ym_Guide.h"
#include "userdata/dev/Restart.h"
#include "userdata/saves/YmSaveManager.h"

#include <gtest/gtest.h>

// A game for bots that play it for days.
class Days : public testing::Test {
protected:
    Days() { YmSaveManager::StartGameServices(); }
    ~Days() override { Ym_Guide::Enable = m_Lessons; }

    // The data folder of the average player on that evening. A process plays each day once.
    static Files::Path SaveAfter(int days) {
        static std::vector<Files::Path> saves{NewFolder()};
        // Plays only the days still missing: after a call for 4, one for 7 plays three. The
        // restart on the first save ends the game in the new folder, which isn't written to any
        // more.
        while (std::ssize(saves) <= days) {
            StartOnCopyOf(saves.back());
            Month({.seed = 7}).PlayDay();
            saves.push_back(Files::DataFolder());
            StartOnCopyOf(saves.front());
        }
        Time::UseFixedStart();
        StartOnCopyOf(saves.front());
        return saves[days];
    }

    static void StartOnCopyOf(const Files::Path& save, Restart how = {}) {
        // Quitting comes first, while the old folder is still the one in use.
        Restart::Quit();
        how.folder = NewFolder();
        std::filesystem::copy(save, how.folder, std::filesystem::copy_options::recursive);
        Restart::Start(how);
    }

    static Files::Path NewFolder() {
        const Files::Path inUse = Files::DataFolder();
        Files::UseEmptyDataFolder();
        const Files::Path made = Files::DataFolder();
        // UseEmptyDataFolder has switched folders, so the running game gets its own back.
        Files::SetDataFolder(inUse);
        return made;
    }

private:
    bool m_Lessons = Ym_Guide::Enable;
};
