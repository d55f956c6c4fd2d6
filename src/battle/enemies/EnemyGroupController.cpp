#include "battle/enemies/EnemyGroupController.h"

#include "battle/enemies/EnemyGroupStatus.h"
#include "battle/flow/BattleCameraController.h"
#include "battle/mapgen/InGameNavMesh.h"
#include "data/master/MasterDataHelpers.h"
#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/BuffRows.h"
#include "platform/math/Random.h"
#include "platform/template/Template.h"
#include "ui/effects/EffectManager.h"
#include "world/buffs/BuffContainer.h"
#include "world/common/GameUtility.h"

// A group in the fight. How its members are made stands in EnemyCreation.cpp.
namespace game::battle {

static const ComponentType<EnemyGroupController> s_enemyGroupControllerType;

EnemyGroupController::EnemyGroupController() = default;
EnemyGroupController::~EnemyGroupController() = default;

Task<> EnemyGroupController::Initialize(EnemyGroupInitializeParam param,
                                        Ptr<IBattleCameraMediator> battleCameraMediator,
                                        Ptr<IEnemyInitializer> initializer) {
    _param = std::move(param);
    _battleCameraMediator = std::move(battleCameraMediator);
    _initializer = std::move(initializer);
    _skillGroupLabel.reset();
    ClearController();
    _isBossGroup = false;
    if (_param.ObjectLabelParam) ObjectLabel().AddLabel(*_param.ObjectLabelParam);
    co_return;
}

Task<> EnemyGroupController::PostInitialize() {
    AdjustHideObjectEffectPos();
    co_return;
}

Ref<world::BuffModule_Base> EnemyGroupController::CreateBuffModule() {
    return New<world::BuffModule_EnemyGroup>(Ptr<world::IBuffAgent>(this));
}

void EnemyGroupController::AddController(Ptr<EnemyController> controller) {
    _isBossGroup |= controller->IsBoss();
    CharacterGroupController::AddController(std::move(controller));
}

void EnemyGroupController::Destroy() {
    EachLiving([](EnemyController& enemy) { enemy.Destroy(); });
}
void EnemyGroupController::OnDestroyed() {
    CharacterGroupController::OnDestroyed();
    _statusInfo = nullptr;
}

// ---- A frame

void EnemyGroupController::UpdateScene() {
    if (!CheckIsActive()) return;
    CharacterGroupController::UpdateScene();
    RemoveInvalidController([](const Ptr<EnemyController>& enemy) { return !enemy->IsInvalid(); },
                            [](const Ptr<EnemyController>& enemy) {
                                if (enemy) platform::Destroy(enemy->GetSceneObject());
                            });
    RemoveInvalidOrDiscoveredHideObject();
    for (size_t i = 0; i < _hideEnemies.size(); ++i) _hideEnemies[i]->UpdateByFrame(false);
    EachLiving([this](EnemyController& enemy) {
        if (enemy.IsSummoner() && enemy.IsEnemyStateFlag(EnemyStateFlag::CanSummoned))
            CreateSummonEnemy(&enemy).Forget();
    });
    UpdateStatusInfo();
}

// Whether the battle's camera is near one of its members.
bool EnemyGroupController::CheckIsActive() {
    const auto camera = _battleCameraMediator ? _battleCameraMediator->BattleCameraController() : nullptr;
    const auto target = camera ? camera->ActiveTarget() : nullptr;
    if (_isDisabled || !target) return false;
    const auto position = target->Position();
    const bool isActive = Any([&](const EnemyController& enemy) {
        const auto way = (enemy.GetTransform()->Position() - position).XZ();
        return way.SqrMagnitude() < InactiveDistance * InactiveDistance;
    });
    if (isActive != _isActiveDistance) {
        _isActiveDistance = isActive;
        SetAutoReleaseObjectInactive(isActive);
    }
    return isActive;
}

void EnemyGroupController::SetAutoReleaseObjectInactive(bool isActive) {
    EachLiving([&](EnemyController& enemy) {
        Info().SetAutoReleaseObjectInactive(&enemy, isActive ? nullptr : enemy.AutoReleaseInactive());
    });
}

void EnemyGroupController::ChangeActive(bool isActive) {
    _isDisabled = !isActive;
    if (isActive) {
        _isActiveDistance = false;  // so that the next frame wakes them
    } else {
        SetAutoReleaseObjectInactive(false);
    }
}

// ---- Into the fight

void EnemyGroupController::SetSearchTargetAndInBattle() {
    EachLiving([](EnemyController& enemy) {
        if (!enemy.IsInBattle()) enemy.SearchTargetAndInBattle();
    });
}

void EnemyGroupController::OnBattleSynchronization(EnemyController& controller,
                                                   const Ptr<EnemyController>& battleController) {
    if (!battleController || battleController.Get() == &controller || controller.IsInBattle()) return;
    if (!controller.SearchTargetAndInBattle())
        CharacterGroupController::OnBattleSynchronization(controller, battleController);
}

// Who gets a buff that only one of them may have takes it from the others.
void EnemyGroupController::SetupBuffEventListener(const Ptr<EnemyController>& controller) {
    const auto takeFromOthers = [this, controller](const world::EventPayload& payload) {
        const auto* effectType = payload.Value<world::BuffEffectType>();
        for (const auto& other : GetControllers()) {
            const auto module = other != controller ? other->BuffModuleIfCreated() : nullptr;
            if (!module || !effectType) continue;
            module->UnregisterBuffMatch([effectType](const world::BuffContainer_Base& container) {
                return container.Effect() && container.Effect()->EffectType() == *effectType;
            });
        }
        return true;
    };
    controller->AddEventListener(world::EventSubscribeKey::CreateFromUniqueBuff(),
                                 world::EventListenerHelper::Func(takeFromOthers));
}

// ---- Hidden members

void EnemyGroupController::RemoveInvalidOrDiscoveredHideObject() {
    std::erase_if(_hideEnemies,
                  [](const Ptr<HideObjectController>& hidden) { return !hidden || hidden->IsDiscovered(); });
}

// The hint lies in their midst.
void EnemyGroupController::AdjustHideObjectEffectPos() {
    if (!_hideDiscoveryTargetEffector) return;
    std::vector<Vector3> hidden, all;
    EachLiving([&](EnemyController& enemy) {
        all.push_back(enemy.SpawnPosition());
        if (enemy.IsHideTarget()) hidden.push_back(all.back());
    });
    const auto& points = hidden.empty() ? all : hidden;
    if (points.empty()) return;
    const auto center =
        InGameNavMeshHelper::Enemy().SamplePosition(world::GameUtility::CalcCenterPos(points));
    _hideDiscoveryTargetEffector->GetTransform()->SetPosition(center.value_or(points.front()));
    for (const auto& each : _hideEnemies) each->UpdateByFrame(true);
}

// ---- Children of bosses

void EnemyGroupController::BossAppearanceSummon(const Ptr<EnemyController>& controller) {
    const int count = controller->GetMaxSummon() - controller->GetSummonedNumber();
    for (int i = 0; i < count; ++i) CreateSummonEnemy(controller).Forget();
}

Task<> EnemyGroupController::CreateSummonEnemy(Ptr<EnemyController> parent) {
    parent->ClearCanSummoned();
    const float radius = data::EnemyMasterDataHelper::GetCharacterScaledRadius(parent->EnemyMaster(),
                                                                               *parent->GetTransform()) +
                         2;
    const auto offset =
        Quaternion::Euler(0, static_cast<float>(Random::Range(0, 360)), 0) * Vector3{radius, 0, 0};
    const auto beside = [&](const Vector3& place) {
        return InGameNavMeshHelper::Enemy().CalcPathPartialPosition(place, place + offset);
    };
    const auto position = beside(parent->GetTransform()->Position());
    const auto home = beside(parent->SpawnPosition());
    if (!position || !home) co_return;

    const auto& row = *data::Master<data::EnemyMasterData>().Get(parent->EnemyMaster().SummonEnemyId);
    const auto uid = parent->UniqueCharacterId() + "_" + std::to_string(_summondUniqueIdNumber++);
    const auto* spawn = parent->CoreSpawnParam();
    const int level = QuestLv() >= 1 ? QuestLv() : spawn ? spawn->Level : 0;
    co_await ui::EffectManager::GetInstance()->Play(ui::EffectType::Game, "Boss_EnemyAppear", *position, {},
                                                    {}, GetCancellationToken());
    CreateEnemyUnitParam unit;
    unit.EnemyVariant = row.OriginalVariant();
    unit.Position = *position;
    unit.SpawnParam = std::make_shared<const mapgen::MGEnemySpawnParam>(
        mapgen::MGEnemySpawnParam::CreateForSummon(uid, unit.EnemyVariant, level));
    const auto child =
        co_await CreateEnemy(std::move(unit), EnemyGroupCreateEnemyFlag::IgnoreSamplePosition, home);
    if (child && parent) parent->AddChildEnemy(child);
}

// ---- As others see it

const data::ObjectLabel& EnemyGroupController::GroupLabel() const {
    if (!_skillGroupLabel) _skillGroupLabel.emplace(EnemyGroupId() + "_" + std::to_string(UniqueId()));
    return *_skillGroupLabel;
}

Ptr<EnemyController> EnemyGroupController::GetLeader() const {
    if (!IsBossGroup()) return nullptr;
    const auto boss =
        std::ranges::find_if(Controllers, [](const auto& enemy) { return enemy && enemy->IsBoss(); });
    return boss == Controllers.end() ? nullptr : *boss;
}

std::vector<Ptr<EnemyController>> EnemyGroupController::GetControllers() const {
    std::vector<Ptr<EnemyController>> enemies;
    GetControllerList(enemies);
    return enemies;
}

Ptr<ICoveringOwner> EnemyGroupController::TryGetCoveringOwner() const {
    for (const auto& enemy : Controllers) {
        const auto buffs = enemy && enemy->IsActive() ? enemy->BuffModuleIfCreated() : nullptr;
        if (buffs &&
            buffs->FindBuffExists_EffectType(data::BuffConstants::BuffEffectType::Condition_Covering))
            return enemy;
    }
    return nullptr;
}

}  // namespace game::battle
