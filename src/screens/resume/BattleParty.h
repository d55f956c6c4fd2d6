#pragma once

#include "data/records/UserFormation.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/OrnamentRows.h"
#include "framework/Platform.h"
#include "platform/task/Task.h"

namespace game::ui {
struct IBattleResourceSource;
}

namespace game::screens {

// What a battle has to load of the teams in it.
class BattleParty {
public:
    void Add(const data::UserFormation& formation);  // of the player
    void Add(const data::UserFriendFormation& formation);
    Task<> Load(Ptr<ui::IBattleResourceSource> source) const;

private:
    template <class Character>
    void AddLeader(const Character& leader);

    std::vector<data::CharacterVariant> _leaders, _characters;
    std::vector<std::string> _dioramas;  // of the leaders
    std::vector<data::OrnamentVariant> _ornaments;
};

}  // namespace game::screens
