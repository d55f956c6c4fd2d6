/*
 * Declares the bulk rank-up, whose single entry point Play runs analysis, confirmation and server
 * calls in turn. The private steps communicate through a shared progress counter and a list of
 * planned items, both of which outlive a suspension of any one coroutine.
 */
#pragma once

#include "data/records/Social.h"
#include "data/user/RankUpSelector.h"
#include "framework/settings/GameEnums.h"
#include "platform/container/Inject.h"
#include "screens/training/AllRankUpProgress.h"

namespace game::remote {
class TrainingRemoteLogic;
}
namespace game::usecases {
class FormationMemberChecker;
class TrainingResults;
struct ITrainingIconsEntity;
}  // namespace game::usecases

namespace game::screens {

class AllRankUpConfirmOpener;
class HomeContentMissionDataCache;
class TrainingSelectMaterialDialogPlayer;

// Raises everybody at once whom the player's spare copies can raise.
class AllRankUp final : public Object {
public:
    // False means that nobody could be raised or that the player declined, and nothing was sent. A
    // failure arrives as an exception, not as false.
    Task<bool> Play(Parent parent, DioramaPlacementType type);  // whether the player has let it happen

private:
    using Items = std::vector<data::BulkRankUpItem>;

    // Shows the progress unless the work ends at once.
    Task<> ShowWhile(Task<> work, WorkProgress progress, Parent parent, std::string text,
                     CompletionBehavior completionBehavior);
    // The result goes into items, because the returned task carries no value for ShowWhile to pass
    // on.
    Task<> Analyse(DioramaPlacementType type, WorkProgress progress, std::shared_ptr<Items> items);
    Task<> Raise(DioramaPlacementType type, Items items, WorkProgress progress);
    // Sends one batch; isLast marks the final one of a run.
    Task<> Raise(DioramaPlacementType type, Items batch, bool isLast);

    Inject<TrainingSelectMaterialDialogPlayer> _dialogs;
    Inject<AllRankUpConfirmOpener> _allRankUpConfirmOpener;
    Inject<IAllRankUpProgressViewOpener> _allRankUpProgressViewOpener;
    Inject<usecases::ITrainingIconsEntity> _trainingIconsEntity;
    Inject<usecases::FormationMemberChecker> _formationMemberChecker;
    Inject<usecases::TrainingResults> _trainingResults;
    Inject<remote::TrainingRemoteLogic> _trainingRemoteLogic;
    Inject<HomeContentMissionDataCache> _homeContentMissionDataCache;
};

}  // namespace game::screens
