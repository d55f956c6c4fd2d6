#include "battle/control/AimingShapes.h"

#include <algorithm>
#include <cmath>

#include "framework/core/TimeEx.h"
#include "platform/animation/Animator.h"
#include "platform/math/Mesh.h"
#include "platform/scene/SceneObject.h"
#include "platform/template/Template.h"
#include "ui/animation/AnimationUtility.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/effects/EffectManager.h"

namespace game::battle {

static const Template<SkillSettingRing> s_ring{"Prefabs/Effects/InGame/Eff_Skill_RangeRing_000_CMN"};
static const Template<SkillSettingRingTiming> s_ringTiming{
    "Prefabs/Effects/InGame/Eff_Skill_RangeRing_001_CMN"};
static const Template<SkillSettingRectangle> s_rectangle{
    "Prefabs/Effects/InGame/Eff_Skill_RangeRectangle_000_CMN"};
static const Template<SkillSettingRectangleTiming> s_rectangleTiming{
    "Prefabs/Effects/InGame/Eff_Skill_RangeRectangle_001_CMN"};
static const Template<SkillSettingFan> s_fan{"Prefabs/Effects/InGame/Eff_Skill_RangeFan_000_CMN"};

namespace {

constexpr float c_fadeVelocity = 6;  // a sixth of a second
constexpr const char* c_endState = "End";

Vector3 Direction(const Vector3& from, const Vector3& to) {
    const Vector3 way(to.x - from.x, 0, to.z - from.z);
    return way.Magnitude() < 0.00001f ? Vector3() : way.Normalized();
}
Quaternion Facing(const Vector3& direction) {
    return direction == Vector3() ? Quaternion::Identity : Quaternion::LookRotation(direction);
}

// A flat sector around the forward axis, with radius 1.
Ref<Mesh> FanMesh(float degrees) {
    const int parts = std::max(1, static_cast<int>(std::ceil(degrees / 10)));
    std::vector<Vector3> vertices{{}};
    std::vector<int32_t> indices;
    for (int i = 0; i <= parts; ++i) {
        const float angle = degrees * (static_cast<float>(i) / static_cast<float>(parts) - 0.5f);
        vertices.push_back(Quaternion::Euler({0, angle, 0}) * Vector3::Forward);
        if (i > 0) indices.insert(indices.end(), {0, i, i + 1});
    }
    return New<Mesh>("Fan", std::move(vertices), std::move(indices));
}

}  // namespace

// ---- All shapes

void SkillSettingRange::Initialize(Ptr<ui::ISystemSePlayer> systemSePlayer) {
    _systemSePlayer = std::move(systemSePlayer);
    _renderers.clear();
    for (const auto& renderer : GetSceneObject()->GetComponentsInChildren<Renderer>(true))
        _renderers.emplace_back(renderer, renderer->GetColor());
}

bool SkillSettingRange::IsShown() const {
    return _skill && Range().RangeType == RangeType() && (!IsTimingOnly() || _skill->IsSkillTiming());
}

void SkillSettingRange::SetSkillMode(const data::Skill& skill, const ISkillSettingAgent& agent) {
    _skill = &skill;
    _isBeforeActive = false;
    _saveTimingRate = 0;
    if (IsShown()) Layout(agent);
}

void SkillSettingRange::DispProcessSkillEffect(const Vector3& touchPos, const ISkillSettingAgent& agent,
                                               float timingRate, bool isFixedCenter) {
    if (!IsShown()) return;
    GetSceneObject()->SetActive(true);
    if (!std::exchange(_isBeforeActive, true)) Fade(0, 1, false);
    Place(touchPos, agent, timingRate, isFixedCenter);
    if (!IsTimingOnly()) _saveTimingRate = timingRate;
}

void SkillSettingRange::HideSkillEffect() {
    GetSceneObject()->SetActive(false);
    _isBeforeActive = false;
}
void SkillSettingRange::FadeOutSkillEffect() {
    if (GetSceneObject()->IsActiveInHierarchy()) Fade(1, 0, true);
}

void SkillSettingRange::Fade(float from, float to, bool hides) {
    SetAlpha(from);
    const auto fade = [this, from, to, hides](CancellationToken token) -> Task<> {
        const auto self = Ptr<SkillSettingRange>(this);
        for (float rate = 0; rate < 1;) {
            co_await GetAppTask().Yield(token);
            rate = std::min(rate + TimeEx::ClampUnscaledDeltaTime() * c_fadeVelocity, 1.0f);
            self->SetAlpha(std::lerp(from, to, rate));
        }
        if (hides) self->HideSkillEffect();
    };
    AsyncFlow::CancellableTaskRun(_fade, fade, GetCancellationToken());
}
void SkillSettingRange::SetAlpha(float alpha) {
    for (const auto& [renderer, color] : _renderers) {
        if (renderer) renderer->SetColor({color.r, color.g, color.b, color.a * alpha});
    }
}

Task<> SkillSettingRange::ExecuteSkillEffect() {
    const auto object = GetSceneObject();
    if (!object->IsActiveSelf()) {
        HideSkillEffect();
        co_return;
    }
    const bool hasGauge = _skill && _skill->IsSkillTiming();
    if (!IsTimingOnly() && hasGauge && _saveTimingRate >= _skill->JustTimingThreshold) {
        DispTimingMaxEffectParticle().Forget();
        if (_systemSePlayer) _systemSePlayer->PlaySe(ui::SystemSeCue::ing_skill_just).Forget();
    }
    if (const auto animator = object->GetComponent<Animator>()) {
        animator->Play(c_endState);
        co_await GetAppTask().WaitUntil([animator] {
            return ui::AnimationUtility::CheckAnimatorPlayEnd(animator, NameHash(c_endState));
        });
        HideSkillEffect();
    } else {
        FadeOutSkillEffect();
    }
}

void SkillSettingRange::PutBeforeExecutor(const Vector3& touchPos, const ISkillSettingAgent& agent) {
    const auto direction = Direction(agent.ExecutorPosition(), touchPos);
    GetTransform()->SetPositionAndRotation(
        agent.ExecutorPosition() + direction * agent.ExecutorRange().GetSafeRadius(), Facing(direction));
}

Task<> SkillSettingRange::PlayStars(std::string effectName, Vector3 position, Quaternion rotation,
                                    float scale) {
    const auto effect = co_await ui::EffectManager::GetInstance()->Play(
        ui::EffectType::None, "InGame/" + effectName, position, rotation, {}, {}, GetCancellationToken());
    if (const auto node = effect ? effect->Main_Node() : nullptr)
        node->GetTransform()->SetLocalScale({scale, 1, scale});
}

// ---- Circles

void SkillSettingRing::SetRadius(float radius) {
    const float outer = radius * RingScaleCollectCommon;
    const float inner = std::max(outer - 0.05f, 0.0f);
    _j001->SetLocalScale({outer, 1, outer});
    if (_j002) _j002->SetLocalScale({inner, 1, inner});
}
void SkillSettingRing::Place(const Vector3& touchPos, const ISkillSettingAgent& agent, float timingRate,
                             bool isFixedCenter) {
    GetTransform()->SetPosition(isFixedCenter ? agent.ExecutorPosition() : touchPos);
}
Task<> SkillSettingRing::DispTimingMaxEffectParticle() {
    return PlayStars("Eff_Skill_RangeRingStar_000_CMN", GetTransform()->Position(), Quaternion::Identity,
                     Range().VariableMinMax.Max);
}

void SkillSettingRingTiming::Place(const Vector3& touchPos, const ISkillSettingAgent& agent, float timingRate,
                                   bool isFixedCenter) {
    SkillSettingRing::Place(touchPos, agent, timingRate, isFixedCenter);
    const auto& extent = Range().VariableMinMax;
    SetRadius(std::lerp(extent.Min, extent.Max, std::clamp(timingRate, 0.0f, 1.0f)));
}

// ---- Rectangles

void SkillSettingRectangle::SetLength(float reach, const ISkillSettingAgent& agent) {
    const float length = std::max(reach - agent.ExecutorRange().GetSafeRadius(), 0.0f);
    const float y = _j001->LocalPosition().y;
    _j001->SetLocalPosition({0, y, length / 2});
    _j001->SetLocalScale({Range().Width(), 1, length});
}
Task<> SkillSettingRectangle::DispTimingMaxEffectParticle() {
    const auto size = _j001->LocalScale();
    for (const float side : {-0.5f, 0.5f}) {
        const auto edge = GetTransform()->TransformPoint({side * size.x, 0, size.z / 2});
        co_await PlayStars("Eff_Skill_RangeRectangleStar_001_CMN", edge, GetTransform()->Rotation(),
                           size.z / 2);
    }
    co_await PlayStars("Eff_Skill_RangeRectangleStar_000_CMN", GetTransform()->TransformPoint({0, 0, size.z}),
                       GetTransform()->Rotation(), size.x / 2);
}
void SkillSettingRectangleTiming::Place(const Vector3& touchPos, const ISkillSettingAgent& agent,
                                        float timingRate, bool isFixedCenter) {
    PutBeforeExecutor(touchPos, agent);
    const auto& extent = Range().VariableMinMax;
    SetLength(std::lerp(extent.Min, extent.Max, std::clamp(timingRate, 0.0f, 1.0f)), agent);
}

// ---- Fans

void SkillSettingFan::Layout(const ISkillSettingAgent& agent) {
    const float radius = Range().VariableMinMax.Max;
    for (const auto& part : {_j001.Get(), _gauge.Get()}) {
        part->SetMesh(FanMesh(std::clamp(Range().FanAngle(), 0.0f, 360.0f)));
        part->GetTransform()->SetLocalScale({radius, 1, radius});
    }
}
void SkillSettingFan::Place(const Vector3& touchPos, const ISkillSettingAgent& agent, float timingRate,
                            bool isFixedCenter) {
    const auto executor = agent.ExecutorPosition();
    GetTransform()->SetPositionAndRotation(isFixedCenter ? executor : touchPos,
                                           Facing(Direction(executor, touchPos)));
    const float filled = Range().VariableMinMax.Max * std::clamp(timingRate, 0.0f, 1.0f);
    _gauge->GetTransform()->SetLocalScale({filled, 1, filled});
}
Task<> SkillSettingFan::DispTimingMaxEffectParticle() {
    return PlayStars("Eff_Skill_RangeRingStar_000_CMN", GetTransform()->Position(),
                     GetTransform()->Rotation(), Range().VariableMinMax.Max);
}

}  // namespace game::battle
