#pragma once

#include "data/records/UserFormation.h"
#include "data/user/OwnedCopies.h"
#include "data/view/StatusModels.h"
#include "platform/container/Inject.h"

namespace game::data {
class MstLevelGroups;
class MstMaxLevels;
class UserFormations;
}  // namespace game::data

// What the training shows of a character or an ornament that the player owns, by its unique id. Nothing is
// known of others.
namespace game::usecases {

struct TrainingPickupInfo {
    int Rarity = 0;
    int Rank = 0;
    int64_t Exp = 0;   // all that it ever gained
    int MaxLevel = 0;  // at its rank
    bool IsMaxLevel = false;
    DioramaPlacementType Type = DioramaPlacementType::Character;
};

class TrainingPickupInfoGetter final : public Object {
public:
    TrainingPickupInfo GetTrainingPickupInfo(const std::string& pickupId,
                                             DioramaPlacementType dioramaPlacementType) const;

private:
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
    Inject<data::MstMaxLevels> _mstMaxLevels;
};

class UIStatusLevelModelCalculator final : public Object {
public:
    // The level that it has with so much more experience.
    data::UIStatusLevelModel CalculateStatusLevelModel(const std::string& calculateTargetId,
                                                       DioramaPlacementType dioramaPlacementType,
                                                       int64_t addExp) const;

private:
    Inject<TrainingPickupInfoGetter> _trainingPickupInfoGetter;
};

class UIStatusLevelUpNeedCoinCalculator final : public Object {
public:
    // One coin for each material, and more for each level.
    int64_t CalculateNeedLevelUpCoin(const std::string& calculateTargetId,
                                     DioramaPlacementType dioramaPlacementType, int beforeLv, int afterLv,
                                     int materialAmount) const;

private:
    Inject<TrainingPickupInfoGetter> _trainingPickupInfoGetter;
    Inject<data::MstLevelGroups> _mstLevelGroups;
};

class TrainingPlacementInfoGetter final : public Object {
public:
    struct Info {
        std::string ModelName;
        EnumElementType Element = EnumElementType::Unknown;
    };
    Info GetPlacementInfo(DioramaPlacementType type, const std::string& uniqueId) const;

private:
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
};

class UIPlacementIconModelGetter final : public Object {
public:
    std::shared_ptr<data::UIPlacementIconModel> GetUIPlacementIconModel(const std::string& uniqueId) const;

private:
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
};

class PlacementNameGetter final : public Object {
public:
    std::string GetName(DioramaPlacementType type, const std::string& uniqueId) const;

private:
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
};

// The numbers of the player's teams that somebody stands in, from 1.
class FormationContainTeamListGetter final : public Object {
public:
    std::set<int> GetContainFormationNumberList(const std::string& uniqueId) const;

private:
    Inject<data::UserFormations> _userFormations;
};

}  // namespace game::usecases
