#include "Await.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/scene/Template.h"
#include "ExpectError.h"
#include "ui/widgets/PropsItem.h"
#include "ui/words/CD_LanCfg.h"
#include "ui/words/YmLanguageManager.h"
#include "ui/words/YmUILangSpriteFont.h"
#include "ui/words/YmUILangText.h"
#include "userdata/player/GUserData.h"
#include "userdata/saves/YmSaveManager.h"

#include <gtest/gtest.h>
#include <cstdlib>

namespace {

class WordsTest : public testing::Test {
protected:
    void SetUp() override {
        Restart();
        unsetenv("LC_ALL"), unsetenv("LC_MESSAGES"), unsetenv("LANG");
    }
    static void Restart() {
        ResetEngine();
        Time::UseSteps();
        YmSaveManager::StartGameServices();
    }
};

TEST_F(WordsTest, TheGameStartsInThePlayersLanguage) {
    struct {
        const char *saved, *phone, *language;
    } const cases[] = {
        {"", "", "en"},        {"", "C.UTF-8", "en"}, {"", "de_DE.UTF-8", "ger"}, {"", "zh_CN", "zhcn"}, {"", "zh_Hant_TW", "zhtw"},
        {"", "pt_PT", "ptbr"}, {"fr", "de_DE", "fr"}, {"klingon", "ja_JP", "jp"}, {"en", "zh_CN", "en"},
    };
    for (auto& one : cases) {
        Restart();
        GUserData::Instance().SetConfigValueStringP1(Enum_CD0_GConfig_k::S_当前语言, one.saved);
        setenv("LANG", one.phone, 1);
        auto& language = YmLanguageManager::Instance();
        Task<> first = language.Init();
        Await(language.Init()); // waits for the first
        EXPECT_TRUE(first.Done());
        EXPECT_EQ(language.CurrentLan(), one.language) << one.saved << " " << one.phone;
    }
    Await(YmLanguageManager::Instance().SetLanguage("fr"));
    Restart();
    Await(YmLanguageManager::Instance().Init());
    EXPECT_EQ(YmLanguageManager::Instance().CurrentLan(), "fr");
}

TEST_F(WordsTest, TextsFollowTheLanguage) {
    auto& language = YmLanguageManager::Instance();
    Node* node = Node::New("words");
    auto* words = node->Add<YmUILangText>();
    auto* text = node->Add<Text>();
    words->OnSetLanCfgId(9600002);
    Await(language.Init());
    EXPECT_EQ(text->m_Text, "Cancel");

    int told = 0;
    auto listens = language.Delegate().Add([&] { ++told; });
    Await(language.SetLanguage("ger"));
    EXPECT_EQ(text->m_Text, "Abbrechen");
    words->SetText("Anna");
    ExpectError("CD9_Lan_xx.json");
    Await(language.SetLanguage("xx")); // has no table: all stays as it is
    EXPECT_EQ(language.CurrentLan(), "ger");
    EXPECT_EQ(text->m_Text, "Anna");
    EXPECT_EQ(told, 1);
    EXPECT_EQ(language.GetLanString(12), "Lan_12");
}

TEST_F(WordsTest, ALanguageMayHaveAFontOfItsOwn) {
    Ref<Font> usual = Font::Make({}), own = Font::Make({});
    Node* node = Node::New("words");
    auto* text = node->Add<Text>();
    auto* fonts = node->Add<YmUILangSpriteFont>();
    fonts->m_DefaultSpriteFont = usual;
    fonts->m_LanSpriteFontList = {{"jp", own}, {"jp", usual}};
    Frame::Step();
    EXPECT_EQ(text->m_Font.Get(), usual.Get());
    node->SetActive(false);
    for (auto [lan, font] : {std::pair{"jp", own.Get()}, {"fr", usual.Get()}}) {
        Await(YmLanguageManager::Instance().SetLanguage(lan));
        EXPECT_EQ(text->m_Font.Get(), font) << lan;
    }
}

TEST_F(WordsTest, AFurtherFileOnlyAddsTexts) {
    CD_LanCfg::Helper texts;
    texts.data = {{1, 0, "Soup"}};
    texts.CacheLanCfg("first");
    texts.data = {{1, 0, "Tea"}, {2, 0, "Bread"}};
    texts.CacheAddLanCfg("second");
    EXPECT_EQ(texts.GetStringById(1) + texts.GetStringById(2), "SoupBread");
}

TEST_F(WordsTest, AnOldNumberFindsItsFirstRow) {
    CD_LanCfg::Helper::DataInstance().data = {{1, 7, "Soup"}, {2, 8, "Bread"}, {3, 8, "Tea"}};
    EXPECT_EQ(YmLanguageManager::Instance().GetLanCfgByOldId(8)->lan, "Bread");
    EXPECT_EQ(YmLanguageManager::Instance().GetLanCfgByOldId(2), nullptr);
}

TEST_F(WordsTest, ARewardTellsHowMuch) {
    Await(YmLanguageManager::Instance().Init());
    auto made = Template::Parse(
        R"(<node> <PropsItem/> <node name="icon" size="10 10"> <Image/> <node name="time_flag"> <node name="infinite"/> <node name="timelimit"/> </node> </node>
        <node name="num"> <Text/> </node> </node>)",
        "cell");
    EXPECT_TRUE(made->Prepare().Done());
    auto* cell = made->Instantiate()->Get<PropsItem>();
    auto* text = cell->GetNode()->Find("num")->Get<Text>();
    auto flags = [&] {
        std::string shown;
        for (auto& flag : cell->GetNode()->Find("icon/time_flag")->Children())
            if (flag->ActiveSelf()) shown += flag->Name();
        return shown;
    };
    struct {
        int id, count;
        const char *text, *flags;
    } const items[] = {
        {109101, 3, "×3", ""},
        {109112, 7200, "2h", "infinite"},
        {109203, 90000, "1d 1h", "timelimit"},
        {109150, 61, "1m1s", ""},
        {109140, 120, "2h", ""},
        {109140, 45, "45m", ""},
        {109140, 119, "1h", ""},
        {109141, 2, "×2", ""},
    };
    for (auto& item : items) {
        Await(cell->UpdateItem(item.id, item.count));
        EXPECT_EQ(text->m_Text, item.text) << item.id;
        EXPECT_EQ(flags(), item.flags) << item.id;
    }
    Await(cell->UpdateCurrencyItem(CurrencyType::DIAMOND, 50));
    EXPECT_EQ(text->m_Text, "50");
    Await(cell->UpdateCurrencyItem(CurrencyType::DIAMOND, 50, true));
    EXPECT_EQ(text->m_Text, "×50");
    EXPECT_EQ(PropsItem::GetTimeString(0), "");
    EXPECT_EQ(PropsItem::GetTimeString(86399), "23h59m59s");

    // A picture that comes late never replaces a newer one.
    Task<> slow = cell->UpdateItem(109121, 1);
    Await(cell->UpdateItem(109101, 5));
    Await(std::move(slow));
    EXPECT_EQ(text->m_Text, "×5");

    Service<IconFlights>::Set(nullptr);
    const Task<> collected = cell->ShowCollectAnimation(); // nobody lets icons fly here, and the chain goes on all the same
    cell->GetNode()->Destroy();
    Frame::For(0.5f);
    EXPECT_TRUE(collected.Done());
}

} // namespace
