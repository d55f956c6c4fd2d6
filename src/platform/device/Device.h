#pragma once

#include <cstdint>
#include <string>

#include "platform/device/SystemLanguage.h"

namespace platform {

// The machine that the program runs on. A figure that it doesn't tell is 0, a level -1.
class Device {
public:
    static std::string Id();     // the same in every run, and nothing else can be learnt from it
    static std::string Maker();  // empty when unknown
    static std::string Model();  // maker and model
    static std::string Name();   // the model alone
    static std::string OperatingSystem();
    static SystemLanguage Language();

    static int ProcessorCount();
    static int ProcessorMegahertz();
    static int SystemMegabytes();
    static int GraphicsMegabytes();
    static int64_t MemoryUsage();  // bytes in use by the program; -1 when unknown

    static float BatteryLevel();                      // 0 to 1; -1 without a battery
    static int WifiSignalStrength(int levels = 100);  // 0 to levels - 1; -1 without a wireless connection

    static std::string Clipboard();
    static void SetClipboard(const std::string& text);
};

// The screen neither dims nor sleeps while one of these lives. Main thread only.
class AwakeScreen {
public:
    AwakeScreen();
    AwakeScreen(AwakeScreen&& other) noexcept;
    AwakeScreen& operator=(AwakeScreen&& other) noexcept;
    ~AwakeScreen() { Release(); }

    void Release();  // only the first call counts

    static bool IsHeld();
    static void Apply();  // once more after a window was opened: a new one begins with its own choice

private:
    bool _isHeld = true;
};

}  // namespace platform
