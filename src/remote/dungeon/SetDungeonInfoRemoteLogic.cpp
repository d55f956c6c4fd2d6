/*
 * Sends the places of dungeons to the server, singly or in lists, and maps the answers to models.
 * Main dungeons go out as bare ids, while quests also carry their position, biome, section, area
 * and tag, which is why the two kinds have separate requests.
 * DungeonSetDungeonInfosPostSubdivision sits on top of the two list calls: it sorts a mixed list
 * by kind, cuts it into batches and joins the answers. The class keeps nothing between calls.
 */
#include "remote/dungeon/SetDungeonInfoRemoteLogic.h"

#include "remote/dungeon/DungeonMapper.h"
#include "remote/frame/Ask.h"

namespace game::remote {
namespace {

// Reads nothing but the id; a position set on a main dungeon is not sent.
std::vector<data::SetMainDungeonInfo> MainPlacements(const std::vector<data::UserDungeon>& userDungeons) {
    std::vector<data::SetMainDungeonInfo> placements;
    for (const auto& dungeon : userDungeons) placements.push_back({.Id = dungeon.UserDungeonId});
    return placements;
}

// Keeps the order of the input and copies the fields, so the caller's records stay intact. An
// empty input gives an empty list.
std::vector<data::SetDungeonInfo> QuestPlacements(const std::vector<data::UserDungeon>& userDungeons) {
    std::vector<data::SetDungeonInfo> placements;
    for (const auto& dungeon : userDungeons) {
        // The dungeon type is part of the list entry, although the request for a single quest does
        // not send it.
        placements.push_back({.DungeonType = dungeon.DungeonType,
                              .Id = dungeon.UserDungeonId,
                              .Position = dungeon.Position,
                              .BiomeName = dungeon.BiomeName,
                              .SectionId = dungeon.WorldMapSectionId,
                              .AreaId = dungeon.WorldMapAreaId,
                              .WorldMapTagName = dungeon.WorldMapTagName});
    }
    return placements;
}

}  // namespace

Task<DungeonSetDungeonInfoPostDefaultModel> SetDungeonInfoRemoteLogic::DungeonSetMainDungeonInfoPost(
    data::UserDungeon userDungeon, std::vector<data::UserCloud> userClouds, CancellationToken token) {
    return Ask(net::DungeonApi().DungeonSetMainDungeonInfoPost(
                   {.Id = userDungeon.UserDungeonId, .UserClouds = std::move(userClouds)}, {}, token),
               DungeonMapper::MapDungeonSetDungeonInfoPostDefaultModel);
}
// Does not look at IsMainDungeon, so the caller must have chosen the right kind already.
Task<DungeonSetDungeonInfoPostDefaultModel> SetDungeonInfoRemoteLogic::DungeonSetQuestDungeonInfoPost(
    data::UserDungeon userDungeon, std::vector<data::UserCloud> userClouds, CancellationToken token) {
    return Ask(
        net::DungeonApi().DungeonSetQuestDungeonInfoPost({.Id = userDungeon.UserDungeonId,
                                                          .Position = userDungeon.Position,
                                                          .BiomeName = userDungeon.BiomeName,
                                                          .SectionId = userDungeon.WorldMapSectionId,
                                                          .AreaId = userDungeon.WorldMapAreaId,
                                                          .WorldMapTagName = userDungeon.WorldMapTagName,
                                                          .UserClouds = std::move(userClouds)},
                                                         {}, token),
        DungeonMapper::MapDungeonSetDungeonInfoPostDefaultModel);
}
Task<DungeonSetDungeonPositionPostDefaultModel> SetDungeonInfoRemoteLogic::DungeonSetDungeonPositionPost(
    std::vector<data::DungeonPosition> dungeonPositions, CancellationToken token) {
    return Ask(net::DungeonApi().DungeonSetDungeonPositionPost(
                   {.DungeonPositions = std::move(dungeonPositions)}, {}, token),
               DungeonMapper::MapDungeonSetDungeonPositionPostDefaultModel);
}
// Sends the whole list in one request, whatever its length, and does not filter by kind. Use the
// subdivision method for long or mixed lists.
Task<DungeonSetDungeonInfosPostDefaultModel> SetDungeonInfoRemoteLogic::DungeonSetMainDungeonInfosPost(
    std::vector<data::UserDungeon> userDungeons, std::vector<data::UserCloud> userClouds,
    CancellationToken token) {
    return Ask(net::DungeonApi().DungeonSetMainDungeonInfosPost(
                   {.SetDungeonInfos = MainPlacements(userDungeons), .UserClouds = std::move(userClouds)}, {},
                   token),
               DungeonMapper::MapDungeonSetDungeonInfosPostDefaultModel);
}
Task<DungeonSetDungeonInfosPostDefaultModel> SetDungeonInfoRemoteLogic::DungeonSetQuestDungeonInfosPost(
    std::vector<data::UserDungeon> userDungeons, std::vector<data::UserCloud> userClouds,
    CancellationToken token) {
    return Ask(net::DungeonApi().DungeonSetQuestDungeonInfosPost(
                   {.SetDungeonInfos = QuestPlacements(userDungeons), .UserClouds = std::move(userClouds)},
                   {}, token),
               DungeonMapper::MapDungeonSetDungeonInfosPostDefaultModel);
}

// A coroutine: its by-value parameters live in its frame across the waits, but the object itself
// does not, so it must outlive the task. An exception from one request ends the run; batches sent
// before it have already gone out, and their collected answers are lost to the caller.
Task<DungeonSetDungeonInfosPostDefaultModel> SetDungeonInfoRemoteLogic::DungeonSetDungeonInfosPostSubdivision(
    std::vector<data::UserDungeon> userDungeons, std::vector<data::UserCloud> userClouds,
    int sendDungeonCount, CancellationToken token) {
    // At least 1, so a count of 0 or below sends dungeons one by one. The clamp comes before the
    // conversion to size_t, which would turn -1 into a huge batch.
    const size_t batchSize = std::max(sendDungeonCount, 1);
    DungeonSetDungeonInfosPostDefaultModel all;
    for (const bool isMain : {true, false}) {
        std::vector<data::UserDungeon> batch;
        // Counts the dungeons of this kind that are still to come, so that the last one can flush
        // a batch that is not full.
        size_t left = std::ranges::count(userDungeons, isMain, &data::UserDungeon::IsMainDungeon);
        for (auto& dungeon : userDungeons) {
            if (dungeon.IsMainDungeon() != isMain) continue;
            batch.push_back(std::move(dungeon));
            // Goes on collecting until the batch is full or this was the last of its kind. With 3
            // main dungeons and a batch size of 2, left falls to 2 with one in the batch, then to
            // 1 with two, which sends; the third brings left to 0 and goes out alone. A kind
            // without dungeons sends no request.
            if (--left > 0 && batch.size() < batchSize) continue;
            // std::exchange leaves the batch empty for the next round. userClouds is copied and
            // not moved, because each batch sends the full list.
            auto request = isMain
                               ? DungeonSetMainDungeonInfosPost(std::exchange(batch, {}), userClouds, token)
                               : DungeonSetQuestDungeonInfosPost(std::exchange(batch, {}), userClouds, token);
            // Waits here before the next batch is built, so requests do not overlap and the
            // answers are joined in sending order.
            std::ranges::move((co_await request).UserDungeons, std::back_inserter(all.UserDungeons));
        }
    }
    co_return all;
}

}  // namespace game::remote
