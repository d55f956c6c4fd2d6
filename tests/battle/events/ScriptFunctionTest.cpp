/*
 * Runs the script functions the way event scripts do: each call passes a script module, and the
 * event bound to that module supplies the owner whom the call concerns when no label is given. The
 * fixture installs the in-game event manager, builds the functions on it and on its enemy manager,
 * and makes a new module for an owner on demand. Tests then read the outcome from the enemies, the
 * manager or the recorder. Work that takes time reports through a callback, so frames are run
 * before its result is checked.
 */
#include <gmock/gmock.h>

#include "battle/events/InGameFunctionImplementation.h"
#include "battle/field/FieldObjectManager.h"
#include "battle/units/BattleUtility.h"
#include "framework/scenes/GameSceneManager.h"
#include "tests/battle/enemies/EnemyStage.h"

namespace game::battle {
namespace {

using script::ObjectSelection;
using script::StrategyType;
using testing::ElementsAre;

// Calls the functions as the scripts of events do that belong to somebody.
class ScriptFunctions : public EnemyStage {
protected:
    // The creator has to be set before the first GetInstance, because the functions need an event
    // manager that can be cast to their bridge interface.
    ScriptFunctions() {
        world::EventManager::SetCreator<InGameEventManager>();
        events = world::EventManager::GetInstance();
        ::test::Await(events->Initialize());
        // One enemy manager fills three of the four places, so an enemy made by a script turns up
        // in the same manager that the tests read.
        functions = New<InGameFunctionImplementation>(
            Cast<IInGameFunctionImplimentationBridge>(events),
            LabeledCharacters{nullptr, Ptr<TestEnemyManager>(manager), Ptr<TestEnemyManager>(manager),
                              Ptr<TestEnemyManager>(manager)});
        source->Initialize("e", "wait 100", {});
    }
    // Modules and functions go before the event manager they were built on. Clearing the creator
    // keeps later tests from getting the in-game event manager.
    ~ScriptFunctions() override {
        modules.clear();
        functions = nullptr;
        world::EventManager::Destroy();
        world::EventManager::SetCreator(nullptr);
        FieldObjectManager::Destroy();
    }

    // Enters a new event on each call, even for the same owner, and binds a new module to it. The
    // ids come from the number of modules so far: "e0", then "e1".
    Ptr<script::ScriptModule> ModuleOf(const Ptr<world::IEventOwner>& owner) {
        const auto event = events->EntryEvent(
            world::EventType::Object,
            {"e" + std::to_string(modules.size()), {}, {}, {}, data::ScriptSourceFlag::NoScript}, owner);
        modules.push_back(New<script::ScriptModule>());
        modules.back()->Initialize(source, event);
        return modules.back();
    }
    static ObjectSelection Of(const std::string& flags, const std::string& label) {
        return {flags, data::ObjectLabelParam(label, false)};
    }
    // The functions take the label as an optional; passing {} instead makes them act on the owner
    // of the module's event.
    static std::optional<data::ObjectLabelParam> Label(const std::string& label) {
        return data::ObjectLabelParam(label, false);
    }

    // All modules share this one source, which the constructor fills before any module is made.
    std::shared_ptr<script::ScriptSource> source = std::make_shared<script::ScriptSource>();
    Ptr<world::EventManager> events;
    Ref<InGameFunctionImplementation> functions;
    // Keeps the modules until teardown. Its size also numbers the events, so taking a module out
    // halfway through a test would make an id repeat.
    std::vector<Ref<script::ScriptModule>> modules;
};

}  // namespace

TEST_F(ScriptFunctions, FlagsAndLabelsSayWhomAScriptMeans) {
    // The second enemy gets no label of its own, so a search that ignored labels would give too
    // high a count.
    const auto first = Create("EN_MossHare"), second = Create("EN_Crab", {6, 0, 3});
    first->ObjectLabel().AddLabel("guard");
    first->EnemyGroupController()->ObjectLabel().AddLabel("guard");
    const auto stone = SceneObject::Create("stone")->AddComponent<FieldObjectController>();
    stone->ObjectLabel().AddLabel("guard");
    // No floor is built in this test, so the stone is entered by hand under an id.
    FieldObjectManager::GetInstance()->AddController("FO_1", stone);

    const auto count = [&](const Ptr<world::IEventOwner>& owner, const ObjectSelection& selection) {
        return functions->GetTransform(ModuleOf(owner), selection).size();
    };
    // An empty selection falls back to the owner, and counts it if it is a character: one for the
    // player, none for the stone.
    EXPECT_EQ(count(player, {}), 1u) << "the event's owner";
    EXPECT_EQ(count(stone, {}), 0u) << "no character";
    // A label without flags finds nothing, and neither do flags without a label; a search needs
    // both.
    EXPECT_EQ(count(player, {"", data::ObjectLabelParam("guard", false)}), 0u);
    EXPECT_EQ(count(player, {"Enemy", {}}), 0u);
    EXPECT_EQ(count(player, Of("Enemy", "guard")), 1u);
    // A matching group stands for its members, so the expected total is worked out from its real
    // size and not written as a fixed number.
    const auto groupSize = first->EnemyGroupController()->GetControllers().size();
    EXPECT_EQ(count(player, Of("Enemy|EnemyGroup|FieldObject", "guard")), 1 + groupSize);
    // A missing module gives an empty list and no failure.
    EXPECT_EQ(functions->GetTransform(nullptr, {}).size(), 0u);

    std::vector<Ptr<BaseBattleObjectController>> objects;
    // The enemy and its group carry the same label, yet a search for field objects alone returns
    // just the stone.
    BattleUtility::GetMatchLabelObjectList(objects, EnumerateObjectLabelFlag::FieldObject,
                                           data::ObjectLabelParam("guard", false), nullptr, nullptr, nullptr);
    EXPECT_THAT(objects, ElementsAre(Ptr<BaseBattleObjectController>(stone)));
}

TEST_F(ScriptFunctions, WhatAScriptChangesForAWhileEndsWithItsName) {
    const auto enemy = Create("EN_MossHare");
    const auto module = ModuleOf(enemy);
    // False does not mean failure here: the element has changed by the next line. The last
    // argument is the name under which the change can be ended.
    EXPECT_FALSE(functions->SetFieldElement(module, "Red", {}, "ground"));
    EXPECT_EQ(enemy->FieldElement(), EnumElementType::Red);
    functions->DisposeManaged(module, "ground");
    EXPECT_NE(enemy->FieldElement(), EnumElementType::Red);

    // Asked with 1, the speed layers answer 0.5 while "slow" holds and 1 again once it is cleared.
    EXPECT_TRUE(functions->SetOwnerSpeed(module, "slow", 0.5f, 0.5f, 0.5f, {}));
    EXPECT_EQ(enemy->ActiveSpeedLayerParam().GetValidMove(1), 0.5f);
    // The returned names join the given name with that of the character's scene object. Clearing
    // takes these names, not the bare "lock".
    const auto names = functions->SetIgnoreMoveRotation(module, "lock", {});
    EXPECT_THAT(names, ElementsAre("lock" + enemy->GetSceneObject()->Name()));
    EXPECT_TRUE(functions->ClearIgnoreMoveRotation(module, names));
    // Without a name this removes the speed set above, so clearing "slow" afterwards finds nothing
    // and returns false.
    functions->ClearSpeed(module);
    EXPECT_EQ(enemy->ActiveSpeedLayerParam().GetValidMove(1), 1);
    EXPECT_FALSE(functions->ClearSpeed(module, "slow"));

    EXPECT_EQ(functions->GetStatus(module, "HPRate", false), 1);
    // An unknown status name gives no value, which a script can tell apart from a status of zero.
    EXPECT_EQ(functions->GetStatus(module, "Beauty", false), std::nullopt);
}

TEST_F(ScriptFunctions, AScriptWaitsForTheStrategiesItGave) {
    const auto enemy = Create("EN_MossHare");
    const auto module = ModuleOf(enemy);
    int completed = 0;
    const auto add = [&](StrategyType type, const std::string& name, const std::string& param) {
        return functions->AddPriorityStrategy(module, type, name, param, {}, "", [&] { ++completed; });
    };
    // Three different reasons to refuse: a name that does not go with the type Attack, a parameter
    // that is no JSON, and ToPoint under the type Escape.
    EXPECT_FALSE(add(StrategyType::Attack, "Escape", "{}"));
    EXPECT_FALSE(add(StrategyType::Move, "ToPoint", "no text of that kind"));
    EXPECT_FALSE(add(StrategyType::Escape, "ToPoint", "{}"));
    EXPECT_TRUE(add(StrategyType::Move, "ToPoint", R"({"Points": [{"x": 30, "y": 0, "z": 3}]})"));
    EXPECT_TRUE(functions->HasPriorityStrategy(module, StrategyType::Move, {}, "ToPoint"));
    Pass(0.5f);
    // The counter is shared by all four calls, so zero shows that the refused ones never call back
    // and that the walk is still under way.
    EXPECT_EQ(completed, 0);
    // A name that does not match cancels nothing, which is why the next call still finds ToPoint.
    EXPECT_FALSE(functions->CancelPriorityStrategy(module, StrategyType::Move, {}, "Stop"));
    EXPECT_TRUE(functions->CancelPriorityStrategy(module, StrategyType::Move, {}, "ToPoint"));
    Pass(0.1f);
    // Cancelling also completes the strategy, once, so a script that waits for it can go on.
    EXPECT_EQ(completed, 1);
}

TEST_F(ScriptFunctions, AScriptSaysHowFarAndHowHardAnAttackHits) {
    const auto enemy = Create("EN_MossHare", {6, 0, 0});
    const auto hits = [&](const std::string& distance) {
        // Attacks of the earlier call must not be counted again for the next distance.
        recorder->attacks.clear();
        // Expecting true for both distances makes sure that a count of zero comes from the
        // distance and not from a refused strategy.
        EXPECT_TRUE(
            functions->AddPriorityStrategy(ModuleOf(enemy), StrategyType::Attack, "Range",
                                           R"({"AttackActionType": "Attack", "AttackRateParam": {"Power": 3},
                "RangeAttackTargetFlags": "OtherSideCharacter", "SeachParam": {"SearchDistance": )" +
                                               distance + "}}",
                                           {}, "", nullptr));
        Pass(0.3f);
        return std::ranges::count_if(recorder->attacks, [&](const auto& attack) {
            // Power 3 marks the attacks made from the text above. One that reaches nobody has no
            // receivers and is left out.
            return attack.first.RateParam.Power == 3 && !attack.first.Receivers.empty();
        });
    };
    EXPECT_EQ(hits("20"), 1);
    EXPECT_EQ(hits("0.5"), 0);
}

TEST_F(ScriptFunctions, ScriptsBringEnemiesAndTakeThemAway) {
    const auto module = ModuleOf(player);
    // Being optional, it tells "not answered yet" from "failed"; the wait below ends as soon as
    // either answer has come.
    std::optional<bool> isMade;
    script::EnemyCreation creation;
    creation.EnemyId = "EN_MossHare";
    creation.Level = 4;
    creation.ObjectLabel = Label("thief");
    // Pairs of key and value parted by bars: UID, Type and Amount arrive as UID, DropItemType and
    // DropItemCount of the spawn parameter.
    creation.ExParam = "UID=thief01|Type=Coin|Amount=3";
    // The unknown word is skipped and does not spoil the known one, so exactly ItemDrop remains.
    creation.Flags = "ItemDrop, Nonsense";
    creation.Rotation = Quaternion::Euler(0, -90, 0);
    EXPECT_TRUE(functions->CreateEnemy(module, creation, [&](bool isSuccess) { isMade = isSuccess; }));
    ASSERT_TRUE(::test::RunFramesUntil([&] { return isMade.has_value(); }));
    ASSERT_TRUE(*isMade);
    const auto enemy = manager->EnumerateEnemy().front();
    const auto* spawn = enemy->CoreSpawnParam();
    EXPECT_EQ(spawn->UID, "thief01");
    EXPECT_EQ(spawn->DropItemType, data::EnumDropItemType::Coin);
    EXPECT_EQ(spawn->DropItemCount, 3);
    // The turn of -90 degrees is stored within the full circle: -90 + 360 = 270.
    EXPECT_NEAR(spawn->Rotation, 270, 0.01f);
    EXPECT_EQ(spawn->Flags, mapgen::MGEnemySpawnFlag::ItemDrop);

    EXPECT_FALSE(functions->CreateEnemy(nullptr, creation, nullptr)) << "nowhere";
    EXPECT_FALSE(functions->SetEscapeCompletedFlag(module, {})) << "the owner is no enemy";
    EXPECT_TRUE(functions->SetEscapeCompletedFlag(module, Label("thief")));
    EXPECT_TRUE(enemy->IsEscapeCompleted);
    // The result says whether the label matched an enemy, so a wrong label changes nothing and
    // returns false.
    EXPECT_FALSE(functions->RemoveEnemy(module, Label("nobody")));
    EXPECT_TRUE(functions->RemoveEnemy(module, Label("thief")));
    EXPECT_TRUE(enemy->IsInvalid());

    std::optional<bool> isUsed;
    // Nobody carries this label, yet the call is accepted and reports success, so a script that
    // waits for the skill does not hang.
    EXPECT_TRUE(functions->UseSkillEnemy(module, Label("nobody"), "", {}, 1, {},
                                         [&](bool isSuccess) { isUsed = isSuccess; }));
    Pass(0.1f);
    EXPECT_EQ(isUsed, true);
}

TEST_F(ScriptFunctions, AScriptNeedNotWaitForAnEnemyThatNeverComes) {
    struct BrokenOff final : Object, Implements<IEnemyCreateFunction> {
        Task<Ptr<EnemyController>> CreateEnemy(CreateEnemyUnitParam,
                                               std::optional<CreateEnemyGroupParam>) override {
            // Waiting one frame makes the creation fail after CreateEnemy has already returned to
            // its caller.
            co_await wait::Yield();
            throw OperationCanceledException();
        }
        Task<std::vector<Ptr<EnemyController>>> CreateEnemy(std::vector<CreateEnemyUnitParam>,
                                                            std::optional<CreateEnemyGroupParam>,
                                                            EnemyGroupCreateEnemyFlag) override {
            co_return {};
        }
    };
    const auto nobody = New<BrokenOff>();
    const auto broken = New<InGameFunctionImplementation>(Cast<IInGameFunctionImplimentationBridge>(events),
                                                          LabeledCharacters{.EnemyCreateFunction = nobody});
    std::optional<bool> isMade;
    // True means that the creation has started. How it ended comes through the callback, which has
    // to be called with false even when the task is cancelled.
    EXPECT_TRUE(broken->CreateEnemy(ModuleOf(player), {.EnemyId = "EN_MossHare"},
                                    [&](bool isSuccess) { isMade = isSuccess; }));
    Pass(0.2f);
    EXPECT_EQ(isMade, false);
}

}  // namespace game::battle
