#pragma once
#include "engine/core/Subscription.h"
#include "engine/frame/Task.h"

#include <string>
#include <string_view>

struct CD_LanCfg;

// The language in force, one of "zhcn" "zhtw" "en" "fr" "jp" "ko" "es" "ptbr" "ger", and its texts by their ids.
// Code names a text by a TextId.
class YmLanguageManager {
public:
    static YmLanguageManager& Instance();

    Task<> Init();                       // the player's choice, else the phone's language, else English
    Task<> SetLanguage(std::string lan); // saved, and every text on the screen changes

    std::string GetLanString(int id) const;             // "Lan_12" where there is none
    std::string Decimal(double number) const;           // three digits at most: "2.5", or "2,5"
    const CD_LanCfg* GetLanCfgByOldId(int oldid) const; // by an earlier numbering
    const std::string& CurrentLan() const { return m_CurrentLan; }
    bool IsChinese() const { return m_CurrentLan == "zhcn"; }
    bool Ready() const { return m_Ready; } // texts are there
    static std::string GetPhoneLanguage();
    Listeners<>& Delegate() { return m_Delegate; } // the language has changed

private:
    std::string m_CurrentLan = "en";
    bool m_Ready = false;
    std::optional<Completion<>> m_Initing;
    int m_Request = 0; // the last load that was asked for wins
    Listeners<> m_Delegate;

    Task<bool> LoadLanData(std::string lan);
};
