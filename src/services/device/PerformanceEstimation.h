#pragma once

#include <cstdint>
#include <string>

#include "framework/Platform.h"
#include "platform/object/Implements.h"

namespace game::services {

enum class SpecEstimation : uint16_t { Unknown = 0, Low = 1, Middle = 2, High = 3 };

struct DeviceInfo {
    std::string DeviceModel;
    std::string GraphicsDeviceVendor;
    int ProcessorCount = 0;
    int ProcessorFrequency = 0;  // MHz
    int SystemMemorySize = 0;    // MB
    int GraphicsMemorySize = 0;  // MB
};

struct IPerformanceEstimation {
    virtual ~IPerformanceEstimation() = default;
    virtual SpecEstimation DevicePerformanceEstimate() const = 0;
};

// How much the device can take, told from its model and its figures.
class PerformanceEstimation final : public Object, public Implements<IPerformanceEstimation> {
public:
    SpecEstimation DevicePerformanceEstimate() const override;  // Unknown when the figures can't be read
    static SpecEstimation Estimate() { return EstimateAndroid(GetDeviceInfo()); }
    static DeviceInfo GetDeviceInfo();  // of this machine; 0 for a figure that can't be read
    static SpecEstimation EstimateAndroid(const DeviceInfo& info);
    static SpecEstimation EstimateIOS(const DeviceInfo& info);
};

}  // namespace game::services
