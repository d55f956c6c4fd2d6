#include "usecases/training/MaterialWarnings.h"

#include <algorithm>

#include "data/master/ConstAccessors.h"
#include "data/user/UserManager.h"
#include "framework/settings/GameConfigParam.h"
#include "usecases/common/TrainingMaterialReinforceExpCalculator.h"

namespace game::usecases {

using data::UIUtility;

// Experience

template <class Record>
int64_t TrainingMaterialExp::ExpOf(const data::OwnedCopies<Record>& copies, const std::string& materialId,
                                   const std::string& baseMaterialId) const {
    using Keys = data::MstConstKeyDef;
    const auto material = copies.Get(materialId);
    if (!material) return 0;
    const auto base = baseMaterialId.empty() ? nullptr : copies.Get(baseMaterialId);
    const bool isSameElement = base && base->ElementType == material->ElementType;
    return _calculator->CalculateReinforceExp(
        material->TrainingExp(), material->Exp, material->Rank,
        isSameElement ? _mstConst->GetValueFloat(Keys::TRAINING_ELEMENT_MATCH_BONUS) : 1,
        _mstConst->GetValueConvertedJson<TrainingMaterialReinforceExpCalculator::Rates>(
            Keys::RANKUP_EXP_RATE),
        std::is_same_v<Record, data::UserCharacter>);
}

int64_t TrainingMaterialExp::CalcMaterialExp(DioramaPlacementType type, const std::string& materialId,
                                             const std::string& baseMaterialId) const {
    return type == DioramaPlacementType::Character
               ? ExpOf<data::UserCharacter>(*_userCharacters, materialId, baseMaterialId)
               : ExpOf<data::UserOrnament>(*_userOrnaments, materialId, baseMaterialId);
}

int64_t TrainingMaterialExp::CalcMaterialExp(DioramaPlacementType type,
                                             const std::vector<std::string>& materialIds,
                                             const std::string& baseMaterialId) const {
    int64_t sum = 0;
    for (const auto& id : materialIds) sum += CalcMaterialExp(type, id, baseMaterialId);
    return sum;
}

bool ContainUnnecessaryExpMaterialChecker::IsContainUnnecessaryExpMaterial(
    const ui::PlacementIcons& materials, const std::string& baseMaterialId) const {
    const auto type = materials.front()->DioramaPlacementType();
    int64_t total = 0, smallest = std::numeric_limits<int64_t>::max();
    for (const auto& material : materials) {
        const auto exp = _trainingMaterialExp->CalcMaterialExp(type, material->UniqueId, baseMaterialId);
        total += exp;
        smallest = std::min(smallest, exp);
    }
    return _uiStatusLevelModelCalculator->CalculateStatusLevelModel(baseMaterialId, type, total - smallest)
        .IsMax();
}

// Warnings

std::string TrainingMaterialWarnMessageCreator::TeamsWithAnyOf(const ui::PlacementIcons& materials) const {
    std::set<int> teams;
    for (const auto& material : materials)
        teams.merge(_formationContainTeamListGetter->GetContainFormationNumberList(material->UniqueId));
    std::string numbers;
    for (const int team : teams) numbers += (numbers.empty() ? "" : ",") + std::to_string(team);
    return numbers;
}

std::string TrainingMaterialWarnMessageCreator::LastOfTheirKind(const ui::PlacementIcons& materials) const {
    std::set<std::string> staying, named;
    for (const auto& owned : _userCharacters->GetAll()) {
        const auto isGiven = [&](const auto& material) { return material->UniqueId == owned->Id; };
        if (std::ranges::none_of(materials, isGiven)) staying.insert(owned->CharacterId);
    }
    std::string names;
    for (const auto& material : materials) {
        const bool isLast = material->DioramaPlacementType() == DioramaPlacementType::Character &&
                            material->MaterialType != data::EnumTrainingType::LevelUp &&
                            !staying.contains(material->MasterId);
        if (!isLast || !named.insert(material->MasterId).second) continue;
        const auto name = _placementNameGetter->GetName(DioramaPlacementType::Character, material->UniqueId);
        names = names.empty() ? name : Localization::Get("cmn_mes_list", names, name);
    }
    return names;
}

std::vector<std::string> TrainingMaterialWarnMessageCreator::CreateTrainingMaterialWarnMessage(
    const ui::PlacementIcons& materials, const std::string& baseMaterialId, bool isTraining) const {
    if (materials.empty()) return {};
    const auto kind = UIUtility::GetLocalizeNameFrom(materials.front()->DioramaPlacementType());
    // Those that are made to be material may go.
    const auto isAnyDear = [&](auto value, int threshold) {
        return std::ranges::any_of(materials, [&](const auto& material) {
            return material->MaterialType != data::EnumTrainingType::LevelUp &&
                   (*material).*value >= threshold;
        });
    };
    std::vector<std::string> lines;
    if (const auto names = isTraining ? LastOfTheirKind(materials) : std::string(); !names.empty())
        lines.push_back(Localization::Get("dlg_mes_warn_training_last", names));
    if (isTraining && isAnyDear(&data::UIPlacementIconModel::Rank, HIRankThreshold))
        lines.push_back(Localization::Get("dlg_mes_warn_training_rank", kind));
    if (isTraining && isAnyDear(&data::UIPlacementIconModel::Rarity, HIRareThreshold))
        lines.push_back(Localization::Get("dlg_mes_warn_training_rare", kind));
    if (const auto teams = TeamsWithAnyOf(materials); !teams.empty())
        lines.push_back(Localization::Get("dlg_mes_warn_training_placed", kind, teams));
    if (isTraining &&
        _containUnnecessaryExpMaterialChecker->IsContainUnnecessaryExpMaterial(materials, baseMaterialId))
        lines.push_back(Localization::Get("dlg_mes_warn_training_unnecessary", kind));
    return lines;
}

// The verdict

// The text for characters or for ornaments; other things have none.
static std::string TextFor(DioramaPlacementType type, std::string_view characterKey,
                           std::string_view ornamentKey) {
    if (type == DioramaPlacementType::Character) return Localization::Get(characterKey);
    return type == DioramaPlacementType::Ornament ? Localization::Get(ornamentKey) : "";
}

std::string TrainingSelectMaterialReinforceValidator::CoinText(int64_t coins) const {
    return UIUtility::NumToString(coins, _mstConst->GetValueLong("DISPLAY_LIMIT_COIN"));
}

TrainingSelectMaterialReinforceValidatorResult TrainingSelectMaterialReinforceValidator::Validate(
    int64_t trainingCoin, const std::vector<std::string>& materialIdList,
    const std::string& baseMaterialId) const {
    const auto possessed = data::UserPossessMoneyGetter::GetUserPossessMoney();
    const auto remaining = possessed - trainingCoin;
    const auto warnColor = UIUtility::HexOf(UIParam::WarnColor);
    const auto trainingType = _trainingType->CurrentTrainingType();
    const auto trainingName = UIUtility::GetLocalizeNameFrom(trainingType);
    const auto type = _placementTypeGetter->GetCurrentDioramaPlacementType();
    if (remaining < 0) {
        return {Result::Type::InvalidByShortageMoney, "",
                Localization::Get("dlg_mes_warn_training_nomoney", CoinText(-remaining), warnColor,
                                  trainingName)};
    }
    if (baseMaterialId.empty() || materialIdList.empty()) {
        return {Result::Type::InvalidByNotSelect, "",
                TextFor(type, "dlg_mes_warn_training_no_character", "dlg_mes_warn_training_no_ornament")};
    }

    ui::PlacementIcons materials;
    for (const auto& id : materialIdList) {
        if (auto icon = _uiPlacementIconModelGetter->GetUIPlacementIconModel(id))
            materials.push_back(std::move(icon));
    }
    std::string warnings;
    for (const auto& line : _trainingMaterialWarnMessageCreator->CreateTrainingMaterialWarnMessage(
             materials, baseMaterialId, trainingType == data::TrainingType::Level))
        warnings += (warnings.empty() ? "" : "\n") + line;
    return {warnings.empty() ? Result::Type::Valid : Result::Type::ValidWithWarning,
            Localization::Get("dlg_mes_warn_training_dispose",
                              TextFor(type, "dlg_mes_warn_training_dispose_character",
                                      "dlg_mes_warn_training_dispose_item"),
                              CoinText(possessed), CoinText(remaining), trainingName),
            Localization::Get("dlg_mes_warn_training_dispose2", warnings, warnColor)};
}

}  // namespace game::usecases
