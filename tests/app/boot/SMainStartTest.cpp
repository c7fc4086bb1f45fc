/*
 * Runs the start screen in simulated time and checks when the play button appears, what a tap on
 * it sets off, and how the start ends without its tables or its film. Listeners at namespace scope
 * write each boot moment into one shared string, so a run has to clear it first and can then
 * compare the order. The times in the tests add up from the opening of SMainStart, and a tap
 * counts only after the button has come.
 */
#include "app/boot/SMainStart.h"

#include "app/boot/UIPopup_Privacy.h"
#include "engine/files/PutAsset.h"
#include "engine/files/Settings.h"
#include "engine/pictures/Picture.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/sound/AudioSource.h"
#include "ExpectError.h"
#include "foundation/tables/TextAsset.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "Game.h"
#include "level/control/Ym_FightManager.h"
#include "userdata/player/GUserData.h"
#include "userdata/start/BootMoment.h"

namespace {
// Defined before the listeners that append to it, so it is constructed before them.
std::string moments;
bool wipedBeforeSettled;
// Also notes whether the wipe had already happened. The test sets the start video's mark, and a
// wipe takes it away, so finding it gone means that the save was settled after the wipe.
const BootMoment settled(BootMoment::SaveSettled,
                         [] { moments += "save ", wipedBeforeSettled = !GUserData::Instance().PlayedStartVideo(); });
const BootMoment allowed(BootMoment::AdsAllowed, [] { moments += "ads "; });
const BootMoment valid(BootMoment::TimeValid, [] { moments += "time "; });

struct Start {
    const char* name;
    StoreChannel channel;
    // The consent status while the screen waits, and the one in force when play is tapped.
    const char *status, *statusAtPlay;
    bool accepted;
    float playAfter; // seconds
    const char* moments;
};
} // namespace

class Boot : public Game, public testing::WithParamInterface<Start> {};

TEST_P(Boot, TellsAdvertisersOnlyWithConsent) {
    const Start& start = GetParam();
    moments.clear();
    GUserData::Instance().SetPlayedStartVideo(true);
    YmGameConfigManager::Instance().SetChannel(start.channel);
    Settings::Set(UIPopup_Privacy::KEY_USER_ACCEPT_PRIVACY, int(start.accepted));
    LocalPhone::Instance().Script("getUMPStatus", start.status);

    SMainStart::Open().Forget();
    // Tests the moment from both sides: with playAfter at 3 the button is still hidden at 2.4
    // seconds and shown at 3.
    Frame::For(start.playAfter - 0.6f);
    Node* play = Scene::Find("boot/Canvas/btn_ani/btn_play/btn_play");
    EXPECT_FALSE(play->ActiveInTree());
    Frame::For(0.6f);
    ASSERT_TRUE(play->ActiveInTree());

    // Set after the wait, so "Late" shows that an answer which arrives by the tap still counts.
    LocalPhone::Instance().Script("getUMPStatus", start.statusAtPlay);
    // The second tap must not pass the moments again; that would append them to the string twice.
    for (int taps = 0; taps < 2; ++taps) play->Get<YmUIButton>()->OnTouchedCallBack();
    EXPECT_EQ(moments, start.moments);
    EXPECT_TRUE(wipedBeforeSettled);
}

// On Google Play a status of "0" holds the button back for 30.8 seconds and leaves out the ads;
// Harmony has the same status and does neither. For the Chinese iOS channel the accepted privacy
// terms decide, though the status is "3" in both rows.
INSTANTIATE_TEST_SUITE_P(, Boot,
                         testing::Values(Start{"Healthy", StoreChannel::Ym_GOOGLEPLAY, "3", "3", false, 3, "save ads time "},
                                         Start{"Silent", StoreChannel::Ym_GOOGLEPLAY, "0", "0", false, 30.8f, "save time "},
                                         Start{"Late", StoreChannel::Ym_GOOGLEPLAY, "0", "4", false, 30.8f, "save ads time "},
                                         Start{"NotAccepted", StoreChannel::Ym_IOS_CN, "3", "3", false, 3, "save time "},
                                         Start{"AcceptedBefore", StoreChannel::Ym_IOS_CN, "3", "3", true, 3, "save ads time "},
                                         Start{"InChina", StoreChannel::Ym_HARMONY, "0", "0", false, 3, "save ads time "}),
                         [](auto& start) { return start.param.name; });

using Film = Game;

TEST_F(Film, KeepsItsTuneWhileTheGameLoadsBehindItAndIsLetGo) {
    SMainStart::Open().Forget();
    Frame::For(3);
    Scene::Find("boot/Canvas/btn_ani/btn_play/btn_play")->Get<YmUIButton>()->OnTouchedCallBack();
    // The film's sound must still be playing 11 seconds after the tap; 2 seconds later its
    // pictures must have been released.
    Frame::For(11);
    EXPECT_TRUE(std::ranges::any_of(Scene::FindAll<AudioSource>(),
                                    [](AudioSource* source) { return source->Playing() && source->m_Clip->Key().ends_with("film.ogg"); }));
    Frame::For(2);
    EXPECT_FALSE(Assets::Loaded<Picture>("Assets/Kitchen/Start/Film/shore.png"));
}

using BrokenStart = Game;

TEST_F(BrokenStart, WithoutTablesTheGameEndsAndTheSaveStays) {
    ExpectError("CD0_GConfig");
    ExpectError("its tables are missing or damaged");
    // An empty asset takes the table's place, so the start finds the file but no contents.
    PutAsset(AssetClassOf<TextAsset>(), "Assets/Kitchen/CD/Assets/CD0_GConfig.asset", Ref<TextAsset>(new TextAsset));
    GUserData::Instance().SetPlayedStartVideo(true); // a wipe would take it
    SMainStart::Open().Forget();
    Frame::For(3);
    ASSERT_TRUE(Frame::Quits());
    EXPECT_TRUE(GUserData::Instance().PlayedStartVideo());
    // Quitting has to be reported as a failure, by an exit code of 1.
    EXPECT_EQ(Frame::Run(), 1);
}

TEST_F(BrokenStart, WithoutAFilmTheFirstLevelStartsAtOnce) {
    const std::string key = "Assets/Kitchen/KitchenFight/Video/VideoStart.prefab";
    // A film prefab with nothing in it, prepared before it is put in the real one's place.
    Ref<Template> nothing = Template::Parse("<node/>", key);
    nothing->Prepare().Forget();
    PutAsset(AssetClassOf<Template>(), key, nothing);
    SMainStart::Open().Forget();
    Frame::For(3);
    Scene::Find("boot/Canvas/btn_ani/btn_play/btn_play")->Get<YmUIButton>()->OnTouchedCallBack();
    Frame::For(2.5f);
    // Only 2.5 seconds after the tap, when the real film would still be running, the level is
    // there and the start screen and its logo are gone.
    EXPECT_TRUE(Ym_FightManager::Instance().FightMono());
    EXPECT_FALSE(Scene::Find("boot") || Assets::Loaded<Picture>("Assets/Kitchen/Start/Title/logo.png"));
}
