#include "platform/device/Device.h"

#include <SDL.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <sstream>
#include <utility>

#include "platform/crypto/Hash.h"
#include "platform/crypto/KeyDerivation.h"
#include "platform/device/Application.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/file/Preferences.h"

namespace platform {

namespace {

// What the system tells in a small file, without the line end; empty when it doesn't.
std::string SystemText(const std::string& path) {
    try {
        auto text = File::ReadAllText(path);
        while (!text.empty() && text.back() <= ' ') text.pop_back();
        return text;
    } catch (const Exception&) {
        return {};
    }
}

// The rest of the first line that begins with the label, without colons, blanks and quotes around it.
std::string ValueAfter(const std::string& text, std::string_view label) {
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);) {
        if (!line.starts_with(label)) continue;
        const auto begin = line.find_first_not_of(" \t:=\"", label.size());
        return begin == std::string::npos ? "" : line.substr(begin, line.find_last_not_of(" \"") + 1 - begin);
    }
    return {};
}

// What other programs speak by: the first of these that is set, unless there is a list of languages. That
// counts only where there is a locale at all.
std::string MessageLocale() {
    const auto textOf = [](const char* name) {
        const auto* text = std::getenv(name);
        return std::string(text ? text : "");
    };
    std::string locale;
    for (const auto* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        if (locale.empty()) locale = textOf(name);
    }
    if (locale.empty() || locale == "POSIX" || locale.substr(0, locale.find('.')) == "C") return {};
    const auto languages = textOf("LANGUAGE");
    return languages.empty() ? locale : languages.substr(0, languages.find(':'));
}

std::string MakeDeviceId() {
    // The machine's own id must not leave it; its hash for this program may.
    if (const auto machine = SystemText("/etc/machine-id"); machine.size() == 32) {
        return ToHex(Sha256(BytesOf(machine + Application::PackageId()))).substr(0, 32);
    }
    constexpr auto c_key = "Device/Id";
    if (!Preferences::Has(c_key)) Preferences::Set(c_key, ToHex(SecureRandom(16)));
    return Preferences::Get(c_key);
}

bool HasScreen() { return SDL_WasInit(SDL_INIT_VIDEO) != 0; }

std::string s_ownClipboard;  // stands in while there is no window system
int s_awakeHolds = 0;

}  // namespace

std::string Device::Id() {
    static const auto s_id = MakeDeviceId();
    return s_id;
}

std::string Device::Maker() { return SystemText("/sys/class/dmi/id/sys_vendor"); }

std::string Device::Model() {
    const auto maker = Maker();
    return maker.empty() ? Name() : maker + " " + Name();
}

std::string Device::Name() {
    const auto name = SystemText("/sys/class/dmi/id/product_name");
    return name.empty() ? "PC" : name;
}

std::string Device::OperatingSystem() {
    const auto name = ValueAfter(SystemText("/etc/os-release"), "PRETTY_NAME=");
    return name.empty() ? "Linux" : name;
}

SystemLanguage Device::Language() {
    const auto locale = MessageLocale();  // as in "zh_TW.UTF-8"
    const auto end = std::min(locale.find_first_of("_-.@"), locale.size());
    const auto country = end < locale.size() && locale[end] != '.' ? locale.substr(end + 1, 2) : "";
    return SystemLanguageOf(locale.substr(0, end), country);
}

int Device::ProcessorCount() { return SDL_GetCPUCount(); }

int Device::ProcessorMegahertz() {
    const auto kilohertz = SystemText("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq");
    if (!kilohertz.empty()) return std::atoi(kilohertz.c_str()) / 1000;
    return std::atoi(ValueAfter(SystemText("/proc/cpuinfo"), "cpu MHz").c_str());
}

int Device::SystemMegabytes() { return SDL_GetSystemRAM(); }

int Device::GraphicsMegabytes() {
    const std::string cards = "/sys/class/drm";
    if (!Directory::Exists(cards)) return 0;
    int64_t most = 0;
    for (const auto& card : Directory::GetDirectories(cards)) {
        most = std::max<int64_t>(most, std::atoll(SystemText(card + "/device/mem_info_vram_total").c_str()));
    }
    return static_cast<int>(most >> 20);
}

int64_t Device::MemoryUsage() {
    std::istringstream pages(SystemText("/proc/self/statm"));
    int64_t total = 0, resident = 0;
    return pages >> total >> resident ? resident * sysconf(_SC_PAGESIZE) : -1;
}

float Device::BatteryLevel() {
    int percent = -1;
    SDL_GetPowerInfo(nullptr, &percent);
    return percent < 0 ? -1.0f : static_cast<float>(percent) / 100.0f;
}

int Device::WifiSignalStrength(int levels) {
    // Two lines of headings, then one a device:
    // its name, its state and the quality of the link, 70 at the best.
    std::istringstream lines(SystemText("/proc/net/wireless"));
    std::string line, name, state;
    for (int i = 0; i < 3; ++i) {
        if (!std::getline(lines, line)) return -1;
    }
    float quality = 0;
    if (!(std::istringstream(line) >> name >> state >> quality)) return -1;
    return std::clamp(static_cast<int>(quality / 70 * static_cast<float>(levels)), 0,
                      std::max(levels - 1, 0));
}

std::string Device::Clipboard() {
    if (!HasScreen()) return s_ownClipboard;
    const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

void Device::SetClipboard(const std::string& text) {
    if (HasScreen()) {
        SDL_SetClipboardText(text.c_str());
    } else {
        s_ownClipboard = text;
    }
}

AwakeScreen::AwakeScreen() {
    if (s_awakeHolds++ == 0) Apply();
}

AwakeScreen::AwakeScreen(AwakeScreen&& other) noexcept : _isHeld(std::exchange(other._isHeld, false)) {}

AwakeScreen& AwakeScreen::operator=(AwakeScreen&& other) noexcept {
    if (this == &other) return *this;
    Release();
    _isHeld = std::exchange(other._isHeld, false);
    return *this;
}

void AwakeScreen::Release() {
    if (std::exchange(_isHeld, false) && --s_awakeHolds == 0) Apply();
}

bool AwakeScreen::IsHeld() { return s_awakeHolds > 0; }

void AwakeScreen::Apply() {
    if (!HasScreen()) return;
    if (IsHeld()) {
        SDL_DisableScreenSaver();
    } else {
        SDL_EnableScreenSaver();
    }
}

}  // namespace platform
