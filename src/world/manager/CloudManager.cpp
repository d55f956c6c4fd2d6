/*
 * Builds the grid of clouds at the start and then decides each frame which covered cells near the
 * camera's target are on show. InitializeFromLoginData comes first: it finds the roots, loads the
 * models, fills the pools and creates the cells, and InitializeFromWorldInfoData then opens what
 * the player has reached and builds the meshes. A cell's cloud stays in _cloudMap even after it is
 * opened, while its visible model is borrowed from a pool through two callbacks bound to the
 * cloud's type. ShowUpdate keeps _showControllerList in step with the visible area.
 */
#include "world/manager/CloudManager.h"

#include "assets/loader/ResourceLoader.h"
#include "framework/core/CodeBlockObserver.h"
#include "framework/objects/ComponentExtension.h"
#include "platform/physics/Collider.h"
#include "platform/scene/EngineScene.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/CloudCalculator.h"
#include "world/map/CloudChecker.h"
#include "world/map/WorldMapCameraController.h"
#include "world/map/WorldMapErrors.h"

namespace game::world {

// ---- Start

Task<> CloudManager::InitializeFromLoginData(bool isFirst, bool fromTitle) {
    CodeBlockObserver observer("CloudManager.Initialize");
    _cloudMap.Clear();
    // The checker must be ready before the cells are created, because CreateCloudAt asks it about
    // every one of them.
    _cloudChecker->Init();
    FindRoots();
    co_await LoadModels();
    observer.AddMarker("CloudManager.1 GetAsset");
    // The pools can only be filled once both models are loaded, since InstantiateCloudModel gives
    // null without content.
    FillPools();
    const auto cloudTemplate = co_await LoadTemplate();
    observer.AddMarker("CloudManager.2 GetAsset");
    co_await GenerateCloudObject(cloudTemplate);
    observer.AddMarker("CloudManager.3 CloudInitialize");
    // The mesh is built with the cloud colliders enabled, so the cells have to exist by now.
    if (fromTitle) co_await BuildNavMesh();
    observer.AddMarker("CloudManager.4 BuildNavMesh");
    if (isFirst) co_await HideCloudFirstPosition();
    observer.AddMarker("CloudManager.5 HideCloudFirstPosition");
}

Task<> CloudManager::InitializeFromWorldInfoData() {
    CodeBlockObserver observer("CloudManager.InitializeFromWorldInfoData");
    const auto token = GetCancellationToken();
    auto views = co_await HideCloudUpperMainDungeon();
    // The clouds above are opened by tasks that nobody awaits. Letting the frame run to its end
    // gives them time to finish before the mesh is built.
    co_await wait::Yield(LoopTiming::PostLateUpdateEnd, token);
    observer.AddMarker("CloudManager.6 CollectCloudOnPath");
    co_await BuildNavMesh();
    co_await wait::Yield(LoopTiming::PostLateUpdateEnd, token);
    observer.AddMarker("CloudManager.7 BuildNavMesh");
    // The search for a path needs the mesh built above. A second update is worth its cost only
    // when a path had clouds to open.
    if (co_await HideCloudToPath(std::move(views), token)) co_await UpdateNavMeshDataWhenInValidCloud(token);
    observer.AddMarker("CloudManager.8 HideCloudToPathAndBuildNavMeshIfNecessary");
}

void CloudManager::SetUserDifficultyLevel(int level) { _cloudChecker->SetUserSeaDifficultyLevel(level); }

void CloudManager::FindRoots() {
    constexpr const char* c_cloudRoot = "CloudRoot";
    _worldMapRootObj = FindSceneObject(WorldMapManager::RootObjName);
    // Both roots are reused when the scene has them and created when it doesn't, so a repeated
    // start adds no second pair.
    if (!_worldMapRootObj) _worldMapRootObj = SceneObject::Create(WorldMapManager::RootObjName);
    _cloudRootObj = _worldMapRootObj->Find(c_cloudRoot);
    if (!_cloudRootObj) _cloudRootObj = SceneObject::Create(c_cloudRoot, _worldMapRootObj);
}

Task<> CloudManager::LoadModels() {
    _normalModels.content = nullptr;
    _restrictModels.content = nullptr;
    const auto token = GetCancellationToken();
    auto normal = assets::ResourceLoader::GetAsset<SceneObject>("Prefabs/World/Wor_Cloud_00", token);
    auto restricted = assets::ResourceLoader::GetAsset<SceneObject>("Prefabs/World/Wor_Cloud_01", token);
    // GetResult below needs finished tasks, so both loads are awaited together first.
    co_await wait::All(wait::WithoutResult(normal), wait::WithoutResult(restricted));
    _normalModels.content = normal.GetResult();
    _restrictModels.content = restricted.GetResult();
    if (!_normalModels.content || !_restrictModels.content) throw ShipResourceNotFoundException();
}

void CloudManager::FillPools() {
    // This is a starting stock of 50 for each type, 100 objects in all, and not a limit: GetModel
    // adds one when a pool runs dry.
    constexpr int c_modelCount = 50;
    for (int i = 0; i < c_modelCount; ++i) {
        AddModelPool(EnumCloudType::Normal);
        AddModelPool(EnumCloudType::Restrict);
    }
}

Task<CloudManager::ModelContent> CloudManager::LoadTemplate() {
    auto content = co_await assets::ResourceLoader::GetAsset<SceneObject>("Prefabs/World/CloudCollider",
                                                                          GetCancellationToken());
    if (!content) throw ShipResourceNotFoundException();
    co_return content;
}

void CloudManager::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    // Without content CreateModelEvent returns null, so a cloud that asks for a model after this
    // point gets none.
    _normalModels.content = nullptr;
    _restrictModels.content = nullptr;
}

// ---- Cells

// In five frames.
Task<> CloudManager::GenerateCloudObject(ModelContent cloudTemplate) {
    const auto& grid = *_cloudCalculator;
    const auto token = GetCancellationToken();
    // A grid of 100 by 100 gives batches of 2000 cells and so five yields. With fewer than five
    // cells the division gives 0, and the floor of 1 keeps the modulo below from dividing by zero.
    const int batchSize = std::max(grid.GridWidth * grid.GridHeight / 5, 1);
    int count = 0;
    // The upper end is left out: a half width of 50 runs from -50 to 49.
    for (int w = -grid.GridHalfWidth; w < grid.GridHalfWidth; ++w) {
        for (int h = -grid.GridHalfHeight; h < grid.GridHalfHeight; ++h) {
            auto cloud = CreateCloudAt(*cloudTemplate, w, h);
            // An open cell is stored too, as null. ForceValidUpdateByIndex relies on this to tell
            // an open cell from one outside the grid.
            _cloudMap[w].Set(h, std::move(cloud));
            if (++count % batchSize == 0) co_await wait::Yield(LoopTiming::Update, token);
        }
    }
}

// None for an open cell.
Ptr<CloudController> CloudManager::CreateCloudAt(const assets::ResourceContent<SceneObject>& cloudTemplate,
                                                 int w, int h) {
    const Vector3 center = _cloudCalculator->ToCloudPos(w, h);
    std::string areaId;
    const bool isRestricted = _cloudChecker->CheckInsideBounds(center, areaId);
    // A restricted area takes precedence: its cells get a cloud even where the checker wants no
    // normal one.
    if (!isRestricted && !_cloudChecker->IsValidNormalCloud(w, h)) return nullptr;
    const auto cloud = CreateCloudCollider(cloudTemplate, center,
                                           isRestricted ? EnumCloudType::Restrict : EnumCloudType::Normal);
    cloud->SetIndex(w, h);
    // CloudsOfAreas finds the cloud by this id when a season starts or ends, even after its type
    // has changed.
    cloud->RestrictCloudAreaId = areaId;
    return cloud;
}

static float HeightOf(EnumCloudType type) {
    constexpr float c_restricted = 4.99f;
    return type == EnumCloudType::Restrict ? c_restricted : CloudCalculator::CloudHeight;
}

Ptr<CloudController> CloudManager::CreateCloudCollider(
    const assets::ResourceContent<SceneObject>& cloudTemplate, const Vector3& position, EnumCloudType type) {
    constexpr float c_colliderHeight = 10;
    const auto object = cloudTemplate.Instantiate({position.x, HeightOf(type), position.z},
                                                  Quaternion::Identity, _cloudRootObj);
    object->GetTransform()->SetLocalScale(_cloudCalculator->CloudDefaultScale());
    const auto cloud = object->GetComponentInChildren<CloudController>(true);
    cloud->SetCloudType(type);
    BindModelEvents(*cloud, type);
    // Only the height is replaced, so the box still covers the same part of the cell. A collider
    // of another shape keeps its size.
    if (const auto box = Cast<BoxCollider>(cloud->Collider())) {
        const Vector3 size = box->Size();
        box->SetSize({size.x, c_colliderHeight, size.z});
    }
    return cloud;
}

// A model that is shown stays the one of the old type: hide it first.
void CloudManager::ChangeCloudType(const Ptr<CloudController>& cloud, EnumCloudType type) {
    if (!cloud || cloud->CloudType() == type) return;
    cloud->SetCloudType(type);
    // The callbacks carry the type by value, so setting the type on the cloud is not enough. A
    // model still on show at this point would go back to the pool of the new type.
    BindModelEvents(*cloud, type);
    SetPositionY(cloud, HeightOf(type));
}

void CloudManager::BindModelEvents(CloudController& cloud, EnumCloudType type) {
    // The callbacks live in the cloud and may be called when the manager is gone, so each tests
    // self first.
    const Ptr<CloudManager> self = this;
    cloud.CreateModelEvent = [self, type](const Ptr<CloudController>& owner) {
        return self ? self->CreateModelEvent(owner, type) : nullptr;
    };
    cloud.RemoveModelEvent = [self, type](const Ptr<SceneObject>& model) {
        if (self) self->RemoveModelEvent(model, type);
    };
}

// ---- Models

Ptr<SceneObject> CloudManager::CreateModelEvent(const Ptr<CloudController>& cloud, EnumCloudType type) {
    // LoadModels and OnDestroyed set and clear the two contents together, so testing one of them
    // is enough for both types.
    const auto model = _normalModels.content ? GetModel(type) : nullptr;
    if (!model) return nullptr;
    model->SetParent(cloud->GetSceneObject(), false);
    model->GetTransform()->SetLocalPosition({});
    // Activated last, so the model doesn't appear for a moment where it was before.
    model->SetActive(true);
    return model;
}
void CloudManager::RemoveModelEvent(const Ptr<SceneObject>& model, EnumCloudType type) {
    if (model) AddModelPool(model, type);
}

Ptr<SceneObject> CloudManager::GetModel(EnumCloudType type) {
    auto& pool = KindOf(type).pool;
    // An empty pool gets one new model. It is still empty afterwards when there is no content, and
    // then the cloud goes without a model.
    if (pool.empty()) AddModelPool(type);
    if (pool.empty()) return nullptr;
    const auto model = std::move(pool.back());
    pool.pop_back();
    return model;
}
void CloudManager::AddModelPool(EnumCloudType type) {
    if (const auto model = InstantiateCloudModel(type)) AddModelPool(model, type);
}
void CloudManager::AddModelPool(const Ptr<SceneObject>& model, EnumCloudType type) {
    model->SetActive(false);
    // Moved under the manager so that a pooled model no longer hangs on the cloud that used it and
    // doesn't share its fate.
    model->SetParent(GetSceneObject(), false);
    KindOf(type).pool.push_back(model);
}
Ptr<SceneObject> CloudManager::InstantiateCloudModel(EnumCloudType type) {
    const auto& content = KindOf(type).content;
    const auto model = content ? content->Instantiate(GetSceneObject()) : nullptr;
    if (model) model->SetActive(false);
    return model;
}

// ---- Each frame

void CloudManager::UpdateScene() {
    // The position must be taken first, because ShowUpdate derives its area from it.
    CurrentPosUpdate();
    ShowUpdate();
}

void CloudManager::CurrentPosUpdate() {
    const auto camera = WorldMapCameraMediator ? WorldMapCameraMediator->WorldMapCameraController() : nullptr;
    // Without a camera the last position stays, and with it the area on show.
    if (camera) _currentPos = camera->AtPos();
}

void CloudManager::ShowUpdate() {
    if (_cloudCalculator->WorldMapCellSize <= 0) return;
    const Bounds area = GetShowArea();
    const Vector3 min = area.Min(), max = area.Max();
    const auto index = [&](float xz) { return _cloudCalculator->ToWideHeightValue(xz); };
    // The x axis gives w and the z axis gives h. Both ends belong to the area: with left -3 and
    // right 3, column 3 is shown and column 4 is hidden.
    const int left = index(min.x), right = index(max.x), front = index(min.z), back = index(max.z);

    for (auto node = _showControllerList.First(); node;) {
        // The next node is read before the current one can be removed from the list.
        const auto next = node->Next();
        const auto cloud = node->Value;
        // A cloud that was opened has already been hidden by InvalidCloud, so it only has to leave
        // the list.
        const bool isCovered = cloud && cloud->IsValid();
        if (!isCovered || cloud->W() < left || cloud->W() > right || cloud->H() < front ||
            cloud->H() > back) {
            _showControllerList.Remove(node);
            if (isCovered) cloud->Hide().Forget();
        }
        node = next;
    }
    for (int w = left; w <= right; ++w) {
        // Find leaves the map as it is for columns beyond the grid, where the index operator would
        // add empty ones.
        const auto* column = _cloudMap.Find(w);
        if (!column) continue;
        for (int h = front; h <= back; ++h) {
            const auto* cloud = column->Find(h);
            // Skipping what is already on show keeps a cloud from entering the list twice.
            if (!cloud || !*cloud || !(*cloud)->IsValid() || (*cloud)->IsShow()) continue;
            (*cloud)->Show();
            _showControllerList.AddFirst(*cloud);
        }
    }
}

Bounds CloudManager::GetShowArea() const { return _cloudCalculator->CalcShowAreaBounds(_currentPos); }

// ---- Questions

Ptr<CloudController> CloudManager::FindCloud(int w, int h) const {
    // Null means either outside the grid or open from the start. A caller that must tell them
    // apart has to look at the column itself.
    const auto* column = _cloudMap.Find(w);
    const auto* cloud = column ? column->Find(h) : nullptr;
    return cloud && *cloud ? *cloud : nullptr;
}
bool CloudManager::IsValidCloudView(float x, float z) const {
    return IsValidCloudViewByIndex(_cloudCalculator->ToWideHeightValue(x),
                                   _cloudCalculator->ToWideHeightValue(z));
}
bool CloudManager::IsValidCloudViewByIndex(int w, int h) const {
    const auto cloud = FindCloud(w, h);
    // An opened cloud remains in the map, so finding one doesn't prove that the cell is covered.
    return cloud && cloud->IsValid();
}
bool CloudManager::IsValidCloud(const Vector3& position) const {
    return _cloudChecker->IsValidCloud(position);
}
bool CloudManager::IsValidCountByIndex(int w, int h) const { return _cloudChecker->IsValidCloud(w, h); }
float CloudManager::GetYOffsetOnCloud() const {
    return _cloudCalculator->CloudDefaultScale().y + CloudCalculator::CloudHeight;
}

Sequence<Ptr<CloudController>> CloudManager::GetCloudEnumerator() const {
    // The sequence walks the live map through a pointer. Don't add or remove cells during the
    // walk, and don't keep it longer than the manager; CloudsOfAreas copies the clouds out first
    // for this reason.
    return [cells = &_cloudMap]() -> Cursor<Ptr<CloudController>> {
        for (const auto& [w, column] : *cells) {
            for (const auto& [h, cloud] : column) {
                if (cloud) co_yield cloud;
            }
        }
    };
}

void CloudManager::SetShowCloud(bool isShow) {
    // Switching the common parent leaves the state of the single clouds and the list of shown ones
    // untouched.
    if (_cloudRootObj) _cloudRootObj->SetActive(isShow);
}

}  // namespace game::world
