#pragma once

#include <string>
#include <vector>

#include "data/records/UserDungeon.h"
#include "data/records/UserFormation.h"

namespace game::data {
class MstCharacters;
class MstConst;
struct CharacterVariant;
}  // namespace game::data

// The first battle of all, which a new player fights with a party that isn't his own.
namespace game::scenes {

struct TutorialBattleStarter {
    static data::UserDungeon StartTutorialDungeon(const data::MstConst& mstConst);
};

// Its characters count as the player's until Dispose, or until the player's own are loaded anew.
class TutorialBattleFormations {
public:
    TutorialBattleFormations(const data::MstCharacters& mstCharacters, const data::MstConst& mstConst);
    void Dispose();

    std::vector<data::CharacterVariant> GetCharacterVariants() const;  // the leader first
    std::string GetLeaderCharacterDiorama() const;                     // the address of what he stands on
    const data::UserFormation& GetCurrentFormation() const { return _formation; }

private:
    std::vector<std::string> _uniqueIds;
    data::UserFormation _formation;
};

}  // namespace game::scenes
