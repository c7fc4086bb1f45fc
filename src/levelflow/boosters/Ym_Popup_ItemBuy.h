#pragma once
#include "engine/layout/Image.h"
#include "engine/text/Text.h"
#include "foundation/tables/Enum_CD0_GConfig.h"
#include "level/rules/LevelId.h"
#include "ui/dialogs/YmUIDialog.h"
#include "ui/words/YmUILangText.h"

// Sells one or three of a booster, or of an item for customers, for diamonds.
class Ym_Popup_ItemBuy final : public YmUIDialog {
    DIALOG(Ym_Popup_ItemBuy, "Assets/Kitchen/KitchenFight/UI/Prefab/popup_boosts.prefab")
public:
    using Item = Enum_CD0_GConfig_data;
    using Bought = std::function<void(glm::vec3 position, int count)>; // where its picture is, in the world
    struct Goods {
        Item item;
        int title, text;
        std::string Icon(int count) const;
        int Price(int count) const;
    };
    static std::span<const Goods> Sold();

    static Task<> Show(Item item, Bought buyComplete); // ends when it is gone
    static void Set_ZRA_Param(const LevelId& level);   // for which analytics count the purchases from now on

    Task<> OnLoadRes(bool resume) override;
    void OnShow() override;

private:
    Goods m_Goods{};
    Bought m_BuyComplete;
    bool m_Bought = false;

    Child<YmUILangText> m_Title{this, "Bg/title/Text"}, m_content_text{this, "Bg/content/content_text"};
    Child<Image> m_ItemIcon1{this, "Bg/content/package1/icon"}, m_ItemIcon2{this, "Bg/content/package2/icon"};
    Child<Text> m_TextPrice1{this, "Bg/btn_buy/Text"}, m_TextPrice3{this, "Bg/btn_buy3/Text"}, m_TextPrice3p{this, "Bg/btn_buy3/Text1"};
    Tap m_OnBuy{this, "Bg/btn_buy", &Ym_Popup_ItemBuy::OnBtn_Buy};
    Tap m_OnBuy3{this, "Bg/btn_buy3", &Ym_Popup_ItemBuy::OnBtn_Buy3};
    Tap m_OnClose{this, "Bg/btn_close", &Ym_Popup_ItemBuy::OnCloseBtnClicked, {.quick = true}};

    void OnBtn_Buy() { OnBuyItem(1, *m_ItemIcon1); }
    void OnBtn_Buy3() { OnBuyItem(3, *m_ItemIcon2); }
    void OnBuyItem(int count, const Image& icon);
    void ZRA_SendEvent_BuyItem(int count, int diamonds) const;
};
