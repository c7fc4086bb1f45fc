#include "activities/luckwheel/LuckWheelRewardItemView.h"

#include "economy/bar/BarParts.h"
#include "economy/booking/Booking.h"
#include "ui/dialogs/YmUIDialog.h"
#include "ui/words/TextId.h"

static const AssetKey prizeIcon("Assets/Kitchen/UI_Pub/Sprites/wheel/{0}.png", "1001,1002,1003,1004,1005,1006,1007,1008");
static const TextId Minutes{9302015};

void LuckWheelRewardItemView::SetData(const WheelRewardConfig& config) {
    Bind(*GetNode());
    const bool timed = config.RewardType_enum == Enum_WheelRewardConfig_RewardType::无限体力;
    _countText->SetText(std::to_string(config.value) + (timed ? Minutes() : ""));
    const bool coins = config.RewardType_enum == Enum_WheelRewardConfig_RewardType::金币;
    if (coins && Balances::Now().world > 1) _icon->GetNode()->GetOrAdd<YmCoinIcon>(); // the pictures show those of the first
    else YmUIDialog::SetSprite(_icon, *Format(prizeIcon, config.id));
}

Task<> LuckWheelRewardItemView::ShowLight() {
    _animator->SetBool(ID_ANI_SHOW_LIGHT, true);
    co_await _animator->End("light_in");
}
