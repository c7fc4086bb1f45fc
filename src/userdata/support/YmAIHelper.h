#pragma once
#include "foundation/core/YmSingleton.h"
#include "platform/phone/PhoneClass.h"
#include "ui/messages/SupportDesk.h"

// The maker's help desk: questions and answers, and a chat. The Android-CN and HarmonyOS channels have none.
class YmAIHelper final : public YmSingleton<YmAIHelper>, public SupportDesk {
public:
    YmAIHelper() { Service<SupportDesk>::Set(this); }
    static bool Exists();

    void ShowFaqSections(const std::string& entranceId) override { Tell("showFaqSections", entranceId); }
    void UpdateLanguage(const std::string& languageCode) { Tell("updateLanguage", ParseLanguageCode(languageCode)); }
    void UpdateUserInfo(const std::string& pageName); // who asks, and from where
    static std::string ParseLanguageCode(std::string_view languageCode);

private:
    PhoneClass m_Desk{LocalPhone::HelpDeskClass};

    void Tell(const std::string& method, const std::string& text);
};
