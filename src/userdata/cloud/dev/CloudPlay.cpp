// What plays do to the server's copy, and ask of it.
#include "engine/dev/Play.h"
#include "foundation/saves/YmKVDataBase.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "userdata/cloud/CloudSlot.h"
#include "userdata/cloud/YmZip.h"

namespace {

std::string OnServer(const std::string& slot) { return YmBaseSDKManager::Instance().GetRemoteData(slot); }

std::string Damaged(const std::string& text, const std::string& how) {
    if (how == "cut") return text.substr(0, text.size() / 2);
    if (how == "noise") return "YmEX?!~ no Base64 at all";
    if (how == "huge") return YmZip::GetZipString(std::string(YmZip::MostBytes + 1, '\0'));
    if (how == "other") return YmZip::GetZipString(std::string(5000, '?'));
    if (how == "empty") return "";
    if (how != "ahead") Play::Fail("no such damage");
    auto map = YmKVDataBase::FromBytes(YmZip::GetZipBytes(text).value_or(""));
    map->WriteString("key_latest_level", "1_1_99_1");
    return YmZip::GetZipString(map->GetBytes());
}

const PlayCommand damage("cloud damage", "SLOT HOW", "cut, noise, huge, other, empty, ahead, none; the damage before it is mended",
                         [](Play& play, const PlayWords& words) {
                             struct Sound {
                                 std::string slot, text;
                             };
                             Sound& sound = play.Keep<Sound>();
                             if (!sound.slot.empty()) LocalPhone::Instance().PutOnServer(sound.slot, sound.text);
                             sound = {words[0], OnServer(words[0])};
                             if (words[1] != "none") LocalPhone::Instance().PutOnServer(sound.slot, Damaged(sound.text, words[1]));
                         });

const PlayCommand expectCloud("expect cloud", "SLOT KEY VALUE", "the server's copy holds it, or \"none\"",
                              [](Play&, const PlayWords& words) {
                                  auto image = YmZip::GetZipBytes(OnServer(words[0]));
                                  if (!CloudSlot::Find(words[0]) || !image) Play::Fail("no save file lies there");
                                  std::string found = "none";
                                  for (auto& entry : YmKVDataBase::FromBytes(std::move(*image))->ReadAllData())
                                      if (entry.key == words[1]) found = entry.value;
                                  if (found != words[2]) Play::Fail("it holds " + found);
                              });

} // namespace
