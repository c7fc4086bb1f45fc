#include "userdata/cloud/YmZip.h"

#include "engine/core/Random.h"
#include "ExpectError.h"

#include <gtest/gtest.h>

TEST(YmZipTest, AnyBytesComeBack) {
    EXPECT_EQ(YmZip::Encode("AB+/=="), "YmEXAABACADABAB");
    EXPECT_EQ(YmZip::Decode("YmEXAABACADABAB"), "AB+/==");
    EXPECT_EQ(YmZip::Decode("YmEXAxbA"), "AbA");
    EXPECT_EQ(YmZip::GetBase64StringFromBytes("pancake"), "cGFuY2FrZQ==");
    EXPECT_EQ(YmZip::GetZipBytes(""), "");

    Random random(3);
    for (size_t size : {0, 1, 2, 3, 1000, 100'001}) {
        std::string bytes(size, '\0');
        for (char& byte : bytes) byte = char(random.Next());
        std::string text = YmZip::GetZipString(bytes);
        EXPECT_TRUE(text.starts_with("YmEX"));
        EXPECT_EQ(text.find_first_of("+/="), text.npos);
        EXPECT_EQ(YmZip::GetZipBytes(text), bytes);
        EXPECT_EQ(YmZip::GetZipBytes(YmZip::Decode(text)), bytes) << "plain Base64";
    }
}

TEST(YmZipTest, WhatIsNoPackedSaveGivesNone) {
    ExpectError("解压存档数据失败！Exception:");
    const std::string twice = YmZip::Zip(YmZip::Zip("a save")), tooMuch(YmZip::MostBytes + 1, '\0');
    for (std::string text :
         {std::string("YmEX?!?!"), YmZip::GetBase64StringFromBytes("no GZip"), YmZip::GetBase64StringFromBytes(YmZip::Zip("once")),
          YmZip::GetBase64StringFromBytes(twice.substr(0, twice.size() - 1)), YmZip::GetZipString(tooMuch)})
        EXPECT_EQ(YmZip::GetZipBytes(text), std::nullopt) << text.substr(0, 40);
}
