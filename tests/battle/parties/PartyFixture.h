/*
 * Builds a party of three on an open floor, with the real party controller and simple replacements
 * for what surrounds it. PartySurroundings plays many roles at once, among them formation,
 * resources, skills, pad and battle state, and it notes in told what the party asks of it.
 * PartyFixture hands it to the party, takes the party through its start and steps it with Play().
 * A test changes the public fields of around, sends pad events or lets time pass, and then looks
 * at the members or at told. The fixture replaces singletons and navigation settings, which its
 * destructor removes or restores.
 */
#pragma once

#include "battle/ai/ManagementTargetSearchService.h"
#include "battle/ai/TargetRelationChecker.h"
#include "battle/control/PartyGauges.h"
#include "battle/control/TapFlagEffect.h"
#include "battle/flow/BattleCameraController.h"
#include "battle/mapgen/MapManager.h"
#include "battle/parties/PlayerManager.h"
#include "battle/parties/PlayerParty.h"
#include "battle/units/BattleManager.h"
#include "data/master/MasterDataManager.h"
#include "platform/content/Catalogs.h"
#include "platform/look/PlainLook.h"
#include "platform/physics/Collider.h"
#include "platform/scene/Layers.h"
#include "platform/template/Template.h"
#include "tests/battle/flow/SilentPad.h"
#include "tests/battle/skills/SilentSkills.h"
#include "tests/battle/units/TestCharacter.h"
#include "tests/ui/resources/SilentBattleResources.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/effects/EffectManager.h"
#include "ui/resources/RemoteResourceInterfaces.h"

namespace game::battle {

// Where the members of the test's team stand.
class TestAnchor final : public Object, public Implements<world::IDioramaAnchorPresenter> {
public:
    // The order is the child's index in the diorama, and it becomes the number of the member who
    // stands there.
    TestAnchor(Ptr<SceneObject> object, int order) : _object(std::move(object)), _order(order) {}
    Ptr<SceneObject> AnchorObject() const override { return _object; }
    int Order() const override { return _order; }
    DioramaPlacementType Type() const override { return DioramaPlacementType::Character; }
    EnumElementType Element() const override { return EnumElementType::Red; }

private:
    Ptr<SceneObject> _object;
    int _order;
};
// Turns the children of its object into anchors, one for each child. The row given to
// SetMasterData is ignored, and until that call there are no anchors and so no members.
class TestDioramaSet final : public Component, public Implements<world::IDioramaSetPresenter> {
public:
    std::vector<Ptr<world::IDioramaAnchorPresenter>> Anchors() const override {
        return {_anchors.begin(), _anchors.end()};
    }
    const data::Diorama& MasterData() const override { return data::Diorama::Empty; }
    void SetMasterData(const data::Diorama&) override {
        // Emptied first, so that a second call doesn't double the members.
        _anchors.clear();
        for (size_t i = 0; i < GetTransform()->ChildCount(); ++i)
            _anchors.push_back(
                New<TestAnchor>(GetTransform()->Child(i)->GetSceneObject(), static_cast<int>(i)));
    }

private:
    std::vector<Ref<TestAnchor>> _anchors;
};
// Being inline, this is one object for the whole program, however many tests include the header.
inline const ComponentType<TestDioramaSet> s_testDioramaSet;

// Everything around a party that it needs to live, as little of each as will do.
class PartySurroundings final
    : public Object,
      public Implements<IUserPartyFormationModel, ui::SilentBattleResources, IPlayerInitializer,
                        IInGameStatus, SilentSkills, IBattleSpecialSkillNotification, SilentPad,
                        ITapFlagPresenter, IAutoModeTargetCollection, IAutoModeRouteNavigator,
                        IUserPartyUiMediator, ui::ISystemSePlayer> {
public:
    data::Character character;
    // Shared by the three members as normal and as special skill. The models point to it, so a
    // test that changes it here changes it for each of them.
    data::Skill skill;
    // Leader() is const and returns a reference, so it needs a place to keep the model it builds.
    mutable UserPartyCharacterModel leader;
    Ptr<SceneObject> diorama, model;
    // Notes the calls in the order they came, for tests to compare.
    std::vector<std::string> told;
    // The party's callback from the latest Execute. The skill isn't over until a test calls it.
    Completed onCompleted;
    SkillRangeResult range;

    // Formation
    UserPartyCharacterModel Model(int index) const {
        // Members differ by their index: number 2 is "c2" with rank 3 and attack 30. Health, speed
        // and radius are the same for each.
        UserPartyCharacterModel each;
        each.UniqueId = "c" + std::to_string(index);
        // Points into this object, so a model must not be used after the surroundings are gone.
        each.MasterData = &character;
        each.ElementType = EnumElementType::Red;
        each.Rank = index + 1;
        each.CharacterRadius = 0.5f;
        each.SkillMasterData = each.SpecialSkillMasterData = &skill;
        each.PlacementIndex = index;
        each.CalcMaxHP = 1000;
        each.CalcAttack = 10 * (index + 1);
        each.CalcSpeed = 100;
        return each;
    }
    const data::Diorama& Diorama() const override { return data::Diorama::Empty; }
    const UserPartyCharacterModel& Leader() const override {
        // Built anew at each call, so changes a caller makes to the earlier model are lost.
        leader = Model(0);
        return leader;
    }
    // The ranks of the three members: 1 + 2 + 3.
    int TotalRank() const override { return 6; }
    // There are as many members as the set has anchors, and the anchor of order 0 gets the leader.
    std::vector<CharacterSpec> QueryCharacterSpecs(const world::IDioramaSetPresenter& set) const override {
        std::vector<CharacterSpec> specs;
        for (const auto& anchor : set.Anchors()) {
            const int order = anchor->Order();
            specs.push_back({Model(order), order == 0 ? PlayerType::Leader : PlayerType::Member, anchor,
                             EnumElementType::Red});
        }
        return specs;
    }
    std::vector<OrnamentSpec> GetOrnamentBuffAndDioramaElements(
        const world::IDioramaSetPresenter&) const override {
        return {};
    }
    Vector3 Forward() const override { return Vector3::Forward; }
    std::vector<std::string> GetDiscoverySkillIds() const override { return {}; }

    // Resources
    static Ptr<SceneObject> RangeEffect(const std::string& name) {
        // Makes a new object at each call. "Fan_000", for instance, becomes
        // Eff_Skill_RangeFan_000_CMN.
        return Instantiate("Prefabs/Effects/InGame/Eff_Skill_Range" + name + "_CMN", nullptr, false);
    }
    Ptr<SceneObject> GetSkillRangePointPrefab() const override { return RangeEffect("Point_000"); }
    Ptr<SceneObject> GetSkillRangeRing00Prefab() const override { return RangeEffect("Ring_000"); }
    Ptr<SceneObject> GetSkillRangeRing01Prefab() const override { return RangeEffect("Ring_001"); }
    Ptr<SceneObject> GetSkillRangeRectangle00Prefab() const override { return RangeEffect("Rectangle_000"); }
    Ptr<SceneObject> GetSkillRangeRectangle01Prefab() const override { return RangeEffect("Rectangle_001"); }
    Ptr<SceneObject> GetSkillRangeFan00Prefab() const override { return RangeEffect("Fan_000"); }
    // The name is ignored, so the members all look alike.
    Ptr<SceneObject> GetCharacterModel(const std::string&) const override { return model; }
    Ptr<SceneObject> GetDioramaPrefab(const std::string&) const override { return diorama; }

    // Members
    AdventureTargetRelationChecker::Factory relations;
    // Gives the controller real target relations and this object for its skills, so what a member
    // fires arrives in Execute below. The other getters are empty.
    Ptr<UserCharacterController> CreateController(const Ptr<SceneObject>& member) override {
        const auto controller = member->AddComponent<PlayerController>();
        controller->SetInterface(
            LazyGetter<Ptr<ui::IObjectRendererPresenter>>(Ptr<ui::IObjectRendererPresenter>()), {}, {}, {},
            {}, {}, BaseCharacterController::Getter<ISkillMediator>(Ptr<ISkillMediator>(this)), &relations,
            this);
        return controller;
    }
    // Goes straight to the controller, with no loading or other work before it.
    Task<> PlayerInitialize(PlayerInitializerNotificationParam param) override {
        return param.Controller->Initialize(param.InitializeParam);
    }
    Task<> PlayerPostInitialize(Ptr<UserCharacterController> player) override {
        return player->PostInitialize();
    }

    // The battle
    std::function<void()> duringCutIn;
    // Set to false by a test to hold the characters still.
    bool isMovable = true;
    bool IsCharacterMovableState() const override { return isMovable; }
    bool IsInBattleState() const override { return false; }
    bool IsUseSkillAvailableState() const override { return true; }
    // Fires nothing. It notes the type and keeps the range and the callback, so the test decides
    // when the skill ends. A second call replaces what the first one left.
    void Execute(const Ptr<ISkillOwner>& owner, SkillSequenceType type, const SkillRangeResult& result,
                 Completed completed, int) override {
        told.push_back("execute " + std::string(EnumText(type)));
        range = result;
        onCompleted = std::move(completed);
    }
    void CancelSkill(const Ptr<ISkillOwner>&, SkillSequenceType, bool) override {
        // The kept callback isn't called here, so cancelling alone doesn't report the skill as
        // completed.
        told.push_back("cancel skill");
    }
    void ShowSpecialSkillCutIn(battle::CharacterGroupFlag, std::function<Task<>()> execute,
                               std::function<bool()> isValid) override {
        // Lets a test change something between the request and the skill, such as the state that
        // isValid looks at.
        if (duringCutIn) duringCutIn();
        // Asked after the hook, so a skill that has become invalid in the meantime is dropped. The
        // task isn't waited for.
        if (isValid()) execute().Forget();
    }

    // Auto mode finds nothing.
    void SearchAutoModeTargets(std::vector<Ptr<ITarget>>&, AutoModeFlag) override {}
    std::optional<float> CalcTargetDistance(RelativeTargetFlags, const Vector3&, const Ptr<ITarget>&,
                                            AutoModeFlag) override {
        return {};
    }
    std::optional<Vector3> TryToGetNextTargetPoint(const Vector3&) override { return {}; }
    std::optional<Vector3> TryToGetCurrentTargetPoint(const Vector3&) override { return {}; }
    // Any place counts as valid, so orders to move aren't refused on this account.
    bool IsValidTargetPosition(const Vector3&) const override { return true; }
    void OnPreUpdateTarget(const Vector3&) override {}

    // The player's finger and what he sees
    Vector2 drag;
    // The finger is described by drag and isHeld, which tests set directly; isGrey shows the last
    // state asked for by the party.
    bool isHeld = false, isGrey = false;
    Vector2 DraggedVec() const override { return drag; }
    // A drag of exactly zero is no drag, even while the finger is held.
    bool IsDragged() const override { return drag != Vector2(); }
    bool TappedPad() const override { return isHeld; }
    void SetGreyOut(bool greyOut) override { isGrey = greyOut; }
    // Lifts the finger but leaves drag as it is, so a test that wants no drag must clear it too.
    void Reset() override { isHeld = false; }
    bool IsActiveFlag() const override { return false; }
    void Initialize(const Ptr<ui::IBattleResourceSource>&) override {}
    void UpdatePosition(const Vector3&) override {}
    void SetFlagInGame(const Vector3&) override {}
    void SetFlagBuildInGame() override {}
    void StopFlagInGame() override {}
    void HideFlag() override {}
    // Both ways out of aiming arrive here, and the notes keep them apart.
    void OnEndSkillSelecting(bool cancel) override { told.push_back(cancel ? "aim cancelled" : "aim fired"); }
    void OnUpdateSkillSelectingStatus(int, bool) override {}
    void OnRequestAutoSkill(const UsableSkillInfo&) override {}
    void OnStartSkillSelecting(const data::Skill&) override { told.push_back("aim"); }
    bool IsSelectingIndex() const override { return false; }
    Task<ui::PlaybackSeHandlerRef> PlaySe(std::string, ui::SystemSePlayOption) override { co_return nullptr; }
    void SetSeVolume(float) override {}
    void StopSe() override {}
};

// Answers each request with a finished task and a null result, so a test neither loads effects nor
// waits for them.
class NoEffects final : public ui::EffectManager {
public:
    Task<ui::EffectInfoRef> Create(ui::EffectType, std::string, Target, SetupParam,
                                   CancellationToken) override {
        co_return nullptr;
    }
    Task<ui::EffectCacheReleaserRef> PreloadEffect(std::string, ui::EffectProviderParam,
                                                   std::optional<ui::EffectSetupParam>, CancellationToken,
                                                   int) override {
        co_return nullptr;
    }
};
inline const ComponentType<NoEffects> s_noEffects;

// Three members in a triangle on an open floor, stepped as a battle does.
class PartyFixture : public CharacterFixture {
protected:
    // Works from the outside in: content and singletons first, then the models that members are
    // made from, then the party with its settings, the ground and the camera, and last the party's
    // own start. The later steps use what the earlier ones made.
    PartyFixture() {
        PlainLook::Install();
        // Comes before the camera prefab is made below, and before effects are asked for by their
        // paths.
        Catalogs::Add(_content);
        NavMesh::SetAgentTypes(std::vector<NavMeshBuildSettings>(8));  // everybody walks on the same floor
        MapManager::GetInstance();
        // Has to come before GetInstance(), or the usual manager would be made and effects would
        // be loaded.
        SingletonHelper::SetupDerivedGO<NoEffects, ui::EffectManager>();
        ui::EffectManager::GetInstance();
        // The diorama and the model are patterns for the party to use, so they are kept inactive
        // and take no part in the scene themselves.
        around->diorama = SceneObject::CreateInactive("Diorama");
        around->diorama->AddComponent<TestDioramaSet>();
        // The first place belongs to the leader, who stands in front at z = 1. The other two stand
        // behind to the left and right.
        for (const Vector3& place : {Vector3(0, 0, 1), Vector3(-1.5f, 0, -1), Vector3(1.5f, 0, -1)})
            SceneObject::Create("Place", around->diorama)->GetTransform()->SetLocalPosition(place);
        around->model = SceneObject::CreateInactive("Model");
        const auto parts = SceneObject::Create("model", around->model);
        for (const char* part : {"Figure", "rootJT"}) SceneObject::Create(part, parts);
        around->character.CharacterRadius = 0.5f;
        around->skill.SkillId = "Skill";
        // A reach from 2 to 5 to begin with. Tests overwrite these values before they show a
        // range.
        auto& range = around->skill.SkillVariableRange;
        range.RangeType = data::SkillVariableRangeType::Rectangle;
        range.VariableMinMax = {2, 5};
        range.FixedValues = {2};

        PartyBaseSettings settings;
        settings.CharacterGroupFlag = CharacterGroupFlag::Player;
        settings.FormationModel = around;
        settings.AutoModeTargetCollection = around;
        settings.AutoModeMediator = autoMode;
        settings.AutoModeRouteNavigator = around;
        settings.UserPartyUiMediator = around;
        settings.ComboProcessor = combo;
        settings.FeverSkillProcessor = fever;
        // Without this the pad events that Pad() sends would not steer the party.
        settings.IsEnableUserInput = true;
        party = SceneObject::Create("Party")->AddComponent<PlayerPartyController>();
        // The settings are given before Initialize, which receives the rest in its own parameters.
        party->OnControllerCreated(settings);

        const auto ground = SceneObject::Create("Ground");
        ground->SetLayer(Layers::Ground);
        ground->AddComponent<BoxCollider>()->SetSize({40, 1, 40});
        // The box is 1 high, so with its centre at -0.5 its top lies at height 0, where the
        // members stand. It reaches 20 to each side.
        ground->GetTransform()->SetPosition({0, -0.5f, 0});
        camera = Instantiate<BattleCameraController>("Prefabs/Camera/BattleCamera");
        PartyInitializeParam param;
        param.Initializer = around;
        param.MstLeaderSkills = leaderSkills.Get();
        param.TapFlagPresenterGetter.emplace(Ptr<ITapFlagPresenter>(around));
        param.BattleCameraController = camera;
        param.SePlayer = around;
        param.InGameStatus = around;
        param.SkillMediator = around;
        param.BattleSpecialSkillNotification = around;
        param.BattleResourceSource = around;
        param.HideTargetCollection = around;
        param.MstConst = mstConst.Get();
        param.VirtualPad = around;
        // These four calls are made in the order of a battle's start. GetResult() takes the
        // outcome of each task before the next begins, so a failure shows up here and not in the
        // middle of a test.
        party->Initialize(param).GetResult();
        party->PostInitialize(around).GetResult();
        party->OnInGameStart({}).GetResult();
        party->Activate();
    }
    ~PartyFixture() override {
        // The party goes first and at once, while the managers that it may use still exist.
        DestroyNow(party->GetSceneObject());
        MapManager::Destroy();
        ui::EffectManager::Destroy();
        // Leaves no master data for the next test to find.
        data::MasterDataManager::Destroy();
        // The agent types are shared by the whole program, so those saved before the constructor
        // changed them are put back.
        NavMesh::SetAgentTypes(_agentTypes);
        Catalogs::Remove(*_content);
        SetTemplateDresser(nullptr);
    }

    // A finger on the pad, over a place of the field.
    void Pad(VirtualPadState state, const Vector3& place = {}) {
        const auto point = camera->BattleCamera()->WorldToScreenPoint(place);
        around->padEvents.Raise({state, {}, {point.x, point.y}, {}});
    }
    void Play(float seconds) {
        // Runs 30 steps a second and drops a fraction: Play(0.5f) makes 15 steps, and less than a
        // thirtieth of a second makes none.
        for (int i = 0; i < static_cast<int>(seconds * 30); ++i) {
            party->UpdateScene();
            party->PostUpdateScene();
            // The scene's own frame runs between the party's updates, so LateUpdateScene sees the
            // positions that this frame produced.
            Run(1.0f / 30);
            party->LateUpdateScene();
        }
    }
    // Index 0 is the leader; 1 and 2 are the members behind.
    Ptr<UserCharacterController> Member(int index) const { return party->GetCharacter(index); }

    Ref<PartySurroundings> around = New<PartySurroundings>();
    Ref<PlayerManager::AutoModeMediator> autoMode = New<PlayerManager::AutoModeMediator>();
    // Neither this nor the fever processor gets a real object for its first argument, so tests of
    // combos or fever need to set up more.
    Ref<ComboProcessor> combo = New<ComboProcessor>(nullptr);
    Ref<FeverSkillProcessor> fever = New<FeverSkillProcessor>(nullptr, 1.0f);
    Ref<data::MstLeaderSkills> leaderSkills = New<data::MstLeaderSkills>();
    Ref<data::MstConst> mstConst = New<data::MstConst>();
    Ptr<PlayerPartyController> party;
    Ptr<BattleCameraController> camera;

private:
    static std::vector<NavMeshBuildSettings> AgentTypes() {
        std::vector<NavMeshBuildSettings> types;
        // Copies the settings one by one, as the constructor is about to replace the whole list.
        for (int i = 0; i < NavMesh::AgentTypeCount(); ++i) types.push_back(NavMesh::SettingsByIndex(i));
        return types;
    }
    // Filled before the constructor's body runs, so it holds the types from before the change.
    const std::vector<NavMeshBuildSettings> _agentTypes = AgentTypes();
    // Kept as a member because the destructor has to remove the same locator that the constructor
    // added.
    Ref<FolderLocator> _content = New<FolderLocator>("content");
};

}  // namespace game::battle
