/*
 * Records the id of each TextId constructed and fetches its words on each call, in the language
 * then in force.
 */
#include "ui/words/TextId.h"

#include "ui/words/YmLanguageManager.h"

// Made on first use, so it exists whichever file's constants are set up first.
static std::set<int>& Named() {
    static std::set<int> ids;
    return ids;
}

TextId::TextId(int id) : m_Id(id) { Named().insert(id); }
const std::set<int>& TextId::All() { return Named(); }
std::string TextId::operator()() const { return YmLanguageManager::Instance().GetLanString(m_Id); }
