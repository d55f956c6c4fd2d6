/*
 * Sorts a device into Low, Middle or High, or Unknown when nothing can be told. GetDeviceInfo
 * gathers the readings into one DeviceInfo, and the estimators judge that alone without touching
 * the device. The Android path tries the model name first and falls back to the hardware figures;
 * the iOS path goes by the model name only. Estimate takes the Android path.
 */
#include "services/device/PerformanceEstimation.h"

#include <unordered_map>

#include "platform/device/Device.h"
#include "platform/file/File.h"
#include "platform/text/Number.h"
#include "platform/text/Text.h"

namespace game::services {

namespace {

SpecEstimation EstimatePixel(const std::string& model) {
    using enum SpecEstimation;
    // The keys are views of string literals, which live as long as the program, so they stay valid
    // in this static map.
    static const std::unordered_map<std::string_view, SpecEstimation> lowAndMiddleSpecPixelModels{
        {"Google Pixel", Low},         {"Google Pixel XL", Low},    {"Google Pixel 2", Low},
        {"Google Pixel 2 XL", Low},    {"Google Pixel 3", Middle},  {"Google Pixel 3 XL", Middle},
        {"Google Pixel 3a", Low},      {"Google Pixel 3a XL", Low}, {"Google Pixel 4", Middle},
        {"Google Pixel 4 XL", Middle}, {"Google Pixel 4a", Middle}, {"Google Pixel 4a 5G", Middle},
        {"Google Pixel 5", Middle},    {"Google Pixel 5a", Middle}};
    if (!model.starts_with("Google Pixel")) return Unknown;
    const auto known = lowAndMiddleSpecPixelModels.find(model);
    if (known != lowAndMiddleSpecPixelModels.end()) return known->second;
    // Reached by Pixels that aren't in the table. Only the first character of the rest counts:
    // "Google Pixel 7 Pro" leaves "7 Pro" and gives High, "Google Pixel Fold" leaves "Fold" and
    // gives Unknown.
    const auto rest = Replace(model, "Google Pixel ", "");
    return !rest.empty() && rest[0] >= '6' && rest[0] <= '9' ? High : Unknown;
}

SpecEstimation EstimateByFigures(const DeviceInfo& info) {
    // Each comparison adds 0 or 1, and a figure of 0 simply counts as not met. With 8 cores, 2800
    // MHz, 6000 MB and 2000 MB three are met, which gives Middle; High is never given here.
    const int met = (info.ProcessorCount >= 8) + (info.ProcessorFrequency >= 2400) +
                    (info.SystemMemorySize >= 4100) + (info.GraphicsMemorySize >= 2600);
    return met >= 3 ? SpecEstimation::Middle : SpecEstimation::Low;
}

// "iPhone14,5" is of the 14th generation; 0 when the text is another one.
int GenerationOf(const std::string& model, std::string_view family) {
    // "iPhone14,5" becomes "14,5" and then "14". Without a comma find returns npos, so substr
    // keeps the whole rest.
    const auto rest = Replace(model, family, "");
    return TryParse<int>(std::string_view(rest).substr(0, rest.find(','))).value_or(0);
}

// The maker's number, such as "0x8086"; empty when the system doesn't tell it.
std::string GraphicsVendor() {
    constexpr auto c_path = "/sys/class/drm/card0/device/vendor";
    return File::Exists(c_path) ? std::string(Trim(File::ReadAllText(c_path))) : std::string();
}

}  // namespace

SpecEstimation PerformanceEstimation::DevicePerformanceEstimate() const {
    try {
        // Whatever the readings throw ends here as Unknown; callers of the static Estimate get the
        // exception itself.
        return Estimate();
    } catch (...) {
        return SpecEstimation::Unknown;
    }
}

DeviceInfo PerformanceEstimation::GetDeviceInfo() {
    return {.DeviceModel = Device::Model(),
            .GraphicsDeviceVendor = GraphicsVendor(),
            .ProcessorCount = Device::ProcessorCount(),
            .ProcessorFrequency = Device::ProcessorMegahertz(),
            .SystemMemorySize = Device::SystemMegabytes(),
            .GraphicsMemorySize = Device::GraphicsMegabytes()};
}

SpecEstimation PerformanceEstimation::EstimateAndroid(const DeviceInfo& info) {
    const auto pixel = EstimatePixel(info.DeviceModel);
    return pixel != SpecEstimation::Unknown ? pixel : EstimateByFigures(info);
}

SpecEstimation PerformanceEstimation::EstimateIOS(const DeviceInfo& info) {
    using enum SpecEstimation;
    const auto& model = info.DeviceModel;
    if (model.starts_with("iPod")) return Low;
    if (model.starts_with("iPad")) {
        const int generation = GenerationOf(model, "iPad");
        // "iPad7,11" is Low and "iPad8,1" is Middle; no iPad gets High.
        return generation == 0 ? Unknown : generation <= 7 ? Low : Middle;
    }
    if (model.starts_with("iPhone")) {
        const int generation = GenerationOf(model, "iPhone");
        // The limits apply to the number in the model identifier, not to the name on the box: 10
        // is Low, 11 to 13 are Middle, and "iPhone14,5" is High.
        return generation == 0 ? Unknown : generation <= 10 ? Low : generation <= 13 ? Middle : High;
    }
    return Unknown;
}

}  // namespace game::services
