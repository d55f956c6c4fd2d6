#pragma once

#include <cstdint>
#include <cstdlib>
#include <numeric>
#include <vector>

namespace platform {

// What a random test begins its rounds with. SEED=17 runs that round alone, SEEDS=5000 so many.
inline std::vector<uint32_t> Seeds(uint32_t count) {
    const auto number = [](const char* name, uint32_t without) {
        const char* text = std::getenv(name);
        return text ? static_cast<uint32_t>(std::strtoul(text, nullptr, 10)) : without;
    };
    if (std::getenv("SEED")) return {number("SEED", 0)};
    std::vector<uint32_t> seeds(number("SEEDS", count));
    std::iota(seeds.begin(), seeds.end(), 0u);
    return seeds;
}

}  // namespace platform
