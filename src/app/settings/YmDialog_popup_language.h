/*
 * Lets the player pick the language of the game. Init gives each button in the table its code; a
 * tap paints the choice, waits for YmLanguageManager to load the language, and paints once more
 * what is really in use.
 */
#pragma once
#include "engine/core/Words.h"
#include "engine/layout/Image.h"
#include "engine/text/Text.h"
#include "ui/dialogs/YmUIDialog.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/messages/OperationLoading.h"
#include "ui/words/YmLanguageManager.h"
#include "userdata/support/YmAIHelper.h"

// A button for each language, written in that language. The popup stays open, and changes with all other texts.
class YmDialog_popup_language final : public YmUIDialog {
    DIALOG(YmDialog_popup_language, "Assets/Kitchen/UI_Pub/Prefab/setting/popup_language.prefab")
public:
    static Task<> Show() { co_await YmUIDialogManager::ShowDialog<YmDialog_popup_language>(); }

    // Takes the code by value, since the task goes on after the tap's handler has returned.
    Task<> OnChangeLanguage(std::string code) {
        if (Words(code).empty()) co_return;
        // A new string is made first, as the word may point into the text that is being replaced.
        code = std::string(Words(code).front());
        Paint(code);
        OperationLoading::Show();
        YmAIHelper::Instance().UpdateLanguage(code);
        co_await YmLanguageManager::Instance().SetLanguage(code);
        // Comes before the check below, so the loading sign goes even when the popup was closed
        // meanwhile.
        OperationLoading::Remove();
        if (Alive()) Paint(YmLanguageManager::Instance().CurrentLan()); // the old one, if it couldn't be loaded
    }

    void Init(Node* node) override {
        YmUIDialog::Init(node);
        // The handler keeps a reference to the row, which holds because the table is static.
        for (const auto& language : Languages)
            YmUIButton::BindEventTouched(*Find(language.button), [this, &language] { OnChangeLanguage(language.code).Forget(); });
    }

    void OnShow() override {
        YmUIDialog::OnShow();
        Paint(YmLanguageManager::Instance().CurrentLan());
    }

private:
    static inline const Colour m_BackgroundColor{1, 1, 1, 1}, m_TextColor{0.5490196f, 0.3215686f, 0.1843137f, 1};
    static inline const Colour m_BackgroundSelectedColor{0.5254902f, 0.8039216f, 0.1294118f, 1},
        m_TextSelectedColor{1, 0.9607843f, 0.8901961f, 1};
    // Each code has to be spelt as CurrentLan() returns it, or its button isn't highlighted on
    // opening.
    static constexpr struct {
        const char *code, *button;
    } Languages[] = {
        {"zhcn", "Bg/content/btn_purchase_zhcn"}, {"en", "Bg/content/btn_language_en"},     {"fr", "Bg/content/btn_purchase_fr"},
        {"jp", "Bg/content/btn_purchase_jp"},     {"ko", "Bg/content/btn_purchase_ko"},     {"es", "Bg/content/btn_purchase_es"},
        {"ptbr", "Bg/content/btn_purchase_ptbr"}, {"zhtw", "Bg/content/btn_purchase_zhtw"}, {"ger", "Bg/content/btn_purchase_ger"},
    };

    Tap OnBtn_Close{this, "Bg/btn_close", &YmDialog_popup_language::OnCloseBtnClicked, {.scale = false}};

    // With "fr" the French button turns green with pale text, and the other eight white with brown
    // text. A code outside the table leaves all of them white.
    void Paint(std::string_view chosen) {
        for (const auto& [code, path] : Languages) {
            Node& button = *Find(path);
            button.Get<Image>()->m_Colour = code == chosen ? m_BackgroundSelectedColor : m_BackgroundColor;
            button.FindIn<Text>(Search::All)->m_Colour = code == chosen ? m_TextSelectedColor : m_TextColor;
        }
    }
};
