/*
 * Answers what there is to confirm about a rise by several ranks, and then has the server carry it
 * out. The selection set beforehand feeds both halves: the status before comes from the player's
 * own copy of the target, the status after from the rank the selection aims at. Once the answer is
 * there, the effects are worked out first, then the training is reported, then the materials are
 * taken out. The target's own copy stays as it was, and the caller finds the risen one in the
 * result.
 */
#include "usecases/training/TrainingBulkRankUpRequester.h"

#include "data/master/CharacterAccessors.h"
#include "data/view/UIPlacementIconModel.h"
#include "platform/record/Records.h"
#include "remote/economy/TrainingRemoteLogic.h"
#include "ui/common/SystemUI_Loading.h"
#include "usecases/training/TrainingResults.h"

namespace game::usecases {

RECORDS(RankUpOverLimitData)

template <class Shared>
static TrainingRankUpStatus StatusOf(const Shared& copy) {
    // Ids the player doesn't own end here with a null copy and give a default status, so callers
    // get no error and must not read such a status as that of a real copy.
    return copy ? TrainingRankUpStatus{copy->GetRarity(), copy->Rank, copy->MaxLevel()}
                : TrainingRankUpStatus();
}

TrainingRankUpStatus TrainingBulkRankUpRequester::GetBeforeCharacterStatus() const {
    const auto& target = _materialSelection.Target;
    switch (target.Type) {
        case DioramaPlacementType::Character:
            return StatusOf(_userCharacters->Get(target.UniqueId));
        case DioramaPlacementType::Ornament:
            return StatusOf(_userOrnaments->Get(target.UniqueId));
        default:
            return {};
    }
}

TrainingRankUpStatus TrainingBulkRankUpRequester::GetNextCharacterStatus() const {
    // The rise keeps the rarity, so it is taken from the status before. With a target that isn't
    // owned it is the default rarity, and the lookup below runs with that.
    const int rarity = GetBeforeCharacterStatus().Rarity;
    const int rank = _materialSelection.TargetRank;
    return {rarity, rank, _mstMaxLevels->GetMaxLevel(_materialSelection.VignetteItemType(), rarity, rank)};
}

LeaderSkillRankUpText TrainingBulkRankUpRequester::GetNextLeaderSkillText() const {
    if (GetTargetType() != DioramaPlacementType::Character) return {};
    const auto character = _userCharacters->Get(_materialSelection.Target.UniqueId);
    if (!character) return {};
    // The getter receives the rank the character has now, not TargetRank.
    return _leaderSkillRankUpTextGetter->Get(character->Rank, character->MasterData().LeaderSkillId);
}

TrainingRankUpConfirmViewModel TrainingBulkRankUpRequester::CreateConfirmViewModel() const {
    const auto before = GetBeforeCharacterStatus(), next = GetNextCharacterStatus();
    TrainingRankUpConfirmViewModel model{.Type = GetTargetType(),
                                         .BeforeRank = before.Rank,
                                         .NextRank = next.Rank,
                                         .BeforeMaxLevel = before.MaxLevel,
                                         .NextMaxLevel = next.MaxLevel,
                                         .LeaderSkillRankUpText = GetNextLeaderSkillText()};
    // Generic, because characters and ornaments come as different copy types. Materials that are
    // no longer owned are left out, so the model can hold fewer icons than the selection has
    // materials.
    const auto add = [&](const auto& copy) {
        if (copy) model.Materials.push_back(std::make_shared<data::UIPlacementIconModel>(copy));
    };
    for (const auto& item : GetRankUpMaterialItems()) {
        if (item.Type == DioramaPlacementType::Character) {
            add(_userCharacters->Get(item.UniqueId));
        } else {
            add(_userOrnaments->Get(item.UniqueId));
        }
    }
    return model;
}

Task<TrainingBulkRankUpRequester::Result> TrainingBulkRankUpRequester::RequestBulkRankUp(
    CancellationToken cancellationToken) {
    // Bound to a local so that it lives until the coroutine ends, through the request and the
    // updates after it.
    const auto loading = co_await _uiLoading->PlayLoading();
    // A copy, because SetMaterialSelection may run while the request is waiting. What is reported
    // and removed must belong to the target that was sent.
    const auto selection = _materialSelection;
    std::vector<std::string> materialIds;
    for (const auto& item : selection.Materials) materialIds.push_back(item.UniqueId);
    Result result;
    auto& response = result.Response;
    response = co_await _trainingRemoteLogic->TrainingBulkRankUpPost(
        selection.VignetteItemType(), selection.Target.UniqueId, std::move(materialIds),
        selection.RankUpCount, cancellationToken);
    // Has to precede the other uses of the answer, since the effects are created before the
    // picture books take in the new entries.
    result.Effects = _trainingResults->ReceiveRankUp(response);
    // Report looks up the target in the player's data to log how it was before, so it must run
    // before anyone replaces that copy.
    _trainingResults->Report({.PlacementType = selection.Target.Type,
                              .TrainingType = data::TrainingType::Rank,
                              .TargetId = selection.Target.UniqueId,
                              .ConsumeCharacterCount = static_cast<int>(selection.Materials.size()),
                              .AfterCharacter = response.UserCharacter,
                              .AfterOrnament = response.UserOrnament},
                             response.UserParameter);
    // The server's list of removed ids counts here, not the list that was sent.
    _trainingResults->UpdateUserData(selection.Target.Type, response.RemoveMaterialIds,
                                     response.UserFormations, response.UserParameter);
    co_return result;
}

}  // namespace game::usecases
