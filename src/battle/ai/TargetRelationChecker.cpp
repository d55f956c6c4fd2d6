/*
 * Translates flags relative to the searcher, such as my side or other side, into concrete target
 * types. The modes of battle differ only in the set of opposing types, which each constructor
 * works out once from the own type and hands to the base class. IsMatch goes through the same
 * conversion as a search does, so both agree on who is meant.
 */
#include "battle/ai/TargetRelationChecker.h"

namespace game::battle {

namespace {

TargetTypeFlag OtherSide_Adventure(TargetType ownType) {
    using enum TargetTypeFlag;
    // A Friend or a FieldObject has no opponents in this mode, so OtherSideCharacter adds nothing
    // for them.
    return ownType == TargetType::Player ? Enemy : ownType == TargetType::Enemy ? Player : TargetTypeFlag{};
}

TargetTypeFlag OtherSide_Pvp(TargetType ownType) {
    using enum TargetTypeFlag;
    if (!IsCharacter(ownType)) return {};
    // All three parties less the own one: for an Enemy, 1 + 2 + 8 without 2 leaves Player and
    // Friend.
    return WithFlags(WithFlags(WithFlags(Player, Enemy), Friend), FlagOf(ownType), false);
}

}  // namespace

AdventureTargetRelationChecker::AdventureTargetRelationChecker(TargetType ownType)
    : TargetRelationChecker(ownType, OtherSide_Adventure(ownType)) {}
PvpTargetRelationChecker::PvpTargetRelationChecker(TargetType ownType)
    : TargetRelationChecker(ownType, OtherSide_Pvp(ownType)) {}

// Who has no side means nobody.
TargetTypeFlag TargetRelationChecker::ConvertFlagToTargetTypes(RelativeTargetFlags flags) const {
    using enum TargetTypeFlag;
    TargetTypeFlag types{};
    // Has to come first, because the force and field object flags below don't look at the owner.
    if (_ownType == TargetType::None) return types;
    if (HasAny(flags, RelativeTargetFlags::PlayerForce)) types = WithFlags(types, Player);
    if (HasAny(flags, RelativeTargetFlags::EnemyForce)) types = WithFlags(types, Enemy);
    if (HasAny(flags, RelativeTargetFlags::FieldObject)) types = WithFlags(types, FieldObject);
    if (HasAny(flags, RelativeTargetFlags::MySideCharacter)) types = WithFlags(types, FlagOf(_ownType));
    if (HasAny(flags, RelativeTargetFlags::OtherSideCharacter)) types = WithFlags(types, _otherSide);
    return types;
}

bool TargetRelationChecker::IsMatch(const Ptr<ITarget>& target, RelativeTargetFlags flags) const {
    // A target of type None has no flag bit and so never matches.
    return target && HasAny(ConvertFlagToTargetTypes(flags), FlagOf(target->TargetOwnerInfo().TargetType));
}

}  // namespace game::battle
