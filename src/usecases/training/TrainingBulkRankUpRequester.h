#pragma once

#include "data/user/OwnedCopies.h"
#include "data/view/ExplorerGetEffectModel.h"
#include "remote/economy/TrainingModels.h"
#include "usecases/training/RankUpPlan.h"

namespace game::data {
class MstMaxLevels;
}
namespace game::remote {
class TrainingRemoteLogic;
}
namespace game::ui {
struct IUILoading;
}

namespace game::usecases {

class TrainingResults;

// The note that tells about ranks beyond the fifth, once on each device.
struct RankUpOverLimitData {
    bool IsReadTutorial = false;
    FIELDS(RankUpOverLimitData, IsReadTutorial)
};

// Keeps the rise in rank that the player is about to confirm, and carries out one by several ranks.
class TrainingBulkRankUpRequester final : public Object {
public:
    struct Result {
        remote::TrainingRankUpPostDefaultModel Response;
        data::ExplorerGetEffectModel Effects;
    };

    // Before everything else.
    void SetMaterialSelection(TrainingRankUpMaterialSelection materialSelection) {
        _materialSelection = std::move(materialSelection);
    }
    const std::string& GetWarningText() const { return _materialSelection.WarningText; }
    const std::vector<TrainingRankUpItem>& GetRankUpMaterialItems() const {
        return _materialSelection.Materials;
    }
    DioramaPlacementType GetTargetType() const { return _materialSelection.Target.Type; }
    TrainingRankUpStatus GetBeforeCharacterStatus() const;
    TrainingRankUpStatus GetNextCharacterStatus() const;
    LeaderSkillRankUpText GetNextLeaderSkillText() const;
    TrainingRankUpConfirmViewModel CreateConfirmViewModel() const;

    // The materials are gone afterwards; who has risen is still to be replaced.
    Task<Result> RequestBulkRankUp(CancellationToken cancellationToken);

private:
    TrainingRankUpMaterialSelection _materialSelection;
    Inject<LeaderSkillRankUpTextGetter> _leaderSkillRankUpTextGetter;
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
    Inject<data::MstMaxLevels> _mstMaxLevels;
    Inject<remote::TrainingRemoteLogic> _trainingRemoteLogic;
    Inject<ui::IUILoading> _uiLoading;
    Inject<TrainingResults> _trainingResults;
};

}  // namespace game::usecases
