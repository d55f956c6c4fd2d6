/*
 * Declares the page that executes a training and then plays its outcome. Parameters come in at
 * construction, and the result goes back through the action they carry when the page closes.
 */
#pragma once

#include "screens/training/TrainingExecutor.h"
#include "ui/viewkit/RZUIViewController.h"

namespace game::ui {
struct IDioramaResourceSource;
struct IGetStartStampCharacterEffectProvider;
}  // namespace game::ui
namespace game::usecases {
class TrainingPlacementInfoGetter;
class UIPlacementIconModelGetter;
}  // namespace game::usecases
namespace game::world {
struct IPlacementCreator;
}

namespace game::screens {

class DirectionStage;
class UILayoutTrainingDirection;

// Trains, and shows what has come of it.
class TrainingDirectionViewController final : public ui::RZUIViewControllerOf<ui::RZUIView> {
public:
    struct Args {
        usecases::TrainingDirectionParameter Parameter;
        // Handed on to ExecuteTraining; nothing else on this page reads it.
        bool IsBulkRankUp = false;
    };
    explicit TrainingDirectionViewController(Args args) : _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;
    void ViewDidUnload() override;

private:
    Task<> StartDirection(CancellationToken token);
    Task<> Play(CancellationToken token);
    Task<Ptr<SceneObject>> CreateModel(std::string uniqueId, Ptr<SceneObject> parent,
                                       CancellationToken token);
    Task<> Celebrate(const TrainingInfo& info, CancellationToken token);
    void Close();

    // Const, because Play keeps a reference to Parameter across its waits.
    const Args _args;
    Inject<TrainingExecutor> _trainingExecutor;
    Inject<usecases::UIPlacementIconModelGetter> _uiPlacementIconModelGetter;
    Inject<usecases::TrainingPlacementInfoGetter> _trainingPlacementInfoGetter;
    Inject<world::IPlacementCreator> _placementCreator;
    Inject<ui::IDioramaResourceSource> _dioramaResourceSource;
    Inject<ui::IGetStartStampCharacterEffectProvider> _starStamps;
    Inject<SceneObject> _directionStageParent{"DirectionStageParent"};
    // Null until ViewDidLoad has made them, the stage before the layout.
    Ptr<UILayoutTrainingDirection> _layout;
    Ptr<DirectionStage> _stage;
    // Stays as constructed until ExecuteTraining has answered; a page that fails earlier hands
    // over that value.
    usecases::RankUpResultModel _result;
    // Never set back, so a page closes once.
    bool _isClosed = false;
};

}  // namespace game::screens
