#include "economy/comeback/RerunRewardDialog.h"
#include "economy/flights/YmFloatAnimationHelper.h"
#include "economy/lives/Lives.h"
#include "economy/rewards/CommonRewardDialog.h"
#include "economy/rewards/RestoreRewardDialog.h"
#include "economy/rewards/YmGiftBoxRewardView.h"
#include "engine/dev/Play.h"
#include "engine/scene/Scene.h"

namespace {

// "coins 500 diamonds 20 109101 2 avatar 8011"
Reward ReadReward(std::span<const std::string> words) {
    if (words.size() % 2) Play::Fail("each kind needs its number");
    Reward reward;
    for (size_t i = 0; i < words.size(); i += 2) {
        const std::string& kind = words[i];
        int number = ReadNumber(words[i + 1]).value_or(0);
        if (kind == "coins") reward.coins = number;
        else if (kind == "diamonds") reward.diamonds = number;
        else if (kind == "score") reward.passScore = number;
        else if (kind == "world") reward.world = number;
        else if (kind == "avatar") reward.avatars.push_back(number);
        else reward.items.emplace_back(Reward::Item(int(Play::Number(kind))), number);
    }
    return reward;
}

const PlayCommand give("give", "KIND NUMBER [...]", "booked, not shown: coins, diamonds, score, world, avatar or an item's id",
                       [](Play&, const PlayWords& words) { Booking::Give("play", ReadReward(words)); });

void ShowReward(Play&, const PlayWords& words) {
    const std::string& view = words[0];
    Reward reward = ReadReward(std::span(words).subspan(1));
    auto* gift = Scene::Find<YmRewardGift>();
    const auto given = [&] { return *Booking::Give("play", reward); };
    if (view == "dialog") CommonRewardDialog::ShowReward(given()).Forget();
    else if (view == "restore") RestoreRewardDialog::ShowReward(given(), {.autoCollection = true}).Forget();
    else if (view == "comeback") RerunRewardDialog::Show().Forget();
    else if (!gift) Play::Fail("no gift box is on the screen for it to start from");
    else if (view == "box") YmGiftBoxRewardView::ShowReward(gift->Param(), given()).Forget();
    else if (view == "float") YmFloatAnimationHelper::ShowFloatAnimation(gift->GetNode(), {100, 100}, given()).Forget();
    else Play::Fail("there is no such view");
}
const PlayCommand reward("reward", "VIEW [KIND] [NUMBER] [...]", "as give, and shown: dialog, box, float, restore; or comeback",
                         ShowReward);

const PlayCommand lives("lives", "NUMBER", "so many are left", [](Play&, const PlayWords& words) {
    int lost = Lives::Instance().m_Lost;
    Booking::Give("play", {}, [&] { Lives::Change(int(Play::Number(words[0])) - Lives::Left()); });
    Lives::Instance().m_Lost = lost;
    Lives::Instance().Regenerate();
});

} // namespace
