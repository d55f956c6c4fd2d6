/*
 * Keeps the player's filter for batch selection in local storage, one for each kind of list.
 * BatchSelectionLocal reads and writes it through one stored BatchSelectionModelData, whose map
 * holds a model per ModelType. The FIELDS lists repeat the member names, so they have to be kept
 * in step with the members.
 */
#pragma once

#include <map>

#include "data/records/Times.h"
#include "data/view/UIPlacementIconModel.h"
#include "net/storage/LocalDataSaveAndLoader.h"

// Choosing many materials at once.
namespace game::usecases {

// What is taken.
struct BatchSelectionModel {
    bool IsContainRarity0 = true;
    bool IsContainRarity1 = true;
    bool IsContainRarity2 = true;
    bool IsContainRank1 = true;
    bool IsContainRank2 = true;
    bool IsContainRank3 = true;
    bool IsContainDidTraining = false;
    bool IsOnlyReinforceMaterial = true;
    FIELDS(BatchSelectionModel, IsContainRarity0, IsContainRarity1, IsContainRarity2, IsContainRank1,
           IsContainRank2, IsContainRank3, IsContainDidTraining, IsOnlyReinforceMaterial)
};

struct BatchSelectionResult {
    // The type is qualified because the member bears the same name.
    usecases::BatchSelectionModel BatchSelectionModel;
    bool NeedApply = false;  // the player has confirmed
    std::vector<std::shared_ptr<data::UIPlacementIconModel>> BatchSelectionExecuteResult;
};

// The last choice for each kind of list.
struct BatchSelectionModelData {
    INNER_ENUM(ModelType, TrainingCharacter, TrainingItem, SaleCharacter, SaleItem);

    std::map<ModelType, BatchSelectionModel> ModelData;
    FIELDS(BatchSelectionModelData, ModelData)
};

class BatchSelectionLocal final : public Object {
public:
    using ModelType = BatchSelectionModelData::ModelType;

    // Replaces the entry of this kind and leaves the others as they were. The lambda holds type
    // and model by reference, so it has to run before Save returns.
    void Save(ModelType type, const BatchSelectionModel& model) {
        _storage->Edit([&](BatchSelectionModelData& data) { data.ModelData[type] = model; });
    }
    // operator[] makes a default model for a kind that was never saved, so the initial values
    // above come back, such as IsContainRank3 true and IsContainDidTraining false.
    BatchSelectionModel Load(ModelType type) const { return _storage->Load().ModelData[type]; }

private:
    Inject<net::LocalDataSaveAndLoader<BatchSelectionModelData>> _storage;
};

// A record of older versions, which each start removes.
struct LineInfoData {
    bool AlreadyViewedNoticeOfLineFriendNameVisible = false;
    DateTimeOffset InvitedProviderKeysExpiredDateTime;
    std::vector<std::string> InvitedProviderKeys;
    FIELDS(LineInfoData, AlreadyViewedNoticeOfLineFriendNameVisible, InvitedProviderKeysExpiredDateTime,
           InvitedProviderKeys)
};

}  // namespace game::usecases
