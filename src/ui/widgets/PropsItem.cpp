/*
 * Fills a reward cell with a picture and an amount, and later sends the picture flying. A fill
 * records what the cell holds, sets the time flags and waits for its picture; the count follows
 * only if no newer fill has started, which m_Filling tells. ShowCollectAnimation and ToString work
 * from what was recorded, with m_ItemType outranking _rewardType. AssignNodes binds the child
 * nodes on first use, so a cell can be filled before its Awake.
 */
#include "ui/widgets/PropsItem.h"

#include "engine/core/Service.h"
#include "engine/scene/Fields.h"
#include "foundation/core/YmTask.h"
#include "foundation/tables/YmAsyncLoader.h"
#include "ui/words/TextId.h"

namespace {

// Items that aren't simply counted. All others show their own picture and "×3".
struct SpecialItem {
    int id, picture;                                 // whose picture it shows
    enum { Counted, Timed, Infinite, Limited } kind; // the last three count seconds
};
// Item 109111 borrows the picture of 109101, and its count is a duration. 109150 shows a duration
// too, but has its own picture and raises neither time flag.
constexpr SpecialItem SpecialItems[] = {
    {109111, 109101, SpecialItem::Infinite}, {109112, 109102, SpecialItem::Infinite}, {109113, 109103, SpecialItem::Infinite},
    {109114, 109104, SpecialItem::Infinite}, {109201, 109101, SpecialItem::Limited},  {109203, 109103, SpecialItem::Limited},
    {109204, 109104, SpecialItem::Limited},  {109150, 109150, SpecialItem::Timed},
};
const AssetKey itemIcon("Assets/Kitchen/KitchenFight/UI/Sprite/icon/{0}.png", "109101,109102,109103,109104"),
    skipAdIcon("Assets/Kitchen/UI_Pub/Sprites/skip_ads/reward_skip.png"),
    challengeIcon("Assets/Kitchen/CookRes/UI/public/decoration/challenge_icon.png"),
    diamondIcon("Assets/Kitchen/UI_Pub/Sprites/icon/diamond_icon.png"), thewIcon("Assets/Kitchen/UI_Pub/Sprites/icon/unlimited_icon.png"),
    coinIcon("Assets/Kitchen/UI_Pub/Sprites/icon/coin_1.png");
const TextId DaysAndHours{9600003}, Hours{9302010}, Minutes{9302015}, SecondsShort{9600004};
constexpr int ThewMinutes = 109140, SkipAds = 109141, ChallengeExp = 109200;

std::string Times(int count) { return fmt::format("×{}", count); }

// An id outside the table stands for its own picture and is simply counted, so callers need no
// case for a miss.
SpecialItem Described(int id) {
    auto* special = std::ranges::find(SpecialItems, id, &SpecialItem::id);
    return special == std::end(SpecialItems) ? SpecialItem{id, id, SpecialItem::Counted} : *special;
}

} // namespace

std::string PropsItem::IconOf(int item) {
    if (item == ThewMinutes) return thewIcon;
    return item == SkipAds ? std::string(skipAdIcon) : *Format(itemIcon, Described(item).picture);
}

void PropsItem::Describe(Fields& f) { f("numberAlignment", &_numberAlignment), f("type", &m_ItemType); }

void PropsItem::AssignNodes() {
    // Later calls end here: going on would hide a cell that is already filled and reset the size
    // of its icon.
    if (std::exchange(_bIsAssigned, true)) return;
    Bind(*GetNode());
    _propsIcon->GetNode()->SetActive(false);
    if (_propsCountText) _propsCountText->GetNode()->SetActive(false);
    if (_numberAlignment == NumberAlignment::Bottom) _propsIcon->GetNode()->SetSize({100, 100});
}

// Under a day, units that are zero are left out: 7265 gives 2 hours, 1 minute and 5 seconds, and 0
// an empty string. From a day on only days and hours remain, so 190800 gives 2 days and 5 hours.
std::string PropsItem::GetTimeString(int interval) {
    int days = interval / 86400, rest = interval % 86400, hours = rest / 3600, minutes = rest % 3600 / 60, seconds = interval % 60;
    if (days > 0) return DaysAndHours(days, hours);
    std::string text;
    if (hours > 0) text += std::to_string(hours) + Hours();
    if (minutes > 0) text += std::to_string(minutes) + Minutes();
    if (seconds > 0) text += std::to_string(seconds) + SecondsShort();
    return text;
}

// ---------------------------------------------------------------- filling

void PropsItem::ShowFlags(bool infinite, bool limited) {
    AssignNodes();
    if (_infiniteFlag) _infiniteFlag->SetActive(infinite);
    if (_timelimitFlag) _timelimitFlag->SetActive(limited);
}

void PropsItem::ShowCount(const std::string& count) {
    if (!_propsCountText) return;
    _propsCountText->SetText(count);
    _propsCountText->GetNode()->SetActive(true);
}

// Takes a number, waits for the picture, and uses it only if that number is still the latest. When
// fill 2 starts while fill 1 is loading, 1 no longer equals m_Filling: the late picture is
// dropped, and false keeps the caller from writing its count over the newer one.
Task<bool> PropsItem::ShowPicture(std::string key) {
    int filling = ++m_Filling;
    Ref<Picture> picture = co_await YmAsyncLoader::LoadAssetAsync<Picture>(std::move(key));
    if (filling != m_Filling || !Alive()) co_return false;
    _propsIcon->SetPicture(picture.Get());
    _propsIcon->GetNode()->SetActive(true);
    co_return true;
}

Task<> PropsItem::UpdateItem(int propsID, int count) {
    // Handled as a currency, so _rewardType becomes THEW instead of NONE, and the count is taken
    // as minutes, not seconds.
    if (propsID == ThewMinutes) {
        co_await UpdateCurrencyItem(CurrencyType::THEW, count);
        co_return;
    }
    const SpecialItem item = Described(propsID);
    _rewardType = CurrencyType::NONE;
    _propsID = propsID;
    _propsCount = count;
    _isTimePros |= item.kind == SpecialItem::Infinite || item.kind == SpecialItem::Limited;
    ShowFlags(item.kind == SpecialItem::Infinite, item.kind == SpecialItem::Limited);
    if (co_await ShowPicture(IconOf(propsID))) ShowCount(item.kind == SpecialItem::Counted ? Times(count) : GetTimeString(count));
}

// Only THEW turns its count into a time: 59 stays 59 minutes, 60 becomes 1 hour and 150 becomes 2,
// the rest being cut off. Types other than THEW and DIAMOND take the coin picture, from the bar if
// there is one.
Task<> PropsItem::UpdateCurrencyItem(CurrencyType type, int count, bool needSign) {
    _rewardType = type;
    ShowFlags(false, false);
    std::string text = std::to_string(count);
    bool filled = true;
    if (type == CurrencyType::DIAMOND || type == CurrencyType::THEW) {
        if (type == CurrencyType::THEW) text = count > 59 ? std::to_string(count / 60) + Hours() : text + Minutes();
        filled = co_await ShowPicture(type == CurrencyType::THEW ? thewIcon : diamondIcon);
    } else if (auto* bar = Service<BalanceBar>::Get()) {
        // The bar gives its picture at once, without ShowPicture, so the number is raised here;
        // otherwise an earlier load still under way would replace this picture.
        ++m_Filling;
        _propsIcon->SetPicture(bar->GetWorldCoinIcon(0));
        _propsIcon->GetNode()->SetActive(true);
    } else {
        filled = co_await ShowPicture(coinIcon);
    }
    if (filled) ShowCount(type == CurrencyType::NONE || needSign ? "×" + text : text);
}

void PropsItem::UpdateCoinIcon(int worldId) {
    auto* bar = Service<BalanceBar>::Get();
    if (bar && _rewardType == CurrencyType::COIN) _propsIcon->SetPicture(bar->GetWorldCoinIcon(worldId));
}

Task<> PropsItem::UpdateAvatar(int avatarId) {
    m_ItemType = PropsItemType::Avatar;
    _avatarId = avatarId;
    ShowFlags(false, false);
    // Must follow ShowFlags, which binds the text node. Without it the count of an earlier fill
    // would stay beside the avatar.
    HideCountText();
    co_await ShowPicture(fmt::format("Assets/Kitchen/UI_Pub/Sprites/setting/{}/{}.png", avatarId > 9000 ? "frame" : "icon", avatarId));
}

Task<> PropsItem::UpdateGoldenTicketItem(std::string sprite, int count) {
    m_ItemType = PropsItemType::GoldenTicket;
    ShowFlags(false, false);
    if (co_await ShowPicture(std::move(sprite))) ShowCount(std::to_string(count));
}
Task<> PropsItem::UpdateDailyTaskScoreItem(std::string sprite, int count) {
    m_ItemType = PropsItemType::DailyTask;
    ShowFlags(false, false);
    if (co_await ShowPicture(std::move(sprite))) ShowCount(std::to_string(count));
}

Task<> PropsItem::UpdateChallengeExp(int count) {
    AssignNodes();
    _propsID = ChallengeExp;
    _propsCount = count;
    if (co_await ShowPicture(challengeIcon)) ShowCount(IsPropsReward() ? Times(count) : std::to_string(count));
}

void PropsItem::UpdateItemCount(int count) {
    AssignNodes();
    _propsCount = count;
    // Changes the text alone: a count that is hidden stays hidden until a fill shows it.
    if (_propsCountText) _propsCountText->SetText(IsPropsReward() ? Times(count) : std::to_string(count));
}

void PropsItem::SetIconSize(float width, float height) {
    AssignNodes();
    _propsIcon->GetNode()->SetSize({width, height});
}

void PropsItem::HideCountText() {
    if (_propsCountText) _propsCountText->GetNode()->SetActive(false);
}

// ---------------------------------------------------------------- collecting

Task<> PropsItem::ShowCollectAnimation(float aniNodeScale, bool inActiceSelf) {
    AssignNodes();
    IconFlights::Flight flight{IconFlights::Flight::Item, _propsIcon->m_Picture.Get(), GetNode()->WorldPosition(), 1, aniNodeScale};
    // The item type decides first, then the currency, then time; what is left flies as a plain
    // Item. A raised infinite flag tells InfiniteItem from TimedItem.
    if (m_ItemType == PropsItemType::DailyTask) flight.kind = IconFlights::Flight::DailyTaskScore;
    else if (_rewardType == CurrencyType::THEW) flight.kind = IconFlights::Flight::Thew;
    else if (_rewardType == CurrencyType::COIN) flight.kind = IconFlights::Flight::Coins;
    else if (_rewardType == CurrencyType::DIAMOND) flight.kind = IconFlights::Flight::Diamonds;
    else if (_isTimePros)
        flight.kind = _infiniteFlag && _infiniteFlag->ActiveSelf() ? IconFlights::Flight::InfiniteItem : IconFlights::Flight::TimedItem;
    // By the order of the enum the first test means Coins and Diamonds. They and DailyTaskScore
    // fly with a count of 5, the others with 1.
    if (flight.kind <= IconFlights::Flight::Diamonds || flight.kind == IconFlights::Flight::DailyTaskScore) flight.count = 5;

    auto* flights = Service<IconFlights>::Get();
    bool flies = flights && m_ItemType != PropsItemType::Avatar && m_ItemType != PropsItemType::GoldenTicket;
    // All that the flight needs was read into locals above. Nothing below touches the cell, which
    // may go away during the waits.
    if (inActiceSelf) GetNode()->SetActive(false);
    if (flies) co_await flights->Fly(flight);
    co_await YmTask::Delay(300);
}

std::string PropsItem::ToString() const {
    // The text as shown, not _propsCount, so a duration is logged as a duration.
    const std::string count = _propsCountText ? _propsCountText->m_Text : "";
    switch (m_ItemType) {
    case PropsItemType::DailyTask: return "PropsItem:每日任务积分->" + count + "积分";
    case PropsItemType::GoldenTicket: return "PropsItem:黄金券->" + count + "积分";
    case PropsItemType::Avatar: return fmt::format("PropsItem:头像->{}", _avatarId);
    default: break;
    }
    switch (_rewardType) {
    case CurrencyType::THEW: return "PropsItem:" + count + "无限体力";
    case CurrencyType::COIN: return "PropsItem:" + count + "金币";
    case CurrencyType::DIAMOND: return "PropsItem:" + count + "钻石";
    default: return fmt::format("PropsItem:{}_{}道具", count, _propsID);
    }
}
