#include "app/scenes/SceneLoader.h"

#include "app/scenes/MainScene.h"
#include "economy/calendar/Entries.h"
#include "engine/frame/Time.h"
#include "engine/pictures/Picture.h"
#include "engine/scene/Scene.h"
#include "ExpectError.h"
#include "Game.h"
#include "ui/dialogs/GlobalEventInterrupter.h"
#include "ui/messages/MessageTips.h"
#include "userdata/start/BootMoment.h"

class Scenes : public Game {
protected:
    SceneLoader& m_Loader = SceneLoader::Instance();

    Scenes() {
        BootMoment::PassAll().Forget();
        Frame::For(0.5f);
    }
    static MainScene* Map(Search search = Search::Active) { return Scene::Find<MainScene>(search); }
    static std::string SmallScene() { return "Assets/Kitchen/UI_Pub/Prefab/PropsItem_Bottom.prefab"; }
    static void Answer(std::string_view button) {
        auto* message = YmUIDialogManager::GetDialog<MessageTips>();
        ASSERT_TRUE(message);
        message->Find(fmt::format("Bg/buttons/{}", button))->Get<YmUIButton>()->SimTouched();
    }
};

TEST_F(Scenes, WhatWasLastUsedYesterdayGoesWithTheScene) {
    const std::string idle = SmallScene(), asked = "Assets/Kitchen/UI_Pub/Prefab/SceneLoading.prefab", inUse = "gallery/house.png";
    auto changeScene = [&] { m_Loader.LoadingMainScene().Forget(), Frame::For(2.5f); };
    Assets::Load<Template>(idle).Forget();
    Assets::Load<Picture>(inUse).Forget();
    changeScene();
    changeScene();
    EXPECT_TRUE(Assets::Loaded<Template>(idle)) << "it was used today";
    const Ref<Picture> held = Assets::Loaded<Picture>(inUse);
    ASSERT_TRUE(held);

    Time::Pass(24 * 3600);
    Assets::Load<Template>(asked).Forget();
    changeScene();
    EXPECT_FALSE(Assets::Loaded<Template>(idle));
    EXPECT_TRUE(Assets::Loaded<Template>(asked));
    EXPECT_EQ(Assets::Loaded<Picture>(inUse), held);
}

TEST_F(Scenes, AnEventIsEnteredAndLeftWhileTheMapWaits) {
    EventScene yacht({LevelType::Yacht, SmallScene, "to the yacht", [](Node& scene) -> Task<> {
                          scene.SetName("yacht");
                          co_await Seconds(2);
                      }});
    const Task<> first = m_Loader.LoadingMainScene(), second = m_Loader.LoadingMainScene();
    EXPECT_TRUE(second.Done()) << "one load at a time";
    Frame::For(2.5f);
    ASSERT_TRUE(Map() && first.Done());
    EXPECT_FALSE(m_Loader.Covers());
    MainScene* map = Map();

    m_Loader.Enter(LevelType::Yacht);
    m_Loader.Enter(LevelType::Yacht);
    Frame::For(2);
    EXPECT_TRUE(m_Loader.Covers()) << "it isn't ready yet";
    Frame::For(2);
    EXPECT_FALSE(m_Loader.Covers() || Map() || GlobalEventInterrupter::Instance()->IsEventInterrupted());
    EXPECT_EQ(std::ranges::count_if(Scene::Roots(), [](auto& root) { return root->Name() == "yacht"; }), 1);

    Service<SceneChange>::Get()->Leave(LevelType::Pink, nullptr);
    Frame::For(2.5f);
    EXPECT_EQ(Map(), map);
    EXPECT_FALSE(Scene::Find("yacht"));

    Ref<Node> old(dynamic_cast<Component*>(map)->GetNode());
    m_Loader.ReloadMainScene().Forget();
    Frame::For(2.5f);
    EXPECT_TRUE(Map() && !old);
}

TEST_F(Scenes, NoPopupOpensWhileTheScreenFadesIn) {
    EventScene yacht({LevelType::Yacht, SmallScene, "to the yacht"});
    TestEntry& entry = PopupEntry::Add<TestEntry>();
    PopupManager& popups = PopupManager::Instance();
    popups.m_Admits = [](const PopupDataConfig& row) { return row.resourceName == "Test"; };
    PopupDataConfig& row = popups.AddRow({.id = 1, .resourceName = "Test", .priority = 1});
    row.needAutoPopup = true;
    for (bool intoLevel : {false, true}) {
        const Turn before;
        popups.ShowPopup().Forget();
        ASSERT_EQ(popups.DisplayData().size(), 1u);
        if (intoLevel) m_Loader.ShowCover().Forget();
        else m_Loader.Enter(LevelType::Yacht);
        Frame::For(2);
        EXPECT_EQ(entry.heard, "");
    }
}

TEST_F(Scenes, AnEventThatFailsToLoadLeadsToTheMapWithAMessage) {
    EventScene lost({LevelType::Yacht, [] { return std::string("Assets/lost.prefab"); }, "to nowhere"});
    ExpectError("Assets/lost.prefab");
    ExpectError("LoadAssetAsync Error:False");
    m_Loader.Enter(LevelType::Yacht);
    Frame::For(4);
    EXPECT_TRUE(Map() && !m_Loader.Covers());
    EXPECT_TRUE(YmUIDialogManager::GetDialog<MessageTips>());
}

TEST_F(Scenes, AMapThatFailsToLoadCanBeTriedAgain) {
    ExpectError("smain is null");
    std::string key = std::exchange(m_Loader.m_MainSceneKey, SmallScene());
    m_Loader.LoadingMainScene().Forget();
    Frame::For(2);
    EXPECT_FALSE(GlobalEventInterrupter::Instance()->IsEventInterrupted());
    m_Loader.m_MainSceneKey = key;
    Answer("btn_confirm");
    Frame::For(3);
    EXPECT_TRUE(Map() && !m_Loader.Covers());
}
