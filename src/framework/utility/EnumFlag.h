#pragma once

#include <cstdint>
#include <vector>

namespace game {

// The single flags that are set, from the lowest bit to the highest.
template <class T>
std::vector<T> SplitEnumFlag(T flags) {
    std::vector<T> single;
    for (auto rest = static_cast<uint32_t>(flags); rest != 0; rest &= rest - 1) {
        single.push_back(static_cast<T>(rest & (0u - rest)));
    }
    return single;
}

}  // namespace game
