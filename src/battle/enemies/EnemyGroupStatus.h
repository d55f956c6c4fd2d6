#pragma once

#include "battle/enemies/EnemyGroupController.h"

namespace game::battle {

// The HP of all that a group has ever had: who falls is missing from the sum, not from the greatest HP. It
// also holds what keeps each member's object asleep.
class EnemyGroupController::StatusInfo {
public:
    explicit StatusInfo(bool isBossGroup) : _isBossGroup(isBossGroup) {}
    ~StatusInfo();

    void Reset();
    void Update(const Ptr<EnemyController>& enemy);
    void PostUpdate();
    void SetAutoReleaseObjectInactive(const Ptr<EnemyController>& enemy, AutoReleaseHandle handle);
    const battle::EnemyGroupStatusInfo& Snapshot() const { return _total; }

private:
    struct RetentionInfo {
        Ptr<EnemyController> Enemy;
        int64_t MaxHP = 0;  // as it was counted
        AutoReleaseHandle AutoReleaseObject_Inactive;
    };
    RetentionInfo& Of(const Ptr<EnemyController>& enemy);

    const bool _isBossGroup;  // counts bosses only
    std::vector<RetentionInfo> _retentionInfos;
    battle::EnemyGroupStatusInfo _total;
};

}  // namespace game::battle
