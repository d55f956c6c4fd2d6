#pragma once

#include "data/view/ExplorerGetEffectModel.h"
#include "data/view/StatusModels.h"
#include "usecases/training/TrainingDirectionUseCase.h"

namespace game::data {
class UserCharacters;
class UserOrnaments;
struct Buff;
}  // namespace game::data
namespace game::usecases {
class TrainingBulkRankUpRequester;
class TrainingResults;
class UIStatusLevelModelCalculator;
}  // namespace game::usecases

namespace game::screens {

class HomeContentMissionDataCache;

// What a training has made of somebody.
struct TrainingInfo {
    enum class Success { Normal, Great, Super };

    Success Grade = Success::Super;
    data::TrainingType TrainingType = data::TrainingType::Level;
    DioramaPlacementType PlacementType = DioramaPlacementType::Character;
    std::string MasterId;
    data::StatusParamSet StatusBefore, StatusAfter;  // of a character
    std::vector<data::Buff> Buffs;                   // of an ornament
    data::UIStatusLevelModel LevelBefore, LevelAfter;
    int RankBefore = 0, RankAfter = 0;
    bool IsOpenedPopArea = false;
    std::optional<data::UserCharacter> TargetCharacter;  // whose rank has risen
    data::ExplorerGetEffectModel Effects;                // what there is to celebrate
};

// Has somebody trained. Afterwards the player's data has what has become of him, and the materials are gone.
class TrainingExecutor final : public Object {
public:
    Task<TrainingInfo> ExecuteTraining(usecases::TrainingDirectionParameter parameter, bool isBulkRankUp,
                                       CancellationToken token);

private:
    Task<TrainingInfo> LevelUp(usecases::TrainingDirectionParameter parameter);
    Task<TrainingInfo> RankUp(bool isBulkRankUp, CancellationToken token);
    template <class Record>
    void Take(TrainingInfo& info, const Record& after);

    Inject<usecases::TrainingDirectionUseCase> _useCase;
    Inject<usecases::TrainingBulkRankUpRequester> _trainingBulkRankUpRequester;
    Inject<usecases::TrainingResults> _trainingResults;
    Inject<usecases::UIStatusLevelModelCalculator> _uiStatusLevelModelCalculator;
    Inject<HomeContentMissionDataCache> _homeContentMissionDataCache;
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
};

}  // namespace game::screens
