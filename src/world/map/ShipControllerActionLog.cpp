/*
 * Sends another player's ship round the places of its action log and keeps the balloon above it in
 * step with its record. NextActionLog picks an entry, GetNextAutoMovePos and
 * GetNextAutoTargetToDistance turn it into a centre and a distance, and AutoMoveUpdate counts the
 * time until the next move. While _isMoveToAutoMoveNextPos is set the ship is under way: that time
 * stands still and the balloon stays hidden until FinishActionLogMove. A high priority action sets
 * the log aside. The methods that take something out of _otherShip report the change and refresh
 * the balloon afterwards.
 */
#include <algorithm>

#include "framework/core/TimeEx.h"
#include "platform/math/Random.h"
#include "world/map/DungeonPositionTracker.h"
#include "world/map/ShipController.h"
#include "world/map/WorldMapContracts.h"
#include "world/movement/NavMeshController.h"

namespace game::world {

void ShipController::SetupActionLogWithPosition(Ptr<IActionLogGetter> actionLogGetter,
                                                Ptr<IActionLogTracker> actionLogTracker,
                                                Ptr<IUserShipPositionGetter> userShipPositionGetter,
                                                Ptr<IDungeonPositionGetter> dungeonPositionGetter) {
    _actionLogGetter = std::move(actionLogGetter);
    _actionLogTracker = std::move(actionLogTracker);
    _userShipPositionGetter = std::move(userShipPositionGetter);
    _dungeonPositionGetter = std::move(dungeonPositionGetter);
    // The ship's own place becomes the centre first, because GetNextAutoMovePos returns the
    // present centre when there is no entry to follow.
    if (_otherShip) SetAutoMoveCenterPos(_otherShip->VPosition());
    _actionLogTracker->UpdateActionLog(OtherShip());

    _currentUserActionLog = NextActionLog(_currentUserActionLog);
    SetAutoMoveCenterPos(GetNextAutoMovePos(_currentUserActionLog));
    AutoMoveTargetDistance = GetNextAutoTargetToDistance(_currentUserActionLog);
    _navMeshController->StopAgent();  // it has wandered about until now
    // GetNearTargetPos measures from where the ship stands, so the ship is put on the centre
    // before a free place near it is sought. Without this step the old place would count in the
    // comparison with the player's ship.
    SetPosition(AutoMoveCenterPos());
    SetPosition(GetNearTargetPos(AutoMoveCenterPos(), AutoMoveTargetDistance));
    _actionLogMoveTime = Random::Range(0.0f, ActionLogMoveNextInterval);  // not all ships leave at once
    _actionLogTracker->SetUpdateDelegate(this);
}

// An empty argument keeps the present record and only refreshes the tracker and the balloon.
// Before SetupActionLogWithPosition there is no tracker to tell.
void ShipController::UpdateInfo(std::optional<data::OtherShip> otherShip) {
    if (otherShip) _otherShip = std::move(otherShip);
    if (!_otherShip) return;
    if (_actionLogGetter && _actionLogTracker) _actionLogTracker->UpdateActionLog(OtherShip());
    UpdateFriendBalloon();
}

// ---- Where to go

bool ShipController::HasSharedRaidDungeon() const {
    return HasSharedDungeon() &&
           _otherShip->AutoShareableDungeon->AutoShareType == data::EnumAutoShareType::RaidQuest;
}

// The line after the given one, round and round. What the ship has to offer comes before its log.
ShipController::UserActionLog ShipController::NextActionLog(const UserActionLog& from) const {
    if (!_actionLogGetter || HasHighPriorityAction()) return std::nullopt;
    const auto& logs = _actionLogGetter->AllActionLogs();
    if (logs.empty()) return std::nullopt;
    // With entries A, B and C, B leads to C and C back to A. No entry, or one whose id is no
    // longer in the list, leads to A, and a lone entry follows itself.
    const auto found =
        from ? std::ranges::find(logs, from->ActionId, &data::UserActionLog::ActionId) : logs.end();
    return found == logs.end() || found + 1 == logs.end() ? logs.front() : *(found + 1);
}

Vector3 ShipController::GetNextAutoMovePos(const UserActionLog& log) const {
    if (IsPlayer()) return AutoMoveCenterPos();
    // The order of these tests decides the goal. A raid also passes HasSharedDungeon, so it must
    // be asked for first to bring the ship to the player instead of to the dungeon.
    if (HasRewardReaction() || HasSharedRaidDungeon()) return _userShipPositionGetter->Position();
    if (HasSharedDungeon())
        return _otherShip->AutoShareableDungeon->VPosition().value_or(_otherShip->VPosition());
    if (!log) return AutoMoveCenterPos();
    // When no place is found for the area's first main dungeon, the entry's own position is used,
    // and without one the position of the player's ship.
    if (log->IsNextPosAreaFirstMainDungeon() && _dungeonPositionGetter) {
        if (const auto place = _dungeonPositionGetter->GetAreaFirstMainDungeonPos(log->WorldMapAreaId))
            return *place;
    }
    const auto place = log->VPosition();
    return place ? *place : _userShipPositionGetter->Position();
}

float ShipController::GetNextAutoTargetToDistance(const UserActionLog& log) const {
    // An entry without a position is centred on the player's ship and so gets the distance meant
    // for that. With a high priority action the default holds, the same value that AutoMoveUpdate
    // sets.
    const bool isAroundPlayer = !IsPlayer() && !HasHighPriorityAction() && log && !log->VPosition();
    return isAroundPlayer ? ToPlayerMoveDistance : DefaultMoveDistance;
}

Vector3 ShipController::GetNearTargetPos(const Vector3& center, float distance) const {
    if (IsPlayer()) return WorldMapCharacterController::GetNearTargetPos(center, distance);
    // Before the getter is set there is no player's position to compare with, so room is sought
    // without a score.
    if (!_userShipPositionGetter) return FindRoomNear(center, distance);
    // The player's ship is launched last, so that the sea may not know it yet. Nobody crosses before it: seen
    // from there, he goes no further around than a right angle.
    const Vector3 player = _userShipPositionGetter->Position(), here = GetTransform()->Position();
    const float now = RoomBetween(here, player);
    // The squares compare the angle at the player's ship with a right angle. With now 3 and then
    // 4, a way of 5 is exactly a right angle and scores 4; a way of 6 gives 36 against 25, lies
    // beyond it and scores 0.
    return FindRoomNear(center, distance, [&](const Vector3& place) {
        const float way = RoomBetween(here, place), then = RoomBetween(place, player);
        return way * way > now * now + then * then ? 0 : then;
    });
}

// ---- Moves

void ShipController::MoveToActionLogPos() {
    SetAutoMoveCenterPos(GetNextAutoMovePos(_currentUserActionLog));
    AutoMoveTargetDistance = GetNextAutoTargetToDistance(_currentUserActionLog);
    _navMeshController->StopAgent();
    _isMoveToAutoMoveNextPos = true;
    // Starts the wait afresh. AutoMoveUpdate adds nothing while the ship is under way, so the full
    // interval still lies ahead when it arrives.
    _actionLogMoveTime = 0;
    GoToNearTargetPos(AutoMoveCenterPos(), AutoMoveTargetDistance);
    ShowFriendBalloon(FriendBalloonType::None);
}

void ShipController::FinishActionLogMove() {
    // Tests and clears the flag in one step, so a second call does nothing. It has to be cleared
    // before the balloon is refreshed, since UpdateFriendBalloon hides the balloon while it is
    // set.
    if (!std::exchange(_isMoveToAutoMoveNextPos, false)) return;
    UpdateFriendBalloon();
}

void ShipController::StartMoveToNextActionLog() {
    _currentUserActionLog = NextActionLog(_currentUserActionLog);
    MoveToActionLogPos();
}

void ShipController::AutoMoveUpdate() {
    if (IsPlayer() || !_actionLogGetter) return WorldMapCharacterController::AutoMoveUpdate();

    if (HasHighPriorityAction()) {
        // The centre is set again on each update, so a ship with something to offer the player
        // follows when the player's ship moves. No entry is passed, and the time counted so far is
        // kept for later.
        SetAutoMoveCenterPos(GetNextAutoMovePos(std::nullopt));
        AutoMoveTargetDistance = DefaultMoveDistance;
    } else {
        // Under way, both the count and the base class's own update are left out.
        if (_isMoveToAutoMoveNextPos) return;
        _actionLogMoveTime += TimeEx::GameUnscaledDeltaTime();
        if (_actionLogMoveTime >= ActionLogMoveNextInterval) return StartMoveToNextActionLog();
    }
    WorldMapCharacterController::AutoMoveUpdate();
}

void ShipController::OnAddNewActionLog(const ActionLogs& addLogs) {
    // Begins again at the first entry of the list, whatever was added. A ship under way changes
    // course at once; one that is waiting keeps its time.
    _currentUserActionLog = NextActionLog(std::nullopt);
    if (_isMoveToAutoMoveNextPos) MoveToActionLogPos();
}

// ---- What was taken or is over

void ShipController::TellRecordChanged() const {
    // Needs a record, which is dereferenced here; the callers below return early without one.
    if (OnRecordChanged) OnRecordChanged(*_otherShip);
}

void ShipController::RemoveActionLog(const std::string& actionLogId, bool moveToNextActionPos) {
    if (!_otherShip) return;
    std::erase_if(_otherShip->UserActionLogs, [&](const auto& log) { return log.ActionId == actionLogId; });
    if (_actionLogTracker) _actionLogTracker->RemoveActionLog(actionLogId);
    TellRecordChanged();
    // The current entry still carries the removed id. Once that id is gone from the getter's list,
    // NextActionLog doesn't find it and goes on with the first entry.
    if (moveToNextActionPos && _currentUserActionLog && _currentUserActionLog->ActionId == actionLogId)
        StartMoveToNextActionLog();
    UpdateFriendBalloon();
}

void ShipController::RemoveRewardReaction(const data::UserRewardReaction& userRewardReaction) {
    if (!_otherShip) return;
    // The id is copied because the argument may refer to an element of this very list, whose
    // contents shift while entries are erased.
    std::erase_if(_otherShip->UserRewardReactions,
                  [id = userRewardReaction.Id](const auto& reaction) { return reaction.Id == id; });
    TellRecordChanged();
    UpdateFriendBalloon();
}

void ShipController::StopAutoShare() {
    if (!_otherShip) return;
    _otherShip->AutoShareableDungeon.reset();
    TellRecordChanged();
    UpdateFriendBalloon();
}

// ---- The balloon

FriendBalloonType ShipController::GetCurrentFriendBalloonType() const {
    // The first match wins: a reward hides a shared quest, and a raid is tested before the general
    // case, which it would also pass.
    if (HasRewardReaction()) return FriendBalloonType::Reward;
    if (HasSharedRaidDungeon()) return FriendBalloonType::ShareRaidQuest;
    return HasSharedDungeon() ? FriendBalloonType::ShareQuest : FriendBalloonType::None;
}

void ShipController::UpdateFriendBalloon() {
    if (IsPlayer()) return;
    const bool isHidden = _isForceHideBalloon || _isMoveToAutoMoveNextPos;
    ShowFriendBalloon(isHidden ? FriendBalloonType::None : GetCurrentFriendBalloonType());
}
void ShipController::ShowFriendBalloon(FriendBalloonType type) {
    if (!IsPlayer() && _informationPresenter) _informationPresenter->UpdateFriendBalloonInfo(type);
}
// The flag is kept, so later changes to the record don't bring the balloon back. Clearing it shows
// whatever type holds at that moment.
void ShipController::SetForceHideBalloon(bool isHidden) {
    _isForceHideBalloon = isHidden;
    UpdateFriendBalloon();
}
void ShipController::ShowName(ui::EnumRankIconType rankIconType) {
    if (!IsPlayer() && _informationPresenter)
        _informationPresenter->ShowName(_otherShip->Name, rankIconType, IsFriend());
}

}  // namespace game::world
