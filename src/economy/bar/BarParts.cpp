#include "economy/bar/BarParts.h"

#include "economy/bar/CurrencyBar.h"
#include "engine/core/Service.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/frame/Time.h"
#include "engine/scene/Fields.h"

namespace {

constexpr float LargestJump = 1.2f;

// `rate`: the part of the way that is left which it goes in a second.
void EaseBack(Node& node, glm::vec2 rest, float rate) {
    glm::vec2 scale = node.Scale();
    if (scale == rest) return;
    scale = glm::distance(scale, rest) < 0.001f ? rest : glm::mix(scale, rest, std::min(Time::Delta() * rate, 1.f));
    node.SetScale({scale, 1});
}

} // namespace

void CurrencyBar_IconAni::Awake() { m_DefaultScale = GetNode()->Scale(); }
void CurrencyBar_IconAni::Update() { EaseBack(*GetNode(), m_DefaultScale, 20); }
void CurrencyBar_IconAni::TriggerScale() {
    if (Running()) GetNode()->SetScale({glm::min(glm::vec2(GetNode()->Scale()) * (1 + m_ScaleSize), LargestJump), 1});
}

void PackIcon::Awake() { m_DefaultScale = GetNode()->Scale().x; }
void PackIcon::Update() { EaseBack(*GetNode(), glm::vec2(m_DefaultScale), 10); }
void PackIcon::TriggerScale() {
    if (Running()) GetNode()->SetScale({glm::vec2(m_DefaultScale * LargestJump), 1});
}

bool& DiamondClickTips::NeedShowTips() {
    struct Need {
        bool tips = true;
    };
    return Instances::Of<Need>().tips;
}
void DiamondClickTips::UpdateStatus() { GetNode()->SetActive(NeedShowTips()); }

void HeartBroken::Describe(Fields& f) { f.Call("OnHeartBrokened", &HeartBroken::OnHeartBrokened); }
void HeartBroken::OnHeartBrokened() {
    if (auto call = std::exchange(HeartBrokenDelegate, nullptr)) call();
}

void YmWorldCoins::Describe(Fields& f) { f("coins", &Coins); }

void YmCoinIcon::Describe(Fields& f) { f("latest", &m_ShowLatest); }
void YmCoinIcon::UpdateCoinIcon() {
    if (auto* bar = Service<BalanceBar>::Get()) UpdateCoinIcon(m_ShowLatest ? bar->GetWorldCoinIcon(0) : bar->GetCurrentWorldCoinIcon());
}
void YmCoinIcon::UpdateCoinIcon(Picture* coin) {
    if (!coin) return;
    if (auto* image = GetNode()->Get<Image>()) image->SetPicture(coin);
    if (auto* sprite = GetNode()->Get<SpriteRenderer>()) sprite->m_Picture = coin;
}
