/*
 * Builds the scene in which enemy tests run: a flat walkable floor, master rows, a player with the
 * camera on him, and a manager that wires up the enemies it is asked to initialise. Skills and
 * attacks go through that manager to a recorder, whose lists a test reads and whose stored
 * callbacks it fires by hand. Time, effects, target search, mesh and rows are global state, so
 * what the constructor sets up the destructor has to undo before the next test. A test creates its
 * enemies first and then moves time on with Pass.
 */
#pragma once

#include "assets/loader/ResourceLoader.h"
#include "battle/ai/TargetRelationChecker.h"
#include "battle/enemies/EnemyManager.h"
#include "battle/flow/BattleCameraController.h"
#include "battle/mapgen/MapManager.h"
#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/AllRows.h"
#include "framework/core/TimeEx.h"
#include "platform/navigation/NavMeshBuilder.h"
#include "platform/record/Json.h"
#include "tests/battle/skills/SilentSkills.h"
#include "tests/battle/units/TestCharacter.h"
#include "tests/data/WorldRows.h"
#include "tests/ui/ContentStage.h"
#include "ui/effects/EffectManager.h"
#include "world/movement/NavMeshManager.h"

namespace game::battle {

// Writes down what is done with skills and attacks.
struct BattleRecorder final : Object, Implements<SilentSkills, IAttackMediator, IBattleCameraMediator> {
    std::vector<std::string> told;
    std::vector<std::pair<AttackAction, DamageParam>> attacks;
    // Kept from the latest scripted skill and overwritten by the next. Nothing here calls them, so
    // a skill stays pending until the test does.
    std::function<void(bool)> onCompleted, onHit;
    Ptr<battle::BattleCameraController> camera;

    Ptr<battle::BattleCameraController> BattleCameraController() const override { return camera; }
    SkillData RegisterSkill(const Ptr<ISkillOwner>&, const data::Skill& skill) override {
        told.push_back("skill " + skill.SkillId);
        return {};
    }
    void ExecuteSkillFromScript(const Ptr<ISkillOwner>&, const data::Skill& skill, const Vector3&, float,
                                std::function<void(bool)> onCompletedAction,
                                std::function<void(bool)> onHitCompleted, int) override {
        told.push_back("use " + skill.SkillId);
        onCompleted = std::move(onCompletedAction);
        onHit = onHitCompleted;
    }
    void ExecuteNormalAttackSkill(const Ptr<ISkillOwner>&, const Vector3&) override {
        told.push_back("attack");
    }
    void CancelSkill(const Ptr<ISkillOwner>&, SkillSequenceType, bool) override { told.push_back("cancel"); }
    void Attack(AttackerInfo, AttackAction action, std::optional<DamageParam> damage) override {
        // An attack without damage still gets an entry, with a default DamageParam, so the size of
        // the list is the number of attacks.
        attacks.emplace_back(std::move(action), damage.value_or(DamageParam()));
    }
};

// Shows nothing, and knows what it should have shown.
class NotedEffects final : public ui::EffectManager {
public:
    std::vector<std::string> played;
    Task<ui::EffectInfoRef> Create(ui::EffectType, std::string effectName, Target, SetupParam,
                                   CancellationToken) override {
        // There is no co_await here, so it ends without waiting for a frame, and the caller has to
        // manage with a null effect.
        played.push_back(effectName);
        co_return nullptr;
    }
    Task<ui::EffectCacheReleaserRef> PreloadEffect(std::string, ui::EffectProviderParam,
                                                   std::optional<ui::EffectSetupParam>, CancellationToken,
                                                   int) override {
        co_return nullptr;
    }
};
inline const ComponentType<NotedEffects> s_notedEffects;

// Initialises enemies as a battle's scene does.
class TestEnemyManager final : public Implements<EnemyManager, IEnemyInitializer> {
public:
    Ref<BattleRecorder> recorder = New<BattleRecorder>();
    Ref<AdventureTargetRelationChecker::Factory> relations = New<AdventureTargetRelationChecker::Factory>();

    Task<> EnemyGroupInitialize(EnemyGroupInitializerNotificationParam param) override {
        // The group's own task is returned, so whoever awaits this waits until the group is done.
        return param.GroupController->Initialize(param.InitializeParam, BattleCameraMediator, this);
    }
    Task<> EnemyInitialize(EnemyInitializerNotificationParam param) override {
        using Getter = LazyGetter<Ptr<ISkillMediator>>;
        // The interfaces have to be set before Initialize runs. The manager names itself as attack
        // and skill mediator, so what an enemy does comes to it first; the renderer presenter is
        // null.
        param.Controller->SetInterface(BaseBattleObjectController::ObjectRendererPresenterGetterType(
                                           Ptr<ui::IObjectRendererPresenter>()),
                                       {}, {}, LazyGetter<Ptr<IAttackMediator>>(Ptr<IAttackMediator>(this)),
                                       {}, {}, Getter(Ptr<ISkillMediator>(this)), relations, nullptr);
        co_await param.Controller->Initialize(param.InitializeParam);
        // Raised after the await, so that listeners meet an enemy whose initialisation has ended.
        // param is taken by value and therefore outlives the wait.
        OnInitializedEnemy().Raise(param);
    }

protected:
    Ptr<IEnemyInitializer> QueryEnemyInitializer() override { return this; }
};

// A wide meadow with the game's own enemies, and a player to whom the camera looks.
class EnemyStage : public ui::ContentStage {
protected:
    EnemyStage() : ContentStage("content") {
        Time::UseVirtualTime(true);
        TimeEx::SetGameTimeFunc([] { return false; });
        // Put in place before any enemy exists, so that effects asked of ui::EffectManager come to
        // the one that notes them.
        SingletonHelper::SetupDerivedGO<NotedEffects, ui::EffectManager>();
        effects = ui::EffectManager::GetCastInstance<NotedEffects>();
        // Static, so the mesh is built once and each stage adds only an instance of it. Tests
        // count on z = 17 and z = 40 lying off this floor.
        static const auto s_mesh =
            NavMeshBuilder::Build({}, {platform::test::Floor(260, 30)}, Bounds{{0, 0, 0}, {300, 20, 40}});
        _instance = NavMesh::Add(s_mesh);
        NavMesh::Update(0);
        // Unit looks enemies up in these rows. A test that needs other numbers loads a table again
        // with a callback that changes them.
        data::LoadWorldRows<data::CharacterMasterData>("characters");
        data::LoadWorldRows<data::CharacterParameterMasterData>("character_parameters");
        data::LoadWorldRows<data::GrowthGroupMasterData>("growth_groups");
        data::LoadWorldRows<data::EnemyMasterData>("enemies");
        data::LoadWorldRows<data::EnemyGroupMasterData>("enemy_groups");
        data::LoadWorldRows<data::SkillMasterData>("skills");
        data::LoadWorldRows<data::NormalAttackSkillMasterData>("normal_attack_skills");
        data::LoadWorldRows<data::OrnamentMasterData>("ornaments");
        data::LoadWorldRows<data::BuffMasterData>("buffs");

        player = TestCharacter::Create({0, 0, 0}, TargetType::Player);
        recorder->camera =
            ::test::Await(assets::ResourceLoader::InstantiateAsset("Prefabs/Camera/BattleCamera"))
                ->GetComponentInChildren<BattleCameraController>(true);
        // The camera looks at the player, so a test moves the player to change how far the camera
        // is from an enemy.
        recorder->camera->SetTarget(player->GetTransform());
        // One recorder serves as all three interfaces. The floor given to Initialize next is
        // empty; tests that want a plan or a quest call Initialize a second time.
        manager->SetInterface(recorder, recorder, recorder);
        ::test::Await(manager->Initialize({}, 3, false, nullptr, {}));
        // The creator captures this stage, so it must not outlive it; the destructor clears it.
        TargetSearchService::SetCreator([this] { return New<Search>(manager, player); });
    }
    ~EnemyStage() override {
        // The manager leaves first, while effects, search, mesh and rows still exist. Virtual time
        // is switched off last, after scenes and waits have ended.
        manager->OnExit();
        ui::EffectManager::Destroy();
        ui::EffectManager::SetCreator(nullptr);
        TargetSearchService::Destroy();
        TargetSearchService::SetCreator(nullptr);
        MapManager::Destroy();
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
        world::NavMeshManager::Destroy();
        NavMesh::RemoveAll();
        data::MasterDataManager::Destroy();
        TimeEx::SetGameTimeFunc();
        Time::UseVirtualTime(false);
    }

    // Describes an enemy without creating it. The UID is "E" for each unit, and the spawn
    // parameters are shared as const, so a test that wants others copies them and sets a new
    // pointer.
    static CreateEnemyUnitParam Unit(const std::string& enemyId, const Vector3& position = {3, 0, 3},
                                     int level = 5) {
        CreateEnemyUnitParam unit;
        unit.EnemyVariant = data::Master<data::EnemyMasterData>().Get(enemyId)->OriginalVariant();
        unit.Position = position;
        unit.SpawnParam = std::make_shared<const mapgen::MGEnemySpawnParam>(
            mapgen::MGEnemySpawnParam{.UID = "E", .EnemyVariant = unit.EnemyVariant, .Level = level});
        return unit;
    }
    // The result is null when no enemy could be made, for instance for an unknown group or a place
    // without ground.
    Ptr<EnemyController> Create(CreateEnemyUnitParam unit, std::optional<CreateEnemyGroupParam> group = {}) {
        return ::test::Await(manager->CreateEnemy(std::move(unit), std::move(group)));
    }
    Ptr<EnemyController> Create(const std::string& enemyId, const Vector3& position = {3, 0, 3}) {
        return Create(Unit(enemyId, position));
    }
    // Naming an existing controller makes the new enemy a member of that group instead of giving
    // it one of its own.
    static CreateEnemyGroupParam Into(const Ptr<EnemyController>& enemy) {
        CreateEnemyGroupParam group;
        group.GroupController = enemy->EnemyGroupController();
        return group;
    }

    // Runs whole frames of 0.05 seconds, with the manager's three updates before each. Adding 0.5
    // rounds to the nearest count: 1.2 seconds give 24.5, cut to 24 frames.
    void Pass(float seconds) {
        for (int i = static_cast<int>(seconds * 20 + 0.5f); i > 0; --i) {
            manager->UpdateScene();
            manager->PostUpdateScene();
            manager->LateUpdateScene();
            FrameLoop::RunFrame(0.05f);
        }
    }

    Ptr<TestCharacter> player;
    // Has to be declared before recorder, which is read from it, since members are initialised in
    // the order of their declaration.
    Ptr<TestEnemyManager> manager = SceneObject::Create("Enemies")->AddComponent<TestEnemyManager>();
    Ref<BattleRecorder> recorder = manager->recorder;
    Ptr<NotedEffects> effects;

private:
    // Looks for the player, and for enemies.
    class Search final : public TargetSearchService {
    public:
        Search(Ptr<TestEnemyManager> manager, Ptr<TestCharacter> player)
            : _manager(std::move(manager)), _players(New<Players>(std::move(player))) {}

    protected:
        std::vector<ServiceInfo> CreateSearchServices() override {
            // Enemies are looked up in the manager itself, so a search finds what the manager
            // holds at that moment; the player has a small service of his own.
            return {{TargetType::Enemy, [this] { return Ptr<ITargetSearchServiceMediator>(_manager); }},
                    {TargetType::Player, [this] { return Ptr<ITargetSearchServiceMediator>(_players); }}};
        }

    private:
        struct Players final : Object, Implements<ITargetSearchServiceMediator> {
            explicit Players(Ptr<TestCharacter> player)
                : helper([player](auto& list, auto) { list.push_back(player); }) {}
            void Search(std::vector<TargetSearchResultInfo>& results, const TargetSeachOwnInfo& ownInfo,
                        const TargetSearchParam& param, float ownRadius) override {
                // Tests move the player between frames, so a cached result could be out of date;
                // each search collects him anew.
                helper.SetCacheValidity(false);
                helper.Search(results, ownInfo, param, ownRadius);
            }
            TargetSearchServiceHelper helper;
        };
        Ptr<TestEnemyManager> _manager;
        Ref<Players> _players;
    };

    NavMeshInstance _instance;
};

}  // namespace game::battle
