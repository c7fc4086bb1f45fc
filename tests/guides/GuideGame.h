/*
 * Starts the save services, passes the boot moments and loads the guide overlay before each test,
 * in that order, then offers short ways to reach a level, read the guide that shows and touch the
 * screen.
 */
#pragma once
#include "engine/draw/Screen.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "guides/dev/GuideBot.h"
#include "guides/overlay/Ym_Guide.h"
#include "level/LevelGame.h"
#include "userdata/map/MapDataManager.h"
#include "userdata/saves/YmSaveManager.h"
#include "userdata/start/BootMoment.h"

// A game with the overlay. No lesson starts by itself before `Lessons::Install`.
class GuideGame : public LevelGame {
protected:
    GuideGame() {
        YmSaveManager::StartGameServices();
        EventSystem::Get();
        Await(BootMoment::PassAll());
        Await(Ym_Guide::Load());
    }

    static void Reach(int kitchen, int level) {
        Await(MapDataManager::Instance().JumpToLevle(MapPlace{1, kitchen, level}, {.updateCurrentWorldInfo = true}));
    }

    static Node& Overlay(std::string_view path) { return *Ym_Guide::Instance()->GetNode()->Find(path); }
    // Gives -1 when no guide shows, so it can be compared with a row id at any moment.
    static int Showing() { return Ym_Guide::Instance()->CurrentGuide() ? Ym_Guide::Instance()->CurrentGuide()->m_GuideType : -1; }
    // An overlay whose root is still active counts as blocking, even with no active guide.
    static bool InputIsFree() { return !Ym_Guide::Active() && !Overlay("").ActiveSelf(); }
    static void Touch(glm::vec2 point, int times = 1) {
        GuideBot::Tap(point, times);
        Frame::For(0.7f);
    }
};
