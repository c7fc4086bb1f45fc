/*
 * Takes one box through a round: it hops in, waits for a tap, opens on a prize or the joker, and
 * leaves. The page calls InitBox once and UpdateView whenever the round or the joker's box
 * changes. A tap goes out through the callback, and the page answers with ShowRewardAnimation and
 * later ShowBoxOutAnimation. The box keeps no state field of its own: the name of the animator's
 * current state tells whether it is ready, out of play or showing a jumping joker.
 */
#pragma once
#include "activities/treasurehunt/HuntDraw.h"
#include "activities/treasurehunt/HuntSounds.h"
#include "activities/treasurehunt/HuntTheme.h"
#include "activities/treasurehunt/page/TreasureHuntPropsItem.h"
#include "engine/layout/Image.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

// A hat or a jar: the kit's <hunt-box>. It hops in, fidgets, shows what it held and leaves; the page tells it when.
class TreasureHuntBoxItem final : public Component, public Bound {
    COMPONENT(TreasureHuntBoxItem)
public:
    // Must be above 0: UpdateView reads jokerBox 0 as "no joker yet", so a box left at 0 would
    // show the joker.
    int index = 0; // from 1

    void InitBox(const HuntTheme& theme, std::function<void(TreasureHuntBoxItem&)> onClick) {
        Bind(*GetNode());
        // Kept as a pointer, so the theme must outlive the box.
        m_Theme = &theme;
        _onClickCallback = std::move(onClick);
        GetNode()->SetScale(Unpicked);
    }

    void UpdateView(int round, int jokerBox) { // without a joker's box the round is new, and it hops in
        for (auto* piece : GetNode()->FindAllIn<TreasureHuntBoxResource>(Search::All)) piece->UpdateView(HuntDraw::IsSpecialRound(round));
        Prize().SetActive(false);
        _jokerNode->SetActive(index == jokerBox);
        _itemBtn->SetActive(jokerBox && index != jokerBox);
        if (jokerBox) _animator->Play(index == jokerBox ? OutOfPlay : Ready);
        else StartRoutine(Enter());
    }

    // Other states are left alone, so a fidget can't cut into a box that hops in, opens or is out
    // of play.
    void ShowStandbyAnimation() {
        if (_animator->StateName() == Ready) _animator->Play("giftbox_st");
    }

    Task<> ShowRewardAnimation(bool userAction, const TreasureHuntRewardConfig* prize) { // none: the joker
        // An Enter that still runs would switch the button on again at its end.
        StopRoutines();
        _itemBtn->SetActive(false);
        if (userAction) Tween::Scale(*GetNode(), 1.f, 0.1f);
        if (prize) co_await _propsItem->UpdatePropsItemView(*prize);
        // The box may have gone while the prize's picture was loading.
        if (!Alive()) co_return;
        Prize().SetActive(prize);
        _jokerNode->SetActive(!prize);
        _particleNode->SetActive(prize && userAction);
        // Started as a routine, so that its delay runs beside the opening animation and doesn't
        // hold it up.
        StartRoutine(SoundOfReveal(userAction, !prize));
        co_await Play(!prize && (userAction || m_Theme->jokerAlwaysJumps) ? JokerJumps : "giftbox_open");
        // The picked box returns at once, as the page goes on from there; the others stay open for
        // a while so that they can be seen.
        if (!userAction) co_await Seconds(prize ? m_Theme->prizePause : m_Theme->jokerPause);
    }

    Task<> ShowBoxOutAnimation() {
        // A joker's box from an earlier pick was not opened again, so it has its own way out,
        // which is not waited for.
        if (_animator->StateName() == OutOfPlay) co_return static_cast<void>(_animator->Play("giftbox_default_out"));
        // Read before the waiting, while the state still tells how the box was opened.
        const bool jokerDives = m_Theme->jokerAlwaysJumps && _animator->StateName() == JokerJumps;
        co_await ItsTurn();
        if (!Alive()) co_return;
        _particleNode->SetActive(false);
        co_await Play(jokerDives ? "giftbox_joker_out" : "giftbox_out");
        // Undoes the growth to 1 of a picked box, ready for the next round.
        GetNode()->SetScale(Unpicked);
        co_await Seconds(0.2f);
    }

    Node& Prize() const { return *_propsItem->GetNode(); }
    Node* GetGuideNode() const { return _itemBtn.Get(); } // what a finger touches
    void SimTouched() { _itemBtn->Get<YmUIButton>()->SimTouched(); }

    void Describe(Fields& f) override { f("index", &index); }

private:
    // A piece of a box, which has another picture in golden rounds.
    class TreasureHuntBoxResource final : public Component {
        COMPONENT(TreasureHuntBoxResource)
    public:
        void UpdateView(bool isSpecial) { GetNode()->Get<Image>()->SetPicture((isSpecial ? _specialSprite : _normalSprite).Get()); }
        void Describe(Fields& f) override { f("normal", &_normalSprite), f("special", &_specialSprite); }

    private:
        Ref<Picture> _normalSprite, _specialSprite;
    };
    static constexpr auto Ready = "giftbox_st_complete", OutOfPlay = "giftbox_default", JokerJumps = "giftbox_open_joker";
    static constexpr float Unpicked = 0.9f; // its scale

    const HuntTheme* m_Theme = nullptr;
    std::function<void(TreasureHuntBoxItem&)> _onClickCallback;

    Child<Animator> _animator{this, ""};
    Child<TreasureHuntPropsItem> _propsItem{this, "box/prize/PropsItem"};
    Child<Node> _itemBtn{this, "btn"}, _jokerNode{this, "box/joker"}, _particleNode{this, "shine"};
    Tap m_OnTap{this, "btn", &TreasureHuntBoxItem::OnItemClick, {.quick = true, .scale = false}};

    void OnItemClick() { _onClickCallback(*this); }

    Task<> Enter() {
        co_await ItsTurn();
        co_await Play("giftbox_in");
        _itemBtn->SetActive(true);
    }

    Task<> Play(std::string state) {
        _animator->Play(state);
        co_await _animator->End(state);
    }

    Task<> SoundOfReveal(bool userAction, bool joker) {
        // A joker is heard after 1 second and a prize after 0.2. A joker that the player didn't
        // pick stays silent.
        co_await Seconds(joker ? 1 : 0.2f);
        if (!joker && m_Theme->prizeSound) YmKitchenSoundsManager::Play(*m_Theme->prizeSound);
        if (!joker || !userAction) co_return;
        if (m_Theme->jokerSound.empty()) YmKitchenSoundsManager::Play(HuntSounds::Splash);
        else YmKitchenSoundsManager::Play(m_Theme->jokerSound);
    }

    // Staggers the boxes from left to right in index order: box 1 waits 0 seconds, box 4 waits
    // 0.3.
    Wait ItsTurn() const { return Seconds(float(index - 1) * 0.1f); }
};
