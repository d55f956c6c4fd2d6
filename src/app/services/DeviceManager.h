#pragma once

#include <map>

#include "framework/core/Singleton.h"
#include "platform/content/DataAsset.h"
#include "platform/math/Stored.h"

namespace game::app {

struct DeviceInfo {
    std::string DeviceModel;
    float DPI = 0;  // 0: not told
    Rect SafeArea;  // in pixels, where layouts may go; nothing when it isn't set
    FIELDS(DeviceInfo, DeviceModel, DPI, SafeArea)
};

struct DeviceInfoList final : DataAsset {
    std::vector<DeviceInfo> DeviceInfos;
    FIELDS(DeviceInfoList, DeviceInfos)
};

// Knows the screens of devices that tell too little about them, and sets the safe area by it.
class DeviceManager : public SingletonGO<DeviceManager> {
public:
    static constexpr const char* DeviceResourcePathFormat = "Device/{0}";
    static SingletonPolicy Declare() { return SingletonPolicy().DenyCreate(); }

    Task<> Initialize();
    const app::DeviceInfo& DeviceInfo() const { return _deviceInfo; }
    static std::string DeviceModel();

    virtual void UpdateDeviceInfo();

protected:
    virtual Task<> LoadDeviceInfo();
    virtual void SetupDeviceInfo();
    virtual void AdjustDeviceInfo();
    virtual float ScreenDensity() const { return 0; }  // of the machine; 0 when it doesn't tell

private:
    std::map<std::string, app::DeviceInfo> _deviceInfos;  // by model
    app::DeviceInfo _deviceInfo;
};

}  // namespace game::app
