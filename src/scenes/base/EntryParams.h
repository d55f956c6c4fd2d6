#pragma once

#include "framework/scenes/SceneTypes.h"
#include "usecases/battles/InGameResultInfos.h"

namespace game::scenes {

// Why the world map is entered: for the title, or for the first lesson of a new player.
struct TitleEntryParam {};
struct TutorialWorldMapEntryParam {};

// The result, of the given kind, of the battle that the player comes from.
template <class Result = usecases::BattleResult>
const Result* EndedBattle(const SceneArgument& entryParam) {
    const auto* result = std::any_cast<usecases::BattleResult>(&entryParam);
    if constexpr (std::is_same_v<Result, usecases::BattleResult>)
        return result;
    else
        return result ? std::get_if<Result>(result) : nullptr;
}

}  // namespace game::scenes
