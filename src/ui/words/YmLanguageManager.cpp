/*
 * Chooses the language, loads its table and puts its texts on the screen. Init and SetLanguage
 * both go through LoadLanData, which swaps the texts, marks the manager ready and then refreshes
 * the fonts and labels in the scene. Lookups go to the shared CD_LanCfg helper, so there is one
 * set of texts at a time. Loads may overlap, and a request number decides which of them may take
 * effect.
 */
#include "ui/words/YmLanguageManager.h"

#include "engine/core/Service.h"
#include "engine/text/Font.h"
#include "foundation/core/YmDebug.h"
#include "foundation/tables/TextAsset.h"
#include "ui/StoredSettings.h"
#include "ui/words/CD_LanCfg.h"
#include "ui/words/YmUILangSpriteFont.h"
#include "ui/words/YmUILangText.h"

#include <cstdlib>

namespace {
const AssetKey tableKey("Assets/Kitchen/CDLan/CD9_Lan_{0}.json", "language");
constexpr int fontName = 9999999, decimalMark = 9600005; // texts of each language
constexpr std::string_view Languages[] = {"zhcn", "zhtw", "en", "fr", "jp", "ko", "es", "ptbr", "ger"};

// How a system names its language, and our code for it; the first that fits.
constexpr std::pair<std::string_view, std::string_view> SystemLanguages[] = {
    {"zh_TW", "zhtw"}, {"zh_HK", "zhtw"}, {"zh_MO", "zhtw"}, {"zh_Hant", "zhtw"}, {"zh", "zhcn"}, {"fr", "fr"},
    {"ja", "jp"},      {"ko", "ko"},      {"es", "es"},      {"pt", "ptbr"},      {"de", "ger"},
};
} // namespace

YmLanguageManager& YmLanguageManager::Instance() { return Instances::Of<YmLanguageManager>(); }

// The first variable that is set and not empty decides. "zh_CN.UTF-8" fits none of the longer
// Chinese entries and ends at "zh", which must therefore stand behind them.
std::string YmLanguageManager::GetPhoneLanguage() {
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* set = std::getenv(name);
        if (!set || !*set) continue;
        for (auto& [system, code] : SystemLanguages)
            if (std::string_view(set).starts_with(system)) return std::string(code);
        // A set but unknown language ends the search: LC_ALL "C" gives "en" even if LANG is
        // "ja_JP".
        break;
    }
    return "en";
}

Task<> YmLanguageManager::Init() {
    // A later caller waits for the first one's run instead of loading again.
    if (m_Initing) {
        co_await *m_Initing;
        co_return;
    }
    m_Initing.emplace();
    auto* settings = Service<StoredSettings>::Get();
    std::string saved = settings ? settings->GetConfigValueStringP1_OnlySave(Enum_CD0_GConfig_k::S_当前语言) : "";
    // An empty or unknown code is skipped, and a failed load moves on to the next candidate.
    for (const std::string& lan : {saved, GetPhoneLanguage(), std::string("en")})
        if (std::ranges::count(Languages, lan) && co_await LoadLanData(lan)) break;
    m_Initing->Set();
}

// What can't be loaded is logged, and the language in force stays.
Task<bool> YmLanguageManager::LoadLanData(std::string lan) {
    // Taken before the first wait. If another load starts meanwhile, the numbers differ and this
    // one gives up before it touches the shared table.
    const int request = ++m_Request;
    const std::string key = fmt::format(fmt::runtime(tableKey.Text()), lan);
    Ref<TextAsset> table = co_await TextAsset::Load(key);
    auto& texts = CD_LanCfg::Helper::DataInstance();
    if (!table || request != m_Request || !texts.LoadJsonFromString(table->Text(), key)) co_return false;
    texts.CacheLanCfg(key);
    m_CurrentLan = lan;
    // Must be set before the refreshes below, since labels and language fonts look at Ready(). The
    // texts must be cached before that too, as the font's name is itself one of them.
    m_Ready = true;
    Font::SetForms(GetLanString(fontName));
    YmUILangText::OnRefreshAllYmUILanText();
    YmUILangSpriteFont::OnRefreshAllYmUILanSpriteFont();
    YmDebug::Log("加载语言配置数据...完成");
    co_return true;
}

Task<> YmLanguageManager::SetLanguage(std::string lan) {
    // Kept because LoadLanData overwrites m_CurrentLan. Choosing the same language loads and saves
    // again but calls no listener.
    const std::string before = m_CurrentLan;
    if (!co_await LoadLanData(lan)) co_return;
    if (auto* settings = Service<StoredSettings>::Get()) settings->SetConfigValueStringP1(Enum_CD0_GConfig_k::S_当前语言, lan);
    if (lan != before) m_Delegate.Call();
}

std::string YmLanguageManager::GetLanString(int id) const { return CD_LanCfg::Helper::DataInstance().GetStringById(id); }

std::string YmLanguageManager::Decimal(double number) const {
    // Three significant digits: 12.34 gives "12.3", whose point then becomes the language's own
    // mark.
    std::string text = fmt::format("{:.3g}", number);
    if (std::size_t point = text.find('.'); point != text.npos) text.replace(point, 1, GetLanString(decimalMark));
    return text;
}

// Walks the rows, as the index knows only the new ids. The result points into the table and isn't
// a copy.
const CD_LanCfg* YmLanguageManager::GetLanCfgByOldId(int oldid) const {
    auto& rows = CD_LanCfg::Helper::DataInstance().data;
    auto found = std::ranges::find(rows, oldid, &CD_LanCfg::oldid);
    return found == rows.end() ? nullptr : &*found;
}
