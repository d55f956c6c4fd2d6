#pragma once

#include <functional>
#include <optional>
#include <ranges>
#include <vector>

#include "battle/parties/CharacterGroup.h"
#include "battle/units/Attack.h"
#include "battle/units/BattleObject.h"
#include "battle/units/Character.h"
#include "framework/settings/MotionParams.h"
#include "platform/math/Color.h"
#include "world/movement/ContinuationMove.h"

namespace game::data {
struct Skill;
struct SkillVariableRangeDefinition;
}  // namespace game::data

namespace game::battle {

class EnemyController;
class EnemyGroupController;
struct ISkillSettingAgent;

struct BattleObjectControllerHelper {
    // Appends who has one of the labels; an object whose labels nobody has touched has none.
    template <class T, class Controllers>
    static void GetMatchLabelList(std::vector<Ptr<T>>& list, const Controllers& controllers,
                                  const data::ObjectLabelParam& labels) {
        for (const auto& controller : controllers) {
            const auto* own = controller ? controller->ObjectLabelIfCreated() : nullptr;
            if (own && own->HasLabel(labels)) list.push_back(controller);
        }
    }
};

struct BattleObjectUtility {
    // What the ground is made of, from its tag; Unknown where there is none.
    static EnumElementType GetGroundElement(const Vector3& position, std::optional<Vector3> direction = {},
                                            std::optional<Vector3> offset = {},
                                            std::optional<float> maxDistance = {});
};

ENUM(EnumerateObjectLabelFlag, Player = 1, Enemy = 2, FieldObject = 4, EnemyGroup = 8);

struct BuffSkillCoolTimeCalculator {
    static float CalcBuffSkillCoolTimeValue(BaseCharacterController& controller, float coolTime);
};

struct BattleUtility {
    using LabeledPlayers = ILabeledCharacterCollection<UserCharacterController>;
    using LabeledEnemies = ILabeledCharacterCollection<EnemyController>;
    using LabeledEnemyGroups = ILabeledCharacterGroupCollection<EnemyGroupController>;
    using OnKnockBackStop = std::function<void(float stopInterval, world::ContinuationMoveStopType type)>;

    static CameraShakeParam GetCameraShakeParam(CameraShakeCreateType type, const AttackAction& attackAction);
    static Ptr<Transform> GetSkillRoot();                                  // where the objects of skills lie
    static void PaintStand(const SceneObject& model, const Color& color);  // shows on whose side a figure is
    static Task<ui::EffectInfoRef> PlaySkillReadyEffect(Ptr<BaseBattleObjectController> controller,
                                                        ui::EffectType effectType,
                                                        CancellationToken token = {});
    // The shape of an aimed skill around the transform, which moves there. None for a fan that grows.
    static world::Range CreateSkillRange(const data::Skill& skill, const Vector3& targetPosition,
                                         const ISkillSettingAgent& agent, const Ptr<Transform>& transform,
                                         float timingRate);
    static world::Range CreateSkillRange(const data::SkillVariableRangeDefinition& skillVariableRange,
                                         const Vector3& targetPosition, const ISkillSettingAgent& agent,
                                         const Ptr<Transform>& transform, float timingLength);

    // These append whom the labels name: players, enemies, members of groups, field objects, in this order.
    // Collections that are missing have nobody.
    static void GetMatchLabelObjectList(std::vector<Ptr<BaseBattleObjectController>>& list,
                                        EnumerateObjectLabelFlag flags, const data::ObjectLabelParam& labels,
                                        const Ptr<LabeledPlayers>& players,
                                        const Ptr<LabeledEnemies>& enemies,
                                        const Ptr<LabeledEnemyGroups>& enemyGroups);
    static void GetMatchLabelEnemyGroupList(std::vector<Ptr<EnemyGroupController>>& list,
                                            const data::ObjectLabelParam& labels,
                                            const Ptr<LabeledEnemyGroups>& enemyGroups);

    // Damage that counts: of a hit that takes HP.
    static data::MultiValue CountTotalDamage(const data::MultiValue& total, const DamageParam& damageParam,
                                             std::optional<int64_t> maxDamage = {});
    static data::MultiValue CountTotalDamage(const data::MultiValue& total, int64_t damage,
                                             std::optional<int64_t> maxDamage = {});

    static void ApplyKnockBack(const Ptr<world::NavMeshController>& navMeshController,
                               const Ptr<world::IMotionPresenter>& motionPresenter,
                               const KnockBackParam& knockBackParam, OnKnockBackStop onStop);
    static void PlayKnockBackMotion(const Ptr<world::IMotionPresenter>& motionPresenter,
                                    const KnockBackParam& knockBackParam);

    // By the way over the mesh; none when no way leads to any.
    static Ptr<ITarget> SearchNearestTarget(const Ptr<world::NavMeshController>& navMeshController,
                                            const std::vector<Ptr<ITarget>>& targets);
    static bool IsValidFieldObject(const Ptr<ITarget>& target);
    static bool IsValidCharacter(const Ptr<ITarget>& target);
    static bool IsValidDestroyableTarget(const Ptr<ITarget>& target);
    // Those of the targets that pass the test above.
    static auto FilterObjectOnly(const std::vector<Ptr<ITarget>>& targets) {
        return std::views::filter(targets, &IsValidFieldObject);
    }
    static auto FilterCharacterOnly(const std::vector<Ptr<ITarget>>& targets) {
        return std::views::filter(targets, &IsValidCharacter);
    }
    static auto FilterDestroyableOnly(const std::vector<Ptr<ITarget>>& targets) {
        return std::views::filter(targets, &IsValidDestroyableTarget);
    }

    // Where the body of a dying character begins to fly, and how far.
    static std::pair<Vector3, Vector3> GetBrowAwayParameters(const Ptr<Transform>& transform,
                                                             const DyingInfo& dyingInfo);
};

}  // namespace game::battle
