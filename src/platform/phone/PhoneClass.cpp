#include "platform/phone/PhoneClass.h"

#include "foundation/core/YmDebug.h"

PhoneValue PhoneClass::Ask(const std::string& method, const LocalPhone::Arguments& arguments) {
    try {
        return LocalPhone::Instance().Ask(m_Name, method, arguments);
    } catch (const std::exception& error) {
        if (m_FailedCalls.insert(method).second) YmDebug::LogError("{}", error.what());
        return {};
    }
}
