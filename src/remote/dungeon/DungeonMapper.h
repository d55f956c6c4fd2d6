#pragma once

#include "remote/dungeon/DungeonModels.h"

namespace game::remote {

// Turns what the server answers about dungeons into the game's own models.
struct DungeonMapper {
    static DungeonStartPostDefaultModel MapDungeonStartPostDefaultModel(
        data::DungeonStartPostDefaultResponse from);
    static DungeonEndPostDefaultModel MapDungeonEndPostDefaultModel(
        data::DungeonMainEndPostDefaultResponse from);
    static DungeonRaidEndPostDefaultModel MapDungeonRaidEndPostDefaultModel(
        data::DungeonRaidEndPostDefaultResponse from);
    static DungeonRemovePostDefaultModel MapDungeonRemovePostDefaultModel(
        data::DungeonRemovePostDefaultResponse from);
    static DungeonAutoSharePostDefaultModel MapDungeonAutoSharePostDefaultModel(
        data::DungeonAutoSharePostDefaultResponse from);
    static std::vector<data::InGameNotice> ConvertInGameNotices(
        const std::vector<data::FixedInGameNotice>& fixedInGameNotices);
};

}  // namespace game::remote
