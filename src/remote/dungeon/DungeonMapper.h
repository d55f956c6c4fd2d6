/*
 * Declares the stateless conversions between the server's dungeon responses and the models. The
 * Map functions take their response by value so that they can move its contents into the result.
 * The remote calls pass them on by name, without calling them, which works because they are static
 * and each name stands for a single function; an overload could make such a name ambiguous.
 */
#pragma once

#include "remote/dungeon/DungeonModels.h"

namespace game::remote {

// Turns what the server answers about dungeons into the game's own models.
struct DungeonMapper {
    static DungeonStartPostDefaultModel MapDungeonStartPostDefaultModel(
        data::DungeonStartPostDefaultResponse from);
    static DungeonFreeStartPostDefaultModel MapDungeonFreeStartPostDefaultModel(
        data::DungeonFreeStartPostDefaultResponse from);
    static DungeonResumePostDefaultModel MapDungeonResumePostDefaultModel(
        data::DungeonResumePostDefaultResponse from);
    static DungeonContinuePostDefaultModel MapDungeonContinuePostDefaultModel(
        data::DungeonContinuePostDefaultResponse from);
    // Named after the dungeon end in general, though its parameter is the response of the main
    // end; the quest end uses it too.
    static DungeonEndPostDefaultModel MapDungeonEndPostDefaultModel(
        data::DungeonMainEndPostDefaultResponse from);
    static DungeonRaidEndPostDefaultModel MapDungeonRaidEndPostDefaultModel(
        data::DungeonRaidEndPostDefaultResponse from);
    static DungeonSetDungeonInfoPostDefaultModel MapDungeonSetDungeonInfoPostDefaultModel(
        data::DungeonSetDungeonInfoPostDefaultResponse from);
    static DungeonSetDungeonInfosPostDefaultModel MapDungeonSetDungeonInfosPostDefaultModel(
        data::DungeonSetDungeonInfosPostDefaultResponse from);
    static DungeonSetDungeonPositionPostDefaultModel MapDungeonSetDungeonPositionPostDefaultModel(
        data::DungeonSetDungeonPositionPostDefaultResponse from);
    static DungeonSelectCluePostDefaultModel MapDungeonSelectCluePostDefaultModel(
        data::DungeonSelectCluePostDefaultResponse from);
    static DungeonClueReDrawAdPostDefaultModel MapDungeonClueReDrawAdPostDefaultModel(
        data::DungeonClueReDrawAdPostDefaultResponse from);
    static DungeonRaidInfoPostDefaultModel MapDungeonRaidInfoPostDefaultModel(
        data::DungeonRaidInfoPostDefaultResponse from);
    static DungeonRemovePostDefaultModel MapDungeonRemovePostDefaultModel(
        data::DungeonRemovePostDefaultResponse from);
    static DungeonAutoSharePostDefaultModel MapDungeonAutoSharePostDefaultModel(
        data::DungeonAutoSharePostDefaultResponse from);
    // Used for the end of a dungeon, whose response holds FixedInGameNotice where the model wants
    // InGameNotice. It reads its argument by const reference and leaves it unchanged.
    static std::vector<data::InGameNotice> ConvertInGameNotices(
        const std::vector<data::FixedInGameNotice>& fixedInGameNotices);
};

}  // namespace game::remote
