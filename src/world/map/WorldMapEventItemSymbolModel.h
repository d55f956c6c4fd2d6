#pragma once

#include <string>

namespace game::world {

// What a coin quest shows on its marker while an event runs.
struct WorldMapEventItemSymbolModel {
    std::string ItemModelName;  // empty for plain coins
};

}  // namespace game::world
