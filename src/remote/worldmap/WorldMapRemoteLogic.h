/*
 * Declares the world map's remote calls, grouped into small classes by topic. Every method hands
 * back a Task of its own response model, which the caller awaits, and takes a CancellationToken
 * last that may be left out. The classes hold no state, and their methods are virtual, so a
 * subclass can replace a call.
 */
#pragma once

#include "remote/frame/RemoteLogic.h"
#include "remote/worldmap/WorldMapModels.h"

namespace game::remote {

// The dungeons, quests and clouds of the world map.
class WorldInfoGetRemoteLogic : public Object {
public:
    virtual Task<WorldInfoPostDefaultModel> WorldInfoPost(bool isGetQuestInfo, CancellationToken token = {});
};

class WorldMapRemoteLogic : public Object {
public:
    // The lists come by value, so the task can own them and needn't rely on the caller's variables
    // outliving the wait.
    virtual Task<WorldSecretAreaInfoPostDefaultModel> WorldSecretAreaInfoPost(
        std::vector<data::UserCloud> userClouds, std::vector<std::string> mainDungeonIds,
        std::vector<std::string> questDungeonIds, CancellationToken token = {});
    virtual Task<WorldGetShipsGetDefaultModel> WorldGetShipsGet(CancellationToken token = {});
    // Six flags of one type stand in a row: the compiler won't notice two swapped, so keep callers
    // in step with this order.
    virtual Task<WorldCheckBadgePostDefaultModel> WorldCheckBadgePost(
        bool requestCheckMission, bool requestCheckFriend, bool requestCheckPresent,
        bool requestCheckPictureBook, bool requestCheckGacha, bool requestCheckDigMileage,
        CancellationToken token = {});
    virtual Task<WorldSetBadgePostDefaultModel> WorldSetBadgePost(int badgeType,
                                                                  CancellationToken token = {});
};

// Whether quests have gone since the last question.
class WorldMapUpdateQuestInfoRemoteLogic : public Object {
public:
    virtual Task<WorldUpdateQuestInfoGetDefaultModel> WorldUpdateQuestInfoGet(CancellationToken token = {});
};

// Areas that the player may warp to.
class WorldMapAreaRemoteLogic : public Object {
public:
    virtual Task<WorldMapAreaListGetDefaultModel> GetWorldMapAreaListGet(CancellationToken token = {});
};

}  // namespace game::remote
