#include "config/game/AddressableAssetManager.h"
#include "config/game/AvatarConfig.h"
#include "economy/giftcodes/YmCDKeyManager.h"
#include "economy/Money.h"
#include "ExpectError.h"
#include "platform/giftcodes/LocalGiftCodes.h"
#include "platform/phone/SDKMessageHandler.h"
#include "ui/dialogs/GlobalEventInterrupter.h"

namespace {

class GiftCode : public Money {
protected:
    static void Redeem(const std::string& code) {
        YmCDKeyManager::Instance().VerifyCDKey(code);
        // The answer comes some frames after the request, so a check made at once would still see
        // the old state.
        Frame::For(0.6f);
    }
    static bool Used(const std::string& code) { return Save().GetDataBase()->ReadBool("CDKEY_USE_RECORD_PREFIX_" + code); }
};

TEST_F(GiftCode, WhatMakesNoSenseIsSkippedAndTheRestIsGranted) {
    const std::vector<LocalGiftCodes::Item> bad = {{3, "-5"},  {3, "5x"},  {3, "99999999999"},     {3, ""},    {4, "100"},
                                                   {4, "9_1"}, {2, "7_1"}, {2, "109101,109102_2"}, {5, "1_2"}, {1, "no.such.product"},
                                                   {6, "x"}};
    for (auto& item : bad) ExpectError(fmt::format("type={},data={}", item.type, item.data));
    ExpectError("unknown avatar"), ExpectError("no level is open");
    const AvatarConfig& avatar = AddressableAssetManager::Instance().GetAssets<AvatarConfig>("AvatarConfig")->data.back();
    auto items = bad;
    // The good items stand behind the bad ones: if a bad one broke off the granting, the 4
    // diamonds that make 54 would be missing.
    items.insert(items.end(), {{6, fmt::format("1,{}", avatar.id)}, {5, "1_1_999"}, {7, "a kind of the future"}, {3, "4"}});
    LocalGiftCodes::Issue("MIXED", items);

    Redeem("MIXED");
    EXPECT_EQ(Balances::Now().diamonds, 54);
    EXPECT_EQ(Balances::Now().coins, 0);
    EXPECT_EQ(Save().GetItemCount(Item::双倍收入), 2);
    EXPECT_TRUE(avatar.IsUnlocked());
    EXPECT_FALSE(GlobalEventInterrupter::Instance()->IsEventInterrupted());
}

TEST_F(GiftCode, AnAnswerThatCannotBeReadUsesNothingUp) {
    auto& messages = SDKMessageHandler::Instance();
    // The last text is sound JSON outside, but its inner data is a string that has to be parsed
    // again and fails there. Code A mustn't be marked as used before that has worked.
    for (const char* nonsense : {"{", "[]", R"({"data": {"cdkey": "A"}})", R"({"data": {"cdkey": "A", "type": {"data": "[oh"}}})"}) {
        ExpectError("can't be read"), ExpectError("has no error code");
        messages.Receive("HandleCDKEYSuccess", nonsense), messages.Receive("HandleCDKeyFailed", nonsense);
    }
    EXPECT_FALSE(Used("A"));

    messages.Receive("HandleCDKEYSuccess", R"({"data": {"cdkey": "A", "type": {"data": "[{\"type\": 3, \"data\": \"9\"}]"}}})");
    EXPECT_TRUE(Used("A"));
    EXPECT_EQ(Balances::Now().diamonds, 59);
}

TEST_F(GiftCode, TheServerRemembersTheAccountWhenTheSaveDoesNot) {
    // 14 characters, but 38 bytes in UTF-8.
    const std::string longest = "礼包礼包礼包礼包礼包礼包12";
    LocalGiftCodes::Issue(longest, {{3, "5"}});
    Redeem(longest);
    ASSERT_TRUE(Used(longest));
    Frame::For(3);
    // With the local mark gone, the refusal can come from the server's side alone; a second grant
    // would make 60 diamonds.
    Save().GetDataBase()->Delete("CDKEY_USE_RECORD_PREFIX_" + longest);
    Redeem(longest);
    EXPECT_EQ(Reads("content/Text"), "You have already used this code.");
    EXPECT_EQ(Balances::Now().diamonds, 55);
}

} // namespace
