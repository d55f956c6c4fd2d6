/*
 * Answers whether cells of the sea are covered, by joining two sources: the player's own sheet
 * data and the colliders of the closed parts. Questions about positions are first turned into cell
 * indices, and those about closed parts end in FindBounds, which switches the colliders on just
 * for the search. A second group of methods compares the clock with season times that
 * RefreshRestrictCloudTime copied, so Init must run first and a refresh must follow when the
 * seasons have moved on.
 */
#include "world/map/CloudChecker.h"

#include <algorithm>

#include "data/master/ConstAccessors.h"
#include "data/master/WorldMapAccessors.h"
#include "data/rows/WorldMapRows.h"
#include "data/user/UserDataManager.h"
#include "data/user/UserDungeons.h"
#include "net/serialize/TimeProvider.h"
#include "platform/template/Template.h"
#include "world/map/CloudCalculator.h"
#include "world/map/CloudController.h"
#include "world/map/DungeonCloudLocator.h"
#include "world/map/RestrictCloudBounds.h"

namespace game::world {

static const ComponentType<RestrictCloudBounds> s_restrictCloudBoundsType;
static const ComponentType<DungeonCloudLocator> s_dungeonCloudLocatorType;

bool RestrictCloudBoundsGetter::IsInsideCollider(const Vector3& position) const {
    return std::ranges::any_of(
        _list, [&](const auto& bounds) { return bounds && bounds->IsInsideCollider(position); });
}

// ---- Colliders

static void SwitchBounds(const RestrictCloudBoundsGetter::List& list, bool isOn) {
    for (const auto& bounds : list) {
        if (!bounds) continue;
        bounds->SetEnabled(isOn);
        if (const auto collider = bounds->Collider()) collider->SetEnabled(isOn);
    }
}

AutoReleaseHandle CloudManipulator::EnableRestrictCloudBounds() const {
    // The handle holds the getter and not the manipulator, so it may outlive the latter. On
    // release the list is asked for again, so bounds that joined in the meantime are switched off
    // too.
    const Ptr<RestrictCloudBoundsGetter> getter = _restrictCloudBoundsGetter;
    SwitchBounds(getter->GetList(), true);
    return OnRelease([getter] { SwitchBounds(getter->GetList(), false); });
}

AutoReleaseHandle CloudManipulator::EnableCloudCollider() const {
    const Ptr<IWorldMapCloudMediator> clouds = CloudMediator;
    for (const auto& cloud : clouds->GetCloudEnumerator()) cloud->SetEnabledCollider(true);
    return OnRelease([clouds] {
        // The mediator can be gone by the time the handle ends.
        if (!clouds) return;
        for (const auto& cloud : clouds->GetCloudEnumerator()) cloud->SetEnabledCollider(false);
    });
}

// ---- Cells

static bool IsCoveredForPlayer(int w, int h) {
    return data::UserDataManager::GetInstance()->UserCloudSheetData.IsValidCloud(w, h);
}

bool CloudChecker::IsValidCloud(float x, float z) const {
    return IsValidCloud(_cloudCalculator->ToWideHeightValue(x), _cloudCalculator->ToWideHeightValue(z));
}
bool CloudChecker::IsValidCloud(int w, int h) const {
    return IsCoveredForPlayer(w, h) || IsValidRestrictCloud(w, h);
}
// Clouds swell over the borders of their cells. They float high, so that they hide more of what is behind
// them.
bool CloudChecker::IsHiddenByCloud(const Vector3& pos) const {
    // With cells of 20 this is 4 and 8. A position at z = 27 lies in row 1, but a covered row 0
    // hides it too, since 27 - 8 = 19. Towards larger z the reach is only 4: z = 17 is hidden by
    // row 1, as 17 + 4 = 21.
    const float beside = 0.2f * _cloudCalculator->WorldMapCellSize, behind = 2 * beside;
    const Vector3 ways[] = {{}, {beside, 0, 0}, {-beside, 0, 0}, {0, 0, beside}, {0, 0, -behind}};
    return std::ranges::any_of(ways, [&](const Vector3& way) { return IsValidCloud(pos + way); });
}
bool CloudChecker::IsValidNormalCloud(float posX, float posZ) const {
    return IsValidNormalCloud(_cloudCalculator->ToWideHeightValue(posX),
                              _cloudCalculator->ToWideHeightValue(posZ));
}
bool CloudChecker::IsValidNormalCloud(int w, int h) const {
    // The closed part wins: a cell that is covered in the player's data and also lies in one isn't
    // a normal cloud.
    return IsCoveredForPlayer(w, h) && !IsValidRestrictCloud(w, h);
}
bool CloudChecker::IsValidRestrictCloud(int w, int h) const {
    // Only the centre of the cell is tested, so a cell that the bounds merely touch at its edge
    // doesn't count.
    return static_cast<bool>(FindBounds(_cloudCalculator->ToCloudPos(w, h)));
}
bool CloudChecker::IsValidRestrictCloud(const Vector3& pos) const {
    // The position is moved to the centre of its cell first: x = 23 is in column 1 and is tested
    // at x = 30.
    return static_cast<bool>(FindBounds(_cloudCalculator->CalcCloudGrid(pos).Center));
}

Ptr<RestrictCloudBounds> CloudChecker::FindBounds(const Vector3& pos) const {
    const auto& list = _restrictCloudBoundsGetter->GetList();
    if (list.empty()) return nullptr;
    // The handle needs a name: as a temporary it would end at once and the colliders would be off
    // during the search. It also switches them off for anyone who holds such a handle around this
    // call.
    const auto enabled = Manipulator->EnableRestrictCloudBounds();
    const auto found = std::ranges::find_if(
        list, [&](const auto& bounds) { return bounds && bounds->IsInsideCollider(pos); });
    return found == list.end() ? nullptr : *found;
}

bool CloudChecker::CheckInsideBounds(const Vector3& pos, std::string& restrictCloudAreaId) const {
    const auto bounds = FindBounds(pos);
    // Written in either case, so an id from an earlier call never remains in the caller's string.
    restrictCloudAreaId = bounds ? bounds->RestrictCloudId() : "";
    return static_cast<bool>(bounds);
}

EnumOpenSpaceAroundCloud CloudChecker::GetSpaceAroundCloud(int w, int h) const {
    using Side = EnumOpenSpaceAroundCloud;
    // The order decides when several sides are open: a cell that is open at h - 1 and w + 1 gives
    // Front. None means that all four neighbours are covered.
    if (!IsValidCloud(w, h - 1)) return Side::Front;
    if (!IsValidCloud(w, h + 1)) return Side::Back;
    if (!IsValidCloud(w - 1, h)) return Side::Left;
    if (!IsValidCloud(w + 1, h)) return Side::Right;
    return Side::None;
}

bool CloudChecker::IsOpenedRestrictCloudLocator(int w, int h) const { return IsCoveredForPlayer(w, h); }
bool CloudChecker::IsOpenedRestrictCloudLocator(const CloudList& controllers) const {
    // An empty list gives true.
    return std::ranges::all_of(
        controllers, [&](const auto& cloud) { return IsOpenedRestrictCloudLocator(cloud->W(), cloud->H()); });
}

// ---- Seasons

void CloudChecker::Init() {
    RefreshRestrictCloudTime();
    _eventAreaUnlockTriggerMainDungeonId = _mstConst->GetValueString("NEW_EVENT_AREA_TRIGGER_MAINDUNGEON_ID");
}

void CloudChecker::RefreshRestrictCloudTime() {
    _showRestrictTime.clear();
    _hideRestrictTime.clear();
    for (const auto* season : _mstRestrictClouds->GetNonAlreadyEndAll(_timeProvider->TimeOffset())) {
        // Named after what the clouds do: they show again when the season ends and hide when it
        // starts.
        _showRestrictTime.push_back(season->RestrictCloudEndAtOffset());
        _hideRestrictTime.push_back(season->RestrictCloudStartAtOffset());
    }
}

bool CloudChecker::HasShowRestrictCloud() const {
    const auto now = _timeProvider->TimeOffset();
    // Ended seasons were left out at the refresh, so a hit means that one ended since then. It
    // stays true until the next refresh.
    return std::ranges::any_of(_showRestrictTime, [&](const auto& end) { return end < now; });
}
bool CloudChecker::HasHideRestrictCloud() const {
    const auto now = _timeProvider->TimeOffset();
    return std::ranges::any_of(_hideRestrictTime, [&](const auto& start) { return start <= now; });
}
bool CloudChecker::IsNeedUpdateRestrictCloud() const {
    return IsUnlockedEventArea() && (HasShowRestrictCloud() || HasHideRestrictCloud());
}

bool CloudChecker::IsUnlockedEventArea() const {
    // Without this an unset trigger would match a dungeon whose MainDungeonId is empty.
    if (_eventAreaUnlockTriggerMainDungeonId.empty()) return false;
    return std::ranges::any_of(_userDungeons->GetAllDungeons(), [&](const auto& dungeon) {
        return IsUnlockEventAreaTargetId(dungeon->MainDungeonId) &&
               _userDungeons->IsClearMainDungeon(dungeon->MainDungeonId, _userSeaDifficultyLevel);
    });
}

}  // namespace game::world
