#include "world/map/QuestDiscovererController.h"

#include "assets/loader/ResourceLoader.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/OrnamentRows.h"
#include "framework/settings/AnimationParam.h"
#include "framework/settings/EffectNames.h"
#include "framework/settings/GameConstants.h"
#include "platform/animation/Animator.h"
#include "platform/camera/Camera.h"
#include "platform/camera/Renderer.h"
#include "platform/navigation/NavMeshAgent.h"
#include "platform/physics/Collider.h"
#include "platform/template/Template.h"
#include "ui/animation/AnimationUtility.h"
#include "ui/effects/EffectManager.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "world/manager/IWorldMapQuestGrid.h"
#include "world/map/CloudChecker.h"
#include "world/map/OrnamentAnimator.h"
#include "world/movement/NavMeshController.h"

namespace game::world {

static const Template<QuestDiscovererController> s_questDiscovererTemplate{
    QuestDiscovererController::ResName};

void QuestDiscovererController::Setup(int index, UserDungeonRef userDungeon,
                                      Ptr<IWorldMapDungeonPresenter> dungeonPresenter) {
    _dungeonPresenter = std::move(dungeonPresenter);
    _userDungeon = std::move(userDungeon);
    const auto settings = NavMesh::SettingsByIndex(index);
    WorldMapCharacterController::Setup(
        index, _userDungeon->VPosition(), settings.agentRadius * GameConfigParam::RaycastTouchRate,
        NavMeshAgentInfo::Create_ID(settings.agentTypeId, 5, settings.agentRadius, settings.agentHeight, 120,
                                    50, true, std::nullopt, 0.3f));
    GetSceneObject()->SetTag(TagName::EVENT_OBJECT);
    _isGoToDungeon = false;
    _isUpdate = true;
}

Ptr<OrnamentAnimator> QuestDiscovererController::OrnamentAnimator() const {
    return GetSceneObject()->GetComponentInChildren<world::OrnamentAnimator>(true);
}

void QuestDiscovererController::SetVisible(bool isVisible) {
    for (const auto& renderer : GetSceneObject()->GetComponentsInChildren<Renderer>(true))
        renderer->SetEnabled(isVisible);
}

void QuestDiscovererController::SetUnderCloudState(bool isUnderCloud) {
    _isGoToDungeon = isUnderCloud;
    _isUpdate = !isUnderCloud;
    const auto set = [&](const Ptr<Component>& part) {
        if (part) part->SetEnabled(!isUnderCloud);
    };
    set(GetComponent<NavMeshAgent>());
    set(GetComponent<SphereCollider>());
    set(GetComponent<CapsuleCollider>());
}

// ---- Moves

void QuestDiscovererController::UpdateProcess() {
    if (!_isUpdate) return;
    if (IsWonderingCharacter() && !IsMoving()) TurnToCamera();
    WorldMapCharacterController::UpdateProcess();
}
void QuestDiscovererController::TurnToCamera() {
    const auto camera = Camera::Main();
    if (!camera) return;
    const Vector3 way = camera->GetTransform()->Position() - GetTransform()->Position();
    const Vector3 level{way.x, 0, way.z};
    if (level.SqrMagnitude() < 0.01f) return;
    _moveModule->SetMoveRotation(Quaternion::LookRotation(level), MoveCharacterRotationType::Interpolation);
}
void QuestDiscovererController::AutoMoveUpdate() {
    if (!_isGoToDungeon) WorldMapCharacterController::AutoMoveUpdate();
}

void QuestDiscovererController::GoToTargetPosition(const Vector3& target) {
    if (const auto animator = Animation()) {
        animator->SetTrigger(AnimationParam::TriggerHash_Walk);
        animator->ResetTrigger(AnimationParam::TriggerHash_WalkEnd);
    }
    WorldMapCharacterController::GoToTargetPosition(target);
}
Vector3 QuestDiscovererController::GetNearTargetPos(const Vector3& center, float distance) const {
    return FindRoomNear(center, distance, [this](const Vector3& place) {
        return !IsOpenPlace || IsOpenPlace(place) ? EnoughRoom : -EnoughRoom;
    });
}
void QuestDiscovererController::stopEvent(const Ptr<NavMeshController>& controller, const Vector3& target) {
    if (const auto animator = Animation()) {
        animator->SetTrigger(AnimationParam::TriggerHash_WalkEnd);
        animator->ResetTrigger(AnimationParam::TriggerHash_Walk);
    }
}

void QuestDiscovererController::GoToDungeon() {
    _isGoToDungeon = true;
    GoToTargetPosition(_userDungeon->VPosition());
}
void QuestDiscovererController::Stop() { GetComponent<NavMeshController>()->StopAndDisable(); }
void QuestDiscovererController::OnChangeBaseDungeonPosition(const Vector3& nearPosition) {
    if (!IsWonderingCharacter()) Warp(nearPosition);
}

// ---- Motions

Task<> QuestDiscovererController::PlayJumpMotion() {
    const auto animator = Animation();
    if (!animator) co_return;
    constexpr auto c_jump = AnimationParam::AnimatorHash_Jump;
    animator->Play(c_jump);
    co_await GetAppTask().WaitUntil(
        [animator] { return ui::AnimationUtility::CheckAnimatorPlayEnd(animator, c_jump); });
}
Task<> QuestDiscovererController::PlaySkillMotion(float timeoutLastTime) {
    const auto animator = Animation();
    if (!animator) co_return;
    constexpr auto c_skill = AnimationParam::AnimatorHash_Skill;
    animator->Play(c_skill);
    co_await GetAppTask().WaitUntil([animator, timeoutLastTime] {
        return ui::AnimationUtility::CheckAnimatorPlayEndWithMatchingName(animator, c_skill, 0,
                                                                          timeoutLastTime);
    });
}

// ---- Creation

namespace {

struct Wanderer {
    std::string modelPath;
    int agentTypeIndex = NavMeshAgentTypeIndex::LAND_SHIP;
};

template <class Row>
Wanderer WandererOf(const Row& row, const std::string& folder, bool isColored) {
    if (row.IsEmpty()) return {};
    Wanderer wanderer{folder + (isColored ? row.ColorModelName : row.ModelName)};
    switch (row.WorldEncounterType()) {
        case data::EnumWorldEncounter::Amphibious:
            wanderer.agentTypeIndex = NavMeshAgentTypeIndex::SHIP;
            break;
        case data::EnumWorldEncounter::Sea:
            wanderer.agentTypeIndex = NavMeshAgentTypeIndex::SEA_SHIP;
            break;
        default:
            break;
    }
    return wanderer;
}

}  // namespace

Ptr<QuestDiscovererController> QuestDiscovererControllerCreator::CreateQuestDiscovererController(
    UserDungeonRef userDungeon, Ptr<IWorldMapDungeonPresenter> dungeonPresenter,
    const Ptr<SceneObject>& generateRoot) {
    const auto original = WorldMapResourceSource->GetQuestDiscovererController();
    const auto object = original ? Clone(*original, generateRoot) : SceneObject::Create(userDungeon->ID());
    object->GetTransform()->SetPositionAndRotation(userDungeon->VPosition(), Quaternion::Identity);
    object->SetActive(true);
    const auto discoverer = object->GetOrAddComponent<QuestDiscovererController>();

    const bool isCharacter = userDungeon->IsWanderingCharacter();
    const auto wanderer = isCharacter ? WandererOf(userDungeon->WanderingCharacterMaster(),
                                                   "Prefabs/Characters/", userDungeon->IsColorEnemy)
                                      : WandererOf(userDungeon->WanderingOrnamentMaster(), "Prefabs/Objects/",
                                                   userDungeon->IsColorEnemy);
    discoverer->Setup(wanderer.agentTypeIndex, userDungeon, std::move(dungeonPresenter));
    discoverer->IsOpenPlace = [grid = Ptr<IWorldMapQuestGrid>(WorldMapQuestGrid),
                               clouds = Ptr<CloudChecker>(_cloudChecker)](const Vector3& place) {
        constexpr Vector3 c_size{3, 1, 3};
        return !clouds->IsHiddenByCloud(place) && grid->CanSet(Bounds::FromSize(place, c_size), nullptr,
                                                               IWorldMapQuestGrid::Except::DungeonController);
    };
    LoadQuestDiscoveryModel(discoverer, wanderer.modelPath).Forget();
    Layers::SetTree(*object, Layers::Ship);
    if (!isCharacter) {
        discoverer->Warp(userDungeon->VPosition());
        discoverer->Stop();
    }
    return discoverer;
}

Task<> QuestDiscovererControllerCreator::LoadQuestDiscoveryModel(Ptr<QuestDiscovererController> discoverer,
                                                                 std::string modelPath) {
    const auto token = discoverer->GetCancellationToken();
    const auto content = co_await assets::ResourceLoader::GetAsset<SceneObject>(modelPath, token);
    token.ThrowIfCancellationRequested();
    const auto record = discoverer->UserDungeon();
    const auto point = discoverer->CharacterPoint();
    auto parent = point ? point->GetSceneObject() : discoverer->GetSceneObject();
    if (!record->IsWanderingCharacter()) {
        const auto stand = OrnamentAnimator::Create(WorldMapResourceSource, parent);
        stand->PlayIdleMotion().Forget();
        parent = stand->ModelRoot();
    }
    const auto model = content ? content->Instantiate(parent) : SceneObject::Create(record->ID(), parent);
    Layers::SetTree(*discoverer->GetSceneObject(), Layers::Ship);
    const auto effects = record->IsColorEnemy ? ui::EffectManager::GetInstance() : nullptr;
    if (effects) {
        effects->PlayTargetForget(ui::EffectType::Game, EffectNames::DailyQuestShiny,
                                  std::optional(ui::EffectTarget(model)));
    }
}

}  // namespace game::world
