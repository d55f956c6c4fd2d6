#pragma once

#include <span>

#include "framework/Platform.h"
#include "platform/container/Inject.h"

namespace game::battle {
struct IBaseCharacterStatus;
}
namespace game::data {
class UserCharacters;
class UserFormations;
class UserOrnaments;
}  // namespace game::data

namespace game::screens {

class FormationBuffSetter;

// What a team is worth: all values of all its characters together.
class FormationTeamPowerCalculator final : public Object {
public:
    static int64_t CalcPower(const battle::IBaseCharacterStatus& status);
    // Throws when too large.
    static int CalcPower(std::span<const battle::IBaseCharacterStatus* const> statuses);
    int CalcPowerCurrentFormation() const;  // without a diorama on the screen; 0 without a leader

private:
    Inject<FormationBuffSetter> _formationBuffSetter;
    Inject<data::UserFormations> _userFormations;
    Inject<data::UserOrnaments> _userOrnaments;
    Inject<data::UserCharacters> _userCharacters;
};

}  // namespace game::screens
