/*
 * Puts the player's ship and the ships of other players on the world map, refreshes them and takes
 * them off again. Both kinds go the same way: CreateShipObject clones an inactive object, Setup
 * prepares it, PutOnBoard awaits the character model, LaunchShip shows the ship, and the ship
 * initializer runs last. A ship can be destroyed during the await, so it is tested again
 * afterwards. For other players, _clonedOtherShips keeps the records that ships were loaded from,
 * and UpdateOtherShips compares it with the repository to decide what to load, update or destroy.
 */
#include "data/master/ConstAccessors.h"
#include "data/rows/CharacterRows.h"
#include "data/user/UserDataManager.h"
#include "framework/settings/GameConstants.h"
#include "platform/log/Log.h"
#include "platform/scene/Layers.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "remote/worldmap/ShipDataRepository.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "world/common/IPlacementCreator.h"
#include "world/manager/UserShipMover.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/CloudChecker.h"
#include "world/map/DungeonPositionTracker.h"
#include "world/map/ShipController.h"
#include "world/map/UserShipPosition.h"

namespace game::world {

// ---- The player's ship

// The leader of the favourite team, of the current one, or of the first that has anybody.
static std::shared_ptr<data::UserCharacter> FindPlayerShipCharacter() {
    const auto player = data::UserDataManager::GetInstance();
    const auto leaderOf = [&](const std::shared_ptr<data::UserFormation>& formation) {
        return formation ? player->UserCharacterData.Get(formation->Leader().TargetUniqueId) : nullptr;
    };
    const auto& formations = player->UserFormationData;
    if (const auto leader = leaderOf(formations.FavoriteFormation())) return leader;
    if (const auto leader = leaderOf(formations.CurrentFormation())) return leader;
    for (const auto& formation : formations.GetAll()) {
        // The first formation with a leader id ends the search, even if no character is found for
        // that id, so the result can be null here too.
        if (!formation->Leader().TargetUniqueId.empty()) return leaderOf(formation);
    }
    return nullptr;
}

// Builds the ship anew. The fields are set before the await, so a second call meanwhile finds this
// ship in RemoveShip and destroys it, and the first call then stops before launching.
Task<> WorldMapManager::ReInitializeShip() {
    RemoveShip();
    const auto character = FindPlayerShipCharacter();
    const auto variant = character ? std::optional(character->CharacterVariant()) : std::nullopt;
    const auto saved = _shipRepository->GetUserShipData().VPosition();
    // A saved position inside a cloud isn't used; the login position from the master data replaces
    // it.
    const auto start =
        CloudChecker->IsValidCloud(saved) ? MstConst->GetLtoV3("LOGIN_INIT_SHIP_POSITION") : saved;

    const auto ship = CreateShipObject(variant, start);
    _shipController = ship;
    _userShipMover = New<UserShipMover>(ship, WorldMapCameraController());
    ship->Setup(NavMeshAgentTypeIndex::SHIP);
    // Goes through StartMoveTo, which looks up the mover at that moment, so the action does
    // nothing once RemoveShip has run.
    ship->PlayerOffScreenAction = [this] {
        constexpr float c_arrival = 5;
        StartMoveTo(WorldMapCameraController()->AtPos(), c_arrival);
    };
    co_await PutOnBoard(ship, variant);
    if (!ship) co_return;  // another one took its place meanwhile

    LaunchShip(ship);
    _userShipTracker->SetUserShip(ship);
    QueryShipInitializer()->ShipInitialize({ship, this});
    WorldMapObjectCollection->CollectionWorldMapObjects();
}

// Each field is emptied before its object is destroyed, so code reached from the destruction finds
// null. The mover goes first because it works on the ship. With no ship there is nothing to do, as
// on a first ReInitializeShip.
void WorldMapManager::RemoveShip() {
    if (const auto mover = std::exchange(_userShipMover, nullptr)) mover->Destroy();
    if (const auto ship = std::exchange(_shipController, nullptr)) platform::Destroy(ship->GetSceneObject());
}

// Without a mover the request is dropped, not kept for the next ship; the same holds for
// StartMoveTo.
void WorldMapManager::SetPosition(std::optional<Vector3> position) {
    if (_userShipMover) _userShipMover->SetPosition(position);
}
void WorldMapManager::StartMoveTo(const Vector3& target, float thresholdDistance) {
    if (_userShipMover) _userShipMover->StartMoveTo(target, thresholdDistance);
}

// ---- Every ship

// Stays off until it is launched.
Ptr<ShipController> WorldMapManager::CreateShipObject(const std::optional<data::CharacterVariant>& variant,
                                                      const Vector3& position) {
    // No variant, or one without an element, gives the ship for Unknown, so a player without a
    // leader still gets a ship.
    const auto element =
        variant ? variant->ElementType.value_or(EnumElementType::Unknown) : EnumElementType::Unknown;
    const auto object = Clone(*WorldMapResourceSource->GetShipRes(element), _rootObj);
    object->SetActive(false);
    object->GetTransform()->SetPositionAndRotation(position, Quaternion::Identity);
    return object->GetOrAddComponent<ShipController>();
}

// Takes its arguments by value because they must last beyond the await. Without a variant the ship
// stays empty. The model goes to the ship's character point, or to the ship itself if it has none.
Task<> WorldMapManager::PutOnBoard(Ptr<ShipController> ship, std::optional<data::CharacterVariant> variant) {
    if (!variant) co_return;
    const auto place = ship->CharacterPoint();
    const auto model = co_await _placementCreator->Create(
        variant->ModelName(), variant->ElementType.value_or(EnumElementType::Unknown),
        DioramaPlacementType::Character, place ? place->GetSceneObject() : ship->GetSceneObject(),
        DioramaResourceSource, true, GetCancellationToken());
    if (ship) ship->SetCharacterModel(model);
}

// Runs after PutOnBoard, so that the layer also reaches the character model and the ship doesn't
// appear before its character.
void WorldMapManager::LaunchShip(const Ptr<ShipController>& ship) {
    Layers::SetTree(*ship->GetSceneObject(), Layers::Ship);
    ship->GetSceneObject()->SetActive(true);
}

// ---- Other players' ships

Task<> WorldMapManager::InitializeOtherShips() {
    ClearAllOtherShips();
    // Filled before the loads start, since a failing load takes its record out again.
    _clonedOtherShips = _shipRepository->GetOtherShipData();
    std::vector<Task<>> loads;
    // Walks the repository's records, not the snapshot, which a load may change during the loop.
    // Logs aren't followed yet; SetupActionLogOtherShips adds them for the ships shown.
    for (const auto& [userId, record] : _shipRepository->GetOtherShipData())
        loads.push_back(LoadOtherShip(record, false, {}));
    co_await wait::All(std::move(loads));
}

void WorldMapManager::ClearAllOtherShips() {
    for (const auto& [userId, ship] : _otherShipControllers) {
        if (ship) platform::Destroy(ship->GetSceneObject());
    }
    _otherShipControllers.Clear();
    _clonedOtherShips.Clear();
    _actionLogHolders.Clear();
}

// One that can't be loaded is left out until the next refresh.
Task<> WorldMapManager::LoadOtherShip(data::OtherShip record, bool followsLog, CancellationToken token) {
    if (token.IsCancellationRequested()) {
        // With its record gone, the user counts as new in the next UpdateOtherShips and is loaded
        // again.
        _clonedOtherShips.Remove(record.UserId);
        co_return;
    }
    Ptr<ShipController> ship;
    try {
        const auto leader = record.FriendLeaderCharacter;
        // The record stays in the snapshot with an empty leader id, so UpdateOtherShips doesn't
        // retry until a leader appears.
        if (!leader) co_return;
        const auto variant = leader->CharacterVariant();
        ship = CreateShipObject(variant, Vector3::Zero);
        ship->Setup(NavMeshAgentTypeIndex::FREE_SHIP, record);
        ship->OnRecordChanged = [this](const data::OtherShip& changed) {
            _shipDataStorage->UpdateOtherShip(changed);
        };
        co_await PutOnBoard(ship, variant);
        if (!ship) co_return;
        LaunchShip(ship);
        QueryShipInitializer()->ShipInitialize({ship, this});
    } catch (const OperationCanceledException&) {
        // Cancelling isn't a failure of this ship, so it goes on to the caller and isn't logged
        // below.
        throw;
    } catch (const std::exception& error) {
        Log::Warning("The ship of " + record.UserId + " can't be shown: " + error.what());
        // The error ends here, so one ship that fails doesn't stop the others that are awaited
        // with it.
        if (ship) platform::Destroy(ship->GetSceneObject());
        _clonedOtherShips.Remove(record.UserId);
        co_return;
    }
    // Rotate adds to the present rotation: from the identity set in CreateShipObject, this gives a
    // yaw of -135 degrees, the same as 225.
    constexpr Vector3 c_turn{0, -135, 0};
    ship->GetTransform()->Rotate(c_turn);
    auto& shown = _otherShipControllers[record.UserId];
    // If two loads for one user overlap, the later to finish wins and the earlier ship is
    // destroyed.
    if (const auto before = std::exchange(shown, ship)) platform::Destroy(before->GetSceneObject());
    if (followsLog) SetupActionLog(record.UserId, ship);
}

void WorldMapManager::SetupActionLog(const std::string& userId, const Ptr<ShipController>& ship) {
    // A new holder replaces the user's earlier one, and the ship gets it for two parameters.
    auto& holder = _actionLogHolders[userId];
    holder = New<ActionLogHolder>();
    ship->SetupActionLogWithPosition(holder, holder, _userShipPositionGetter, _dungeonPositionGetter);
}
void WorldMapManager::SetupActionLogOtherShips() {
    for (const auto& [userId, ship] : _otherShipControllers) {
        if (ship) SetupActionLog(userId, ship);
    }
}

// Compares first, then removes, then loads. A changed leader needs another ship and model, so it
// counts as a removal and an addition. With A (leader 1) and B (leader 2) in the snapshot, and A
// (1), B (3) and C in the repository, B is removed, B and C are added, and A is only updated.
Task<> WorldMapManager::UpdateOtherShips(CancellationToken token) {
    const auto& current = _shipRepository->GetOtherShipData();
    const auto leaderId = [](const data::OtherShip& record) {
        return record.FriendLeaderCharacter ? record.FriendLeaderCharacter->CharacterId : "";
    };
    std::vector<std::string> removed;
    std::vector<data::OtherShip> added;
    for (const auto& [userId, shown] : _clonedOtherShips) {
        const auto* record = current.Find(userId);
        if (record && leaderId(*record) == leaderId(shown)) continue;
        removed.push_back(userId);
        if (record) added.push_back(*record);
    }
    // Must run before the removals: a user with a changed leader is still in the snapshot here and
    // so isn't added twice.
    for (const auto& [userId, record] : current) {
        if (!_clonedOtherShips.Contains(userId)) {
            added.push_back(record);
        } else if (const auto ship = _otherShipControllers.GetOr(userId)) {
            ship->UpdateInfo(record);
        }
    }
    for (const auto& userId : removed) {
        if (const auto ship = _otherShipControllers.GetOr(userId)) platform::Destroy(ship->GetSceneObject());
        _otherShipControllers.Remove(userId);
        _clonedOtherShips.Remove(userId);
        _actionLogHolders.Remove(userId);
    }
    std::vector<Task<>> loads;
    for (const auto& record : added) {
        _clonedOtherShips[record.UserId] = record;
        loads.push_back(LoadOtherShip(record, true, token));
    }
    co_await wait::All(std::move(loads));
}

void WorldMapManager::UpdateOtherShip(const data::OtherShip& otherShip) {
    _shipDataStorage->UpdateOtherShip(otherShip);
    if (const auto ship = _otherShipControllers.GetOr(otherShip.UserId)) ship->UpdateInfo(otherShip);
}
void WorldMapManager::RemoveOtherShip(const data::OtherShip& otherShip) {
    // The ship stays on the map until UpdateOtherShips no longer finds its user in the repository.
    _shipDataStorage->RemoveOtherShip(otherShip);
}

std::vector<Ptr<ShipController>> WorldMapManager::GetValidOtherShips() const {
    std::vector<Ptr<ShipController>> ships;
    for (const auto& [userId, ship] : _otherShipControllers) {
        // Controllers can outlive their destroyed ships in the map, hence the null test.
        if (ship && !ship->IsPlayer()) ships.push_back(ship);
    }
    return ships;
}

void WorldMapManager::SetVisibleOtherShips(bool isVisible) {
    for (const auto& ship : GetValidOtherShips()) ship->SetVisibleRecursiveUseRenderer(isVisible);
}
void WorldMapManager::SetVisibleUserShip(bool isVisible) {
    if (_shipController) _shipController->SetVisibleRecursiveUseRenderer(isVisible);
}

}  // namespace game::world
