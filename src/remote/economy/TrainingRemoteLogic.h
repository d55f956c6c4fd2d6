/*
 * Declares the requests that level up, rank up or change the skill of a base by spending
 * materials. Most name one base by id and list the material ids; the super bulk form takes a list
 * of items instead, so one request can cover several bases. Nothing is stored here, so the caller
 * has to apply the returned model to the player's data.
 */
#pragma once

#include "remote/economy/TrainingModels.h"
#include "remote/frame/RemoteLogic.h"

namespace game::remote {

// Trains a character or an ornament, the base, with others as material.
class TrainingRemoteLogic : public Object {
public:
    // The money owned is 64 bits wide but the money spent is an int, so the cost of one request
    // must fit an int.
    virtual Task<TrainingLevelUpPostDefaultModel> TrainingLevelUpPost(
        data::EnumVignetteItemType vignetteItemType, std::string baseId,
        std::vector<std::string> materialList, int64_t currentMoney, int useMoney, bool isTutorial,
        CancellationToken token = {});
    virtual Task<TrainingRankUpPostDefaultModel> TrainingRankUpPost(
        data::EnumVignetteItemType vignetteItemType, std::string baseId,
        std::vector<std::string> materialList, bool isTutorialRankUp, CancellationToken token = {});
    virtual Task<TrainingRankUpPostDefaultModel> TrainingBulkRankUpPost(
        data::EnumVignetteItemType vignetteItemType, std::string baseId,
        std::vector<std::string> materialList, std::vector<int> countByRank, CancellationToken token = {});
    virtual Task<TrainingSuperBulkRankUpPostDefaultModel> TrainingSuperBulkRankUpPost(
        std::vector<data::BulkRankUpItem> rankUpItems, bool isCalculateExplorerPower,
        CancellationToken token = {});
    virtual Task<TrainingUpdateSkillPostDefaultModel> TrainingUpdateSkillPost(
        std::string baseId, std::vector<std::string> materialList, int64_t currentMoney, int useMoney,
        CancellationToken token = {});
};

}  // namespace game::remote
