#pragma once

#include "data/records/UserCharacter.h"
#include "platform/container/Inject.h"

namespace game::battle {
struct IExplorerPowerBuffFactory;
}
namespace game::world {
struct ICharacterBuffRegister;
}

namespace game::screens {

// Gives the characters on a diorama the buffs of their team: those of all ornaments there, and those of the
// player's explorer power.
class FormationBuffSetter final : public Object {
public:
    struct Ornament {
        data::UserOrnament UserOrnament;
        EnumElementType DioramaElement = EnumElementType::Unknown;  // of its place
    };
    struct Character {
        std::string UniqueId;
        int DioramaOrder = 0;
        bool IsElementsMatch = false;
        world::ICharacterBuffRegister* BuffRegister = nullptr;
    };

    // In place of all that they had before.
    void UpdateBuffEffects(const std::vector<Ornament>& ornaments, const std::vector<Character>& characters,
                           int64_t receiveExplorerPowerFundPassLevel) const;

private:
    Inject<battle::IExplorerPowerBuffFactory> _explorerPowerBuffFactory;
};

}  // namespace game::screens
