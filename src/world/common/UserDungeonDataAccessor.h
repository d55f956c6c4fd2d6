#pragma once

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/scene/Component.h"

namespace game::data {
class UserDungeons;
}

namespace game::world {

// Gives scene objects that no container made the player's dungeons. One for the whole run of the program.
class UserDungeonDataAccessor final : public Component {
public:
    Ptr<data::UserDungeons> UserDungeons() const { return _userDungeons; }

private:
    Inject<data::UserDungeons> _userDungeons;
};

}  // namespace game::world
