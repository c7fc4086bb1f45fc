/*
 * Registers a play command that issues a gift code with the items it is to give. Each word after
 * the code becomes one item, and a failed write fails the play.
 */
#include "engine/dev/Play.h"
#include "platform/giftcodes/LocalGiftCodes.h"

static const PlayCommand giftCode("giftcode", "CODE ITEMS", "the server knows it: WELCOME 3:50 2:109101_2",
                                  [](Play&, const PlayWords& words) {
                                      std::vector<LocalGiftCodes::Item> items;
                                      for (const std::string& word : std::span(words).subspan(1)) {
                                          // Split at the first colon: 2:109101_2 gives the number
                                          // 2 and the text 109101_2.
                                          size_t colon = word.find(':');
                                          if (colon == word.npos) Play::Fail("\"" + word + "\" is no item such as 3:50");
                                          items.push_back({int(Play::Number(word.substr(0, colon))), word.substr(colon + 1)});
                                      }
                                      if (!LocalGiftCodes::Issue(words[0], std::move(items))) Play::Fail("it can't be written");
                                  });
