/*
 * Takes over the ship's whole list at each update and tells the delegate only of logs whose
 * ActionId wasn't held before.
 */
#include "world/map/ActionLogHolder.h"

#include <algorithm>

namespace game::world {

void ActionLogHolder::UpdateActionLog(const data::OtherShip* otherShip) {
    if (!otherShip) return _allActionLogs.clear();

    ActionLogs newLogs;
    for (const auto& log : otherShip->UserActionLogs) {
        if (std::ranges::find(_allActionLogs, log.ActionId, &data::UserActionLog::ActionId) ==
            _allActionLogs.end())
            newLogs.push_back(log);
    }
    // Replaced before the call, so that a delegate that reads AllActionLogs already finds the new
    // list.
    _allActionLogs = otherShip->UserActionLogs;
    if (!newLogs.empty() && _updateDelegate) _updateDelegate->OnAddNewActionLog(newLogs);
}

void ActionLogHolder::RemoveActionLog(const std::string& actionLogId) {
    std::erase_if(_allActionLogs, [&](const auto& log) { return log.ActionId == actionLogId; });
}

}  // namespace game::world
