/*
 * Puts the marker of a dungeon or quest on the map, gives it something to tap and something for
 * ships to avoid, and plays its arrival and departure. SetupVisual takes the dungeon, prepares
 * colliders and obstacles and starts SetupUpperModel, which runs on by itself and raises the
 * completed flag at its end. UpdateAnimatorsState loads and unloads the model as the camera moves.
 * The dungeon record is shared with the model manager, which has callbacks for the locators and
 * the appear state, so a new record must reach both through SetUserDungeon.
 */
#include "world/map/DungeonController.h"

#include "assets/loader/ResourceLoader.h"
#include "data/master/WorldMapAccessors.h"
#include "data/rows/WorldMapRows.h"
#include "framework/settings/AnimationParam.h"
#include "framework/settings/EffectNames.h"
#include "framework/settings/GameConstants.h"
#include "platform/animation/Animator.h"
#include "platform/camera/Renderer.h"
#include "platform/navigation/NavMeshObstacle.h"
#include "platform/template/Template.h"
#include "platform/text/Text.h"
#include "ui/effects/EffectManager.h"
#include "world/map/IWorldMapQuestDiscovererPresenter.h"
#include "world/map/WorldMapVisibilityChecker.h"

namespace game::world {

using data::EnumDungeonType;

static const ComponentType<DungeonController> s_dungeonControllerType;

// The record starts as a copy of the empty dungeon, not as null, so methods that read it unchecked
// work before SetupVisual. The callbacks capture this object and answer for whichever dungeon is
// current when they are called.
DungeonController::DungeonController()
    : _userDungeon(std::make_shared<data::UserDungeon>(data::UserDungeon::Empty)),
      _dungeonModelManager(New<DungeonModelManager>(
          _userDungeon, [this] { return EnumerateLocators(); }, [this] { return AppearState(); })) {}

void DungeonController::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    _dungeonModelManager->Dispose();
    if (_dungeonUIPresenter) _dungeonUIPresenter->Dispose();
    if (_questDiscoverer) Destroy(_questDiscoverer->Transform()->GetSceneObject());  // it has its own place
}

void DungeonController::SetUserDungeon(UserDungeonRef userDungeon) {
    _userDungeon = std::move(userDungeon);
    _dungeonModelManager->UpdateDungeon(_userDungeon);
}

// ---- Parts of the model

Ptr<Transform> DungeonController::UIModelTopLocator() const {
    if (!IsAlive()) return nullptr;
    for (const auto& part : GetSceneObject()->GetComponentsInChildren<platform::Transform>(true)) {
        if (part->Name().find("loc_effect_top") != std::string::npos) return part;
    }
    return nullptr;
}

Ptr<BoxCollider> DungeonController::ModelBoxCollider() const {
    if (!IsAlive()) return nullptr;
    for (const auto& box : GetSceneObject()->GetComponentsInChildren<BoxCollider>(true)) {
        if (ToLower(box->Name()).find("placement") == std::string::npos) return box;
    }
    return nullptr;
}

void DungeonController::FindLocators() {
    _modelSetting = GetSceneObject()->GetOrAddComponent<ui::ModelSetting>();
    _modelSetting->SetupBoneMap();
    _locatorList.clear();
    for (const auto* name : LocatorNameArray) {
        if (const auto locator = _modelSetting->GetBone(name)) _locatorList.push_back(locator);
    }
}

Ptr<Transform> DungeonController::TryGetLocator(LocatorType locType) const {
    const auto index = static_cast<size_t>(locType);
    return index < _locatorList.size() ? _locatorList[index] : nullptr;
}

// Where the quest's models stand.
std::vector<Ptr<Transform>> DungeonController::EnumerateLocators() const {
    std::vector<Ptr<platform::Transform>> locators;
    // Both ends count and a locator that isn't found is left out, so Start to End asks for indices
    // 2 to 5 and yields at most four places.
    const auto add = [&](LocatorType first, LocatorType last) {
        for (int i = int(first); i <= int(last); ++i) {
            if (const auto locator = TryGetLocator(LocatorType(i))) locators.push_back(locator);
        }
    };
    switch (_userDungeon->Type()) {
        case EnumDungeonType::BossQuest:
        case EnumDungeonType::LotCoinQuest:
        case EnumDungeonType::TreasureQuest:
        case EnumDungeonType::RaidQuest:
            add(LocatorType::Big, LocatorType::Big);
            break;
        case EnumDungeonType::LotBreakableQuest:
        case EnumDungeonType::LotEnemyQuest:
            add(LocatorType::Start, LocatorType::End);
            break;
        default:
            break;
    }
    return locators;
}

// Gives the hash of the state that the models play on arrival. Zero stands for none, and
// DoDungeonAppearEffectSequence then leaves the animators alone; raid quests end there too, though
// they have a place for a big model.
int32_t DungeonController::AppearState() const {
    switch (_userDungeon->Type()) {
        case EnumDungeonType::BossQuest:
        case EnumDungeonType::LotEnemyQuest:
            return AnimationParam::AnimatorHash_Skill;
        case EnumDungeonType::LotCoinQuest:
            return NameHash("Appearance");
        case EnumDungeonType::LotBreakableQuest:
        case EnumDungeonType::TreasureQuest:
            return AnimationParam::AnimatorHash_CommonObject_WorldAppear00;
        default:
            return 0;
    }
}

// ---- Set-up

void DungeonController::SetupVisual(UserDungeonRef userDungeon,
                                    const WorldMapEventItemSymbolModel& eventItemSymbolModel,
                                    bool isUnderCloud,
                                    Ptr<ui::IWorldMapResourceSource> worldMapResourceSource) {
    // Without a dungeon the marker keeps its present record and active state, and counts as
    // completed at once because nothing is left to load.
    if (!userDungeon) {
        SetupObstacles();  // it lies there before its turn, too
        _isVisualCompleted = true;
        return;
    }
    SetUserDungeon(std::move(userDungeon));
    _isDisappear = false;
    SetupCollision();
    if (!_userDungeon->IsFreeQuest()) SetupObstacles();
    // Not waited for: the lines below run once the task first suspends or ends, so the marker may
    // show before its model is there. Callers learn of the end through IsVisualCompleted.
    SetupUpperModel(eventItemSymbolModel, std::move(worldMapResourceSource)).Forget();
    if (IsRaidDungeon()) GetTransform()->SetLocalScale(GetTransform()->LocalScale() * RAID_SCALE);
    // Main dungeons show in any case. Others must be playable, no free quest and clear of clouds;
    // one that still needs its discovery effect stays off until DoDungeonAppearEffectSequence
    // switches it on.
    SetActive(IsMainDungeon() || (_userDungeon->IsPlayable() && !_userDungeon->IsFreeQuest() &&
                                  !_userDungeon->IsNeedDiscoveryEffect() && !isUnderCloud));
}

// What taps find.
void DungeonController::SetupCollision() {
    auto box = GetSceneObject()->GetComponentInChildren<BoxCollider>(true);
    if (!box && !_userDungeon->IsFreeQuest()) {
        box = GetSceneObject()->AddComponent<BoxCollider>();
        box->SetCenter(DefaultCenter);
        box->SetSize(DefaultSize);
    }
    (box ? box->GetSceneObject() : GetSceneObject())->SetTag(TagName::EVENT_OBJECT);
}

// What ships sail around.
void DungeonController::SetupObstacles() {
    const auto object = GetSceneObject();
    // A single obstacle anywhere below, even an inactive one, counts as done, which keeps a second
    // set-up from adding more.
    if (object->GetComponentInChildren<NavMeshObstacle>(true)) return;
    const auto addTo = [](const Ptr<SceneObject>& place, const Vector3& center, const Vector3& size) {
        const auto obstacle = place->GetOrAddComponent<NavMeshObstacle>();
        obstacle->SetShape(NavMeshObstacleShape::Box);
        obstacle->SetCenter(center);
        obstacle->SetSize(size);
        obstacle->SetCarving(true);
    };
    const auto colliders = object->GetComponentsInChildren<Collider>(true);
    // Colliders on the Obstacle layer take precedence; those on Placement are used only if the
    // first layer has none.
    for (const int layer : {Layers::Obstacle, Layers::Placement}) {
        bool isFound = false;
        for (const auto& collider : colliders) {
            const auto place = collider->GetSceneObject();
            if (place->Layer() != layer) continue;
            isFound = true;
            if (const auto box = Cast<BoxCollider>(collider)) {
                addTo(place, box->Center(), box->Size());
            } else {
                // Other shapes only offer bounds in world space, while an obstacle is set in local
                // units. So the centre is transformed back and the size divided by the full scale:
                // 6 units wide at a scale of 1.5 gives 4. No axis of the scale may be zero here.
                const auto transform = place->GetTransform();
                const Bounds around = collider->WorldBounds();
                const Vector3 size = around.Size(), scale = transform->LossyScale();
                addTo(place, transform->InverseTransformPoint(around.center),
                      {size.x / scale.x, size.y / scale.y, size.z / scale.z});
            }
        }
        if (isFound) return;
    }
    addTo(object, {}, Vector3::One);
}

// The order matters: the manager gets its resources before a load, and FindLocators runs before
// AddDecoration, which reads the model setting fetched there, and before the model load, whose
// places come from the locator list. The completed flag is raised last, with or without a dungeon.
Task<> DungeonController::SetupUpperModel(WorldMapEventItemSymbolModel eventItemSymbolModel,
                                          Ptr<ui::IWorldMapResourceSource> worldMapResourceSource) {
    if (_userDungeon) {
        _dungeonModelManager->SetResourceInfo(std::move(eventItemSymbolModel),
                                              std::move(worldMapResourceSource));
        FindLocators();
        _baseAnimator = GetSceneObject()->GetComponentInChildren<Animator>(true);
        co_await AddDecoration();
        // While the marker is out of the camera's range the load is left to UpdateAnimatorsState,
        // which starts it when the marker comes into range.
        if (_isLastVisible) co_await _dungeonModelManager->LoadModelAsync(GetCancellationToken());
        if (_userDungeon->IsColorEnemy) co_await PlayEffect(EffectNames::DailyQuestShiny);
    }
    _isVisualCompleted = true;
}

Task<> DungeonController::AddDecoration() {
    // Decoration is optional: an empty id, no row, no model name or no asset ends this early, and
    // set-up goes on.
    const auto* hardBoss =
        _userDungeon->HardBossQuestId.empty()
            ? nullptr
            : data::Master<data::HardBossQuestMasterData>().Get(_userDungeon->HardBossQuestId);
    if (!hardBoss || hardBoss->DungeonDecorationModel.empty()) co_return;
    const auto decoration = co_await assets::ResourceLoader::GetAsset<SceneObject>(
        "Prefabs/World/" + hardBoss->DungeonDecorationModel, GetCancellationToken());
    if (!decoration) co_return;
    const auto modelRoot = _modelSetting->ModelRoot();
    decoration->Instantiate(modelRoot ? modelRoot->GetSceneObject() : GetSceneObject());
}

void DungeonController::RemoveDungeonSymbol() {
    _dungeonModelManager->UnloadModel();
    for (const auto& locator : EnumerateLocators()) {
        for (const auto& part :
             locator->GetSceneObject()->GetComponentsInChildren<platform::Transform>(true)) {
            // Picks out instantiated copies by the ending of their names, so the parts that belong
            // to the marker itself survive.
            if (part->Name().ends_with("(Clone)")) Destroy(part->GetSceneObject());
        }
    }
}

// ---- On and off

bool DungeonController::IsActive() const { return IsAlive() && GetSceneObject()->IsActiveInHierarchy(); }
void DungeonController::SetActive(bool isActive) {
    if (IsAlive()) GetSceneObject()->SetActive(isActive);
}

void DungeonController::SetVisible(bool isVisible) {
    for (const auto& renderer : GetSceneObject()->GetComponentsInChildren<Renderer>(true))
        renderer->SetEnabled(isVisible);
    if (_questDiscoverer) _questDiscoverer->SetVisible(isVisible);
}

void DungeonController::OverridePosition(const Vector3& position, bool isFixYPosition) {
    // With a fixed height only x and z are taken: a marker at height 2 sent to (5, 9, 7) lands at
    // (5, 2, 7). The discoverer gets the same point as its centre.
    const Vector3 place{position.x, isFixYPosition ? GetTransform()->Position().y : position.y, position.z};
    GetTransform()->SetPosition(place);
    if (_questDiscoverer) _questDiscoverer->SetMoveCenterPosition(place);
}

void DungeonController::StartShowUI() {
    if (!IsAlive() || !_dungeonUIPresenter || !_userDungeon || !_userDungeon->IsPlayable()) return;
    if (_userDungeon->IsMainDungeon() || _userDungeon->IsSearchQuest() || _userDungeon->IsShareQuest)
        _dungeonUIPresenter->StartShow();
}

void DungeonController::UpdateScene() {
    if (_questDiscoverer && IsAlive()) _questDiscoverer->UpdateProcess();
}

void DungeonController::UpdateAnimatorsState(const Vector3& cameraAtPos) {
    if (!IsAlive()) return;
    const bool isVisible =
        WorldMapVisibilityChecker::IsInVisibleRange(GetTransform()->Position(), cameraAtPos);
    // Acts on changes only. The exchange stores the new answer and returns the old one, so a call
    // without a change ends here. The old value starts as false, so the first call in range loads
    // the model.
    if (isVisible == std::exchange(_isLastVisible, isVisible)) return;
    if (isVisible && !_dungeonModelManager->IsModelLoaded())
        _dungeonModelManager->LoadModelAsync(GetCancellationToken()).Forget();
    if (!isVisible) _dungeonModelManager->UnloadModel();
}

bool DungeonController::IsLoadingModel() const { return _dungeonModelManager->IsLoading(); }

void DungeonController::OnPointerClick(PointerEvent& event) {
    constexpr float c_drag = 10;  // pixels
    // Compares squares, which spares a root. A move of (6, 8) gives 36 + 64 = 100 and is a drag;
    // (6, 7) gives 85 and still counts as a click.
    const bool isDragged = (event.position - event.pressPosition).SqrMagnitude() >= c_drag * c_drag;
    if (!isDragged && _onClick) _onClick();
}

// ---- Coming and going

Task<> DungeonController::PlayEffect(std::string name, std::vector<std::string> pathParams) {
    const auto effects = ui::EffectManager::GetInstance();
    if (!effects) co_return;
    co_await effects->PlayTarget(
        name, ui::EffectTarget(GetSceneObject()),
        std::optional(ui::EffectSetupParam::Create_PathFormat(std::move(pathParams))),
        GetCancellationToken());
}

Task<> DungeonController::DoDungeonAppearEffectSequence(bool isPopup) {
    SetActive(true);
    if (_baseAnimator) {
        _baseAnimator->Play("Wor_QuestBase_WorldAppear00");
        // Advancing by zero applies the first pose of the new state straight away, so the marker
        // doesn't show in its old pose first.
        _baseAnimator->Advance(0);
    }
    if (const int32_t state = AppearState()) {
        for (const auto& animator : _dungeonModelManager->ObjectAnimators()) {
            if (animator) animator->Play(state);
        }
    }
    co_await GetAppTask().DelaySecond(_waitDiscoveryEffect);
    if (isPopup) {
        co_await PlayEffect(EffectNames::Discovery_Search_Quest);
    } else {
        using Type = DiscoveryEffectType;
        co_await PlayAppearEffect(_userDungeon->IsMainDungeon()   ? Type::Dungeon
                                  : _userDungeon->IsSearchQuest() ? Type::SearchQuest
                                                                  : Type::Quest,
                                  _userDungeon->Rank);
    }
}

Task<> DungeonController::PlayAppearEffect(DiscoveryEffectType effectType, int rank) {
    switch (effectType) {
        case DiscoveryEffectType::Dungeon:
            co_return co_await PlayEffect(EffectNames::Dungeon_Discovery);
        case DiscoveryEffectType::Quest:
            // The rank goes into the effect's path and is kept within 1 to 5: rank 0 uses 1 and
            // rank 7 uses 5.
            co_return co_await PlayEffect(EffectNames::Quest_Discovery,
                                          {std::to_string(std::clamp(rank, 1, 5))});
        case DiscoveryEffectType::SearchQuest:
            co_return co_await PlayEffect(EffectNames::SearchQuest_Discovery);
        default:
            throw ArgumentOutOfRangeException("effectType");
    }
}

Task<> DungeonController::PlayDisappear(bool immediate) {
    constexpr float c_before = 1, c_motion = 0.83f;                                 // seconds
    if (_userDungeon) _userDungeon->SetStatus(data::EnumDungeonStatus::Disappear);  // nobody enters it now
    if (!immediate) {
        // The marker may have been off, and an inactive object wouldn't show the motion. The waits
        // add up to 1 + 0.83 = 1.83 seconds, and only then does IsDisappear turn true.
        SetActive(true);
        co_await GetAppTask().DelaySecond(c_before);
        if (_baseAnimator) _baseAnimator->Play("ANM_Wor_QuestBase_WorldVanish00");
        co_await GetAppTask().DelaySecond(c_motion);
        _isDisappear = true;
    }
    SetActive(false);
}

}  // namespace game::world
