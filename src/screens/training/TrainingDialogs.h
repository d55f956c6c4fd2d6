#pragma once

#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "usecases/training/MaterialWarnings.h"
#include "usecases/training/TrainingBulkRankUpRequester.h"

namespace game::data {
class MstConst;
class MstDioramas;
class MstLeaderSkills;
class MstSkills;
}  // namespace game::data

namespace game::screens {

struct ICommonWireFrame;

// What the player is told and asked while he chooses whom to train, and with what.
class TrainingSelectMaterialDialogPlayer final : public Object {
public:
    using Parent = Ptr<ui::RZUIViewController>;
    using Ids = std::vector<std::string>;

    // True when a warning was shown: this one can't be taken.
    Task<bool> PlaySetBaseWarningDialogNecessaryAsync(Parent parent, data::UIPlacementIconModel base);
    Task<bool> PlaySetMaterialWarningDialogIfNecessaryAsync(Parent parent, bool isMaxLevel,
                                                            data::UIPlacementIconModel material,
                                                            int materialIndex);

    // Whether all that was chosen may go, to make place for an ornament among characters or the other way
    // round.
    Task<bool> PlayDifferentTypeWarningDialogAsync(Parent parent);
    Task<bool> PlayResetWarningDialogAsync(Parent parent);

    // Whether the training may begin. Of a rise in rank only what the player has yet to agree to; none when
    // it can't be.
    Task<bool> PlayAsyncLevel(Parent parent, int64_t trainingCoin, Ids materialIdList,
                              std::string baseMaterialId);
    Task<std::optional<std::string>> PlayAsyncRank(Parent parent, Ids materialIdList,
                                                   std::string baseMaterialId);

    Task<bool> Ask(Parent parent, std::string message);
    Task<> PlayNotice(Parent parent, std::string message);
    Task<> PlayWarning(Parent parent, std::string message);  // under a title that says so

    std::function<void(ui::CommonDialogViewController& dialog)> OnAsked;  // for lessons

private:
    std::string WhyNotMaterial(const data::UIPlacementIconModel& material, bool isMaxLevel, int index) const;

    Inject<ui::ICommonConfirmDialogPlayer> _dialogPlayer;
    Inject<usecases::PlacementStatusMaxChecker> _placementStatusMaxChecker;
    Inject<usecases::PlacementNameGetter> _placementNameGetter;
    Inject<usecases::TrainingSetMaterialValidator> _trainingSetMaterialValidator;
    Inject<usecases::TrainingSelectMaterialCurrentTrainingType> _trainingType;
    Inject<usecases::ITrainingSelectMaterialCurrentBaseIdGetter> _currentBase;
    Inject<usecases::ITrainingSelectMaterialCurrentDioramaPlacementTypeGetter> _placementTypeGetter;
    Inject<usecases::TrainingSelectMaterialReinforceValidator> _reinforceValidator;
};

// What a new rank brings.
class TrainingDirectionDialogPlayer final : public Object {
public:
    using Parent = Ptr<ui::RZUIViewController>;

    Task<> PlayRankUpDialogAsync(Parent parent, int rank, data::UserCharacter character,
                                 bool isOpenedPopArea);
    Task<> PlayRankUpOverLimitDialogAsync();  // once on each device

private:
    // One is empty for who has no skill as a leader.
    std::vector<std::string> ReleasedBy(int rank, const data::UserCharacter& character) const;

    Inject<ui::ICommonConfirmDialogPlayer> _dialogPlayer;
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<net::LocalDataSaveAndLoader<usecases::RankUpOverLimitData>> _rankUpOverLimitData;
    Inject<data::MstSkills> _mstSkills;
    Inject<data::MstLeaderSkills> _mstLeaderSkills;
    Inject<data::MstDioramas> _mstDioramas;
    Inject<data::MstConst> _mstConst;
};

}  // namespace game::screens
