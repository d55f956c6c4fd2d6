#pragma once

#include "battle/skills/EffectVisualizers.h"

// Visualizers that take the owner's model away from where the owner stands. Meanwhile nothing can hurt him.
namespace game::battle {

// The model leaps from where the skill was aimed to the end of its range.
class SkillBehaviorJumpVisualizer final : public Object, public Implements<ISkillBehaviorVisualizer> {
public:
    void Prepare(SkillVisualizerDataRef visualizerData, const Vector3& size,
                 Ptr<BaseCharacterController> controller) override;
    Task<> Play(ui::EffectTarget target, CancellationToken token) override;
    Task<> Stop(bool immediately) override { return {}; }

private:
    SkillVisualizerDataRef _visualizerData;
    Ptr<BaseCharacterController> _baseCharacterController;
};

// The model is under the floor while the effect plays.
class SkillBehaviorHideVisualizer final : public Object, public Implements<ISkillBehaviorVisualizer> {
public:
    void Prepare(SkillVisualizerDataRef visualizerData, const Vector3& size,
                 Ptr<BaseCharacterController> controller) override;
    Task<> Play(ui::EffectTarget target, CancellationToken token) override;
    Task<> Stop(bool immediately) override { return _defaultVisualizer->Stop(immediately); }

private:
    Task<> PlayHide(CancellationToken token);

    const Ref<SkillBehaviorDefaultVisualizer> _defaultVisualizer = New<SkillBehaviorDefaultVisualizer>();
    SkillVisualizerDataRef _visualizerData;
    Ptr<BaseCharacterController> _baseCharacterController;
};

}  // namespace game::battle
