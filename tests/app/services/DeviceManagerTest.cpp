/*
 * Checks which resolution and safe area a device gets from its model name, with and without a
 * device table in the content. Each lookup installs a fake plugin that reports the wanted model,
 * initializes the device manager and hands back what it found. The plugin has to be set before the
 * manager is initialized, since the model is taken from it.
 */
#include "app/services/DeviceManager.h"

#include "framework/device/PluginInterface.h"
#include "tests/ui/ContentStage.h"

namespace game::app {
namespace {

struct NamedDevice final : PluginEditor {
    explicit NamedDevice(std::string model) : model(std::move(model)) {}
    std::string GetDeviceModelName() override { return model; }
    Rect GetSafeArea() override { return {0, 10, 700, 800}; }
    std::string model;
};

class KnownDevices : public ui::ContentStage {
protected:
    ~KnownDevices() override {
        DeviceManager::Destroy();
        PluginInterface::SetPlugin(nullptr);
    }
    static const DeviceInfo& Of(const char* model) {
        PluginInterface::SetPlugin(std::make_unique<NamedDevice>(model));
        DeviceManager::AllowCreate();
        ::test::Await(DeviceManager::GetInstance()->Initialize());
        return DeviceManager::GetInstance()->DeviceInfo();
    }
};

TEST_F(KnownDevices, TellTheirSafeArea) {
    // "Slate 2" is listed twice and the later entry wins, so 320 is expected and not 100. "Tile"
    // is not listed and falls back to "AndroidDefault" with 240. That entry has no safe area, so
    // the plugin's own is used.
    Write("builtin/Device/Android.json", R"({"deviceInfos": [
        {"deviceModel": "Slate 2", "DPI": 100},
        {"deviceModel": "Slate 2", "DPI": 320, "safeArea": [1, 2, 300, 400]},
        {"deviceModel": "AndroidDefault", "DPI": 240}]})");
    EXPECT_EQ(Of("Slate 2").DPI, 320);
    EXPECT_EQ(PluginInterface::GetSafeArea(SafeAreaFlag::IgnoreClip), (Rect{1, 2, 300, 400}));
    EXPECT_EQ(Of("Tile").DeviceModel, "Tile(AndroidDefault)");
    EXPECT_EQ(Of("Tile").DPI, 240);
    EXPECT_EQ(PluginInterface::GetSafeArea(SafeAreaFlag::IgnoreClip), (Rect{0, 10, 700, 800}));
}

TEST_F(KnownDevices, AreNotNeeded) {
    EXPECT_EQ(Of("Tile").DeviceModel, "UnsupportedDevice(Tile)");
    EXPECT_EQ(Of("Tile").DPI, 480);
    EXPECT_EQ(Of("Tile").SafeArea, (Rect{0, 10, 700, 800}));
}

}  // namespace
}  // namespace game::app
