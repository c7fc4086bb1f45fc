#pragma once
#include "economy/shop/ShopDataConfig.h"
#include "engine/motion/Animator.h"
#include "ui/dialogs/Bound.h"

// A cell of the shop. It pops in a moment after the shop has come to the front. Its template is a <shop-cell>.
class ShopBaseItem : public Component, public Bound {
public:
    std::function<void()> ItemStatusChangeDelegate; // its offer has changed: the shop builds its cells anew

    void SetData(const ShopDataConfig* product);
    void Show();
    void Dismiss() { m_Animator->SetBool(ID_ANI_SHOW, false); }

protected:
    const ShopDataConfig* config = nullptr;

    virtual void UpdateComponents() {} // its nodes are bound, and it has its row
    virtual void InAnimationComplete() {}
    void OnBuyBtnClicked();

private:
    static constexpr AnimatorId ID_ANI_SHOW = "Show";
    Child<Animator> m_Animator{this, ""};
    Routine m_Coming;

    Task<> ComeIn();
};
