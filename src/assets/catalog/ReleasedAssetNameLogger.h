#pragma once

#include <array>
#include <string>

namespace game::assets {

// The last five assets that were released, each with its time, for crash reports.
class ReleasedAssetNameLogger {
public:
    using Entries = std::array<std::string, 5>;

    static void Log(const std::string& assetName);  // an empty name becomes "Unknown"
    static const Entries& GetLog();  // in the order of their places; the oldest is written over
};

}  // namespace game::assets
