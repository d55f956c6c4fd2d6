#pragma once

#include <array>

#include "battle/ai/Target.h"
#include "platform/object/Implements.h"

// Who is friend and who is foe, by the mode of battle.
namespace game::battle {

class TargetRelationChecker : public ITargetRelationChecker {
public:
    bool IsMatch(const Ptr<ITarget>& target, RelativeTargetFlags flags) const override;
    TargetTypeFlag ConvertFlagToTargetTypes(RelativeTargetFlags flags) const override;

protected:
    TargetRelationChecker(TargetType ownType, TargetTypeFlag otherSide)
        : _ownType(ownType), _otherSide(otherSide) {}

private:
    TargetType _ownType;
    TargetTypeFlag _otherSide;
};

// Makes one for each side and hands out the same again.
template <class T>
class TargetRelationCheckerFactory final : public Object, public Implements<ITargetRelationCheckerFactory> {
public:
    std::shared_ptr<const ITargetRelationChecker> Create(TargetType ownType) override {
        auto& checker = _checkers.at(static_cast<size_t>(ownType));
        if (!checker) checker = std::make_shared<const T>(ownType);
        return checker;
    }

private:
    std::array<std::shared_ptr<const T>, 5> _checkers;
};

// The player's party against enemies.
class AdventureTargetRelationChecker final : public TargetRelationChecker {
public:
    using Factory = TargetRelationCheckerFactory<AdventureTargetRelationChecker>;
    explicit AdventureTargetRelationChecker(TargetType ownType);
};

// Duels: the player's party, the opponent's and enemies, each against both others.
class PvpTargetRelationChecker final : public TargetRelationChecker {
public:
    using Factory = TargetRelationCheckerFactory<PvpTargetRelationChecker>;
    explicit PvpTargetRelationChecker(TargetType ownType);
};

}  // namespace game::battle
