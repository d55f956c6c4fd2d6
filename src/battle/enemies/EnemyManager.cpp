/*
 * Owns the list of enemy groups in a battle: it sets up those of the floor, creates more on
 * demand, drives them each frame and answers searches over their members. Every new group passes
 * through EnemyGroupInitialize, which numbers it, has it initialised, subscribes to its events and
 * lists it. Those events feed two pieces of shared state: the flag that makes the search cache
 * invalid, and the list of groups in battle, latest first. Skills and attacks are passed on to
 * mediators, so SetInterface must come before them.
 */
#include "battle/enemies/EnemyManager.h"

#include "battle/mapgen/MapManager.h"
#include "battle/units/BattleUtility.h"
#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/SkillRows.h"
#include "framework/settings/GameConfigParam.h"

namespace game::battle {

// Groups may come meanwhile.
template <class F>
void EnemyManager::EachGroup(F&& f) const {
    // Goes by index and reads the size anew each round, because a callback may add a group and
    // make iterators invalid. Such a group is still visited in the same pass. The pointer is
    // copied, so it doesn't refer into a vector that may be reallocated.
    for (size_t i = 0; i < _enemyGroupControllers.size(); ++i) {
        if (const auto group = _enemyGroupControllers[i]) f(*group);
    }
}
template <class F>
void EnemyManager::EachEnemy(F&& f) const {
    EachGroup([&](const EnemyGroupController& group) {
        for (size_t i = 0; i < group.Controllers.size(); ++i) {
            if (const auto enemy = group.Controllers[i]) f(*enemy);
        }
    });
}

// The skill and attack methods further down use these mediators without a check, so they must be
// set before any enemy acts.
void EnemyManager::SetInterface(Ptr<IBattleCameraMediator> battleCameraMediator,
                                Ptr<ISkillMediator> skillMediator, Ptr<IAttackMediator> attackMediator) {
    BattleCameraMediator = std::move(battleCameraMediator);
    _skillMediator = std::move(skillMediator);
    _attackMediator = std::move(attackMediator);
}

// ---- Enemies of the floor

Task<> EnemyManager::Initialize(const GeneratedInfo& generatedInfo, int stageLv, bool isCubeBoxBoss,
                                const data::HardBossQuest* hardBossQuest,
                                data::EnemyMultiplierStatus enemyMultiplierStatus) {
    // Drops the groups and subscriptions of an earlier floor. The id counter isn't reset, so
    // numbers aren't reused from floor to floor.
    _enemyGroupControllers.clear();
    _groupEvents.clear();
    // These values must be set before the tasks below are made, since EnemyGroupInitialize copies
    // them into each group's parameter.
    _stageLv = stageLv;
    _isCubeBoxBoss = isCubeBoxBoss;
    _hardBossQuest = hardBossQuest;
    _enemyMultiplierStatus = std::move(enemyMultiplierStatus);

    std::vector<Task<>> tasks;
    if (generatedInfo.BattleField) {
        // Groups already placed in the battlefield bring their own id; they need a row and
        // initialisation but no new object.
        for (const auto& group : generatedInfo.BattleField->GetComponentsInChildren<EnemyGroupController>()) {
            const auto& id = group->InitializeEnemyGroupId();
            tasks.push_back(
                EnemyGroupInitialize(group, id, *data::Master<data::EnemyGroupMasterData>().Get(id)));
        }
    }
    tasks.push_back(GenerateFromGeneratedParam(generatedInfo));
    // The tasks refer to generatedInfo, so the caller must keep it alive until this await has
    // finished. Groups are listed as they finish, so their order in the list needn't be that of
    // the floor.
    co_await GetAppTask().WhenAll(std::move(tasks));
}

Task<> EnemyManager::GenerateFromGeneratedParam(const GeneratedInfo& generatedInfo) {
    // A map that wasn't generated has no installations to read; its groups come from the
    // battlefield alone.
    if (!generatedInfo.IsGeneratedMap()) co_return;
    std::vector<Task<>> groups;
    for (const auto& enemy : generatedInfo.DesignInfo.Installations->EnumerateEnemy())
        groups.push_back(GenerateFromGeneratedParam_CreateGroup(generatedInfo, enemy));
    co_await GetAppTask().WhenAll(std::move(groups));
}

Task<> EnemyManager::GenerateFromGeneratedParam_CreateGroup(const GeneratedInfo& generatedInfo,
                                                            const InstallationEnemy& installationEnemy) {
    const auto& plan = installationEnemy.EnemyGroupParam;
    std::optional<data::ObjectLabelParam> labels;
    // An empty label means none at all. Passing it on would make CreateEnemy look for a matching
    // group.
    if (!installationEnemy.ObjectGroupLabel.empty()) labels.emplace(installationEnemy.ObjectGroupLabel, true);
    std::vector<CreateEnemyUnitParam> units;
    for (const auto& spawn : installationEnemy.Spawns) {
        auto& unit = units.emplace_back();
        unit.EnemyVariant = spawn.SpawnParam->EnemyVariant;
        // The plan holds map positions, while CreateEnemy expects world ones. The rotation turns
        // about the vertical axis only.
        unit.Position = generatedInfo.DesignInfo.Terrain->MapPositionToWorld(spawn.Position);
        unit.Rotation = Quaternion::Euler(0, spawn.Rotation, 0);
        unit.SpawnParam = spawn.SpawnParam;
        unit.HideValueObject = spawn.Hide;
    }
    co_await CreateEnemy(std::move(units), CreateEnemyGroupParam::Create_GroupId(
                                               plan->GroupId, plan->GroupRotation, std::move(labels), plan));
}

// In order: each finds the others in their places.
Task<> EnemyManager::PostInitialize() {
    // The origin of the search cache is set first, before groups and enemies can begin to search.
    SearchServiceHelper().SetCacheOrigin(MapManager::GetInstance()->MapOrigin);
    // Walks a copy of the list, since groups may be added during the awaits. Those that
    // CreateGroup makes meanwhile are post-initialised there.
    for (const auto& group : Groups(_enemyGroupControllers)) {
        if (group) co_await group->PostInitialize();
    }
    for (const auto& enemy : EnumerateEnemy()) {
        // The list held no null when it was taken, but an enemy may disappear while earlier ones
        // are awaited.
        if (!enemy) continue;
        co_await enemy->PostInitialize();
        // The entry event comes only after the enemy's own post-initialisation, and before the
        // next enemy's turn.
        enemy->EntryEvent(world::EventEntryParam::FromMaster(enemy->EnemyMaster().BI.EventParam));
    }
    _isInitialized = true;
}

// ---- Those that come later

Task<Ptr<EnemyController>> EnemyManager::CreateEnemy(CreateEnemyUnitParam unitParam,
                                                     std::optional<CreateEnemyGroupParam> groupParam) {
    // Wraps the one unit for the overload below. The result is null both when no group could be
    // had and when the enemy itself couldn't be made.
    std::vector<CreateEnemyUnitParam> units;
    units.push_back(std::move(unitParam));
    const auto enemies = co_await CreateEnemy(std::move(units), std::move(groupParam), {});
    co_return enemies.empty() ? nullptr : enemies.front();
}

Task<EnemyManager::Enemies> EnemyManager::CreateEnemy(std::vector<CreateEnemyUnitParam> unitParams,
                                                      std::optional<CreateEnemyGroupParam> groupParam,
                                                      EnemyGroupCreateEnemyFlag flags) {
    auto target = std::move(groupParam).value_or(CreateEnemyGroupParam());
    // A group given directly wins, then the first one that bears the label, and only then is a new
    // one created. So later units with the same label join the existing group. A group can be
    // found this way only once EnemyGroupInitialize has listed it.
    auto group = target.GroupController;
    if (!group && target.ObjectLabelParam) group = GetGroupMatchLabelFirst(*target.ObjectLabelParam);
    if (!group) group = co_await CreateGroup(std::move(target));
    if (!group) co_return Enemies();

    // Holds off automatic removal while the enemies are being made; a group still without members
    // could otherwise be removed by UpdateScene during the awaits. The guard lets go on every way
    // out, exceptions included.
    const auto kept = group->AutoReleaseDisableAutoRemoveSelf();
    const auto end = OnRelease([kept] { kept->Dispose(); });
    std::vector<Task<Ptr<EnemyController>>> enemies;
    for (auto& unit : unitParams)
        enemies.push_back(group->CreateEnemy(std::move(unit), flags, {}, _hideStatusChecker));
    // The enemies are made side by side, not one after another. Entries may be null, so callers
    // must check each.
    co_return co_await GetAppTask().WhenAll(std::move(enemies));
}

Task<Ptr<EnemyGroupController>> EnemyManager::CreateGroup(CreateEnemyGroupParam param) {
    const auto id = param.GroupId.empty() ? std::string(DefaultEnemyGroupId) : param.GroupId;
    const auto& row = *data::Master<data::EnemyGroupMasterData>().Get(id);
    // An id without a row is refused, unless it begins with '@': "x" gives null, while "@x" gives
    // a group with the empty row.
    if (row.IsEmpty() && !id.starts_with('@')) co_return nullptr;
    const auto root = MapManager::GetInstance()->EnemyRoot();
    // Without an enemy root the object is created with no parent.
    const auto object = SceneObject::Create(id, root ? root->GetSceneObject() : nullptr);
    object->GetTransform()->SetRotation(Quaternion::Euler(0, param.Rotation, 0));
    const auto group = object->AddComponent<EnemyGroupController>();
    // The new group is empty through both awaits below, so it needs the same hold as in
    // CreateEnemy.
    const auto kept = group->AutoReleaseDisableAutoRemoveSelf();
    const auto end = OnRelease([kept] { kept->Dispose(); });
    co_await EnemyGroupInitialize(group, id, row, std::move(param.ObjectLabelParam));
    co_await group->PostInitialize();
    co_return group;
}

Task<> EnemyManager::EnemyGroupInitialize(Ptr<EnemyGroupController> group, std::string enemyGroupId,
                                          const data::EnemyGroup& enemyGroupMaster,
                                          std::optional<data::ObjectLabelParam> objectLabelParam) {
    EnemyGroupInitializeParam param;
    // Taken before the await, so groups that are initialised at the same time still get different
    // numbers.
    param.UniqueID = ++_enemyGroupIdCounter;
    param.EnemyGroupId = std::move(enemyGroupId);
    param.EnemyGroupMaster = &enemyGroupMaster;
    param.ObjectLabelParam = std::move(objectLabelParam);
    param.isCubeBoxBoss = _isCubeBoxBoss;
    param.StageLv = _stageLv;
    param.HardBossQuestMaster = _hardBossQuest;
    param.EnemyMultiplierStatus = _enemyMultiplierStatus;
    co_await QueryEnemyInitializer()->EnemyGroupInitialize({group, std::move(param)});
    // Subscribed after initialisation, so the manager hears only of later changes. The handles are
    // kept in _groupEvents, as the callbacks use this manager.
    _groupEvents.push_back(group->OnUpdateControllerEvent().Subscribe([this] { _isDirtyController = true; }));
    _groupEvents.push_back(
        group->OnChangeInBattleEvent().Subscribe([this, group] { OnChangeInBattle(group); }));
    // Listed last: until initialisation is done, the group gets no frame updates and is found by
    // no search or label.
    _enemyGroupControllers.push_back(group);
}

// ---- A frame

void EnemyManager::UpdateScene() {
    EachGroup([](EnemyGroupController& group) { group.UpdateScene(); });
    // Removal waits until all groups have been updated, because taking entries out during
    // EachGroup would shift the indices and skip a group. Entries whose group is already gone are
    // dropped without a destroy.
    std::erase_if(_enemyGroupControllers, [](const Ptr<EnemyGroupController>& group) {
        if (group && !group->IsAutoRemove()) return false;
        if (group) platform::Destroy(group->GetSceneObject());
        return true;
    });
    std::erase_if(_inBattleGroupControllerList, [](const auto& group) { return !group; });
}

void EnemyManager::PostUpdateScene() {
    EachGroup([](EnemyGroupController& group) { group.PostUpdateScene(); });
    // The cache counts as valid only if no group reported a change in its members since the last
    // call. This comes after the groups' own step, so changes made there count too. One spawn
    // makes it invalid once; the next quiet frame makes it valid again.
    SearchServiceHelper().SetCacheValidity(!_isDirtyController);
    _isDirtyController = false;
}

void EnemyManager::LateUpdateScene() {
    EachGroup([](EnemyGroupController& group) { group.LateUpdateScene(); });
}

void EnemyManager::OnChangeInBattle(const Ptr<EnemyGroupController>& group) {
    // Taken out first, then put in front if still in battle, so a group is listed at most once and
    // the latest comes first. A enters, then B: the list is B, A. When B leaves, A is first again.
    std::erase(_inBattleGroupControllerList, group);
    if (group && group->IsInBattle())
        _inBattleGroupControllerList.insert(_inBattleGroupControllerList.begin(), group);
}
Ptr<EnemyGroupController> EnemyManager::LastInBattleGroup() const {
    // Skips groups that have gone since UpdateScene last cleaned the list. Null means that no
    // group is in battle.
    const auto last =
        std::ranges::find_if(_inBattleGroupControllerList, [](const auto& group) { return bool(group); });
    return last == _inBattleGroupControllerList.end() ? nullptr : *last;
}

// ---- The whole battle

void EnemyManager::ActivateAll() {
    EachEnemy([](EnemyController& enemy) { enemy.Activate(); });
}
void EnemyManager::KillAllNormal() {
    EachEnemy([](EnemyController& enemy) {
        // Spares everyone in a boss group, helpers of the boss included, not just the boss.
        if (!enemy.IsInBossGroup() && !enemy.IsDead()) enemy.Die();
    });
}
void EnemyManager::OnInGameEnd() {
    EachEnemy([](EnemyController& enemy) { enemy.OnInGameEnd(); });
}
void EnemyManager::OnExit() {
    EachGroup([](EnemyGroupController& group) { group.ExitGame(); });
}

// The boss has the stage for itself.
void EnemyManager::OnStartBossBattleDemo(const Ptr<BaseCharacterController>&,
                                         const Ptr<EnemyGroupController>&) {
    for (const auto& enemy : EnumerateEnemy()) {
        // Unlike KillAllNormal, this tests the enemy itself, so a boss's companions go too. The
        // tasks are started without waiting, so all leave after the same short delay instead of
        // one by one.
        if (!enemy->IsDead() && !enemy->IsBoss()) HideOutEnemy(enemy).Forget();
    }
}
Task<> EnemyManager::HideOutEnemy(Ptr<EnemyController> enemy) {
    co_await GetAppTask().DelaySecond(0.25f, TimeMode::GameTime);
    // The enemy may have disappeared during the delay, so it is checked again.
    if (enemy) enemy->DeadEnd();
}

world::EventEntryParam EnemyManager::CreateOverrideBossAIParam(const data::Enemy& enemyMaster) const {
    // Only a boss in a hard boss quest gets the override; all others keep the event of their own
    // row.
    if (!enemyMaster.IsBoss() || !IsHardBossQuest())
        return world::EventEntryParam::FromMaster(enemyMaster.BI.EventParam);
    world::EventEntryParam param;
    param.EventName = data::EnemyBuildupInfo::ConvertEventName(SelectOverrideAIName(enemyMaster));
    param.ScriptSourceFlags = world::ScriptSourceFlag::AddEventHandler;
    return param;
}

std::string EnemyManager::SelectOverrideAIName(const data::Enemy& enemyMaster) {
    const auto of = [](EnumSkillKind kind) {
        return EnemyAIOverrideParamExtension::GetParam(GameConfigParam::EnemyAIOverrideParams, kind);
    };
    // Chosen by the kind of the enemy's skill. If that kind has no valid entry, the entry for None
    // serves as the default, and its name is returned without a further check.
    const auto ai = of(data::Master<data::SkillMasterData>().Get(enemyMaster.SkillId)->SkillKind);
    return ai.IsValid() ? ai.AIName : of(EnumSkillKind::None).AIName;
}

// ---- Who is there

EnemyManager::Enemies EnemyManager::EnumerateEnemy() const {
    // A snapshot without nulls. Callers may await or change groups while they walk it, but must
    // then check each entry again.
    Enemies enemies;
    EachEnemy([&](EnemyController& enemy) { enemies.push_back(&enemy); });
    return enemies;
}
Ptr<EnemyGroupController> EnemyManager::GetGroupMatchLabelFirst(const data::ObjectLabelParam& label) const {
    return CharacterGroupControllerHelper::GetMatchLabelFirst(_enemyGroupControllers, label);
}
void EnemyManager::GetMatchLabelList(Enemies& list, const data::ObjectLabelParam& label) const {
    BattleObjectControllerHelper::GetMatchLabelList(list, EnumerateEnemy(), label);
}
void EnemyManager::GetGroupMatchLabelList(Groups& list, const data::ObjectLabelParam& label) const {
    CharacterGroupControllerHelper::GetMatchLabelList(list, _enemyGroupControllers, label);
}

TargetSearchServiceHelper& EnemyManager::SearchServiceHelper() {
    if (!_searchServiceHelper) {
        // Made on first use. The callback gathers the targets of all groups and ignores the
        // candidate flag, so any narrowing by it has to happen elsewhere.
        _searchServiceHelper.emplace([this](std::vector<Ptr<ITarget>>& targets, TargetCandidateFlag) {
            EachGroup([&](const EnemyGroupController& group) { group.GetTargetList(targets); });
        });
    }
    return *_searchServiceHelper;
}
void EnemyManager::Search(std::vector<TargetSearchResultInfo>& results, const TargetSeachOwnInfo& ownInfo,
                          const TargetSearchParam& param, float ownRadius) {
    SearchServiceHelper().Search(results, ownInfo, param, ownRadius);
    // Nobody stops to fight whom he can neither see nor hit.
    std::erase_if(results, [](const TargetSearchResultInfo& info) {
        // Targets that aren't enemies fail the cast and stay in the results.
        const auto enemy = Cast<EnemyController>(info.Target);
        return enemy && enemy->IsHidden();
    });
}

void EnemyManager::SearchAutoModeTargets(std::vector<Ptr<ITarget>>& targets, AutoModeFlag flags) {
    EachEnemy([&](EnemyController& enemy) {
        if (enemy.IsDead() || enemy.IsHidden() || enemy.IsBossHidden()) return;
        // In boss mode only bosses are added; otherwise everyone who passed the test above. The
        // list is appended to, not cleared.
        if (!HasAny(flags, AutoModeFlag::BossMode) || enemy.IsBoss()) targets.push_back(&enemy);
    });
}

void EnemyManager::RemoveInvalidOrDiscoveredHideObject() {
    EachGroup([](EnemyGroupController& group) { group.RemoveInvalidOrDiscoveredHideObject(); });
}
void EnemyManager::GetHideObjects(std::vector<Ptr<IHideObjectController>>& hides) {
    EachGroup([&](const EnemyGroupController& group) {
        // HideEnemies returns a reference, so both iterators belong to the same vector. Entries
        // are appended as they stand; call RemoveInvalidOrDiscoveredHideObject first for a pruned
        // list.
        hides.insert(hides.end(), group.HideEnemies().begin(), group.HideEnemies().end());
    });
}

// ---- Skills and attacks go to the battle

EnemyManager::SkillData EnemyManager::RegisterSkill(const Ptr<ISkillOwner>& owner, const data::Skill& skill) {
    // This and the methods below add no logic of their own: the mediator decides and its result is
    // returned unchanged.
    return _skillMediator->RegisterSkill(owner, skill);
}
EnemyManager::SkillData EnemyManager::RegisterNormalSkill(const Ptr<ISkillOwner>& owner,
                                                          const data::NormalAttackSkill& normalAttackSkill) {
    return _skillMediator->RegisterNormalSkill(owner, normalAttackSkill);
}
EnemyManager::SkillData EnemyManager::RegisterSpecialSkill(const Ptr<ISkillOwner>& owner,
                                                           const data::Skill& skill) {
    return _skillMediator->RegisterSpecialSkill(owner, skill);
}
void EnemyManager::UnregisterSkill(const Ptr<ISkillOwner>& owner) { _skillMediator->UnregisterSkill(owner); }
void EnemyManager::ExecuteSkillFromScript(const Ptr<ISkillOwner>& owner, const data::Skill& skill,
                                          const Vector3& wayPoint, float timingRate,
                                          std::function<void(bool)> onCompletedAction,
                                          std::function<void(bool)> onHitCompletedAction, int sequenceIndex) {
    // The callbacks are moved on, so the mediator is the one who holds and calls them.
    _skillMediator->ExecuteSkillFromScript(owner, skill, wayPoint, timingRate, std::move(onCompletedAction),
                                           std::move(onHitCompletedAction), sequenceIndex);
}
void EnemyManager::Execute(const Ptr<ISkillOwner>& owner, SkillSequenceType skillSequenceType,
                           const SkillRangeResult& skillRangeResult, Completed onCompleted,
                           int sequenceIndex) {
    _skillMediator->Execute(owner, skillSequenceType, skillRangeResult, std::move(onCompleted),
                            sequenceIndex);
}
void EnemyManager::ExecuteNormalAttackSkill(const Ptr<ISkillOwner>& owner, const Vector3& targetPosition) {
    _skillMediator->ExecuteNormalAttackSkill(owner, targetPosition);
}
void EnemyManager::CancelSkill(const Ptr<ISkillOwner>& owner, SkillSequenceType skillSequenceType,
                               bool lockContextOnly) {
    _skillMediator->CancelSkill(owner, skillSequenceType, lockContextOnly);
}
void EnemyManager::CancelAll(bool immediately) { _skillMediator->CancelAll(immediately); }
bool EnemyManager::IsIgnoreSkillExecution() const { return _skillMediator->IsIgnoreSkillExecution(); }
// Without a value in damage, the empty optional is passed on as it is, and the attack mediator has
// to deal with it.
void EnemyManager::Attack(AttackerInfo attacker, AttackAction action, std::optional<DamageParam> damage) {
    _attackMediator->Attack(std::move(attacker), std::move(action), std::move(damage));
}

}  // namespace game::battle
