/*
 * Sends a training to the server and turns the answer into a before-and-after report.
 * ExecuteTraining sets up the use case, then goes through LevelUp or RankUp, and both hand the
 * trained record to Take. Take compares it with the record the player still has and then replaces
 * that one, so whatever describes the old state has to be worked out before the replacement.
 */
#include "screens/training/TrainingExecutor.h"

#include "data/master/OrnamentBuffs.h"
#include "data/user/OwnedCopies.h"
#include "screens/battle/HomeContentMissionDataCache.h"
#include "usecases/training/PlacementGetters.h"
#include "usecases/training/TrainingBulkRankUpRequester.h"
#include "usecases/training/TrainingResults.h"

namespace game::screens {

using data::UserCharacter, data::UserOrnament;

Task<TrainingInfo> TrainingExecutor::ExecuteTraining(usecases::TrainingDirectionParameter parameter,
                                                     bool isBulkRankUp, CancellationToken token) {
    const auto type = parameter.TrainingType;
    // Setup has to see the parameter before the next statement moves it away. The type was copied
    // out above for the same reason.
    _useCase->Setup(parameter);
    auto info = type == data::TrainingType::Level ? co_await LevelUp(std::move(parameter))
                                                  : co_await RankUp(isBulkRankUp, std::move(token));
    info.TrainingType = type;
    _homeContentMissionDataCache->UpdateIfMissionTriggerIsTraining();
    co_return info;
}

// Compares him with what he was, and then puts him in that one's place.
static void Compare(TrainingInfo& info, const UserCharacter& before, const UserCharacter& after) {
    info.PlacementType = DioramaPlacementType::Character;
    info.StatusBefore = data::StatusParamSet(before);
    info.StatusAfter = data::StatusParamSet(after);
}
// The old ornament is not looked at: its report holds only the buffs it has now.
static void Compare(TrainingInfo& info, const UserOrnament&, const UserOrnament& after) {
    info.PlacementType = DioramaPlacementType::Ornament;
    info.Buffs = data::OrnamentBuffsExtension::GetBuffWithTalent(data::IUserRawOrnamentBuff(after));
}
template <class Record>
void TrainingExecutor::Take(TrainingInfo& info, const Record& after) {
    std::shared_ptr<Record> before;
    if constexpr (std::is_same_v<Record, UserCharacter>) {
        before = _userCharacters->Get(after.Id);
    } else {
        before = _userOrnaments->Get(after.Id);
    }
    // Without the old record there is nothing to compare with, so the training is reported as an
    // error and nothing is replaced.
    if (!before) throw InvalidOperationException("Nobody has " + after.Id + ", who was trained");
    info.MasterId = after.GetMasterId();
    info.RankBefore = before->Rank;
    info.RankAfter = after.Rank;
    // Only the maximum is filled in here. A level-up overwrites both models afterwards with fully
    // calculated ones.
    info.LevelBefore.MaxLevel = before->MaxLevel();
    info.LevelAfter.MaxLevel = after.MaxLevel();
    Compare(info, *before, after);
    // Has to be last, because the lookup above would otherwise find the new record and before and
    // after would be the same.
    _trainingResults->Replace(after);
}

Task<TrainingInfo> TrainingExecutor::LevelUp(usecases::TrainingDirectionParameter parameter) {
    using Success = TrainingInfo::Success;
    const auto response = co_await _useCase->TrainingLevelup();
    _useCase->UpdateUserData(response.RemoveMaterialIds, response.UserFormations, response.UserParameter);
    // Calculates a level from the player's present data plus extra experience. With AddExp 500 it
    // is asked for 0 and for 500, and both calls must precede Take, which would already bring in
    // the trained record.
    const auto levelWith = [&](int64_t exp) {
        return _uiStatusLevelModelCalculator->CalculateStatusLevelModel(parameter.PickupId,
                                                                        parameter.SelectTabType, exp);
    };
    const auto before = levelWith(0), after = levelWith(response.AddExp);
    TrainingInfo info;
    if (response.UserCharacter) Take(info, *response.UserCharacter);
    if (response.UserOrnament) Take(info, *response.UserOrnament);
    info.LevelBefore = before;
    info.LevelAfter = after;
    info.Grade = response.BonusType == remote::EnumLevelUpBonusType::SuperBonus ? Success::Super
                 : response.BonusType == remote::EnumLevelUpBonusType::Bonus    ? Success::Great
                                                                                : Success::Normal;
    co_return info;
}

Task<TrainingInfo> TrainingExecutor::RankUp(bool isBulkRankUp, CancellationToken token) {
    remote::TrainingRankUpPostDefaultModel response;
    TrainingInfo info;
    // Both requests yield the same kind of response and effects, so the comparison below serves
    // either.
    if (isBulkRankUp) {
        auto result = co_await _trainingBulkRankUpRequester->RequestBulkRankUp(token);
        response = std::move(result.Response);
        info.Effects = std::move(result.Effects);
    } else {
        auto result = co_await _useCase->RequestRankup(token);
        response = std::move(result.Response);
        info.Effects = std::move(result.Effects);
        _useCase->UpdateUserData(response.RemoveMaterialIds, response.UserFormations, response.UserParameter);
    }
    if (response.UserCharacter) Take(info, *response.UserCharacter);
    if (response.UserOrnament) Take(info, *response.UserOrnament);
    info.TargetCharacter = response.UserCharacter;
    info.IsOpenedPopArea = response.IsOpenedPopArea;
    co_return info;
}

}  // namespace game::screens
