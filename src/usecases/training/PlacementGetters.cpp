#include "usecases/training/PlacementGetters.h"

#include "data/master/CharacterAccessors.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/user/UserFormations.h"

namespace game::usecases {

template <class Shared>
static TrainingPickupInfo Describe(const Shared& copy, const data::MstMaxLevels& maxLevels,
                                   data::EnumVignetteItemType type) {
    if (!copy) return {};
    const int rarity = copy->GetRarity();
    return {.Rarity = rarity,
            .Rank = copy->Rank,
            .Exp = copy->Exp,
            .MaxLevel = maxLevels.GetMaxLevel(type, rarity, copy->Rank),
            .IsMaxLevel = copy->IsMaxLevel(),
            .Type = copy->GetDioramaPlacementType()};
}

TrainingPickupInfo TrainingPickupInfoGetter::GetTrainingPickupInfo(const std::string& pickupId,
                                                                   DioramaPlacementType type) const {
    switch (type) {
        case DioramaPlacementType::Character:
            return Describe(_userCharacters->Get(pickupId), *_mstMaxLevels,
                            data::EnumVignetteItemType::Character);
        case DioramaPlacementType::Ornament:
            return Describe(_userOrnaments->Get(pickupId), *_mstMaxLevels,
                            data::EnumVignetteItemType::Ornament);
        default:
            return {};
    }
}

data::UIStatusLevelModel UIStatusLevelModelCalculator::CalculateStatusLevelModel(
    const std::string& calculateTargetId, DioramaPlacementType type, int64_t addExp) const {
    if (calculateTargetId.empty()) return {};
    const auto info = _trainingPickupInfoGetter->GetTrainingPickupInfo(calculateTargetId, type);
    const auto& levels = data::Master<data::LevelGroupMasterData>();
    const int64_t total = info.Exp + addExp;
    const int level = std::min(info.MaxLevel, levels.GetLevel(info.Type, total));
    if (level >= info.MaxLevel) return {.Level = level, .MaxLevel = info.MaxLevel};
    const int begin = levels.GetNeedExp(info.Type, level);
    return {.Level = level,
            .MaxLevel = info.MaxLevel,
            .Exp = total - begin,
            .LevelUpExp = levels.GetNeedExp(info.Type, level + 1) - begin};
}

int64_t UIStatusLevelUpNeedCoinCalculator::CalculateNeedLevelUpCoin(const std::string& calculateTargetId,
                                                                    DioramaPlacementType type, int beforeLv,
                                                                    int afterLv, int materialAmount) const {
    constexpr int c_expOfOneCoin = 300;
    if (calculateTargetId.empty()) return 0;
    if (beforeLv == afterLv) return materialAmount;
    const auto info = _trainingPickupInfoGetter->GetTrainingPickupInfo(calculateTargetId, type);
    const auto price = [&](int level) { return _mstLevelGroups->GetNeedExp(type, level) / c_expOfOneCoin; };
    return materialAmount + price(std::min(info.MaxLevel, afterLv)) - price(std::max(beforeLv, 1));
}

TrainingPlacementInfoGetter::Info TrainingPlacementInfoGetter::GetPlacementInfo(
    DioramaPlacementType type, const std::string& uniqueId) const {
    if (type == DioramaPlacementType::Ornament) {
        const auto ornament = _userOrnaments->Get(uniqueId);
        return {ornament ? ornament->ModelName() : "", EnumElementType::Unknown};
    }
    const auto character = type == DioramaPlacementType::Character ? _userCharacters->Get(uniqueId) : nullptr;
    if (!character) return {};
    return {character->CharacterVariant().ModelName(), character->GetElementType()};
}

std::shared_ptr<data::UIPlacementIconModel> UIPlacementIconModelGetter::GetUIPlacementIconModel(
    const std::string& uniqueId) const {
    if (const auto character = _userCharacters->Get(uniqueId))
        return std::make_shared<data::UIPlacementIconModel>(character);
    if (const auto ornament = _userOrnaments->Get(uniqueId))
        return std::make_shared<data::UIPlacementIconModel>(ornament);
    return nullptr;
}

std::string PlacementNameGetter::GetName(DioramaPlacementType type, const std::string& uniqueId) const {
    if (type == DioramaPlacementType::Ornament) {
        const auto ornament = _userOrnaments->Get(uniqueId);
        return ornament ? ornament->MasterData().LocalizeName() : "";
    }
    const auto character = type == DioramaPlacementType::Character ? _userCharacters->Get(uniqueId) : nullptr;
    return character ? character->MasterData().LocalizeName() : "";
}

std::set<int> FormationContainTeamListGetter::GetContainFormationNumberList(
    const std::string& uniqueId) const {
    std::set<int> numbers;
    int number = 0;
    for (const auto& team : _userFormations->GetAll()) {
        ++number;
        if (team->Contains(uniqueId)) numbers.insert(number);
    }
    return numbers;
}

}  // namespace game::usecases
