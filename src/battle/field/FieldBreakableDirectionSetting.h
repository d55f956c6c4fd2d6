#pragma once

#include <array>

#include "framework/async/Cancellation.h"
#include "framework/core/ComponentCache.h"
#include "framework/settings/GameEnums.h"
#include "platform/math/Stored.h"
#include "platform/record/Fields.h"
#include "platform/template/Serialized.h"
#include "ui/effects/EffectInfo.h"

namespace platform {
class Collider;
class RigidBody;
}  // namespace platform

namespace game::battle {

ENUM(BreakType, Default, Skill, SpecialSkill, Defeat);
ENUM(BreakEffectSize, Small, Middle, Large);

struct BreakPieceColor {
    platform::Color Color;
    FIELDS(BreakPieceColor, Color)
};

// How a model breaks: which effect shows it, the colours of its pieces, and the broken model that stays.
class FieldBreakableDirectionSetting final : public CancellationComponent {
public:
    enum ParticleNum { Box01, Box02, Triangle01, Triangle02, Box03, Triangle03, MAX };
    static constexpr std::array<const char*, MAX> ParticleNameList{
        "Main_Box01", "Main_Box02", "Main_triangle01", "Main_triangle02", "Main_Box03", "Main_triangle03"};

    // The pieces fly away from the target position. The end action runs when they are there, or at once when
    // there are none.
    void Play(Ptr<Transform> root, const Vector3& targetPosition, const ui::EffectTarget& effectTarget,
              BreakType breakType, std::function<void()> endAction, CancellationToken cancellationToken);

    std::string GetBreakEffectName(BreakType breakType) const;
    std::string BreakEffectName() const { return GetBreakEffectName(BreakType::Default); }
    std::string BreakSkillEffectName() const { return GetBreakEffectName(BreakType::Skill); }
    std::string BreakDefeatEffectName() const { return GetBreakEffectName(BreakType::Defeat); }
    void GetNeedPreloadEffectList(std::vector<std::string>& names) const;  // appends them
    Color GetColor(size_t index, const std::optional<Color>& defaultColor = {}) const;

private:
    Task<> PlayEffect(std::string effectName, float angle, ui::EffectTarget effectTarget,
                      std::function<void()> endAction, CancellationToken token);
    void ColorPieces(const ui::EffectInfo& effect) const;

    Serialized<std::vector<BreakPieceColor>> _effectColor{"effectColor"};  // in the order of the names
    Serialized<BreakEffectSize> _breakEffectSize{"breakEffectSize", BreakEffectSize::Middle};
};

// One broken piece, for the animations of models.
class FieldBreakablePiece final : public Component {
public:
    void DisableBreakablePiece();  // it stays where it is
    void AddForce(const Vector3& force);

private:
    Ptr<RigidBody> Body();
};

}  // namespace game::battle
