/*
 * Describes one confirmed training and the use case that sends it. A caller fills
 * TrainingDirectionParameter, hands it over with Setup, awaits one of the two requests, and later
 * calls UpdateUserData with what the answer holds. The parameter is kept as a member and serves
 * all of these steps, so they must belong to the same training.
 */
#pragma once

#include <functional>
#include <set>

#include "data/records/UserCharacter.h"
#include "data/view/ExplorerGetEffectModel.h"
#include "data/view/UIUtility.h"
#include "platform/container/Inject.h"
#include "platform/task/Task.h"
#include "remote/economy/TrainingModels.h"

namespace game::remote {
class TrainingRemoteLogic;
}
namespace game::ui {
struct IUILoading;
}

namespace game::usecases {

class TrainingResults;

struct RankUpResultModel {
    bool IsTrained = false;                              // the server has done it
    std::optional<data::UserCharacter> TargetCharacter;  // only of a character whose rank has risen
    bool IsOpenedAreaPop = false;
};

// One training that the player has confirmed.
struct TrainingDirectionParameter {
    // Unique ids of the single copies to spend. Their number is reported as the count consumed, so
    // three ids count as 3.
    std::vector<std::string> MaterialList;
    DioramaPlacementType SelectTabType = DioramaPlacementType::Character;  // what is trained
    data::TrainingType TrainingType = data::TrainingType::Level;
    std::string PickupId;  // who is trained
    std::function<void(RankUpResultModel)> OnCloseAction;
    // Reported as the coins consumed after either request, but sent to the server only with a rise
    // in level.
    int64_t TrainingCoin = 0;
    int64_t TrainingExp = 0;
    // Goes only with the request for a rise in rank; the flag below goes only with the one for
    // levels.
    bool IsTutorialRankUp = false;
    bool IsTutorialLevelUp = false;

    data::EnumVignetteItemType VignetteItemType() const {
        // Whatever isn't a character counts as an ornament here, so SelectTabType must be one of
        // these two.
        return SelectTabType == DioramaPlacementType::Character ? data::EnumVignetteItemType::Character
                                                                : data::EnumVignetteItemType::Ornament;
    }
};

// Asks the server to train. Only UpdateUserData changes the player's copies.
class TrainingDirectionUseCase final : public Object {
public:
    // The answer together with the effects, which can't be worked out again later because the
    // picture books have taken in the answer by then.
    struct RankUp {
        remote::TrainingRankUpPostDefaultModel Response;
        data::ExplorerGetEffectModel Effects;
    };

    // Replaces the whole parameter, so nothing of an earlier training is left over.
    void Setup(TrainingDirectionParameter parameter) { _parameter = std::move(parameter); }
    Task<remote::TrainingLevelUpPostDefaultModel> TrainingLevelup();
    Task<RankUp> RequestRankup(CancellationToken token);
    void UpdateUserData(const std::vector<std::string>& removeMaterialIds,
                        const std::vector<data::UserFormation>& formations,
                        const std::optional<data::UserParameter>& parameter);

private:
    // Defined in the source file, so it can be used only from there.
    template <class Response>
    void Report(const Response& response);

    TrainingDirectionParameter _parameter;
    Inject<remote::TrainingRemoteLogic> _trainingRemoteLogic;
    Inject<ui::IUILoading> _uiLoading;
    Inject<TrainingResults> _trainingResults;
};

}  // namespace game::usecases
