/*
 * Holds stateless helpers that set pictures, stars and balances. Those that need the currency bar
 * do nothing without one, so an image keeps its former picture.
 */
#pragma once
#include "economy/bar/CurrencyBar.h"
#include "level/display/Ym_PopSprites.h"

// What several parts of the upgrade popups show.
struct UpgradeLook {
    static void ShowBalances() {
        if (auto* bar = CurrencyBar::Instance()) bar->Show(CurrencyType::DIAMOND | CurrencyType::COIN, true, CurrencyBar::Right);
    }
    static void ShowCoin(Image& image, int world) {
        if (auto* bar = CurrencyBar::Instance()) image.SetPicture(bar->GetWorldCoinIcon(world));
    }
    static Picture* Icon(const Ym_PopSprites* sprites, int upgrade, int star) {
        // The name joins id and star: upgrade 12 at star 2 is "12_2".
        return sprites ? sprites->GetSpriteByName(fmt::format("{}_{}", upgrade, star)) : nullptr;
    }
    // Below `holder`: "star" with the first two, or "star3". Neither at 0.
    static void ShowStars(const Node& holder, int star) {
        // The first small star can stay on, as its parent "star" hides it at 0 and 3.
        const std::pair<const char*, bool> parts[] = {
            {"star", star == 1 || star == 2}, {"star/s1/s", true}, {"star/s2/s", star == 2}, {"star3", star >= 3}};
        for (auto [path, shown] : parts)
            if (Node* node = holder.Find(path)) node->SetActive(shown);
    }
};
