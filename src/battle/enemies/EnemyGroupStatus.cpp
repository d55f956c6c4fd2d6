/*
 * Keeps the sums behind a group's gauge. Each update clears the current HP and the centre, adds up
 * the present members and then averages the positions of the living. The greatest HP is carried
 * over between updates, and each enemy's entry remembers how much of it was already counted, so
 * nobody is counted twice.
 */
#include "battle/enemies/EnemyGroupStatus.h"

#include "framework/objects/ObjectUtility.h"

namespace game::battle {

EnemyGroupController::StatusInfo::~StatusInfo() {
    for (auto& each : _retentionInfos) {
        RunHook([&] { DisposeAndNull(each.AutoReleaseObject_Inactive); });
    }
}

EnemyGroupController::StatusInfo::RetentionInfo& EnemyGroupController::StatusInfo::Of(
    const Ptr<EnemyController>& enemy) {
    const auto found = std::ranges::find(_retentionInfos, enemy, &RetentionInfo::Enemy);
    // A new entry starts with 0 counted. The reference points into a vector, so it holds only
    // until the next entry is added or removed.
    return found != _retentionInfos.end() ? *found
                                          : _retentionInfos.emplace_back(RetentionInfo{enemy, 0, nullptr});
}

void EnemyGroupController::StatusInfo::SetAutoReleaseObjectInactive(const Ptr<EnemyController>& enemy,
                                                                    AutoReleaseHandle handle) {
    SetDispose(Of(enemy).AutoReleaseObject_Inactive, std::move(handle));
}

void EnemyGroupController::StatusInfo::Reset() {
    // TotalMaxHP stays as it is: the share of an enemy that is gone must remain in it, though its
    // entry is dropped below.
    _total.TotalHP = 0;
    _total.CenterPosition = {};
    std::erase_if(_retentionInfos, [](RetentionInfo& each) {
        if (each.Enemy) return false;
        DisposeAndNull(each.AutoReleaseObject_Inactive);
        return true;
    });
}

void EnemyGroupController::StatusInfo::Update(const Ptr<EnemyController>& enemy) {
    if (_isBossGroup && !enemy->IsBoss()) return;
    auto& counted = Of(enemy);
    const auto& status = enemy->EnemyStatus();
    _total.TotalHP += status.HP();
    // Adds only the change. An enemy with 100 adds 100 at first, 0 next time, and 50 if its
    // maximum rises to 150.
    _total.TotalMaxHP += status.MaxHP() - counted.MaxHP;
    counted.MaxHP = status.MaxHP();
}

void EnemyGroupController::StatusInfo::PostUpdate() {
    int count = 0;
    for (const auto& each : _retentionInfos) {
        if (!each.Enemy || each.Enemy->IsDead()) continue;
        _total.CenterPosition += each.Enemy->TargetPosition();
        ++count;
    }
    // Living members at x 2 and 6 give 4. With nobody alive the centre stays as Reset left it.
    if (count > 0) _total.CenterPosition = _total.CenterPosition / static_cast<float>(count);
}

EnemyGroupController::StatusInfo& EnemyGroupController::Info() const {
    // The kind of group is read once, here, so it must be known before the first use.
    if (!_statusInfo) _statusInfo = std::make_unique<StatusInfo>(IsBossGroup());
    return *_statusInfo;
}

void EnemyGroupController::UpdateStatusInfo() {
    auto& info = Info();
    info.Reset();
    for (const auto& enemy : Controllers) {
        if (enemy) info.Update(enemy);
    }
    info.PostUpdate();
}

EnemyGroupStatusInfo EnemyGroupController::EnemyGroupStatusInfo() const { return Info().Snapshot(); }
Vector3 EnemyGroupController::GetBasePosition() const { return Info().Snapshot().CenterPosition; }
Vector3 EnemyGroupController::HpGuagePosition() const { return GetBasePosition() + Vector3{0, 5, 0}; }

}  // namespace game::battle
