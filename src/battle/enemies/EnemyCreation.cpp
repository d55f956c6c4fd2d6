#include "battle/enemies/EnemyCreation.h"

#include "assets/loader/ResourceLoader.h"
#include "battle/enemies/EnemyGroupController.h"
#include "battle/mapgen/InGameNavMesh.h"
#include "battle/units/BattleUtility.h"
#include "battle/units/Footing.h"
#include "data/master/MasterDataHelpers.h"
#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/OrnamentRows.h"
#include "platform/navigation/NavMeshObstacle.h"
#include "platform/physics/Collider.h"
#include "platform/scene/Layers.h"
#include "platform/text/Text.h"
#include "world/common/CharacterUtility.h"
#include "world/common/ModelDetails.h"

// How a group makes one of its members.
namespace game::battle {

std::string EnemyGroupController::GetModelResourceName(const mapgen::EnemyVariant& enemyVariant,
                                                       const data::Enemy& enemyMaster) {
    if (enemyMaster.IsFlag_InorganicMatter()) return "Chr_t99_InorganicMatter_base";
    const auto& character = enemyMaster.CharacterMaster();
    return enemyVariant.ColorFlag ? character.ColorModelName : character.ModelName;
}
std::string EnemyGroupController::GetModelResourceFullPath(const mapgen::EnemyVariant& enemyVariant) {
    const auto& row = *data::Master<data::EnemyMasterData>().Get(enemyVariant.EnemyId);
    return row.IsEmpty() ? std::string() : GetModelResourceFullPath(enemyVariant, row);
}

constexpr Color c_enemyStand{0.78f, 0.09f, 0.18f};

Task<Ptr<EnemyController>> EnemyGroupController::CreateEnemy(CreateEnemyUnitParam unit,
                                                             EnemyGroupCreateEnemyFlag flags,
                                                             std::optional<Vector3> spawnPosition,
                                                             Ptr<IHideStatusChecker> hideStatusChecker) {
    const auto& row = *data::Master<data::EnemyMasterData>().Get(unit.EnemyVariant.EnemyId);
    if (row.IsEmpty()) co_return nullptr;
    const auto position = HasAny(flags, EnemyGroupCreateEnemyFlag::IgnoreSamplePosition)
                              ? unit.Position
                              : InGameNavMeshHelper::Enemy().CalcStandingPosition(unit.Position);
    if (!position) co_return nullptr;

    const auto holder = SceneObject::Create(GetModelResourceName(unit.EnemyVariant, row), GetSceneObject());
    holder->SetLayer(Layers::Character);
    const auto model = co_await assets::ResourceLoader::InstantiateAsset(
        GetModelResourceFullPath(unit.EnemyVariant, row), holder, GetCancellationToken());
    if (!model) co_return nullptr;
    const bool isInvisible = HasAny(flags, EnemyGroupCreateEnemyFlag::InvisibleSpawn);
    if (isInvisible) model->SetActive(false);
    model->GetTransform()->SetLocalPosition({});
    if (row.VModelScale() != Vector3()) model->GetTransform()->SetLocalScale(row.VModelScale());
    if (!unit.EnemyVariant.ColorFlag)  // those of rare ones are golden already
        BattleUtility::PaintStand(*model, c_enemyStand);
    if (row.IsBoss()) world::ModelDetails::Show(*model);  // he is shown close, when he comes and falls
    co_await CreateObjM(row, unit.EnemyVariant.ColorFlag, model);
    Place(*holder, *position, unit, row);

    const auto enemy = holder->GetOrAddComponent<EnemyController>();
    enemy->HideValueObject = unit.HideValueObject;
    enemy->SetModel(model);
    holder->AddComponent<Footing>()->SetFighter(enemy);
    if (isInvisible) {
        model->SetActive(true);
        InvisibleSpawn(enemy);
    }
    if (enemy->IsHideTarget()) SetupHide(enemy, hideStatusChecker);

    auto param = CreateEnemyParam(enemy, unit, row);
    param.SpawnPosition = spawnPosition;
    co_await _initializer->EnemyInitialize({enemy, this, std::move(param)});
    AddController(enemy);
    co_await enemy->PostInitialize();
    enemy->Activate();
    SetupBuffEventListener(enemy);
    co_return enemy;
}

void EnemyGroupController::Place(const SceneObject& holder, const Vector3& position,
                                 const CreateEnemyUnitParam& unit, const data::Enemy& enemyMaster) const {
    const auto transform = holder.GetTransform();
    transform->SetPosition(position);
    transform->SetLocalRotation(unit.Rotation.value_or(Quaternion()));
    transform->SetLocalScale(
        unit.Scale.value_or(Vector3::One) *
        world::CharacterUtility::GetCharaScaleSize(enemyMaster.CharacterMaster().IngameModelScaleType));
}

// Enemies of inorganic matter wear the model of an ornament, or of a box.
Task<> EnemyGroupController::CreateObjM(const data::Enemy& enemyMaster, bool isColor,
                                        Ptr<SceneObject> model) {
    if (!enemyMaster.IsFlag_InorganicMatter()) co_return;
    const auto& ornament = enemyMaster.OrnamentMaster();
    auto name = IsCubeBoxBoss() ? "ObjD_CubeBox_base"
                : isColor       ? ornament.ColorModelName
                                : ornament.ModelName;
    if (name.starts_with("ObjD")) {
        name = Replace(name, "ObjD", "ObjM");
        model->GetTransform()->SetLocalScale(model->GetTransform()->LocalScale() * ObjDToObjMScale);
    }
    const auto figure = model->Find("model/Figure");  // what its motions move
    const auto object = co_await assets::ResourceLoader::InstantiateAsset(
        "Prefabs/Objects/" + name, figure ? figure : model, GetCancellationToken());
    if (!object) co_return;
    object->GetTransform()->SetLocalPosition({});
    // It only looks like one.
    const auto remove = [&](const auto& components) {
        for (const auto& component : components) platform::Destroy(component);
    };
    remove(object->GetComponentsInChildren<BaseBattleObjectController>(true));
    remove(object->GetComponentsInChildren<NavMeshObstacle>(true));
    remove(object->GetComponentsInChildren<Collider>(true));
}

void EnemyGroupController::InvisibleSpawn(const Ptr<EnemyController>& enemy) {
    enemy->AddEventListener(
        {world::EventSubscribeType::SubType_Object_AnimationEvent, "VisibleSpawn"},
        world::EventListenerHelper::OnceFunc(
            [transparent = enemy->ObjectAlpha()->AutoRelease(0)] { transparent->Dispose(); }));
}

void EnemyGroupController::SetupHide(const Ptr<EnemyController>& enemy,
                                     const Ptr<IHideStatusChecker>& hideStatusChecker) {
    if (!_hideDiscoveryTargetEffector) {
        _hideDiscoveryTargetEffector = SceneObject::Create("HideDiscoveryEffect", GetSceneObject())
                                           ->AddComponent<HideDiscoveryTargetEffector>();
    }
    if (const auto model = enemy->CharacterModelSetting()) model->SetupBoneMap();  // while it can be seen
    const auto hidden = enemy->GetSceneObject()->GetOrAddComponent<HideObjectController>();
    hidden->Setup(enemy, hideStatusChecker, enemy->HideValueObject, _hideDiscoveryTargetEffector);
    _hideEnemies.push_back(hidden);
}

EnemyInitializeParam EnemyGroupController::CreateEnemyParam(const Ptr<EnemyController>& enemy,
                                                            const CreateEnemyUnitParam& unit,
                                                            const data::Enemy& enemyMaster) {
    const auto transform = enemy->GetTransform();
    EnemyInitializeParam param;
    param.EnemyVariant = unit.EnemyVariant;
    param.EnemyMaster = &enemyMaster;
    param.EnemyGroupController = this;
    param.OwnRange = world::RangeSphere(
        data::EnemyMasterDataHelper::GetCharacterScaledRadius(enemyMaster, *transform), transform);
    const float reach = enemyMaster.SubParam().AttackDistance + param.OwnRange.GetSafeRadius();
    param.AttackRange = param.EndChaseRange = param.OffsetEndChaseRange =
        world::RangeSphere(reach, transform);
    param.NormalAttackId = enemyMaster.SubParam().NormalAttackId;
    param.ObjectLabelParam = unit.ObjectLabelParam;
    param.SpawnParam = unit.SpawnParam;
    param.CoveringOwnerGroup = this;
    param.EnemyMultiplierStatus = _param.EnemyMultiplierStatus;
    return param;
}

}  // namespace game::battle
