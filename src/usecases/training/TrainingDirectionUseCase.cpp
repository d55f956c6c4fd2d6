/*
 * Sends the training held in _parameter to the server, as a rise in level or in rank, and reports
 * the outcome. Setup must come first, and must not be called again while a request waits, because
 * Report reads the same _parameter after the answer. The materials stay in the player's data until
 * the caller passes the answer's values to UpdateUserData.
 */
#include "usecases/training/TrainingDirectionUseCase.h"

#include "data/user/UserManager.h"
#include "remote/economy/TrainingRemoteLogic.h"
#include "ui/common/SystemUI_Loading.h"
#include "usecases/training/TrainingResults.h"

namespace game::usecases {

// A template because the two answers are different types that share the three fields read here.
// The copy before the training is added by TrainingResults, so it must not have been replaced yet.
template <class Response>
void TrainingDirectionUseCase::Report(const Response& response) {
    _trainingResults->Report({.PlacementType = _parameter.SelectTabType,
                              .TrainingType = _parameter.TrainingType,
                              .TargetId = _parameter.PickupId,
                              .ConsumeCoin = _parameter.TrainingCoin,
                              .ConsumeCharacterCount = static_cast<int>(_parameter.MaterialList.size()),
                              .AfterCharacter = response.UserCharacter,
                              .AfterOrnament = response.UserOrnament},
                             response.UserParameter);
}

Task<remote::TrainingLevelUpPostDefaultModel> TrainingDirectionUseCase::TrainingLevelup() {
    const auto loading = co_await _uiLoading->PlayLoading();
    // The player's money is read only now, after the wait for the loading display, and goes along
    // with the cost. The cost is narrowed from 64 bits to int, so it has to fit into one.
    auto response = co_await _trainingRemoteLogic->TrainingLevelUpPost(
        _parameter.VignetteItemType(), _parameter.PickupId, _parameter.MaterialList,
        data::UserPossessMoneyGetter::GetUserPossessMoney(), static_cast<int>(_parameter.TrainingCoin),
        _parameter.IsTutorialLevelUp);
    Report(response);
    co_return response;
}

Task<TrainingDirectionUseCase::RankUp> TrainingDirectionUseCase::RequestRankup(CancellationToken token) {
    const auto loading = co_await _uiLoading->PlayLoading();
    RankUp result;
    result.Response = co_await _trainingRemoteLogic->TrainingRankUpPost(
        _parameter.VignetteItemType(), _parameter.PickupId, _parameter.MaterialList,
        _parameter.IsTutorialRankUp, token);
    // Comes before Report so that the effects are created while the picture books are still
    // without this answer.
    result.Effects = _trainingResults->ReceiveRankUp(result.Response);
    Report(result.Response);
    co_return result;
}

void TrainingDirectionUseCase::UpdateUserData(const std::vector<std::string>& removeMaterialIds,
                                              const std::vector<data::UserFormation>& formations,
                                              const std::optional<data::UserParameter>& parameter) {
    // The tab of the confirmed training decides whether the ids are taken from the characters or
    // from the ornaments.
    _trainingResults->UpdateUserData(_parameter.SelectTabType, removeMaterialIds, formations, parameter);
}

}  // namespace game::usecases
