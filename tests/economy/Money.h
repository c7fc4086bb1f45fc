/*
 * Starts each economy test from a booted game: the constructor passes the boot moments and one
 * more second before the test's own code runs. The static helpers then build nodes from markup,
 * load the currency bar, and find, read or press what stands in the scene by the end of its path.
 */
#pragma once
#include "economy/bar/CurrencyBar.h"
#include "economy/booking/Booking.h"
#include "economy/dev/Fakes.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "Game.h"
#include "userdata/player/GUserData.h"
#include "userdata/start/BootMoment.h"

// A new player: 50 diamonds, five lives, no coins.
class Money : public Game {
protected:
    using Item = Reward::Item;

    Money() {
        Await(BootMoment::PassAll());
        Frame::For(1); // the server tells its time
    }

    static GUserData& Save() { return GUserData::Instance(); }

    static Node* Make(std::string_view text) {
        auto made = Template::Parse(text, "test");
        Await(made->Prepare());
        return made->Instantiate();
    }
    static CurrencyBar& Bar() {
        Await(CurrencyBar::Load());
        return *CurrencyBar::Instance();
    }

    // The active node whose path ends so.
    static Node* Seen(std::string_view path) {
        // A plain match on the end of the path, and the first hit wins, so a short ending can also
        // match a longer node name.
        for (Component* component : Scene::FindAll<Component>())
            if (component->GetNode()->Path().ends_with(path)) return component->GetNode();
        return nullptr;
    }
    static std::string Reads(std::string_view path) { return Seen(path) ? Seen(path)->Get<Text>()->m_Text : "not seen"; }
    // Returns whether the node was there, so pressing something that hasn't opened does nothing.
    static bool Press(std::string_view path) {
        Node* node = Seen(path);
        if (node) node->Get<YmUIButton>()->OnTouchedCallBack();
        return node;
    }
};
