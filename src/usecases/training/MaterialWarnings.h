#pragma once

#include "usecases/training/MaterialRules.h"
#include "usecases/training/PlacementGetters.h"

namespace game::data {
class MstConst;
}

// What the player should know before he gives something up as material.
namespace game::usecases {

class TrainingMaterialReinforceExpCalculator;

// What materials give to a base; all are characters or all are ornaments.
class TrainingMaterialExp final : public Object {
public:
    // Without a base its element counts for nothing.
    int64_t CalcMaterialExp(DioramaPlacementType type, const std::string& materialId,
                            const std::string& baseMaterialId) const;
    int64_t CalcMaterialExp(DioramaPlacementType type, const std::vector<std::string>& materialIds,
                            const std::string& baseMaterialId) const;

private:
    template <class Record>
    int64_t ExpOf(const data::OwnedCopies<Record>& copies, const std::string& materialId,
                  const std::string& baseMaterialId) const;

    Inject<TrainingMaterialReinforceExpCalculator> _calculator;
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
    Inject<data::MstConst> _mstConst;
};

class ContainUnnecessaryExpMaterialChecker final : public Object {
public:
    // The base would reach its highest level without one of them, too.
    bool IsContainUnnecessaryExpMaterial(const ui::PlacementIcons& materials,
                                         const std::string& baseMaterialId) const;

private:
    Inject<TrainingMaterialExp> _trainingMaterialExp;
    Inject<UIStatusLevelModelCalculator> _uiStatusLevelModelCalculator;
};

class TrainingMaterialWarnMessageCreator final : public Object {
public:
    static constexpr int HIRankThreshold = 4, HIRareThreshold = 2;

    // The lines to show. A rise in rank warns only of those who stand in a team.
    std::vector<std::string> CreateTrainingMaterialWarnMessage(const ui::PlacementIcons& materials,
                                                               const std::string& baseMaterialId,
                                                               bool isTraining) const;

private:
    std::string TeamsWithAnyOf(const ui::PlacementIcons& materials) const;
    std::string LastOfTheirKind(const ui::PlacementIcons& materials) const;  // names of friends

    Inject<data::UserCharacters> _userCharacters;
    Inject<PlacementNameGetter> _placementNameGetter;
    Inject<FormationContainTeamListGetter> _formationContainTeamListGetter;
    Inject<ContainUnnecessaryExpMaterialChecker> _containUnnecessaryExpMaterialChecker;
};

struct TrainingSelectMaterialReinforceValidatorResult {
    enum class Type { Valid, ValidWithWarning, InvalidByShortageMoney, InvalidByNotSelect };

    Type ResultType = Type::Valid;
    std::string ConfirmMessage;  // the first question
    std::string WarningMessage;  // the second one, or why it can't be

    bool IsValid() const { return ResultType == Type::Valid || ResultType == Type::ValidWithWarning; }
};

// What is on the stage, or else what the list shows.
struct ITrainingSelectMaterialCurrentDioramaPlacementTypeGetter {
    virtual ~ITrainingSelectMaterialCurrentDioramaPlacementTypeGetter() = default;
    virtual DioramaPlacementType GetCurrentDioramaPlacementType() const = 0;
    virtual DioramaPlacementType GetCurrentPickUpItemType() const = 0;  // of what is being dragged
};

// Whether what the player has put together can be trained.
class TrainingSelectMaterialReinforceValidator final : public Object {
public:
    using Result = TrainingSelectMaterialReinforceValidatorResult;
    Result Validate(int64_t trainingCoin, const std::vector<std::string>& materialIdList,
                    const std::string& baseMaterialId) const;

private:
    std::string CoinText(int64_t coins) const;

    Inject<TrainingSelectMaterialCurrentTrainingType> _trainingType;
    Inject<ITrainingSelectMaterialCurrentDioramaPlacementTypeGetter> _placementTypeGetter;
    Inject<UIPlacementIconModelGetter> _uiPlacementIconModelGetter;
    Inject<TrainingMaterialWarnMessageCreator> _trainingMaterialWarnMessageCreator;
    Inject<data::MstConst> _mstConst;
};

}  // namespace game::usecases
