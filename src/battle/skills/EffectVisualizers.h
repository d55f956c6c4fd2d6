#pragma once

#include "battle/skills/Visualizer.h"

// Visualizers that show an effect on the visual root, or move that with it.
namespace game::battle {

class SkillBehaviorEffectVisualizer : public Object, public Implements<ISkillBehaviorVisualizer> {
public:
    void Prepare(SkillVisualizerDataRef visualizerData, const Vector3& size,
                 Ptr<BaseCharacterController> controller) override;
    Task<> Stop(bool immediately) override;

protected:
    const data::SkillBehaviorVisualEffectDefinition& Effect() const { return _visualizerData->Visual.Effect; }
    // There may be no such effect.
    Task<> StartEffect(ui::EffectTarget target, std::optional<ui::EffectSetupParam> setupParam,
                       CancellationToken token);
    Task<> WaitForEffect(CancellationToken token) const;
    void FadeOut() const {
        if (_effectInfo) _effectInfo->Stop();
    }

    SkillVisualizerDataRef _visualizerData;
    Vector3 _size;
    Vector3 _scale;

private:
    ui::EffectInfoRef _effectInfo;
    bool _isStopped = false;
};

// Plays the effect where it is.
class SkillBehaviorDefaultVisualizer final : public SkillBehaviorEffectVisualizer {
public:
    Task<> Play(ui::EffectTarget target, CancellationToken token) override;
};

// Stretches the effect to the length of the hit shape.
class SkillBehaviorBeamVisualizer final : public SkillBehaviorEffectVisualizer {
public:
    static constexpr float BeamDefaultScaleSize = 20;  // how long the effect was made
    Task<> Play(ui::EffectTarget target, CancellationToken token) override;

private:
    ui::EffectSetupParam Create() const;
};

// Takes the visual root along a way. Its time runs since the preparation.
class SkillBehaviorFlightVisualizer : public SkillBehaviorEffectVisualizer {
public:
    void Prepare(SkillVisualizerDataRef visualizerData, const Vector3& size,
                 Ptr<BaseCharacterController> controller) override;

protected:
    using Way = std::function<Vector3(float time)>;
    Task<> Fly(ui::EffectTarget target, float flightTime, Way way, CancellationToken token);

private:
    ui::EffectSetupParam Create() const;

    float _startTime = 0;  // of gameplay time
};

// Drops it onto its spot.
class SkillBehaviorFallVisualizer final : public SkillBehaviorFlightVisualizer {
public:
    static constexpr float FallStartHeightY = 40;
    static float CalcFallTime(const Vector3& pos1, const Vector3& pos2, float velocity);
    Task<> Play(ui::EffectTarget target, CancellationToken token) override;
};

// Throws it in an arc to the end of the skill's range.
class SkillBehaviorThrowBombVisualizer final : public SkillBehaviorFlightVisualizer {
public:
    static constexpr float DefaultGravity = 9.8f;
    Task<> Play(ui::EffectTarget target, CancellationToken token) override;
};

// Shows nothing for a while.
class SkillBehaviorWaitVisualizer final : public Object, public Implements<ISkillBehaviorVisualizer> {
public:
    void Prepare(SkillVisualizerDataRef visualizerData, const Vector3& size,
                 Ptr<BaseCharacterController> controller) override;
    Task<> Play(ui::EffectTarget target, CancellationToken token) override;
    Task<> Stop(bool immediately) override { return {}; }

private:
    SkillVisualizerDataRef _visualizerData;
    Ptr<BaseCharacterController> _characterController;
};

}  // namespace game::battle
