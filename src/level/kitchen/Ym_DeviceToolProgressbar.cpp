/*
 * Puts a progress ring over a device slot and keeps its fill in step with the percentages handed
 * in. The update calls end in Show, which copies a template from "Progressbars" when no ring
 * exists, reuses that copy while the kind stays the same, and replaces it when the kind changes.
 * Init has to come first, since Show does nothing without both the scene and the marker.
 */
#include "level/kitchen/Ym_DeviceToolProgressbar.h"

#include "engine/layout/Image.h"
#include "engine/scene/Template.h"
#include "level/control/Ym_FightMono.h"
#include "level/display/Ym_FightFollow.h"

void Ym_DeviceToolProgressbar::Init(Ym_FightMono* scene, Ym_MonoDevice_CookingProgressbar* marker) {
    m_Scene = scene;
    m_CookingProgressbar = marker;
}

void Ym_DeviceToolProgressbar::Hide() {
    if (m_MonoProgressbar) m_MonoProgressbar->SetActive(false);
}

void Ym_DeviceToolProgressbar::OnUpdateCooking2(float percent) {
    // A marker of another kind, or no marker, hides the ring that the first cooking phase may have
    // left.
    if (m_CookingProgressbar && (m_CookingProgressbar->PType == Kind::Normal || m_CookingProgressbar->PType == Kind::Ice))
        Show(m_CookingProgressbar->PType, percent);
    else Hide();
}

void Ym_DeviceToolProgressbar::Show(Kind kind, float percent) {
    if (!m_CookingProgressbar || !m_Scene) return;
    // The test below must find the Ref empty once its node is destroyed; that is what makes a ring
    // of the new kind.
    if (m_MonoProgressbar && m_Kind != kind) m_MonoProgressbar->Destroy();
    if (!m_MonoProgressbar) {
        static constexpr std::pair<Kind, std::string_view> names[] = {{Kind::Cooking, "ProgressBar_Normal"},
                                                                      {Kind::Normal, "ProgressBar_TimeOut"},
                                                                      {Kind::Ice, "ProgressBar_TimeOutIce"},
                                                                      {Kind::UsingItem, "ProgressBar_UseItem"}};
        // The result of the search is used unchecked, so a new kind needs its row in names before
        // it is passed to Show.
        Node* look = m_Scene->Resource("Progressbars", std::ranges::find(names, kind, &std::pair<Kind, std::string_view>::first)->second);
        Node* container = m_Scene->GetNode()->Find("fight_ui/ContainerProgressbar");
        // Nothing has been stored yet, so the next call tries again.
        if (!look || !container) return;
        m_Kind = kind;
        m_MonoProgressbar = Copy(*look, container);
        m_MonoProgressbar->Add<Ym_FightFollow>()->Follow(*m_CookingProgressbar->GetNode());
        m_MonoProgressbar->SetScale(m_CookingProgressbar->GetNode()->Scale()); // small slots have small rings
        m_MonoProgressbar->SetName(kind == Kind::UsingItem ? "PUseItem" : "PNormal");
        Node* bar = m_MonoProgressbar->Find("BarImage");
        m_BarImage = bar ? bar->Get<Image>() : nullptr;
        if (Node* icon = m_MonoProgressbar->Find("icon"); kind == Kind::Cooking && m_CookingProgressbar->icon && icon && m_BarImage) {
            icon->Get<Image>()->m_Picture = m_CookingProgressbar->icon;
            m_BarImage->m_Colour = m_CookingProgressbar->tint;
        }
        // May stay empty; a ring without such a child simply has no warning.
        m_Warning = m_MonoProgressbar->Find(kind == Kind::Ice ? "Ice" : "Fire");
    }
    m_MonoProgressbar->SetActive(true);
    // The fill runs from 0 to 1: at 63 percent it is 0.63, and from there on the warning shows.
    if (m_BarImage) m_BarImage->m_FillAmount = percent / 100;
    if (m_Warning) m_Warning->SetActive(percent >= WarningPercent);
}
