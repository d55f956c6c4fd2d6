#include "world/common/UserDungeonDataAccessor.h"

#include "platform/template/Template.h"

namespace game::world {

static const ComponentType<UserDungeonDataAccessor> s_userDungeonDataAccessorType;

}  // namespace game::world
