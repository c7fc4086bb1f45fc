#include "app/loading/SceneLoading.h"

#include "foundation/core/YmEventDispatcher.h"
#include "foundation/tables/Enum_CD0_GConfig.h"
#include "Game.h"
#include "userdata/start/BootMoment.h"

class LoadingScreen : public Game {
protected:
    int m_Removed = 0;

    LoadingScreen() {
        BootMoment::PassAll().Forget();
        SceneLoading::Load().Forget();
        Frame::For(0.5f);
        YmEventDispatcher::Instance().AddEventAction(int(Enum_CD0_GConfig_event::加载主场景Loading移除), this, &LoadingScreen::OnRemoved);
    }
    void OnRemoved(int) { ++m_Removed; }
    static SceneLoading::Step Show() {
        SceneLoading::Step hide;
        Go([&]() -> Task<> { hide = (co_await SceneLoading::LoadAssetAsync("")).hide; }).Forget();
        Frame::For(0.3f);
        return hide;
    }
};

TEST_F(LoadingScreen, GoesASecondAfterItIsToldAndSaysSoOnce) {
    auto hide = Show();
    hide();
    hide();
    Frame::For(0.9f);
    EXPECT_TRUE(SceneLoading::Shown());
    EXPECT_EQ(m_Removed, 0);
    Frame::For(0.2f);
    EXPECT_FALSE(SceneLoading::Shown());
    EXPECT_EQ(m_Removed, 1);
}

TEST_F(LoadingScreen, AShortCoverShowsNoBar) {
    SceneLoading& screen = *SceneLoading::Load().await_resume();
    auto barShows = [&] {
        return std::ranges::any_of(screen.GetNode()->FindAllIn<Text>(), [](Text* text) { return text->m_Text.ends_with('%'); });
    };
    screen.ShowAsync().Forget();
    Frame::For(0.8f);
    EXPECT_FALSE(barShows());
    Frame::For(0.3f);
    EXPECT_TRUE(barShows());
}

TEST_F(LoadingScreen, AnEarlierShowingDoesNotEndTheNext) {
    auto first = Show();
    first();
    Frame::For(0.85f); // it is fading
    auto second = Show();
    first();
    Frame::For(3);
    EXPECT_TRUE(SceneLoading::Shown());
    EXPECT_EQ(m_Removed, 0);
    second();
    Frame::For(1.1f);
    EXPECT_EQ(m_Removed, 1);
}
