#include "battle/ai/AIController.h"
#include "battle/ai/PseudoAvoidance.h"
#include "battle/mapgen/InGameNavMesh.h"
#include "battle/units/Character.h"
#include "world/movement/MoveCharacterModule.h"
#include "world/movement/NavMeshController.h"

// What others change of a battle character for a while.
namespace game::battle {

namespace {

AutoReleaseHandle Join(std::initializer_list<AutoReleaseHandle> handles) {
    return std::make_shared<AutoReleaseObjectBinder>(std::vector(handles));
}

constexpr auto c_ignoreBattleTarget =
    static_cast<CharacterStateFlag>(static_cast<int>(CharacterStateFlag::IgnoreChangeInBattleTarget) |
                                    static_cast<int>(CharacterStateFlag::IgnoreSetInBattleTarget));

}  // namespace

bool BaseCharacterController::IsInvincible() const {
    return _autoReleaseProvider_Invincible && _autoReleaseProvider_Invincible->HasEnter();
}
bool BaseCharacterController::IsSuperArmor() const {
    return _autoReleaseProvider_SuperArmor && _autoReleaseProvider_SuperArmor->HasEnter();
}
AutoReleaseHandle BaseCharacterController::AutoReleaseInvincible() {
    return TakeHandle(_autoReleaseProvider_Invincible, this);
}
AutoReleaseHandle BaseCharacterController::AutoReleaseSuperArmor() {
    return TakeHandle(_autoReleaseProvider_SuperArmor, this);
}
AutoReleaseHandle BaseCharacterController::AutoReleaseIgnoreMoveBraking() {
    return TakeHandle(_autoReleaseProvider_IgnoreMoveBraking, this);
}
AutoReleaseHandle BaseCharacterController::AutoReleaseMoveBrakingMinSpeed() {
    return TakeHandle(_autoReleaseProvider_MoveBrakingMinSpeed, this);
}
AutoReleaseHandle BaseCharacterController::AutoReleaseIgnoreMoveRotation() {
    return TakeHandle(
        _autoReleaseProvider_IgnoreMoveRotation, this,
        [this] { MoveCharacterModule().IsIgnoreRotation = true; },
        [this] { MoveCharacterModule().IsIgnoreRotation = false; });
}

// The newest element counts.
AutoReleaseHandle BaseCharacterController::AutoReleaseFieldElement(EnumElementType param) {
    using Provider = AutoReleaseStackProvider<EnumElementType>;
    if (!_autoReleaseProvider_FieldElement) {
        _autoReleaseProvider_FieldElement =
            std::make_shared<Provider>(AutoValidationAdapter(this), nullptr, nullptr,
                                       [this](const EnumElementType&, Provider& provider) {
                                           const auto& first = provider.FirstNode();
                                           _fieldElement = first ? first->Value : EnumElementType::Unknown;
                                       });
    }
    return _autoReleaseProvider_FieldElement->CreateAutoRelease(param);
}

// Any release brings the usual distance back.
AutoReleaseHandle BaseCharacterController::AutoReleaseFieldObjectSearchDistance(float searchDistance) {
    if (!_autoReleaseProvider_FieldObjectSearchDistance) {
        _autoReleaseProvider_FieldObjectSearchDistance = std::make_shared<AutoReleaseStackProvider<float>>(
            AutoValidationAdapter(this), [this](float distance) { FieldObjectSearchDistance = distance; },
            [this](float) { FieldObjectSearchDistance = 0; });
    }
    return _autoReleaseProvider_FieldObjectSearchDistance->CreateAutoRelease(searchDistance);
}

// The highest priority counts, of equal ones the newest.
AutoReleaseHandle BaseCharacterController::AutoReleaseMoveBrakingParam(const MoveBrakingParam& param) {
    using Provider = AutoReleaseStackProvider<MoveBrakingParam>;
    if (!_autoReleaseProvider_MoveBrakingParam) {
        _autoReleaseProvider_MoveBrakingParam = std::make_shared<Provider>(
            AutoValidationAdapter(this), nullptr, nullptr,
            [this](const MoveBrakingParam&, const Provider& provider) {
                _moveBrakingParam.reset();
                for (const auto& each : provider.CachedEnumerateValue()) {
                    if (!_moveBrakingParam || each.Priority > _moveBrakingParam->Priority)
                        _moveBrakingParam = each;
                }
            });
    }
    return _autoReleaseProvider_MoveBrakingParam->CreateAutoRelease(param);
}

AutoReleaseHandle BaseCharacterController::AutoReleaseCharacterStateFlag(CharacterStateFlag flags) {
    if (!_autoReleaseProvider_CharacterStateFlag) {
        _autoReleaseProvider_CharacterStateFlag =
            std::make_shared<AutoReleaseFlagProvider<CharacterStateFlag>>(
                AutoValidationAdapter(this),
                [this](const CharacterStateFlag& flag) { SetCharacterStateFlag(flag, true); },
                [this](const CharacterStateFlag& flag) { SetCharacterStateFlag(flag, false); });
    }
    return _autoReleaseProvider_CharacterStateFlag->CreateAutoRelease(flags);
}

// Those that are there already end with the first handle.
AutoReleaseHandle BaseCharacterController::AutoReleaseIgnoreBuffCreateId(const std::string& createId) {
    if (!_autoReleaseProviderIgnoreBuffCreateIds) {
        _autoReleaseProviderIgnoreBuffCreateIds = std::make_shared<AutoReleaseKeyProvider<std::string>>(
            AutoValidationAdapter(this), [this](const std::string& id) {
                if (!_buffModule) return;
                _buffModule->UnregisterBuffMatch([&](const world::BuffContainer_Base& container) {
                    return container.CreateId() == world::BuffCreateId(id);
                });
            });
    }
    return _autoReleaseProviderIgnoreBuffCreateIds->CreateAutoRelease(createId);
}

bool BaseCharacterController::IsValidBuffCreateId(world::BuffCreateId createId) const {
    return createId.IsEmpty() || !_autoReleaseProviderIgnoreBuffCreateIds ||
           _autoReleaseProviderIgnoreBuffCreateIds->GetCounter(std::string(createId.Raw())) == 0;
}

// ---- Through the AI

AutoReleaseHandle BaseCharacterController::AutoReleaseSetAIStateFlag(AIStateFlag flags) {
    return BaseAIController()->AutoReleaseSetAIStateFlag(flags);
}
AutoReleaseHandle BaseCharacterController::AutoReleaseForceSearchTarget() {
    return AutoReleaseSetAIStateFlag(AIStateFlag::ForceSearchTarget);
}
AutoReleaseHandle BaseCharacterController::AutoReleaseTargetUnsearchable() {
    return AutoReleaseSetAIStateFlag(AIStateFlag::TargetUnsearchable);
}
AutoReleaseHandle BaseCharacterController::AutoReleaseStopCharacterMove() {
    return BaseAIController()->AutoReleaseStopDefaultMoveStrategy();
}
AutoReleaseHandle BaseCharacterController::AutoReleaseStopCharacterAttack() {
    return BaseAIController()->AutoReleaseStopDefaultAttackStrategy();
}
AutoReleaseHandle BaseCharacterController::AutoReleaseIgnoreIdleAction() {
    return Join({AutoReleaseSetAIStateFlag(AIStateFlag::IgnoreIdleAction)});
}
AutoReleaseHandle BaseCharacterController::AutoReleaseIgnoreBattleAction() {
    return Join(
        {AutoReleaseSetAIStateFlag(WithFlags(AIStateFlag::TargetUnsearchable, AIStateFlag::IgnoreAttack)),
         AutoReleaseCharacterStateFlag(c_ignoreBattleTarget)});
}
AutoReleaseHandle BaseCharacterController::AutoReleaseIgnoreDefaultBattleAction() {
    return Join({AutoReleaseStopCharacterAttack(), AutoReleaseTargetUnsearchable(),
                 AutoReleaseCharacterStateFlag(c_ignoreBattleTarget)});
}
AutoReleaseHandle BaseCharacterController::AutoReleaseStopAllAction() {
    return Join({AutoReleaseStopCharacterAttack(), AutoReleaseStopCharacterMove(),
                 AutoReleaseCharacterStateFlag(
                     WithFlags(CharacterStateFlag::StopAllAction, CharacterStateFlag::IgnoreUseSkill))});
}

AutoReleaseHandle BaseCharacterController::AutoReleaseIgnoreRepulsiveForceFlag(RelativeTargetFlags flags) {
    return _repulsiveForceController ? _repulsiveForceController->AutoReleaseIgnoreRepulsiveForceFlag(flags)
                                     : nullptr;
}
AutoReleaseHandle BaseCharacterController::AutoReleaseSkillAreaMask() {
    return SkillPathSamplingParam().GetAutoReleaseObjectAreaMask(NavMeshController());
}

}  // namespace game::battle
