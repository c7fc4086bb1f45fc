// Templates: they read, classes find their nodes in them, and texts fit their places in every language.
#include "check/Templates.h"

#include "check/Kitchen.h"
#include "engine/files/Asset.h"
#include "engine/frame/Frame.h"
#include "engine/scene/Template.h"
#include "engine/text/Font.h"
#include "engine/text/Text.h"
#include "ui/dialogs/YmUIDialog.h"
#include "ui/words/YmUILangText.h"

namespace {

struct Screens {
    // Holds a reference to each template, so it stays loaded for later rules. A key whose loading
    // failed stays here with an empty one.
    std::map<std::string, Ref<Template>> loaded;
};

} // namespace

// Loads a template at the first request and answers later ones from memory. Errors from the log
// and from exceptions are gathered and reported under the key.
Ref<Template> LoadTemplate(Check& check, const std::string& key) {
    // try_emplace puts an empty Ref in first. A later call finds the key, even after a failure,
    // and returns at once, so nothing is loaded or reported again.
    auto [known, isNew] = check.Keep<Screens>().loaded.try_emplace(key);
    if (!isNew) return known->second;
    // A set, so an error that is both logged and thrown, or logged many times, is said once.
    std::set<std::string> errors;
    int listener = Log::Listen([&](Log::Level level, std::string_view text) {
        if (level == Log::Level::Error) errors.emplace(text);
    });
    // The loading runs as a task that goes on while the loop below steps frames. Exceptions are
    // caught inside, which leaves the Ref empty. Writing through known is fine even if more keys
    // are added meanwhile, as iterators of a std::map stay valid.
    Task<> loading = Go([&]() -> Task<> {
        try {
            known->second = co_await Assets::Load<Template>(key);
        } catch (const std::exception& error) { errors.emplace(error.what()); }
    });
    while (!loading.Done()) Frame::Step();
    // The listener refers to the local set of errors, so it has to go before this function
    // returns.
    Log::Unlisten(listener);
    for (auto& error : errors) check.Say(key, error);
    return known->second;
}

namespace {

// Templates that Kitchen::Waits holds back are left out, so none of the rules below report on
// them.
std::vector<std::string> Prefabs() {
    std::vector<std::string> keys;
    for (const std::string& key : Assets::Keys())
        if (key.ends_with(".prefab") && !Kitchen::Waits(key)) keys.push_back(key);
    return keys;
}

// The result isn't needed: loading is the test, and LoadTemplate reports what goes wrong.
const CheckRule templates("Templates read, with all that they name", CheckRule::Slow, [](Check& check) {
    for (const std::string& key : Prefabs()) {
        check.Count("templates");
        LoadTemplate(check, key);
    }
});

// First asks each dialog class about the templates that it lists, then each Bound component about
// the node it sits on. Templates that can't be loaded are passed over, as LoadTemplate has
// reported them.
const CheckRule paths("Dialogs and components find their nodes", CheckRule::Slow, [](Check& check) {
    for (const DialogClass* type : DialogClass::All()) {
        check.Count("dialogs");
        Ref<YmUIDialog> dialog(type->create());
        for (std::string_view key : type->templates) {
            // A class may list an empty key, which stands for no template.
            Ref<Template> made = key.empty() ? nullptr : LoadTemplate(check, std::string(key));
            if (!made) continue;
            for (const std::string& path : dialog->LostPaths(made->Root()))
                check.Say(key, fmt::format("{} misses \"{}\"", type->name, path));
        }
    }
    for (const std::string& key : Prefabs()) {
        Ref<Template> made = LoadTemplate(check, key);
        if (made)
            made->Root().Walk(Search::All, [&](Component* component) {
                if (auto* bound = dynamic_cast<Bound*>(component))
                    for (const std::string& path : bound->LostPaths(*component->GetNode()))
                        check.Say(key, fmt::format("{} misses \"{}\"", component->Label(), path));
                return false;
            });
    }
});

// Puts every wording of every language into the real text node and asks whether it fits. Nodes
// that set m_FitWidth or m_FitHeight are left out.
const CheckRule fit("Texts are there, and fit their places", CheckRule::Slow, [](Check& check) {
    Ref<Node> aside(Node::New("check"));
    aside->SetActive(false);                  // nothing in them stirs
    std::map<std::string, std::string> fonts; // of each language
    // The wordings of this entry aren't shown as text: for each language they hold what
    // Font::SetForms is given below.
    if (auto names = check.Texts().find(9999999); names != check.Texts().end()) fonts = names->second.in;
    for (const std::string& key : Prefabs()) {
        Ref<Template> made = LoadTemplate(check, key);
        if (!made) continue;
        Node* screen = made->Instantiate(aside.Get());
        for (auto* words : screen->FindAllIn<YmUILangText>(Search::All)) {
            auto* text = words->GetNode()->Get<Text>();
            auto wording = check.Texts().find(words->LanCfgId());
            if (words->LanCfgId() && wording == check.Texts().end()) check.Say(key, words->LanCfgId(), "", "there is no such text");
            // The last test guards the loop below, which reads through wording. It also covers id
            // 0, for which no missing text is reported.
            if (!text || text->m_FitWidth || text->m_FitHeight || wording == check.Texts().end()) continue;
            for (auto& [language, word] : wording->second.in) {
                // Comes before SetText and Fits, so that the text is measured with the forms of
                // its own language. A language without an entry gets an empty string.
                Font::SetForms(fonts[language]);
                text->SetText(word);
                if (!text->Fits())
                    check.Say(key, words->LanCfgId(), language, fmt::format("\"{}\" doesn't fit into {}", word, text->GetNode()->Path()));
            }
        }
        screen->Destroy();
    }
    // The forms are set for Font as a whole, so those of the last language must not stay behind.
    Font::SetForms("");
    aside->Destroy();
});

} // namespace
