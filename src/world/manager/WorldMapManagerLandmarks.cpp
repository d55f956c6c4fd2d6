/*
 * Puts event symbols and landmarks on the world map from master data, checking their dates against
 * TimeProvider's clock. Event symbols and lot landmarks are loaded from assets, given a navigation
 * obstacle and registered with the quest grid, while fixed landmarks are already in their areas
 * and are just shown or hidden. InitializeLandmark empties the shared maps and then runs
 * UpdateLandmarks, which can be run again later. _lotLandmarks, keyed by landmark id, keeps a
 * landmark from being made twice while loads are awaited. _landmarkPresenter holds the time limit
 * views that the two UpdateLandmarkUI methods walk through.
 */
#include <algorithm>

#include "assets/loader/ResourceLoader.h"
#include "data/master/ConstAccessors.h"
#include "data/master/EventAccessors.h"
#include "data/master/WorldMapAccessors.h"
#include "data/rows/EventRows.h"
#include "data/rows/WorldMapRows.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserHolders.h"
#include "data/user/UserManager.h"
#include "framework/core/ServiceLocator.h"
#include "framework/localization/TimeUtility.h"
#include "framework/settings/GameConstants.h"
#include "net/serialize/TimeProvider.h"
#include "platform/navigation/NavMeshObstacle.h"
#include "platform/physics/Collider.h"
#include "platform/scene/Layers.h"
#include "platform/task/Time.h"
#include "platform/task/Waits.h"
#include "world/manager/IWorldMapQuestGrid.h"
#include "world/manager/WorldMapAreaList.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/LandmarkController.h"

namespace game::world {

using data::EnumLandmarkType;
using data::EnumShowTimeLimitType;

static std::string LandmarkPath(const std::string& assetKey) { return "Prefabs/World/" + assetKey; }

// Ships sail around it.
static void CarveShape(SceneObject& object) {
    // Without a collider there is nothing to measure, so the object gets no obstacle.
    const auto collider = object.GetComponent<Collider>();
    if (!collider) return;
    const auto box = collider->WorldBounds();
    const auto scale = object.GetTransform()->LossyScale();
    const auto size = box.Size();
    const auto obstacle = object.GetOrAddComponent<NavMeshObstacle>();
    obstacle->SetShape(NavMeshObstacleShape::Box);
    // The bounds are in world units and the obstacle takes local ones. The centre goes through the
    // inverse transform and each side is divided by the scale: a box 12 wide on an object scaled
    // by 3 gets a local width of 4.
    obstacle->SetCenter(object.GetTransform()->InverseTransformPoint(box.center));
    obstacle->SetSize({size.x / scale.x, size.y / scale.y, size.z / scale.z});
    obstacle->SetCarving(true);
}

// ---- Event symbols

Task<> WorldMapManager::UpdateEventSymbols() {
    // New symbols need the root as their parent; without it nothing is created or hidden.
    if (!_rootObj) co_return;
    const auto now = TimeProvider->TimeOffset();
    std::vector<std::string> running;
    std::vector<WorldMapEventAreaSymbolModel> models;
    for (const auto& symbol : MstEventLandmarkSymbols->GetAll()) {
        if (!symbol.IsValidDate(now)) continue;
        // A symbol within its dates counts as running even if NewSymbolModel turns it down, which
        // it also does for one already on the map. Otherwise the loop at the end would hide
        // symbols that are still valid.
        running.push_back(symbol.Id);
        if (auto model = NewSymbolModel(symbol)) models.push_back(std::move(*model));
    }
    co_await CreateEventSymbols(std::move(models));
    for (const auto& [symbol, status, mediator] : _eventSymbolViewModels) {
        // Symbols out of date are hidden, not destroyed, and stay in the list.
        if (symbol && std::ranges::find(running, symbol->Id()) == running.end())
            symbol->GetSceneObject()->SetActive(false);
    }
}

// None for one that is on the map already, has no place, or isn't open to the player yet.
std::optional<WorldMapEventAreaSymbolModel> WorldMapManager::NewSymbolModel(
    const data::EventLandmarkSymbol& symbol) const {
    const auto isShown = [&](const auto& shown) {
        return shown.Controller && shown.Controller->Id() == symbol.Id;
    };
    // Matching by id lets the update run repeatedly without making a second copy of a symbol.
    if (std::ranges::any_of(_eventSymbolViewModels, isShown)) return std::nullopt;
    const auto* place = MstLotWorldMapPositions->Get(symbol.FixedPositionId);
    const auto* event = MstEventSummaries->Get(symbol.Id);
    if (!place || place->IsEmpty() || place->Position.size() < 3 || !event || event->IsEmpty())
        return std::nullopt;
    // Only the MainQuest unlock type is tested: the dungeon in UnlockValue must be cleared at the
    // player's current difficulty level. Events with another unlock type pass.
    if (event->UnlockType == data::EnumEventUnlockType::MainQuest &&
        !_userDungeons->IsClearMainDungeon(event->UnlockValue,
                                           data::UserManager::GetInstance()->Parameter->DifficultyLevel))
        return std::nullopt;
    return WorldMapEventAreaSymbolModel{symbol.Id, symbol.ModelAssetKey,
                                        event->FindBalloonTitleForSymbol(TimeProvider->TimeOffset()),
                                        place->VPosition()};
}

// Loads one symbol at a time. One whose asset can't be loaded is not recorded, so a later update
// tries it again.
Task<> WorldMapManager::CreateEventSymbols(std::vector<WorldMapEventAreaSymbolModel> models) {
    for (const auto& model : models) {
        const auto symbol = co_await CreateEventSymbol(model.Id, model.AssetKey, model.CenterPosition);
        if (!symbol) continue;
        _eventSymbolViewModels.push_back({symbol, model.BalloonMessage, this});
        WorldMapQuestGridRegister->RegisterChildPlacementSceneObject(symbol->GetSceneObject(), symbol);
    }
}

// The strings are taken by value because the coroutine is suspended during the load and must not
// depend on the caller's copies.
Task<Ptr<EventSymbolController>> WorldMapManager::CreateEventSymbol(std::string id, std::string assetKey,
                                                                    Vector3 centerPosition) {
    const auto asset = co_await assets::ResourceLoader::GetAsset<SceneObject>(LandmarkPath(assetKey),
                                                                              GetCancellationToken(), true);
    if (!asset) co_return nullptr;
    const auto object = asset->Instantiate(_rootObj);
    const auto symbol = object->GetOrAddComponent<EventSymbolController>();
    symbol->Initialize(std::move(id), centerPosition);
    CarveShape(*object);
    co_return symbol;
}

// ---- Landmarks

Task<> WorldMapManager::InitializeLandmark() {
    // UpdateLotLandmark skips ids that are in this map, so it has to be empty for the lot
    // landmarks to be built anew.
    _lotLandmarks.Clear();
    _landmarkPresenter.Clear();
    co_await UpdateLandmarks();
}
Task<> WorldMapManager::UpdateLandmarks() {
    UpdateFixedLandmarks();
    co_await UpdateLotLandmarks();
}

// Landmarks of areas outside their dates are left out, so the update doesn't touch them and
// GetLandmarkPosition doesn't find them.
std::vector<Ptr<LandmarkController>> WorldMapManager::FixedLandmarks() const {
    std::vector<Ptr<LandmarkController>> all;
    const auto now = TimeProvider->TimeOffset();
    for (const auto& area : MstWorldMapAreas->GetAll()) {
        if (!area.IsValidDateTime(now)) continue;
        for (const auto& landmark : WorldMapAreaList->GetLandmarks(area.WorldMapAreaId)) {
            if (landmark) all.push_back(landmark);
        }
    }
    return all;
}

void WorldMapManager::UpdateFixedLandmarks() {
    for (const auto& landmark : FixedLandmarks()) UpdateFixedLandmark(landmark);
}

// Has three outcomes: with no row of the fixed type the object stays as it is, with fixed rows
// that are all out of date it is hidden, and with at least one valid row it is shown.
void WorldMapManager::UpdateFixedLandmark(const Ptr<LandmarkController>& landmark) {
    const auto key = landmark->AssetKey().Value;
    if (key.empty()) return;
    auto rows = MstLandmarks->GetAllByFixedPositionId(key);
    // A row without a type counts as Fixed and is kept.
    std::erase_if(rows, [](const auto* row) {
        return row->LandmarkType.value_or(EnumLandmarkType::Fixed) != EnumLandmarkType::Fixed;
    });
    if (rows.empty()) return;
    std::erase_if(rows,
                  [now = TimeProvider->TimeOffset()](const auto* row) { return !row->IsValidDate(now); });
    // If several rows are valid at once, the one with the smallest Id decides the time limit,
    // whatever order the rows came in.
    landmark->GetSceneObject()->SetActive(!rows.empty());
    if (!rows.empty())
        CreateLandmarkUIViewIfNecessary(landmark, **std::ranges::min_element(rows, {}, &data::Landmark::Id));
}

// Can be called repeatedly for the same landmark: one that already has a view is left alone and
// its limit isn't worked out again.
void WorldMapManager::CreateLandmarkUIViewIfNecessary(const Ptr<LandmarkController>& landmark,
                                                      const data::Landmark& row) {
    const auto type = row.ShowTimeLimitType.value_or(EnumShowTimeLimitType::None);
    if (type == EnumShowTimeLimitType::None || ContainsLandmarkUIView(landmark)) return;
    auto limit = row.EndAtOffset();
    // The earlier of the two moments wins. If the row ends in three days and the next day starts
    // in five hours, the limit is five hours away; a row that ends in two hours keeps its own end.
    if (type == EnumShowTimeLimitType::ToDay) {
        limit = std::min(limit,
                         TimeUtility::NextDayStartUniqueDateUtcTime(
                             MstConst->GetValueString("BORDER_TIME_DAY_START"), TimeProvider->TimeOffset()));
    }
    if (const auto initializer = QueryLandmarkInitializer()) initializer->LandmarkInitialize(landmark, limit);
}

Task<> WorldMapManager::UpdateLotLandmarks() {
    std::vector<Task<>> updates;
    for (const auto& lot : LotLandmarkInfoGetter->GetAll()) updates.push_back(UpdateLotLandmark(lot));
    co_await wait::All(std::move(updates));
}

// The lot is a copy, since the task can outlive the loop variable it was made from.
Task<> WorldMapManager::UpdateLotLandmark(data::LotLandmark lot) {
    const auto* row = MstLandmarks->Get(lot.LandmarkId);
    if (!row || row->IsEmpty()) co_return;
    // This comes before the look into the map, because a landmark that is already placed must
    // still go when its dates are over.
    if (!row->IsValidDate(TimeProvider->TimeOffset())) co_return RemoveLotLandmark(row->Id);
    if (_lotLandmarks.Contains(row->Id)) co_return;
    const auto* place = MstLotWorldMapPositions->Get(lot.PositionId);
    if (!place || place->Position.size() < 3) co_return;

    _lotLandmarks[row->Id] = nullptr;  // another update leaves it to this one
    Ptr<LandmarkController> landmark;
    try {
        landmark = co_await CreateLandmark(*row, place->VPosition());
    } catch (...) {
        // The null entry has to be taken out when the load throws. If it stayed, Contains would
        // make later updates skip this landmark.
        _lotLandmarks.Remove(lot.LandmarkId);
        throw;
    }
    if (!landmark) {
        _lotLandmarks.Remove(lot.LandmarkId);
        co_return;
    }
    // Takes the place of the null entry, so that removal, visibility and position lookups can
    // reach the object.
    _lotLandmarks[lot.LandmarkId] = landmark;
    WorldMapQuestGridRegister->RegisterChildPlacementSceneObject(landmark->GetSceneObject(), landmark);
}

void WorldMapManager::RemoveLotLandmark(const std::string& landmarkId) {
    const auto landmark = _lotLandmarks.GetOr(landmarkId);
    _lotLandmarks.Remove(landmarkId);
    if (!landmark) return;
    // The grid is told while the scene object still exists; destroying it comes last.
    WorldMapQuestGridRegister->RemoveLandmark(landmark);
    platform::Destroy(landmark->GetSceneObject());
}

Task<Ptr<LandmarkController>> WorldMapManager::CreateLandmark(data::Landmark row, Vector3 position) {
    const auto object = co_await assets::ResourceLoader::InstantiateAsset(LandmarkPath(row.ModelAssetKey),
                                                                          _rootObj, GetCancellationToken());
    if (!object) co_return nullptr;
    // The position is set before CarveShape, which reads the world bounds and the transform
    // together.
    object->GetTransform()->SetPosition(position);
    object->SetTag(TagName::INVALID_GROUND);
    object->SetLayer(Layers::Default);
    const auto landmark = object->GetOrAddComponent<LandmarkController>();
    // A lot landmark carries its row's Id as asset key, whereas the key of a fixed one is matched
    // with FixedPositionId.
    landmark->SetAssetKey(row.Id);
    landmark->SetFixed(false);
    CarveShape(*object);
    CreateLandmarkUIViewIfNecessary(landmark, row);
    co_return landmark;
}

// Tries the lot landmarks first and then the fixed ones. A lot landmark that is still loading has
// a null entry and falls through to the second search. Vector3::Zero is also the answer when
// nothing is found.
Vector3 WorldMapManager::GetLandmarkPosition(const std::string& landmarkId) const {
    if (const auto landmark = _lotLandmarks.GetOr(landmarkId)) return landmark->GetTransform()->Position();
    const auto* row = MstLandmarks->Get(landmarkId);
    if (!row || row->IsEmpty()) return Vector3::Zero;
    for (const auto& landmark : FixedLandmarks()) {
        if (landmark->AssetKey().Value == row->FixedPositionId) return landmark->GetTransform()->Position();
    }
    return Vector3::Zero;
}

void WorldMapManager::SetVisibleLotLandmarks(bool isVisible) {
    for (const auto& [id, landmark] : _lotLandmarks) {
        if (landmark) landmark->GetSceneObject()->SetActive(isVisible);
    }
}

// ---- How long landmarks stay

void WorldMapManager::RegisterLandmarkUIView(const Ptr<LandmarkController>& landmark,
                                             const Ptr<IWorldMapLandmarkPresenter>& presenter) {
    _landmarkPresenter[landmark] = presenter;
    // Hands the disposal of the presenter to a component on the landmark's own object.
    landmark->GetSceneObject()->AddComponent<ServiceBinder>()->Setup([presenter] {
        if (presenter) presenter->Dispose();
    });
}

void WorldMapManager::UpdateLandmarkUILimit() {
    constexpr float c_interval = 10;
    // The countdown stands still while there are no views.
    if (_landmarkPresenter.Count() == 0) return;
    _elapsedLandmarkLimitUpdateTime -= Time::Delta();
    if (_elapsedLandmarkLimitUpdateTime > 0) return;
    // Limits are refreshed about every ten seconds: at 0.5 seconds a call, the twentieth call
    // brings 10 down to 0 and goes through. Time beyond zero is dropped, not carried over.
    _elapsedLandmarkLimitUpdateTime = c_interval;
    const auto now = TimeProvider->TimeOffset();
    for (const auto& [landmark, presenter] : _landmarkPresenter) {
        if (landmark && presenter && presenter->IsValid()) presenter->UpdateLimit(now);
    }
}
// Has no countdown, unlike the limits: a view that follows its landmark can't wait ten seconds for
// its position.
void WorldMapManager::UpdateLandmarkUIPosition() {
    for (const auto& [landmark, presenter] : _landmarkPresenter) {
        if (landmark && presenter && presenter->IsValid()) presenter->UpdatePosition();
    }
}

}  // namespace game::world
