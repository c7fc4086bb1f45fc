#include "levelflow/results/WinFlights.h"

#include "economy/bar/CurrencyBar.h"
#include "engine/particles/Ym_UIParticleRenderer.h"
#include "engine/scene/Template.h"
#include "level/display/Ym_FightFlyAni.h"
#include "ui/sound/YmKitchenSoundsManager.h"

namespace {
struct Way {
    float speed; // flights a second
    int apartMs, settleMs;
    Sound lands;
};
constexpr Way CoinsWay{1.5f, 100, 900, Sound::CoinLands}, DiamondsWay{1, 50, 200, Sound::DiamondLands};
constexpr int Chunks = 5; // and what is left over
constexpr float TrailSeconds = 1.5f;
} // namespace

Task<> WinFlights::Fly(CurrencyType type, Node& from, int amount, int shown) {
    Ref<CurrencyBar> bar(CurrencyBar::Instance());
    if (!bar) co_return;
    Bind(*GetNode());
    Ref<Node> icon(&from);
    const bool coins = type == CurrencyType::COIN;
    const Way& way = coins ? CoinsWay : DiamondsWay;
    const int chunk = std::max(1, amount / Chunks);
    for (int flown = 0; flown < amount && Alive();) {
        flown = std::min(amount, flown + chunk);
        Launch(*icon, *bar->Icon(type), way.speed, coins, [=, sound = way.lands, count = shown + flown] {
            if (bar) bar->UpdateTextValue(type, count);
            YmKitchenSoundsManager::Play(sound);
        });
        if (coins) YmKitchenSoundsManager::Play(Sound::CoinsSum);
        co_await Milliseconds(way.apartMs);
    }
    co_await Milliseconds(way.settleMs);
}

void WinFlights::Launch(Node& icon, Node& target, float speed, bool trailed, std::function<void()> landed) {
    Ref<Ym_UIParticleRenderer> trail(trailed ? Copy(*m_eff_coin, GetNode())->Get<Ym_UIParticleRenderer>() : nullptr);
    Node* flier = Copy(*m_Flier, GetNode());
    const glm::vec2 start = icon.WorldPosition(), control{(target.WorldPosition().x - start.x) / 2, start.y};
    flier->Get<Image>()->m_Picture = icon.Get<Image>()->m_Picture;
    flier->SetSize(icon.Size());
    flier->SetWorldPosition(start);
    flier->SetActive(true);
    if (trail) {
        trail->GetNode()->SetWorldPosition(start);
        trail->SetFollowTarget(flier);
        trail->GetNode()->SetActive(true);
        trail->GetNode()->Destroy(TrailSeconds);
    }
    auto* flight = flier->Add<Ym_FightFlyAni>();
    flight->SetTarget(target, control, control, speed);
    flight->SetCompletedTrigger([trail, landed = std::move(landed)] {
        if (trail) trail->Stop();
        landed();
    });
}
