/*
 * Collects from the formations of both sides what a battle must load. Both Add overloads append to
 * the same four lists, and Load passes these on in one call, so the teams have to be added first.
 */
#include "screens/resume/BattleParty.h"

#include "data/user/OwnedCopies.h"
#include "ui/resources/RemoteResourceInterfaces.h"

namespace game::screens {

// Fills both leader lists together, so they keep the same length and order.
template <class Character>
void BattleParty::AddLeader(const Character& leader) {
    _leaders.push_back(leader.CharacterVariant());
    _dioramas.push_back(leader.DioramaMasterData().PrefabName);
}

void BattleParty::Add(const data::UserFormation& formation) {
    // A formation whose leader isn't among the player's characters adds no leader and no diorama.
    if (const auto leader = data::UserCharacters().Get(formation.Leader().TargetUniqueId)) AddLeader(*leader);
    for (const auto& character : data::UserCharacters().GetAll(formation.CharacterPlacements()))
        _characters.push_back(character->CharacterVariant());
    for (const auto& ornament : data::UserOrnaments().GetAll(formation.OrnamentPlacements()))
        _ornaments.push_back(ornament->OrnamentVariant());
}

void BattleParty::Add(const data::UserFriendFormation& formation) {
    if (const auto* leader = formation.Leader()) AddLeader(*leader);
    for (const auto& character : formation.UserCharacters) {
        // The slots of this formation can be empty, and such slots are skipped.
        if (character) _characters.push_back(character->CharacterVariant());
    }
    for (const auto& ornament : formation.UserOrnaments) {
        if (ornament) _ornaments.push_back(ornament->OrnamentVariant());
    }
}

Task<> BattleParty::Load(Ptr<ui::IBattleResourceSource> source) const {
    return source->Load(_leaders, _dioramas, _characters, _ornaments);
}

}  // namespace game::screens
