#include "app/services/DeviceManager.h"

#include "assets/loader/ResourceLoader.h"
#include "framework/core/ApplicationUtility.h"
#include "framework/device/PluginInterface.h"
#include "platform/record/Records.h"
#include "platform/template/Template.h"
#include "platform/text/Format.h"

namespace game::app {

RECORDS(DeviceInfo, DeviceInfoList)
static const DataAssetKind<DeviceInfoList> s_deviceInfoList;
static const ComponentType<DeviceManager> s_deviceManager;

std::string DeviceManager::DeviceModel() { return PluginInterface::Plugin().GetDeviceModelName(); }

Task<> DeviceManager::Initialize() {
    co_await LoadDeviceInfo();
    UpdateDeviceInfo();
}

Task<> DeviceManager::LoadDeviceInfo() {
    using namespace assets;
    _deviceInfos.clear();
    const auto content = co_await ResourceLoader::GetAsset<DeviceInfoList>(
        ResourceLoadSourceType::Resources, Format(DeviceResourcePathFormat, GetPlatformName()),
        GetCancellationToken());
    if (!content) co_return;
    for (const auto& info : content->GetOriginal(HolderCollectionType::NoCollection)->DeviceInfos)
        _deviceInfos[info.DeviceModel] = info;
}

void DeviceManager::UpdateDeviceInfo() {
    SetupDeviceInfo();
    AdjustDeviceInfo();
    PluginInterface::SetOverwirteSafeArea(_deviceInfo.SafeArea);
}

void DeviceManager::SetupDeviceInfo() {
    const auto model = DeviceModel();
    const auto usual = GetPlatformName() + "Default";
    if (const auto known = _deviceInfos.find(model); known != _deviceInfos.end()) {
        _deviceInfo = known->second;
    } else if (ScreenDensity() != 0) {
        _deviceInfo = {model, ScreenDensity(), {}};
    } else if (const auto found = _deviceInfos.find(usual); found != _deviceInfos.end()) {
        _deviceInfo = found->second;
        _deviceInfo.DeviceModel = Format("{0}({1})", model, usual);
    } else {
        _deviceInfo = {Format("UnsupportedDevice({0})", model), 480, {}};
    }
}

void DeviceManager::AdjustDeviceInfo() {
    if (_deviceInfo.DPI == 0) _deviceInfo.DPI = ScreenDensity();
    if (_deviceInfo.SafeArea == Rect())
        _deviceInfo.SafeArea =
            PluginInterface::GetSafeArea(SafeAreaFlag::IgnoreOverwrite | SafeAreaFlag::IgnoreClip);
}

}  // namespace game::app
