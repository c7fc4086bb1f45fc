#include "config/game/AddressableAssetManager.h"
#include "engine/scene/Node.h"
#include "engine/text/Text.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "Game.h"
#include "userdata/player/GUserData.h"
#include "userdata/profile/AvatarDataManager.h"
#include "userdata/profile/YmRandomName.h"

namespace {

class Profile : public Game {
protected:
    Profile() { Await(AddressableAssetManager::Instance().LoadTables()); }
    AvatarDataManager& profile = AvatarDataManager::Instance();
};

TEST_F(Profile, WhatCannotBeWornGivesWayToTheDefault) {
    profile.SetSelectedAvatarId(8777);
    profile.SetSelectedAvatarFrameId(9777);
    EXPECT_EQ(profile.GetSelectedAvatarId(), 8010);
    EXPECT_EQ(profile.GetSelectedAvatarFrameId(), 9010);
    profile.SetSelectedAvatarFrameId(9011);
    EXPECT_EQ(profile.GetSelectedAvatarFrameId(), 9010) << "it is locked";

    EXPECT_FALSE(profile.ExistUnViewdUnlockItem());
    profile.UnlockItemById(9011);
    profile.SetSelectedAvatarFrameId(9011);
    EXPECT_TRUE(profile.ExistUnViewdUnlockItem());
    EXPECT_EQ(std::ranges::count(profile.GetAIAvatarFrameIds(), 9011), 0);
    EXPECT_EQ(std::ranges::count(profile.GetAIAvatarFrameIds(), 9020), 1);
}

TEST_F(Profile, APlayerAlwaysHasAName) {
    const std::string name = profile.GetUserName();
    EXPECT_EQ(std::ranges::count(YmRandomName::Instance().EN_User(), name, &CDRN::n), 1);
    EXPECT_EQ(profile.GetUserName(), name);
    YmGameConfigManager::Instance().SetChannel(StoreChannel::Ym_IOS_CN);
    profile.SetUserName("");
    EXPECT_EQ(std::ranges::count(YmRandomName::Instance().CN_User(), profile.GetUserName(), &CDRN::n), 1);
}

TEST_F(Profile, NamesAreSortedAndDrawnWithoutRepeatsWhileTheyLast) {
    YmRandomName names;
    EXPECT_EQ(names.GetRandom_User(), nullptr);
    names.Init(
        R"({"data": [{"n": "a", "t": 1, "l": 10}, {"n": "b", "t": 0, "l": 1}, {"n": "c", "t": 2, "l": 2}, {"n": "d", "t": 2, "l": 7}, {"n": "e", "t": 2, "l": 2}]})");
    EXPECT_EQ(names.GetRandom_User()->n, "a");
    EXPECT_EQ(names.GetRandom_AI_CN(5).size(), 5u);
    for (int draw = 0; draw < 20; ++draw) {
        auto two = names.GetRandom_AI(2);
        EXPECT_NE(two[0].n, two[1].n);
    }
}

TEST_F(Profile, ANameIsShownLetterForLetter) {
    Text* text = Node::New("name")->Add<Text>();
    text->SetFont(Font::Read("Assets/Font/font_ui.asset").Get());
    text->SetText("<b>{0}</b>");
    EXPECT_EQ(text->ShownLines(), std::vector<std::string>{"{0}"});
    text->m_Markup = false;
    EXPECT_EQ(text->ShownLines(), std::vector<std::string>{"<b>{0}</b>"});
}

} // namespace
