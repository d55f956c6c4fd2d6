#pragma once

#include "platform/container/Inject.h"
#include "remote/frame/RemoteLogic.h"
#include "remote/worldmap/ActionLogModels.h"

namespace game::data {
class MstCharacters;
class MstEventHarvestFestivalItemDrop;
class MstEventSummaries;
class MstItems;
class MstMainDungeons;
class MstOrnaments;
class MstWorldMapAreas;
}  // namespace game::data

namespace game::remote {

// Texts that the harvest festival replaces.
struct IHarvestFestivalGetter {
    virtual ~IHarvestFestivalGetter() = default;
    virtual std::string GetReplaceText(const std::string& itemId, const std::string& textKey) = 0;
};

// Says which section of the world map lies at a place; an empty text for none.
struct IWorldMapSectionFinder {
    virtual ~IWorldMapSectionFinder() = default;
    virtual std::string FindSectionId(float x, float z) = 0;
};

// The adventure log, page by page. The next page is asked for with the id and time of the last line.
class ActionLogRemoteLogic : public Object {
public:
    virtual Task<ActionLogGetActionLogPostDefaultModel> ActionLogGetPlayer(std::string userId,
                                                                           std::string prevLastActionId = {},
                                                                           DateTimeOffset prevStartAt = {},
                                                                           CancellationToken token = {});
    virtual Task<ActionLogGetActionLogPostDefaultModel> ActionLogGetFriend(std::string userId,
                                                                           std::string friendId,
                                                                           std::string prevLastActionId = {},
                                                                           DateTimeOffset prevStartAt = {},
                                                                           CancellationToken token = {});
    virtual Task<ActionLogGetRewardPostDefaultModel> ActionLogGetReward(std::string userRewardReactionId,
                                                                        CancellationToken token = {});
    // These bring a quest back onto the map.
    virtual Task<ActionLogRememberMyQuestPostDefaultModel> ActionLogRememberMyQuest(
        std::string actionLogId, CancellationToken token = {});
    virtual Task<ActionLogRememberShareQuestPostDefaultModel> ActionLogRememberSharedQuest(
        std::string actionLogId, CancellationToken token = {});
    virtual Task<ActionLogSetSharedPostDefaultModel> ActionLogSetShared(std::string userId,
                                                                        std::string friendId,
                                                                        std::string actionLogId,
                                                                        CancellationToken token = {});

private:
    friend class ActionLogMapper;
    Inject<data::MstWorldMapAreas> _areas;
    Inject<data::MstCharacters> _characters;
    Inject<data::MstOrnaments> _ornaments;
    Inject<data::MstItems> _items;
    Inject<data::MstMainDungeons> _mainDungeons;
    Inject<data::MstEventSummaries> _eventSummaries;
    Inject<data::MstEventHarvestFestivalItemDrop> _harvestFestivalItemDrops;
    Inject<IHarvestFestivalGetter> _harvestFestivalGetter{Optional};
    Inject<IWorldMapSectionFinder> _sections{Optional};
};
using IActionLogRemoteLogic = ActionLogRemoteLogic;

}  // namespace game::remote
