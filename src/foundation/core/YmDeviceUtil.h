#pragma once
#include "foundation/core/YmSingleton.h"

#include <string>

// What this machine says of itself.
class YmDeviceUtil final : public YmSingleton<YmDeviceUtil> {
public:
    std::string GetMacAddress(); // of the first network interface that has one, as hexadecimal digits; else the device's id
    static std::string GetDeviceId();
    static std::string GetDeviceAdId();
    static std::string GetDeviceTypeAndId();
    static void ShowDeviceInfo(); // in the log

private:
    std::string m_PhysicalAddress;
};
