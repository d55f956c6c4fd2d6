#include "battle/ai/PartyStates.h"

#include "tests/battle/ai/UnitFixture.h"

namespace game::battle {
namespace {

using Pad = VirtualPadState;

// A party that writes down which of its modes are on.
struct Party final : Object, Implements<IPartyStateSearchStrategyAgent, IPartyStateBattleStrategyAgent> {
    std::multiset<std::string> modes;
    bool isInBattle = false, isArrived = false, isMovable = true, isInReach = false;
    int clearedTargets = 0;
    Vector3 position, goal;
    Ptr<ITarget> obstacle;
    TargetCollection around;  // what every search finds

    AutoReleaseHandle Mode(const char* name) {
        modes.insert(name);
        return OnRelease([this, name] { modes.erase(modes.find(name)); });
    }
    std::string Modes() const {
        std::string all;
        for (const auto& each : modes) all += (all.empty() ? "" : " ") + each;
        return all;
    }

    AutoReleaseHandle StartPartySearchMode() override { return Mode("search"); }
    AutoReleaseHandle StartEscapeMode() override { return Mode("escape"); }
    AutoReleaseHandle StartDragDashMode() override { return Mode("dash"); }
    AutoReleaseHandle StartMoveMode() override { return Mode("move"); }
    AutoReleaseHandle Stop() override { return Mode("stop"); }
    AutoReleaseHandle ChaseOnRange() override { return Mode("chase"); }
    AutoReleaseHandle LockPartyFormation() override { return Mode("lock"); }
    bool IsInBattleState() const override { return isInBattle; }
    bool TryToAttackActionTargets(const TargetCollection&) override { return false; }
    bool QueryTargetInAttackRange() override { return isInReach; }
    bool QueryTargetInAttackRange(CheckList*) override { return isInReach; }
    void ClearBattleTargets() override { ++clearedTargets; }
    bool SetChaseActionTargets(const TargetCollection& targets) override { return !targets.empty(); }
    bool IsMoveCompleted() const override { return isArrived; }
    bool IsArriveAtFlagPoint(const Vector3& point) const override { return point == position; }
    Vector3 CurrentPosition() const override { return position; }
    void Move(const Vector3& target, MoveFormationType) override { goal = target; }
    void SearchTapTargets(const Vector3&, TargetCollection& found) override { found = around; }
    float SearchLength() const override { return 4.5f; }
    bool IsSearchable() const override { return true; }
    bool IsMovable() const override { return isMovable; }
    bool IsStopped() const override { return false; }
    bool IsShowFlagVisual() const override { return true; }
    Ptr<ITarget> FindBreakableObject(const Vector3&, const Vector3&) const override { return obstacle; }
    bool IsVirtualPadDragPartyMoveSpeedUp() const override { return true; }
    bool IsVirtualPadDragIgnoreAreaCost() const override { return true; }
};

struct Flag final : Object, Implements<ITapFlagEffect> {
    std::string state;  // shown, built or none
    Vector3 position;
    bool IsBuilt() const override { return state == "built"; }
    Vector3 CurrentPosition() const override { return position; }
    void ShowFlagBuildPoint(const Vector3& at, float, const TargetCollection&) override {
        state = "shown";
        position = at;
    }
    void UpdateFlagBuildPoint(const Vector3& at, const TargetCollection&) override { position = at; }
    void ConfirmFlagBuildPoint(bool isConfirmed) override {
        if (isConfirmed && !state.empty()) state = "built";
    }
    void ClearFlag(bool) override { state.clear(); }
};

struct ActionTargets final : Object, Implements<IActionTargetListProcessor> {
    TargetCollection targets;
    bool isActive = false;
    void SetActionTargetList(const TargetCollection& some, const Vector3&, float) override {
        targets = some;
        isActive = true;
    }
    void DisposeActionTargetList() override {
        targets.clear();
        isActive = false;
    }
    void ValidateActionTargetList(bool) override {
        std::erase_if(targets, [](const auto& each) { return IsNullOrInvalidTarget(each); });
        if (targets.empty()) DisposeActionTargetList();
    }
    const TargetCollection& ActionTargetList() const override { return targets; }
    bool IsActive() const override { return isActive; }
    const TargetCollection& ValidObjects() const override { return _none; }
    const TargetCollection& ValidEnemies() const override { return targets; }
    const TargetCollection& ValidDestroyableTargets() const override { return _none; }

private:
    TargetCollection _none;
};

struct AutoMode final : Object, Implements<IPartyAutoMode> {
    std::optional<Vector3> goal;
    bool IsActive() const override { return goal.has_value(); }
    void UpdateState() override {}
    std::optional<Vector3> TargetPosition() const override { return goal; }
    Ptr<ITarget> TargetEnemy() const override { return nullptr; }
    void ClearTargetInfo() override {}
    void PauseFromTime(float) override {}
    void Resume() override {}
};

struct Finger final : Object, Implements<IVirtualPadEventProvider> {
    Event<const VirtualPadPartyMoveEventData&>& EventAction() override { return _moved; }
    Event<const VirtualPadPartyStateEventData&>& StateEventAction() override { return _changed; }
    bool IsTapVirtualPad() const override { return false; }

private:
    Event<const VirtualPadPartyMoveEventData&> _moved;
    Event<const VirtualPadPartyStateEventData&> _changed;
};

class PartyStateTest : public UnitFixture {
protected:
    PartyStateTest() {
        const auto object = SceneObject::Create("Party");
        search = object->AddComponent<PartyStateSearchStrategy>();
        battle = object->AddComponent<PartyStateBattleStrategy>();
        search->Initialize(party, machine, flag, targets, autoMode, finger);
        battle->Initialize(party, machine);
        machine->Initialize({search, battle});
        Frames(1);
    }
    ~PartyStateTest() override { EngineScene::EndAll(); }

    void Frames(int count) {
        for (int i = 0; i < count; ++i) machine->Update();
    }
    void Touch(Pad state, std::optional<Vector3> ground = {}, Vector2 drag = {}) {
        finger->EventAction().Raise({state, drag, ground});
    }

    Ref<Party> party = New<Party>();
    Ref<Flag> flag = New<Flag>();
    Ref<ActionTargets> targets = New<ActionTargets>();
    Ref<AutoMode> autoMode = New<AutoMode>();
    Ref<Finger> finger = New<Finger>();
    Ref<PartyAIStateController> machine = New<PartyAIStateController>();
    Ptr<PartyStateSearchStrategy> search;
    Ptr<PartyStateBattleStrategy> battle;
};

TEST_F(PartyStateTest, ATapLeadsToItsFlagAndThenToTheTargetsAroundIt) {
    const auto enemy = Unit::Create({9, 0, 0});
    party->around = {enemy};
    EXPECT_EQ(party->Modes(), "search stop");
    Touch(Pad::Down, Vector3{7, 0, 0});
    EXPECT_EQ(flag->state, "shown");
    Frames(1);
    EXPECT_EQ(party->Modes(), "escape move search");
    party->isArrived = true;
    Frames(2);
    EXPECT_EQ(party->Modes(), "escape move search") << "nobody acts while the finger is down";
    party->isArrived = false;

    Touch(Pad::NonDragUp, Vector3{8, 0, 0});
    EXPECT_EQ(flag->state, "built");
    EXPECT_EQ(party->goal, Vector3(8, 0, 0));
    EXPECT_EQ(party->Modes(), "move search");
    party->isArrived = true;
    party->position = party->goal;
    Frames(2);
    EXPECT_EQ(flag->state, "");
    EXPECT_EQ(party->Modes(), "chase search");
    EXPECT_EQ(search->CurrentSubState(), PartyAISearchStateType::Action);

    Destroy(enemy->GetSceneObject());
    Pass(0.1f);
    Frames(3);
    EXPECT_EQ(party->Modes(), "search stop");
}

TEST_F(PartyStateTest, ADragSteersTheParty) {
    party->position = {1, 0, 1};
    Touch(Pad::Down, Vector3{1, 0, 1});
    Frames(1);
    Touch(Pad::Drag, {}, {0.5f, -0.2f});
    Touch(Pad::Drag, {}, {0.5f, -0.2f});
    EXPECT_EQ(party->goal, Vector3(6, 0, -1));
    EXPECT_EQ(party->Modes(), "dash escape move search");
    EXPECT_THROW(Touch(static_cast<Pad>(7)), ArgumentOutOfRangeException);
}

TEST_F(PartyStateTest, WhoIsDraggedAgainstEnemiesStrikes) {
    const auto drag = [this](Vector2 way, float seconds) {
        for (float time = 0; time < seconds; time += 0.1f) {
            party->position.x = party->position.x > 0 ? -0.3f : 0.3f;  // where he can't get on, he trembles
            Touch(Pad::Drag, {}, way);
            party->isInBattle = party->isInReach && !party->modes.contains("escape");
            Frames(1);
            Pass(0.1f);
        }
    };
    Touch(Pad::Down, Vector3{});
    drag({0, 1}, 1);
    EXPECT_EQ(party->Modes(), "dash escape move search") << "a wall bars the way, and nobody is there";
    party->isInReach = true;
    drag({0.1f, 1}, 1.2f);
    EXPECT_EQ(party->Modes(), "lock");
    drag({0, -1}, 0.2f);
    EXPECT_EQ(party->Modes(), "dash escape move search") << "there he can run";
    drag({0, -1}, 1);
    EXPECT_EQ(party->Modes(), "lock");
    Touch(Pad::Up);
    Touch(Pad::Down, Vector3{});
    drag({0, -1}, 0.2f);
    EXPECT_EQ(party->Modes(), "dash escape move search") << "by now he may get through";
}

TEST_F(PartyStateTest, NoModeOutlivesItsTouch) {
    const std::vector<Pad> c_touches[] = {{Pad::Down, Pad::NonDragUp},
                                          {Pad::Down, Pad::Drag, Pad::Up},
                                          {Pad::Down, Pad::Drag, Pad::Drag, Pad::Cancel},
                                          {Pad::Drag, Pad::Up},
                                          {Pad::Down, Pad::Cancel},
                                          {Pad::Down, Pad::Down, Pad::Up}};
    int number = 0;
    for (const auto& touch : c_touches) {
        for (const bool hasFrames : {false, true}) {
            for (const bool isForced : {false, true}) {
                party->isArrived = false;
                for (size_t i = 0; i < touch.size(); ++i) {
                    if (isForced && i + 1 == touch.size()) search->ForceStop();
                    Touch(touch[i], Vector3{5, 0, 0}, {1, 0});
                    if (hasFrames) Frames(1);
                }
                party->isArrived = true;
                Frames(5);
                EXPECT_EQ(party->Modes(), "search stop") << number << hasFrames << isForced;
            }
        }
        ++number;
    }
    Touch(Pad::Down, Vector3{5, 0, 0});
    Frames(1);
    Destroy(search->GetSceneObject());
    Pass(0.1f);
    EXPECT_EQ(party->Modes(), "");
}

TEST_F(PartyStateTest, ABattleLastsAsLongAsTheParty) {
    party->isInBattle = party->isInReach = true;
    Frames(2);
    EXPECT_TRUE(machine->IsInBattle());
    EXPECT_EQ(party->Modes(), "lock");
    party->isInReach = false;
    Frames(2);
    EXPECT_FALSE(machine->IsInBattle()) << "nobody is in reach: it looks for others";
    EXPECT_EQ(party->clearedTargets, 1);
    Frames(3);
    party->isInBattle = false;
    Frames(4);
    EXPECT_EQ(party->Modes(), "search stop");
}

TEST_F(PartyStateTest, RequestsAreServedInOrderUnlessOneIsImmediate) {
    std::string told;
    const auto onCancel = [&](const std::string& name) { told += name + " "; };
    machine->Request(PartyAIStateType::Battle, {}, false, onCancel);
    machine->Request(PartyAISearchStateType::Move, {}, false, onCancel);
    machine->UpdateRequest();
    EXPECT_TRUE(machine->IsInBattle());
    machine->UpdateRequest();
    EXPECT_FALSE(machine->IsInBattle());
    machine->Request(PartyAIStateType::Battle, {}, false, onCancel);
    machine->Request(PartyAISearchStateType::Idle, {}, false, onCancel);
    EXPECT_EQ(told, "");
    machine->Request(PartyAISearchStateType::Action, {}, true);
    EXPECT_EQ(told, "Action Action ");
}

TEST_F(PartyStateTest, TheAutoModeGoesAsFarAsItGets) {
    using namespace platform::test;
    Build({Floor(40, 10), Modifier({10, 0, 0}, {4, 2, 12}, NavMeshAreaName::BREAKABLE)});
    autoMode->goal = Vector3{3, 0, 0};
    Frames(2);
    EXPECT_EQ(party->goal, Vector3(3, 0, 0));
    EXPECT_EQ(flag->state, "built");

    search->ForceStop();
    autoMode->goal = Vector3{17, 0, 0};
    Frames(2);
    EXPECT_NEAR(party->goal.x, 8, 0.6f) << "what stands in the way has to be broken first";
}

}  // namespace
}  // namespace game::battle
