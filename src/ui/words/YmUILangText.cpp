/*
 * Writes the text of an id, filled with any arguments, into the Text beside it. The setters store
 * what they are given and let RefreshText do the writing, which Awake and a language change call
 * as well.
 */
#include "ui/words/YmUILangText.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Scene.h"
#include "engine/text/Text.h"
#include "ui/words/YmLanguageManager.h"

void YmUILangText::Describe(Fields& f) { f("id", &m_LanCfgId).To("text"); }

// Arguments set earlier stay and are filled into the new id's text.
void YmUILangText::OnSetLanCfgId(int id) {
    m_LanCfgId = id;
    m_Own = false;
    RefreshText();
}

void YmUILangText::OnSetText(std::vector<FormatArgument> args) {
    text_args = std::move(args);
    m_Own = false;
    RefreshText();
}

void YmUILangText::SetText(std::string_view words) {
    // Keeps RefreshText from replacing these words when the language changes, until an id or
    // arguments are set.
    m_Own = true;
    if (Text* text = GetNode()->Get<Text>()) text->SetText(words);
}

void YmUILangText::RefreshText() {
    const auto& language = YmLanguageManager::Instance();
    Text* text = GetNode()->Get<Text>();
    if (!text || m_Own || m_LanCfgId < 1 || !language.Ready()) return;
    std::string words = language.GetLanString(m_LanCfgId);
    if (text_args.empty()) text->SetText(words);
    else if (auto filled = FormatList(words, text_args)) text->SetText(*filled); // else it keeps what it shows
}

void YmUILangText::OnRefreshAllYmUILanText() {
    for (auto* text : Scene::FindAll<YmUILangText>(Search::All)) text->RefreshText();
}
