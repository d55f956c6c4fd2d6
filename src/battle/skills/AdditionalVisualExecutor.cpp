/*
 * Places and plays an additional visual on the executor's own scene object. Prepare moves the
 * object to the tracked place, hangs a root for the visual below it and loads the visualizer;
 * playing and stopping work with what it stored.
 */
#include "battle/skills/AdditionalVisualExecutor.h"

#include "platform/scene/SceneObject.h"

namespace game::battle {

Task<> SkillAdditionalVisualExecutor::Prepare(SkillAdditionalVisualizerData additionalVisualizerData,
                                              CancellationToken token) {
    _visualizerData = additionalVisualizerData.VisualizerData;
    // Has to come before the visual root is created and its position read, or the effect would be
    // reported at the object's old place.
    additionalVisualizerData.RootTracker->UpdateTransform(*GetTransform());
    const auto visualRoot = SkillBehaviorExecutorUtility::CreateVisualRoot(GetSceneObject(), *_visualizerData,
                                                                           {{}, Vector3::One});
    _effectTarget = ui::EffectTarget(visualRoot);
    _effectPosition = visualRoot->GetTransform()->Position();
    _visualizer = co_await SkillBehaviorVisualizerUtility::PrepareVisualizer(_visualizerData, Vector3::One,
                                                                             _characterController, token);
}

Task<> SkillAdditionalVisualExecutor::PlayVisualizerAsync(CancellationToken token) {
    return SkillBehaviorVisualizerUtility::PlayVisualizer(_effectTarget, _characterController, _visualizer,
                                                          _visualizerData, std::move(token));
}

void SkillAdditionalVisualExecutor::PreCancel(bool immediately) {
    // A gentle cancel is left to the normal end of the run. An immediate one hides the object at
    // once and has Dispose pass on that the animation is to be ignored.
    if (!immediately) return;
    _ignoreAnimation = true;
    GetSceneObject()->SetActive(false);
}

void SkillAdditionalVisualExecutor::Dispose() {
    // The flag is set on the first call, so a second one does nothing. If the object has already
    // been destroyed, there is nothing left to stop.
    if (std::exchange(_isDisposed, true) || !IsAlive()) return;
    SkillBehaviorVisualizerUtility::StopVisualizer(std::move(_visualizer), GetSceneObject(),
                                                   _ignoreAnimation);
}

}  // namespace game::battle
