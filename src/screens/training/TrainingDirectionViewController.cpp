/*
 * Runs one training from its preparation to its close. Loading makes the stage and the result
 * layout, then starts a flow that builds the models, executes the training and shows what came of
 * it. The executor's answer is kept in _result, which Close hands to the caller's action. The
 * layout's close button and a failure in the flow both lead to that same method.
 */
#include "screens/training/TrainingDirectionViewController.h"

#include "data/view/UIPlacementIconModel.h"
#include "framework/core/ScopeEnd.h"
#include "platform/task/Waits.h"
#include "screens/training/DirectionStage.h"
#include "screens/training/UILayoutTrainingDirection.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/layouts/StarStampProviders.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "usecases/training/PlacementGetters.h"
#include "world/common/IPlacementCreator.h"

namespace game::screens {

// The stage comes first because the layout is created with its picture. The callbacks are in place
// before StartDirection runs, and that flow isn't awaited, so loading ends while the training goes
// on.
Task<> TrainingDirectionViewController::ViewDidLoad() {
    const auto token = ViewToken();
    _stage = co_await DirectionStage::Create(_directionStageParent);
    if (!_stage) throw InvalidOperationException("The training has no stage");
    _layout = co_await UILayoutTrainingDirection::Create(View()->GetSceneObject(), _stage->Picture());
    if (!_layout) throw InvalidOperationException("The training has no result layout");
    _stage->OnDirectionEnd = [this] { _layout->DirectionEnd(); };
    _layout->OnClose = [this] { Close(); };
    _layout->OnSkip = [this] {
        _stage->Skip();
        // Sounds are stopped before the new one is played, since StopSe could otherwise cut it
        // off.
        if (const auto sounds = ServiceLocator<ui::ISystemSePlayer>::Instance()) sounds->StopSe();
        ui::PlaySystemSe("sys_pop_open");
    };
    AsyncFlow::Run(StartDirection(token));
}

void TrainingDirectionViewController::ViewDidUnload() {
    // Loading may have ended before there was a stage, hence the test.
    if (_stage) Destroy(_stage->GetSceneObject());
    RZUIViewController::ViewDidUnload();
}

// A failure closes the page, so that whoever waits for its end goes on.
Task<> TrainingDirectionViewController::StartDirection(CancellationToken token) {
    std::exception_ptr error;
    try {
        co_await Play(token);
    } catch (...) {
        error = std::current_exception();
    }
    if (!error) co_return;
    // With a cancelled token the page isn't closed and OnCloseAction isn't called; the failure is
    // passed on either way.
    if (!token.IsCancellationRequested()) Close();
    std::rethrow_exception(error);
}

Task<Ptr<SceneObject>> TrainingDirectionViewController::CreateModel(std::string uniqueId,
                                                                    Ptr<SceneObject> parent,
                                                                    CancellationToken token) {
    // One tab type serves the trained one and the materials alike, so they must be of the same
    // kind.
    const auto type = _args.Parameter.SelectTabType;
    const auto info = _trainingPlacementInfoGetter->GetPlacementInfo(type, uniqueId);
    return _placementCreator->Create(info.ModelName, info.Element, type, parent, _dioramaResourceSource,
                                     false, token);
}

// The models are made before the training, after which the materials are gone.
Task<> TrainingDirectionViewController::Play(CancellationToken token) {
    const auto& parameter = _args.Parameter;
    const auto work = SceneObject::Create("TrainingDirectionWorkObj");
    // Every model made here starts under the work object, which is destroyed however Play ends, by
    // return or by exception.
    const ScopeEnd clean([work] {
        if (work) Destroy(work);
    });
    work->SetActive(false);
    const auto main = co_await CreateModel(parameter.PickupId, work, token);
    std::vector<Task<Ptr<SceneObject>>> creations;
    // With a limit of 5 and 8 materials, the first 5 get a model, yet all 8 go to ExecuteTraining.
    for (const auto& id : parameter.MaterialList) {
        if (static_cast<int>(creations.size()) < _stage->MaterialShowLimit())
            creations.push_back(CreateModel(id, work, token));
    }
    DirectionStage::Models materials;
    for (auto& creation : creations) materials.push_back(co_await std::move(creation));
    Ptr<SceneObject> box;
    // An ornament gets no base, so box stays null for it.
    if (parameter.SelectTabType == DioramaPlacementType::Character) {
        const auto icon = _uiPlacementIconModelGetter->GetUIPlacementIconModel(parameter.PickupId);
        box = _placementCreator->CreateBase(icon->Element, work, _dioramaResourceSource);
    }

    const auto info = co_await _trainingExecutor->ExecuteTraining(parameter, _args.IsBulkRankUp, token);
    // Stored before anything is shown, so a failure in the show still reports the training as
    // done.
    _result = {true, info.TargetCharacter, info.IsOpenedPopArea};
    const bool isCelebrated = info.Effects.IsEffectTarget(info.MasterId, info.RankAfter);
    // Locked until Celebrate has ended, so the player can't close the page before the stars.
    _layout->SetCloseButtonInteractable(!isCelebrated);
    co_await _layout->Show(info, [&] { _stage->Show(main, materials, box, info); });
    if (isCelebrated) co_await Celebrate(info, token);
}

Task<> TrainingDirectionViewController::Celebrate(const TrainingInfo& info, CancellationToken token) {
    // Gives back the button that Play locked, even if the stars fail or are cancelled.
    const ScopeEnd allow([this] {
        if (_layout) _layout->SetCloseButtonInteractable(true);
    });
    co_await _starStamps->CreateAndAppear(_layout->GetMainObjectPosition(),
                                          info.Effects.GetRankUpStarCount(info.MasterId, info.RankAfter),
                                          token, nullptr, View()->GetSceneObject());
}

void TrainingDirectionViewController::Close() {
    // Only the first call goes through: a second press or a late failure returns here, so
    // OnCloseAction runs at most once.
    if (std::exchange(_isClosed, true)) return;
    ui::PlaySystemSe("sys_pop_close");
    _stage->Hide();
    AsyncFlow::Run(Dismiss());
    if (_args.Parameter.OnCloseAction) _args.Parameter.OnCloseAction(_result);
}

}  // namespace game::screens
