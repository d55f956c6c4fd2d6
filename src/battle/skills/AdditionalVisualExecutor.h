/*
 * Declares the scene component that carries out an additional visual. It is given its character
 * through Setup, then goes through Prepare, play and Dispose for one run, keeping the visualizer
 * between these calls.
 */
#pragma once

#include "battle/skills/AdditionalVisual.h"
#include "battle/skills/Visualizer.h"
#include "framework/async/Cancellation.h"

namespace game::battle {

// Shows an additional visual on an object of its own, which ends with it.
class SkillAdditionalVisualExecutor final : public CancellationComponent,
                                            public Implements<ISkillAdditionalVisualExecutor> {
public:
    // Belongs before Prepare, since the character is handed on both when the visualizer is
    // prepared and when it is played.
    void Setup(Ptr<BaseCharacterController> characterController) {
        _characterController = std::move(characterController);
    }

    Vector3 EffectPosition() const override { return _effectPosition; }
    Task<> Prepare(SkillAdditionalVisualizerData additionalVisualizerData, CancellationToken token) override;
    Task<> PlayVisualizerAsync(CancellationToken token) override;
    void PreCancel(bool immediately) override;
    void Dispose() override;

private:
    Ptr<BaseCharacterController> _characterController;
    std::shared_ptr<const SkillBehaviorVisualizerData> _visualizerData;
    // Empty until Prepare has created the visual root.
    std::optional<ui::EffectTarget> _effectTarget;
    Ref<ISkillBehaviorVisualizer> _visualizer;
    Vector3 _effectPosition;
    bool _ignoreAnimation = false;
    // Never reset, so an executor cannot be disposed of a second time for another run.
    bool _isDisposed = false;
};

}  // namespace game::battle
