/*
 * Implements IAttacker in two ways on a common base that holds the identity. CreateAttackerInfo
 * hands out the runtime kind, which asks its owner anew on each call. ToCachedInfo turns that into
 * the cached kind, which keeps what was true at that moment. Code that wants to attribute a hit
 * after the attacker has left therefore has to make the cached one in time.
 */
#pragma once

#include "battle/ai/Target.h"
#include "battle/units/Attack.h"
#include "battle/units/CharacterStatus.h"

namespace game::battle {

// Descriptions of attackers: one follows its owner and is invalid when he is gone, a cached one goes on
// without him.
struct AttackerInfoFactory {
    // What is known about the attacker without asking his owner. CreateAttackerInfo takes it by
    // value, and the cached description receives a copy, including the pointers to processor,
    // gauge and logger.
    struct Identity {
        battle::TargetType TargetType = battle::TargetType::None;
        Ptr<IComboProcessor> ComboProcessor;
        Ptr<ITensionGaugeReceiver> TensionGaugeReceiver;
        Ptr<IAttackDamageLogger> AttackDamageLogger;
        std::string UniqueCharacterId;
        std::string CharacterId;
        std::string SkillName;
    };
    class BaseAttacker;
    class RuntimeAttacker;
    class CachedAttackerInfo;

    static AttackerInfo CreateAttackerInfo(Ptr<IAttackerOwner> owner, Identity identity);
};

// The inheritance from enable_shared_from_this has to stay public, and objects have to be made
// through make_shared; otherwise shared_from_this in the cached class throws.
class AttackerInfoFactory::BaseAttacker : public IAttacker,
                                          public std::enable_shared_from_this<BaseAttacker> {
public:
    explicit BaseAttacker(Identity identity) : _identity(std::move(identity)) {}

    Ptr<IComboProcessor> ComboProcessor() const override { return _identity.ComboProcessor; }
    Ptr<ITensionGaugeReceiver> TensionGaugeReceiver() const override {
        return _identity.TensionGaugeReceiver;
    }
    Ptr<IAttackDamageLogger> AttackDamageLogger() const override { return _identity.AttackDamageLogger; }
    bool IsPlayer() const override { return _identity.TargetType == TargetType::Player; }
    bool IsUserCharacter() const override { return battle::IsUserCharacter(_identity.TargetType); }
    const std::string& UniqueCharacterId() const override { return _identity.UniqueCharacterId; }
    const std::string& CharacterId() const override { return _identity.CharacterId; }
    const std::string& SkillName() const override { return _identity.SkillName; }
    bool IsSameTeam(const Ptr<BaseCharacterController>& characterController) const override;
    bool IsSameTeam(const Ptr<ITarget>& target) const override;
    bool IsSameCharacter(const Ptr<BaseCharacterController>& characterController) const override;

protected:
    // Const, so the answers drawn from it stay the same for the life of the description, also
    // after the owner has become invalid.
    const Identity _identity;
};

class AttackerInfoFactory::RuntimeAttacker final : public BaseAttacker {
public:
    RuntimeAttacker(Ptr<IAttackerOwner> owner, Identity identity)
        : BaseAttacker(std::move(identity)), _owner(std::move(owner)) {}

    // Both parts are needed: the pointer may be null, and an owner that still exists may no longer
    // count as an attacker.
    bool IsValidInfo() const override { return _owner && _owner->IsValidAttacker(); }
    const data::IBaseObjectStatus* Status() const override;
    std::optional<Vector3> AttackerPosition() const override;
    std::optional<Vector3> AttackerForward() const override;
    Ptr<BaseCharacterController> GetCharacterController() const override;
    AttackerInfo ToCachedInfo() const override;
    bool IsCachedInfo() const override { return false; }

private:
    Ptr<IAttackerOwner> _owner;
};

class AttackerInfoFactory::CachedAttackerInfo final : public BaseAttacker {
public:
    CachedAttackerInfo(Identity identity, const data::IBaseObjectStatus* status,
                       std::optional<Vector3> position, std::optional<Vector3> forward)
        : BaseAttacker(std::move(identity)), _position(position), _forward(forward) {
        // Without a status nothing is stored, and IsValidInfo and IsCachedInfo are both false from
        // then on, even if a position was passed.
        if (status) _status.emplace(*status);
    }

    bool IsValidInfo() const override { return _status.has_value(); }
    // Points into this object, so it is good for as long as the description is held.
    const data::IBaseObjectStatus* Status() const override { return _status ? &*_status : nullptr; }
    std::optional<Vector3> AttackerPosition() const override { return _position; }
    std::optional<Vector3> AttackerForward() const override { return _forward; }
    Ptr<BaseCharacterController> GetCharacterController() const override { return nullptr; }
    // Already a snapshot, so it returns itself and makes no second copy; caching twice costs
    // nothing.
    AttackerInfo ToCachedInfo() const override { return shared_from_this(); }
    bool IsCachedInfo() const override { return _status.has_value(); }

private:
    std::optional<CachedObjectStatus> _status;
    std::optional<Vector3> _position;
    std::optional<Vector3> _forward;
};

}  // namespace game::battle
