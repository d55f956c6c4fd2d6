/*
 * Hands each kind of battle's parameter to the factory of its result screen, wrapped in that
 * screen's arguments; the type of the shared pointer picks the overload.
 */
#include "screens/duel/BattleResultScreens.h"

#include "platform/container/Factory.h"
#include "screens/duel/DuelBattleResult.h"
#include "screens/duel/FriendBattleResult.h"
#include "screens/duel/RaidResult.h"

namespace game::screens {

auto BattleResultScreens::Create(std::shared_ptr<usecases::RaidResultParam> param) -> Screen {
    return _raidResultFactory->Create({std::move(param)});
}
auto BattleResultScreens::Create(std::shared_ptr<usecases::FriendBattleResultParam> param) -> Screen {
    return _friendBattleResultFactory->Create({std::move(param)});
}
auto BattleResultScreens::Create(std::shared_ptr<usecases::DuelBattleResultParam> param) -> Screen {
    return _duelBattleResultFactory->Create({std::move(param)});
}

}  // namespace game::screens
