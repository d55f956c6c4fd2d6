/*
 * Plays the effect that shows a model breaking, for field objects and for characters alike. Play
 * picks the effect name from size and break type, works out the direction away from the target,
 * and hands both to PlayEffect. That waits for the effect, turns and colours it, shows the broken
 * model and then runs the end action, with which callers remove the intact model. Names and
 * colours are paired by index, so their order matters.
 */
#include "battle/field/FieldBreakableDirectionSetting.h"

#include "battle/units/Character.h"
#include "platform/particle/ParticleSystem.h"
#include "platform/physics/Collider.h"
#include "platform/physics/RigidBody.h"
#include "platform/record/Records.h"
#include "platform/template/Template.h"
#include "ui/effects/EffectManager.h"

namespace game::battle {

RECORDS(BreakPieceColor)
static const ComponentType<FieldBreakableDirectionSetting> s_directionSettingType;
static const ComponentType<FieldBreakablePiece> s_pieceType;

void FieldBreakableDirectionSetting::Play(Ptr<Transform> root, const Vector3& targetPosition,
                                          const ui::EffectTarget& effectTarget, BreakType breakType,
                                          std::function<void()> endAction,
                                          CancellationToken cancellationToken) {
    const auto effectName = GetBreakEffectName(breakType);
    // Reached for a break type the name table doesn't cover. The end action still runs, so the
    // caller's model doesn't stay behind.
    if (effectName.empty()) {
        if (endAction) endAction();
        return;
    }
    // Only the horizontal direction counts, as a turn about the y axis with 0 along +z. A root at
    // (3, 0, 0) and a target at the origin give atan2(3, 0), or 90 degrees. When both share a spot
    // there is no direction, and the angle is 0.
    const auto away = root->Position() - targetPosition;
    const bool isSamePlace = away.x * away.x + away.z * away.z < 1e-15f;
    const float angle = isSamePlace ? 0 : std::atan2(away.x, away.z) * Maths::Rad2Deg;
    PlayEffect(effectName, angle, effectTarget, std::move(endAction), LinkedToken(cancellationToken))
        .Forget();
}

// Name, target and end action are taken by value, because the task goes on after Play has returned
// and its references may be gone.
Task<> FieldBreakableDirectionSetting::PlayEffect(std::string effectName, float angle,
                                                  ui::EffectTarget effectTarget,
                                                  std::function<void()> endAction, CancellationToken token) {
    const auto effect = co_await ui::EffectManager::GetInstance()->PlayTarget(
        ui::EffectType::Game, std::move(effectName), std::move(effectTarget), {}, std::move(token));
    if (effect) {
        const auto rotation = Quaternion::Euler(0, angle, 0);
        effect->NodeAction([&](SceneObject& node) { node.GetTransform()->SetLocalRotation(rotation); });
        ColorPieces(*effect);
    }
    // These two steps don't depend on the effect: without one, the models are still swapped. The
    // broken model comes first, so there is no moment with neither shown.
    if (const auto brokenModel = GetSceneObject()->Find("break_model")) brokenModel->SetActive(true);
    if (endAction) endAction();
}

void FieldBreakableDirectionSetting::ColorPieces(const ui::EffectInfo& effect) const {
    const auto controller = effect.Main_Controller();
    const auto particle = controller ? controller->MainParticle() : nullptr;
    if (!particle) return;
    // The index goes on past a piece the effect lacks, so the others keep their own colours. With
    // two colours set, Main_Box01 and Main_Box02 get them and the rest turn white.
    for (size_t i = 0; i < ParticleNameList.size(); ++i) {
        const auto piece = particle->GetSceneObject()->Find(ParticleNameList[i]);
        if (const auto pieces = piece ? piece->GetComponent<ParticleSystem>() : nullptr)
            pieces->SetStartColor(GetColor(i));
    }
}

std::string FieldBreakableDirectionSetting::GetBreakEffectName(BreakType breakType) const {
    // Rows follow the order of BreakEffectSize, whose value is the row index, so a new size needs
    // its row in the same place. Middle with SpecialSkill gives row 1, column 1:
    // BrokenPieceSkill_Middle.
    static constexpr const char* c_names[][3]{
        {"BrokenPiece_Small", "BrokenPieceSkill_Small", "Object_BreakPieceDefeatS_000"},
        {"BrokenPiece_Middle", "BrokenPieceSkill_Middle", "Object_BreakPieceDefeatM_000"},
        {"BrokenPiece_Large", "BrokenPieceSkill_Large", "Object_BreakPieceDefeatL_000"}};
    const auto& names = c_names[static_cast<size_t>(_breakEffectSize.Get())];
    switch (breakType) {
        case BreakType::Default:
            return names[0];
        case BreakType::Skill:
        case BreakType::SpecialSkill:
            return names[1];
        case BreakType::Defeat:
            return names[2];
    }
    return {};
}

void FieldBreakableDirectionSetting::GetNeedPreloadEffectList(std::vector<std::string>& names) const {
    // SpecialSkill is left out because it shares its name with Skill.
    for (const auto type : {BreakType::Default, BreakType::Defeat, BreakType::Skill})
        names.push_back(GetBreakEffectName(type));
}

Color FieldBreakableDirectionSetting::GetColor(size_t index, const std::optional<Color>& defaultColor) const {
    const auto& colors = _effectColor.Get();
    return index < colors.size() ? colors[index].Color : defaultColor.value_or(Color::White);
}

// ---- Characters break the same way

void BaseCharacterController::PlayBreakEffectAndClearAlpha() {
    const auto setting = GetSceneObject()->GetComponentInChildren<FieldBreakableDirectionSetting>(true);
    if (!setting) {
        ClearAlpha();
        return;
    }
    const auto attacker = DyingInfo ? DyingInfo->Attacker : nullptr;
    const auto position = attacker ? attacker->AttackerPosition() : std::nullopt;
    // Without a known attacker, a point just in front of the character stands in, so the pieces
    // fly backwards: facing +z, the angle becomes 180. The alpha is cleared by the end action, not
    // before the effect has been awaited.
    setting->Play(
        GetTransform(), position.value_or(GetTransform()->Position() + GetTransform()->Forward()),
        EventOwnerEffectTarget(), BreakType::Defeat, [this] { ClearAlpha(); }, GetCancellationToken());
}

// ---- A single piece

Ptr<RigidBody> FieldBreakablePiece::Body() { return GetSceneObject()->GetOrAddComponent<RigidBody>(); }

// A kinematic body no longer answers to forces, and without its collider nothing bumps into it.
// Body adds a rigid body if the piece has none yet.
void FieldBreakablePiece::DisableBreakablePiece() {
    Body()->SetKinematic(true);
    if (const auto collider = GetComponent<Collider>()) collider->SetEnabled(false);
}
void FieldBreakablePiece::AddForce(const Vector3& force) { Body()->AddImpulse(force); }

}  // namespace game::battle
