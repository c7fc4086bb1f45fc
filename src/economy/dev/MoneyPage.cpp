/*
 * A gallery page whose buttons each try out one piece of the money display: the bar, the reward
 * dialogs, the flights or the loss of a life. `Open` waits for the boot, loads and shows the bar,
 * and only then creates the page, because the buttons use the bar without checking that it exists.
 * Where a button calls `Give`, the reward is really booked before it is shown, so each tap adds to
 * the player's account. The page also serves as `PlayNext` while it lives, and answers with a
 * message instead of starting a level.
 */
#include "economy/bar/CurrencyBar.h"
#include "economy/bar/MoreCoinDialog.h"
#include "economy/comeback/RerunRewardDialog.h"
#include "economy/comeback/YmNewVersionRewardDialog.h"
#include "economy/dev/Fakes.h"
#include "economy/flights/YmFloatAnimationHelper.h"
#include "economy/flights/YmIconAnimationHelper.h"
#include "economy/lives/Lives.h"
#include "economy/lives/ThewDialog.h"
#include "economy/rewards/AvatarUnlockDialog.h"
#include "economy/rewards/CommonRewardDialog.h"
#include "economy/rewards/CommonRewardTips.h"
#include "economy/rewards/RestoreRewardDialog.h"
#include "economy/rewards/YmGiftBoxRewardView.h"
#include "economy/services/PlayNext.h"
#include "engine/dev/Gallery.h"
#include "engine/scene/Template.h"
#include "ui/messages/FloatTips.h"
#include "ui/words/TextId.h"
#include "userdata/player/GUserData.h"
#include "userdata/start/BootMoment.h"

namespace {

using Item = Reward::Item;
using Flights = YmIconAnimationHelper;
using enum CurrencyType;

const TextId Restored{9100030};
const Reward Small{.diamonds = 20, .coins = 500, .items = {{Item::糖果, 2}}};
const Reward Large{
    .diamonds = 20,
    .coins = 500,
    .items = {{Reward::UnlimitedLives, 30}, {Item::超级炊具, 2}, {Item::糖果, 3}, {Item::双倍收入无限, 600}, {Item::立即烹饪限时, 45}}};

// Stands for a scene, too: Play says who asked.
class MoneyPage final : public Component, public PlayNext {
    COMPONENT(MoneyPage)
public:
    void Awake() override {
        Service<PlayNext>::Set(this);
        // Switches the star on and off: from `ALL` to `ALL | STAR`, and from whatever else is
        // shown back to `ALL`.
        On("bar", [] { Bar().Show(Bar().CurrentDisplayType() == ALL ? ALL | STAR : ALL); });
        On("dialog", [] { return CommonRewardDialog::ShowReward(Give(Large)); });
        On("avatars", [] { return CommonRewardDialog::ShowReward(Give({.coins = 100, .avatars = {8011, 9011, 8010}})); });
        On("box", [this] { return YmGiftBoxRewardView::ShowReward(At("gift").Get<YmRewardGift>()->Param(), Give(Small)); });
        On("restore", [] { return RestoreRewardDialog::ShowReward(Give(Small), {.autoCollection = true, .title = Restored()}); });
        On("float", [this] { return YmFloatAnimationHelper::ShowFloatAnimation(&At("floats"), {100, 100}, Give(Small)); });
        // Shows the avatars without booking them, unlike the avatars button.
        On("unlock", [] { return AvatarUnlockDialog::Show({8011, 9011}); });
        // 400 hours are more than 16 days, past the bound of 14, so this is the largest gift.
        On("comeback", [] { Preview::Show<RerunRewardDialog>(RerunRewardDialog::GiftFor(400)); });
        On("version", [] { Preview::Show<YmNewVersionRewardDialog>(Small); });
        On("tips", [this] { At("bubble").Get<CommonRewardTips>()->ShowRewardTips(From() + glm::vec3(0, 0.6f, 0), Small); });
        On("coins", [this] { return Flights::ShowCoinFlyAnimation(Bar().GetWorldCoinIcon(2), From(), 10); });
        On("diamonds", [this] { return Flights::ShowDiamondFlyAnimation(From(), 5); });
        On("score", [this] { return Flights::ShowDailyTaskScoreFlyAnimation(From(), 5); });
        On("key", [this] { return Flights::ShowKeyFlyAnimation(GetNode(), At("list/key").WorldPosition(), From(), 0.6f); });
        On("star", [this] {
            // `ALL` doesn't include the star, so it is switched on before a star flies to the bar.
            Bar().Show(ALL | STAR);
            return Flights::ShowStarFlyAnimation(From(), Bar().GetNode());
        });
        On("lose", [] {
            // The order counts: the cost is raised first so that `ChargeReserved` has something to
            // charge, and the bar is stopped before the charge, ahead of its own animation.
            GUserData::Instance().IncreaseTempThewCostValue();
            Bar().StopThewUpdateAndAdjustThew();
            Lives::ChargeReserved();
            return Bar().CheckBrokenAnimation();
        });
        On("lives", [] { ThewDialog::Show(); });
        On("more", [] { MoreCoinDialog::Show(); });
        // Nothing on this page takes the fakes out again, so after one tap the other buttons meet
        // them too.
        On("shop", [] {
            FakeStore::Install();
            FakeAdverts::Install();
            FakePass::Install();
        });
    }
    // The service holds a bare pointer to this page, which would dangle once the page is gone.
    void OnDestroy() override { Service<PlayNext>::Set(nullptr); }
    void GoToNextLevel(std::string_view from) override { FloatTipsBlack::ShowTips(fmt::format("Play, from {}", from)); }

private:
    // Goes past the dialogs' own `Show`, which would first ask whether a gift is due and would
    // also change the exit time or the recorded version.
    struct Preview : RewardDialog { // a gift that isn't due
        template <class T>
        static void Show(const Reward& gift) {
            RewardDialog::Show<T>(Give(gift)).Forget();
        }
    };

    // Expects the booking to succeed, as the receipt is taken out without a check.
    static Receipt Give(const Reward& reward) { return *Booking::Give("gallery", reward); }
    static CurrencyBar& Bar() { return *CurrencyBar::Instance(); }
    // Paths start below the canvas of the gallery/money template. They must exist there, because
    // the result is used unchecked.
    Node& At(std::string_view path) { return *GetNode()->Find("canvas")->Find(path); }
    glm::vec3 From() { return Flights::SeenAt(At("gift")); }
    template <class F>
    void On(std::string_view button, F tapped) {
        // Dropping the result lets one helper take both the handlers that return a task and those
        // that return nothing.
        YmUIButton::BindEventTouched(*At("list").Find(button), [=] { static_cast<void>(tapped()); });
    }
};

Task<> Open() {
    co_await BootMoment::PassAll();
    (co_await CurrencyBar::Load())->Show(ALL, true);
    (co_await Assets::Load<Template>("gallery/money"))->Instantiate();
}

const GalleryPage page("money", "the bar, rewards, flights and lives", Open);

} // namespace
