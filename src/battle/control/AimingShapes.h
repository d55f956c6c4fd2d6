#pragma once

#include "battle/control/SkillSettingAgent.h"
#include "data/rows/SkillRows.h"
#include "framework/async/AsyncFlow.h"
#include "framework/async/Cancellation.h"
#include "platform/camera/Renderer.h"

namespace platform {
class Animator;
}
namespace game::ui {
struct ISystemSePlayer;
}

// The area on the ground that an aimed skill will cover.
namespace game::battle {

// What all shapes share: they fade in and out, and burst into stars when the moment of the release was just
// right. Each shows skills of its own type only.
class SkillSettingRange : public CancellationComponent {
public:
    void Initialize(Ptr<ui::ISystemSePlayer> systemSePlayer);
    void SetSkillMode(const data::Skill& skill, const ISkillSettingAgent& agent);
    void DispProcessSkillEffect(const Vector3& touchPos, const ISkillSettingAgent& agent, float timingRate,
                                bool isFixedCenter);

    void HideSkillEffect();  // at once
    void FadeOutSkillEffect();
    Task<> ExecuteSkillEffect();  // ends with its animation

protected:
    virtual data::SkillVariableRangeType RangeType() const = 0;
    virtual bool IsTimingOnly() const { return false; }  // it shows the gauge
    virtual void Layout(const ISkillSettingAgent& agent) = 0;
    virtual void Place(const Vector3& touchPos, const ISkillSettingAgent& agent, float timingRate,
                       bool isFixedCenter) = 0;
    virtual Task<> DispTimingMaxEffectParticle() { co_return; }

    const data::SkillVariableRangeDefinition& Range() const { return _skill->SkillVariableRange; }
    // Towards the point, beginning at the executor's rim.
    void PutBeforeExecutor(const Vector3& touchPos, const ISkillSettingAgent& agent);
    // Stars at a place, as many as its size needs.
    Task<> PlayStars(std::string effectName, Vector3 position, Quaternion rotation, float scale);

private:
    void Fade(float from, float to, bool hides);
    void SetAlpha(float alpha);
    bool IsShown() const;

    std::vector<std::pair<Ptr<Renderer>, Color>> _renderers;
    Ptr<ui::ISystemSePlayer> _systemSePlayer;
    AsyncFlow::CancellableTaskTokenSource _fade;
    const data::Skill* _skill = nullptr;
    float _saveTimingRate = 0;
    bool _isBeforeActive = false;
};

class SkillSettingRing : public SkillSettingRange {
public:
    static constexpr float RingScaleCollectCommon = 0.2f;  // a ring is drawn with radius 5

protected:
    data::SkillVariableRangeType RangeType() const override { return data::SkillVariableRangeType::Circle; }
    void Layout(const ISkillSettingAgent& agent) override { SetRadius(Range().VariableMinMax.Max); }
    void Place(const Vector3& touchPos, const ISkillSettingAgent& agent, float timingRate,
               bool isFixedCenter) override;
    Task<> DispTimingMaxEffectParticle() override;
    void SetRadius(float radius);

private:
    Serialized<Transform> _j001{"j001"}, _j002{"j002", Optional};
};
// Grows with the gauge from the skill's least to its greatest extent.
class SkillSettingRingTiming final : public SkillSettingRing {
protected:
    bool IsTimingOnly() const override { return true; }
    void Layout(const ISkillSettingAgent& agent) override { SetRadius(Range().VariableMinMax.Min); }
    void Place(const Vector3& touchPos, const ISkillSettingAgent& agent, float timingRate,
               bool isFixedCenter) override;
    Task<> DispTimingMaxEffectParticle() override { co_return; }
};

class SkillSettingRectangle : public SkillSettingRange {
protected:
    data::SkillVariableRangeType RangeType() const override {
        return data::SkillVariableRangeType::Rectangle;
    }
    void Layout(const ISkillSettingAgent& agent) override { SetLength(Range().VariableMinMax.Max, agent); }
    void Place(const Vector3& touchPos, const ISkillSettingAgent& agent, float timingRate,
               bool isFixedCenter) override {
        PutBeforeExecutor(touchPos, agent);
    }
    Task<> DispTimingMaxEffectParticle() override;
    void SetLength(float reach, const ISkillSettingAgent& agent);

private:
    Serialized<Transform> _j001{"j001"};
};
class SkillSettingRectangleTiming final : public SkillSettingRectangle {
protected:
    bool IsTimingOnly() const override { return true; }
    void Layout(const ISkillSettingAgent& agent) override { SetLength(Range().VariableMinMax.Min, agent); }
    void Place(const Vector3& touchPos, const ISkillSettingAgent& agent, float timingRate,
               bool isFixedCenter) override;
    Task<> DispTimingMaxEffectParticle() override { co_return; }
};

// Its opening is the skill's angle; a second one inside it fills with the gauge.
class SkillSettingFan final : public SkillSettingRange {
protected:
    data::SkillVariableRangeType RangeType() const override {
        return data::SkillVariableRangeType::FanRadius;
    }
    void Layout(const ISkillSettingAgent& agent) override;
    void Place(const Vector3& touchPos, const ISkillSettingAgent& agent, float timingRate,
               bool isFixedCenter) override;
    Task<> DispTimingMaxEffectParticle() override;

private:
    Serialized<MeshHolder> _j001{"j001"}, _gauge{"gauge"};
};

}  // namespace game::battle
