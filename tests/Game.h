#pragma once
#include "Await.h"
#include "engine/files/Files.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "platform/phone/LocalPhone.h"
#include "ui/dialogs/GlobalEventInterrupter.h"
#include "userdata/saves/YmSaveManager.h"

#include <gtest/gtest.h>

// A game without scenes: an empty data folder, the phone, the clock and the player's save. It is 4 May 2026, 10:00.
class Game : public testing::Test {
protected:
    Game() { YmSaveManager::StartGameServices(); }

    // The player was away.
    static void Away(double seconds) {
        Lifecycle::Pause(true);
        Time::Pass(seconds);
        Lifecycle::Pause(false);
        Frame::Steps(3);
    }
    static bool Blocked() { return GlobalEventInterrupter::Instance()->IsEventInterrupted(); } // it takes no touches

    // What the phone was told by this method, one call a line.
    static std::string Told(std::string_view method) {
        std::string text;
        for (auto& call : LocalPhone::Instance().Calls()) {
            if (call.method != method) continue;
            for (auto& argument : call.arguments) text += (&argument == &call.arguments[0] ? "" : " ") + TextOf(argument);
            text += "\n";
        }
        return text;
    }
};
