#pragma once

#include <string>

namespace game::data {

// The music of a floor and of its boss.
struct MapBgmPath {
    std::string Bgm;
    std::string BossBgm;

    static MapBgmPath Default() { return {"Audio/BGM/bgm_outdoor_01", "Audio/BGM/bgm_boss_01"}; }
    bool operator==(const MapBgmPath&) const = default;
};

}  // namespace game::data
