#include "foundation/core/YmDeviceUtil.h"

#include "engine/core/Log.h"
#include "engine/draw/Window.h"
#include "engine/files/Files.h"

#include <sys/sysinfo.h>
#include <sys/utsname.h>

namespace {

constexpr const char* DeviceType = "Desktop";

std::string ReadLine(const Files::Path& file) {
    std::ifstream in(file); // files of the system have no size
    std::string line;
    std::getline(in, line);
    return line;
}

std::string System() {
    utsname name{};
    uname(&name);
    return fmt::format("{} {}", name.sysname, name.release);
}
std::string Model() { return ReadLine("/sys/class/dmi/id/product_name"); }
std::string UniqueId() { return ReadLine("/etc/machine-id"); }
long long CardNumber(const char* what) { // of the graphics card; 0 without one
    return std::strtoll(ReadLine(Files::Path("/sys/class/drm/card0/device") / what).c_str(), nullptr, 0);
}

} // namespace

std::string YmDeviceUtil::GetMacAddress() {
    if (!m_PhysicalAddress.empty()) return m_PhysicalAddress;
    for (auto& interface : Files::List("/sys/class/net")) {
        std::string address = ReadLine(interface / "address");
        std::erase(address, ':');
        bool real = address.find_first_not_of('0') != address.npos; // the loopback's is all zeros
        if (!real && interface.filename() != "en0") continue;
        std::ranges::transform(address, address.begin(), [](char c) { return char(std::toupper(c)); });
        m_PhysicalAddress = real ? address : "";
        break;
    }
    if (m_PhysicalAddress.empty()) m_PhysicalAddress = GetDeviceId();
    return m_PhysicalAddress;
}

std::string YmDeviceUtil::GetDeviceId() {
    return fmt::format("{}_{}_{}_{}_{}", Model(), System(), UniqueId(), DeviceType, CardNumber("device"));
}
std::string YmDeviceUtil::GetDeviceAdId() { return System() + "_" + UniqueId(); }
std::string YmDeviceUtil::GetDeviceTypeAndId() { return fmt::format("{}_{}", DeviceType, UniqueId()); }

void YmDeviceUtil::ShowDeviceInfo() {
    utsname name{};
    uname(&name);
    struct sysinfo memory{};
    sysinfo(&memory);
    const Window::Graphics graphics = Window::GetGraphics();
    const std::pair<const char*, std::string> lines[] = {
        {"设备模型：", Model()},
        {"设备名称：", name.nodename},
        {"设备类型：", DeviceType},
        {"设备唯一标识符：", UniqueId()},
        {"是否支持纹理复制：", graphics.drawsOnPictures ? "Basic" : "None"},
        {"显卡ID：", std::to_string(CardNumber("device"))},
        {"显卡名称：", graphics.name},
        {"显卡类型：", graphics.api},
        {"显卡供应商：", graphics.vendor},
        {"显卡供应商ID：", std::to_string(CardNumber("vendor"))},
        {"显卡版本号：", graphics.version},
        {"显存大小（单位：MB）：", std::to_string(CardNumber("mem_info_vram_total") >> 20)},
        {"是否支持多线程渲染：", "False"}, // all is drawn on the main thread ...
        {"支持的渲染目标数量：", "1"},     // ... onto one thing at a time
        {"系统内存大小（单位：MB）：", std::to_string(memory.totalram * memory.mem_unit >> 20)},
        {"系统：", System()},
        {"系统：", name.sysname},
    };
    for (auto& [label, value] : lines) Log::Info("{}{}", label, value);
}
