/*
 * Keeps the action logs of one other ship behind separate interfaces for readers and for whoever
 * feeds it, and reports additions to a single delegate.
 */
#pragma once

#include <string>
#include <vector>

#include "data/records/OtherShip.h"
#include "framework/Platform.h"
#include "platform/object/Implements.h"

namespace game::world {

using ActionLogs = std::vector<data::UserActionLog>;

struct IActionLogGetter {
    virtual ~IActionLogGetter() = default;
    // Refers to the holder's own list, which the next update overwrites; copy what must last
    // longer.
    virtual const ActionLogs& AllActionLogs() const = 0;
};
struct IActionLogUpdateDelegate {
    virtual ~IActionLogUpdateDelegate() = default;
    // addLogs is a local of UpdateActionLog and ends with it, so a delegate must copy what it
    // keeps.
    virtual void OnAddNewActionLog(const ActionLogs& addLogs) = 0;
};
struct IActionLogTracker {
    virtual ~IActionLogTracker() = default;
    virtual void UpdateActionLog(const data::OtherShip* otherShip) = 0;  // none empties it
    virtual void RemoveActionLog(const std::string& actionLogId) = 0;
    virtual void SetUpdateDelegate(Ptr<IActionLogUpdateDelegate> updateDelegate) = 0;
};

// What the player of one other ship has done lately.
class ActionLogHolder final : public Object, public Implements<IActionLogGetter, IActionLogTracker> {
public:
    const ActionLogs& AllActionLogs() const override { return _allActionLogs; }
    void UpdateActionLog(const data::OtherShip* otherShip) override;
    void RemoveActionLog(const std::string& actionLogId) override;
    // Replaces the former delegate. With a null one the list is still updated, but nobody is told.
    void SetUpdateDelegate(Ptr<IActionLogUpdateDelegate> updateDelegate) override {
        _updateDelegate = std::move(updateDelegate);
    }

private:
    ActionLogs _allActionLogs;
    Ptr<IActionLogUpdateDelegate> _updateDelegate;
};

}  // namespace game::world
