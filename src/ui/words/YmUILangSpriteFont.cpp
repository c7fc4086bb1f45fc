/*
 * Picks the font for the Text on its node: the list entry whose code equals the current language,
 * else the default. Start does it for one node, and the static refresh repeats it for the whole
 * scene after a language has loaded.
 */
#include "ui/words/YmUILangSpriteFont.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Scene.h"
#include "engine/text/Text.h"
#include "ui/words/YmLanguageManager.h"

void YmUILanSpriteFontData::Describe(Fields& f) {
    f("lan", &lan);
    f("font", &font);
}

void YmUILangSpriteFont::Describe(Fields& f) {
    f("font", &m_DefaultSpriteFont);
    f("language", &m_LanSpriteFontList);
}

void YmUILangSpriteFont::OnUpdateLanguageFont() {
    const auto& language = YmLanguageManager::Instance();
    auto own = std::ranges::find(m_LanSpriteFontList, language.CurrentLan(), &YmUILanSpriteFontData::lan);
    // Until texts are loaded, CurrentLan() is merely its initial value, so the default font is
    // used.
    UpdateSpriteFont((language.Ready() && own != m_LanSpriteFontList.end() ? own->font : m_DefaultSpriteFont).Get());
}

void YmUILangSpriteFont::UpdateSpriteFont(Font* font) {
    if (Text* text = GetNode()->Get<Text>()) text->SetFont(font);
}

void YmUILangSpriteFont::OnRefreshAllYmUILanSpriteFont() {
    for (auto* one : Scene::FindAll<YmUILangSpriteFont>(Search::All)) one->OnUpdateLanguageFont();
}
