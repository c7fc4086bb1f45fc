#include "economy/giftcodes/CodeGift.h"

#include "economy/shop/ShopDataManager.h"
#include "engine/core/Log.h"
#include "engine/core/Words.h"
#include "userdata/map/MapDataManager.h"

#include <charconv>

namespace {
constexpr int LargestNumber = 10'000'000;

// "1_500"; none at all when one of them is bad.
std::vector<int> Numbers(std::string_view text) {
    std::vector<int> numbers;
    for (std::string_view piece : Pieces(text, '_')) {
        int number = -1;
        auto read = std::from_chars(piece.data(), piece.data() + piece.size(), number);
        if (read.ptr != piece.data() + piece.size() || number < 0 || number > LargestNumber) return {};
        numbers.push_back(number);
    }
    return numbers;
}

bool IsItem(int id) {
    return std::ranges::any_of(MembersOf(Reward::Item{}), [id](auto member) {
        auto [value, name] = member;
        return id && value == id;
    });
}
} // namespace

void CodeGift::Add(const CDItem& item) {
    using enum CDItem::CDItemType;
    std::vector<int> numbers = Numbers(item.data);
    bool sound = !item.data.empty();
    if (sound) switch (item.ItemType()) {
        case Product: sound = AddProduct(item.data); break;
        case Props: sound = AddProps(item.data); break;
        case Avatar: sound = AddAvatars(item.data); break;
        case Diamod:
            sound = numbers.size() == 1;
            if (sound) reward.diamonds += numbers[0];
            break;
        case Coin:
            sound = numbers.size() >= 2 && (numbers[0] == 0 || MapDataManager::Instance().IsWorldExist(numbers[0]));
            if (sound) {
                reward.world = numbers[0];
                reward.coins += numbers[1];
            }
            break;
        case Progress:
            sound = numbers.size() >= 3;
            if (sound) jumps.push_back({numbers[0], numbers[1], numbers[2], numbers.size() > 3 ? numbers[3] : 0});
            break;
        }
    if (!sound) Log::Error("兑换码数据配置错误,type={},data={}", item.type, item.data);
}

bool CodeGift::AddProduct(std::string_view productId) {
    ShopDataConfig* product = ShopDataManager::Instance().GetProductByProductID(productId);
    if (!product) return false;
    Reward goods = product->OwnGoods();
    reward += {.diamonds = goods.diamonds, .coins = goods.coins, .items = goods.items};
    if (product->product_id_internal.find("pomelune.noadspack") != std::string::npos) owned.push_back(product);
    return true;
}

bool CodeGift::AddProps(std::string_view pairs) {
    bool sound = true;
    for (std::string_view pair : Pieces(pairs, ',')) {
        std::vector<int> numbers = Numbers(pair);
        if (numbers.size() == 2 && IsItem(numbers[0])) reward += {.items = {{Reward::Item(numbers[0]), numbers[1]}}};
        else sound = false;
    }
    return sound;
}

bool CodeGift::AddAvatars(std::string_view ids) {
    bool sound = true;
    for (std::string_view id : Pieces(ids, ',')) {
        std::vector<int> numbers = Numbers(id);
        if (numbers.size() == 1) reward.avatars.push_back(numbers[0]); // the booking knows which there are
        else sound = false;
    }
    return sound;
}
