#include "levelflow/results/Ym_Popup_Win_Award.h"

#include "economy/booking/Reward.h"
#include "engine/frame/Time.h"
#include "engine/scene/Template.h"
#include "level/display/GoalIcons.h"
#include "ui/dialogs/YmGameResManager.h"
#include "ui/sound/YmKitchenSoundsManager.h"

namespace {
constexpr int WinRewardDelayMS = 100, WinRewardItemAnimationDelayMS = 300;

const AssetKey diamondIcon("Assets/Kitchen/UI_Pub/Sprites/icon/diamond_icon.png"), keyIcon("Assets/Kitchen/UI_Pub/Sprites/icon/key.png");
const AssetKey unlimitedIcon("Assets/Kitchen/UI_Pub/Sprites/icon/unlimited_icon.png");
const AssetKey ticketIcon("Assets/Kitchen/UI_Pub/Sprites/icon/gold_icon.png");

std::string IconOf(Ym_RewardType type, int id) {
    switch (type) {
    case Ym_RewardType::钻石: return diamondIcon;
    case Ym_RewardType::钥匙: return keyIcon;
    case Ym_RewardType::黄金券积分: return ticketIcon;
    case Ym_RewardType::道具:
        if (id == int(Reward::UnlimitedLives)) return unlimitedIcon;
        return id < 1 ? "" : GetGoalIconAddress(std::to_string(id));
    case Ym_RewardType::头像: return id < 1 ? "" : fmt::format("Assets/Kitchen/UI_Pub/Sprites/setting/icon/{}.png", id);
    default: return {};
    }
}
} // namespace

Task<Ref<Picture>> Ym_Popup_Win_Award::GetSprite(Ym_RewardType type, int id) {
    if (type == Ym_RewardType::金币) co_return co_await LoadFightCoinIcon(LevelType::MainLine);
    std::string key = IconOf(type, id);
    if (key.empty()) co_return nullptr;
    co_return co_await YmGameResManager::LoadAssetAsync<Picture>(key);
}

Task<Ym_Popup_Win_Award::Cells> Ym_Popup_Win_Award::Create(std::vector<LevelAward> awards, Ref<Node> cell) {
    Cells cells;
    for (const LevelAward& award : awards) {
        if (!cell) break;
        Ref<Ym_Popup_Win_Award> made(Copy(*cell, cell->Parent())->Get<Ym_Popup_Win_Award>());
        made->GetNode()->SetName(fmt::format("award{}", cells.size() + 1));
        made->Bind(*made->GetNode());
        made->m_Award = award;
        made->OnSetNumber(award.count);
        made->GetNode()->SetActive(true);
        co_await made->OnLoadIcon();
        cells.push_back(made);
    }
    co_return cells;
}

Task<> Ym_Popup_Win_Award::OnLoadIcon() {
    if (m_Award.rewardIcon.empty()) icon->m_Picture = co_await GetSprite(m_Award.rewardType);
    else icon->m_Picture = co_await YmGameResManager::LoadAssetAsync<Picture>(m_Award.rewardIcon);
}

Task<> Ym_Popup_Win_Award::ShowAwardAnimation(Cells cells) {
    co_await Milliseconds(WinRewardDelayMS);
    for (auto& cell : cells) {
        if (cell) cell->OnPlayAnimation();
        co_await Milliseconds(WinRewardDelayMS);
    }
    for (auto& cell : cells) {
        if (!cell->m_Award.ShowDoubleAni) continue;
        co_await Milliseconds(WinRewardItemAnimationDelayMS);
        if (cell) cell->OnPlayAnimationDouble();
    }
}

void Ym_Popup_Win_Award::OnPlayAnimation() {
    ani->GetNode()->SetActive(true);
    YmKitchenSoundsManager::Play(Sound::ItemLands);
}

void Ym_Popup_Win_Award::OnPlayAnimationDouble() {
    m_Bursts->EventDelegate = [this] { ShowBoomEffect(); };
    m_Doubles->EventDelegate = [this] { OnSetAniNumberTarget(2 * m_Award.count); };
    m_eff_db->SetActive(true);
    ani->Play("popup_win_icondb");
}

void Ym_Popup_Win_Award::OnSetNumber(int count) {
    RewardCount = NumStart = count;
    text->SetText(std::to_string(count));
}

void Ym_Popup_Win_Award::OnSetAniNumberTarget(int target) { NumStart = std::exchange(RewardCount, target); }

void Ym_Popup_Win_Award::Update() {
    if (NumStart >= RewardCount) return;
    NumStart = int(std::ceil(float(NumStart) + float(RewardCount - NumStart) * std::min(1.f, 5 * Time::Delta())));
    text->SetText(std::to_string(NumStart));
}
