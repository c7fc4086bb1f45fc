#include "economy/dev/Fakes.h"

#include "economy/shop/ProductFamily.h"
#include "engine/dev/Play.h"
#include "engine/frame/Task.h"

namespace {

constexpr int AnswerMs = 500;

ItemList Minutes(int minutes) { return {{Reward::UnlimitedLives, minutes}}; }

} // namespace

FakeStore::FakeStore()
    : m_Products{
          {1200024, "com.pomelune.livespackage.099", {.diamonds = 40, .items = Minutes(60)}, 0.99f, 15, "$0.99"},
          {1200025, "com.pomelune.lifespecial.699", {.diamonds = 400, .items = Minutes(120)}, 6.99f, 20, "$6.99"},
          {1200081, "com.pomelune.revive1.099", {.items = Minutes(30)}, 0.99f, 15, "$0.99"},
          {1200082, "com.pomelune.revive2.399", {.diamonds = 220}, 3.99f, 25, "$3.99"},
          {1200083, "com.pomelune.revive3.699", {.diamonds = 520}, 6.99f, 35, "$6.99"},
      } {}

FakeStore& FakeStore::Install() {
    auto& store = Instances::Of<FakeStore>();
    Service<Store>::Set(&store);
    return store;
}

std::optional<Store::Product> FakeStore::Find(int id) {
    auto product = std::ranges::find(m_Products, id, &Product::id);
    return product == m_Products.end() ? std::nullopt : std::optional(*product);
}

std::optional<Store::Product> FakeStore::FindByProductId(std::string_view productId) {
    auto product = std::ranges::find(m_Products, productId, &Product::productId);
    return product == m_Products.end() ? std::nullopt : std::optional(*product);
}

// An unknown id and a cancelled purchase give the same answer: no receipt.
Task<std::optional<Receipt>> FakeStore::Buy(Order order, Ref<Object> buyer) {
    co_await Milliseconds(AnswerMs);
    auto product = Find(order.id);
    if (!product || !m_Pays) co_return std::nullopt;
    product->goods.bought = true;
    // `product` is a copy from `Find`, so adding the extra goods leaves the price list unchanged.
    const auto receipt = Booking::Give("purchase", product->goods += order.extra, [&] {
        ShopDataConfig row{.id = product->id, .product_id_internal = product->productId};
        ProductFamily::Of(row).OnDelivered(row, false);
        if (order.marks) order.marks();
    });
    // If the buyer has gone in the meantime the goods stay booked; only the receipt is held back,
    // as nobody is there to show it.
    co_return buyer ? receipt : std::nullopt;
}

FakeAdverts& FakeAdverts::Install() {
    auto& adverts = Instances::Of<FakeAdverts>();
    Service<Adverts>::Set(&adverts);
    return adverts;
}

// The request is recorded even when no answer will follow. Ending the returned subscription
// silences `begun`, `show` and `closed`, but a watched video is still paid.
Subscription FakeAdverts::ShowRewardAds(VideoPlace place, Pay pay, Show show, Done closed, Done begun) {
    m_Videos.push_back(place);
    if (!m_Answers) return {};
    // Shared between the task and the subscription, since either may outlast the other.
    const auto heard = std::make_shared<bool>(true);
    Go([=, this]() -> Task<> {
        co_await Milliseconds(AnswerMs);
        if (*heard && m_Begins && begun) begun();
        // No `pay` still gives an empty receipt, so `show` is called; a video that failed or was
        // left early gives none, and only `closed` follows.
        const auto paid = !m_Begins || !m_Watches ? std::nullopt : pay ? pay() : Receipt();
        if (*heard && paid && show) show(*paid);
        if (*heard && closed) closed();
    }).Forget();
    return Subscription([heard] { *heard = false; });
}

Task<> FakeAdverts::ShowInterstitial(std::string) {
    ++m_Interstitials;
    // Nobody holds this completion, so the wait never ends.
    if (!m_Answers) co_await Completion<>();
}

FakePass& FakePass::Install() {
    auto& pass = Instances::Of<FakePass>();
    Service<PassScore>::Set(&pass);
    return pass;
}

// Whatever word follows makes the player cancel, and the bare command makes the store sell again.
static const PlayCommand fakeStore("fake store", "[cancel]", "a store that sells at once",
                                   [](Play&, const PlayWords& words) { FakeStore::Install().m_Pays = words.empty(); });
static const PlayCommand fakeAdverts("fake adverts", "[leave]", "videos that are over at once",
                                     [](Play&, const PlayWords& words) { FakeAdverts::Install().m_Watches = words.empty(); });
