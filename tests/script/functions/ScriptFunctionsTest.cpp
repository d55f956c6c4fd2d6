/*
 * Runs short scripts against the registered function groups and compares what they answer. Game
 * plays the listener that the event, parameter, enemy and effect groups call, with answers simple
 * enough to predict. Start turns a text into a running module, Frames updates the modules started
 * so far, and Answer does both for a single expression and returns the result as script code. A
 * script only gets on while it is updated, so Frames has to come between starting it and looking
 * at its result. The registered functions are shared by the whole process, which is why the
 * fixture resets them at both ends.
 */
#include <gtest/gtest.h>

#include "platform/task/Time.h"
#include "script/functions/FunctionCharacter.h"
#include "script/functions/FunctionCore.h"
#include "script/functions/FunctionEffect.h"
#include "script/functions/FunctionEvent.h"
#include "script/functions/FunctionParam.h"

namespace game::script {
namespace {

// The game's side of the functions, kept small.
struct Game final : Object,
                    Implements<IFunctionListener_Event, IFunctionListener_ExParam, IFunctionListener_Enemy,
                               IFunctionListener_Effect> {
    // While this is false the functions must not use the listener: Enemy::GetSkillCoolTime then
    // answers 0 and not the 7 that Game would give.
    bool isValid = true;
    // Which module offers a function, by the function's name. RegisterInvoke fills it and
    // GetInvokeScriptModule reads it, which is how one script finds another's function.
    std::map<std::string, Ptr<ScriptModule>> published;
    data::KVExParam params;
    data::KVExParam dynamic;
    // The callback of the last UseSkillEnemy call. It stays here until a test replaces it, and
    // calling it does not empty it, which GetSkillHitResult depends on.
    Completed used;
    std::vector<std::string> effects;

    bool IsValidListener() const override { return isValid; }
    // An unknown name gets an empty entry from operator[], so the caller receives a null module.
    Ptr<ScriptModule> GetInvokeScriptModule(const std::string& name) override { return published[name]; }
    bool RegisterInvoke(const Ptr<ScriptModule>& module, const std::string& name) override {
        // A later registration under the same name replaces the earlier one.
        published[name] = module;
        return true;
    }
    bool EntryEvent(const Ptr<ScriptModule>&, const std::string&, ScriptSourceFlag) override { return true; }
    InPreparationState GetInPreparationState(const std::string&) override {
        return InPreparationState::Completed;
    }
    Ptr<ScriptModule> FindEventFirst(const std::string&) override { return nullptr; }

    const data::KVExParam* GetKVExParam(ExParam_ParamType type) override {
        // Any type other than Static gets the dynamic set. The pointers lead to members, so they
        // hold as long as Game lives.
        return type == ExParam_ParamType::Static ? &params : &dynamic;
    }
    data::KVExParam* GetKVDynamicExParam(ExParam_ModeType) override { return &dynamic; }

    using Label = const std::optional<data::ObjectLabelParam>&;
    bool CreateEnemy(Module, const EnemyCreation& creation, Completed) override {
        // Success means that a position could be read from the arguments: "1 2 3" gives one, while
        // "1 2" leaves it empty and the script gets 0.
        return creation.Position.has_value();
    }
    bool RemoveEnemy(Module, Label label) override { return label && label->HasLabel(); }
    bool SetEscapeCompletedFlag(Module, Label) override { return true; }
    bool SetSearchTargetAndInBattle(Module, Label) override { return true; }
    bool UseSkillEnemy(Module, Label, const std::string&, const Vector3&, float, std::optional<float>,
                       Completed completed) override {
        // Keeps the callback without calling it, so the script goes on waiting until the test
        // calls used itself.
        used = std::move(completed);
        return true;
    }
    bool PrepareSkillEnemy(Module, Label, const std::string&) override { return true; }
    bool GetSkillHitResult(Module, Label, const std::string&, bool& isCompleted, bool& isHit) override {
        // As long as a callback is kept the skill counts as unfinished. Once used is empty, it is
        // both completed and a hit. The return value only says that the question could be
        // answered.
        isCompleted = isHit = !used;
        return true;
    }
    std::optional<int> GetSkillCoolTime(Module, Label) override { return 7; }
    std::optional<float> GetSkillCircleRangeRadius(Module, Label) override { return std::nullopt; }
    bool SetLockingTarget(Module, Label, const Vector3&) override { return true; }
    bool ChangeGroupActive(Module, Label, bool) override { return true; }
    bool SetEscapePosition(Module, Label, std::optional<Vector3>) override { return true; }
    bool SetIgnoreBattle(Module, Label, const std::string&) override { return true; }

    bool PlayEffect(const Ptr<ScriptModule>&, const EffectRequest& request,
                    std::function<void(const std::string&)> completed) override {
        effects.push_back(request.Path);
        // Answers before returning, with an id made from the path: "fire" becomes "id_fire". A
        // caller that does not wait may leave the callback empty, hence the check.
        if (completed) completed("id_" + request.Path);
        return true;
    }
    bool PlayEffectOL(const Ptr<ScriptModule>&, const ObjectSelection& selection, const EffectRequest&,
                      std::function<void(const std::vector<std::string>&)> completed) override {
        // The labels come back as the ids of the effects, so "boss|guard" shows up in the script
        // as a list of two. Without a label the list is empty, and the script sees null.
        const auto labels = selection.ObjectLabel.value_or(data::ObjectLabelParam());
        if (completed) completed({labels.Enumerate().begin(), labels.Enumerate().end()});
        return true;
    }
    // True for exactly two ids. The test passes ["a", null, "b"], so it succeeds only if the null
    // was left out on the way.
    bool StopEffect(const std::vector<std::string>& ids, bool) override { return ids.size() == 2; }
};

class Scripts : public testing::Test {
protected:
    Scripts() {
        // Clears what an earlier test may have registered before the groups enter their functions
        // again.
        FunctionHelper::ResetIntrinsic();
        groups.push_back(std::make_unique<Function_Internal>());
        groups.push_back(std::make_unique<Function_Core>());
        groups.push_back(std::make_unique<Function_Math>());
        groups.push_back(std::make_unique<Function_Event>(game));
        groups.push_back(std::make_unique<Function_ExParam>(game));
        groups.push_back(std::make_unique<Function_Enemy>(game));
        groups.push_back(std::make_unique<Function_Effect>(game));
        for (const auto& group : groups) group->Register();
    }
    // The functions are reset while the groups still exist, since members are destroyed only after
    // this body. The modules go first, so no script is left that could call them.
    ~Scripts() override {
        game->published.clear();
        modules.clear();
        FunctionHelper::ResetIntrinsic();
    }
    // The module is also kept in modules, so Frames updates it and it lives until the test ends,
    // even if the caller drops the result. The checks are EXPECT ones because ASSERT cannot be
    // used in a function that returns a value.
    Ref<ScriptModule> Start(const std::string& text,
                            ScriptSourceFlag flags = ScriptSourceFlag::AddEventHandler) {
        const auto source = std::make_shared<ScriptSource>();
        EXPECT_TRUE(source->Initialize("Test", text, flags));
        auto module = New<ScriptModule>();
        EXPECT_TRUE(module->Initialize(source, nullptr));
        modules.push_back(module);
        return module;
    }
    // Modules are updated in the order they were started, 0.1 at a time, so the usual three rounds
    // make 0.3 in all.
    void Frames(int count = 3) {
        for (int i = 0; i < count; ++i) {
            for (const auto& module : modules) module->Update(0.1f);
        }
    }
    // Each expression gets a module of its own. "none" means that the script has given no result
    // after three rounds, while "null" means that it answered with null.
    std::string Answer(const std::string& expression) {
        const auto module = Start("Event::Result(" + expression + ")", {});
        Frames();
        return module->Result() ? module->Result()->Code() : "none";
    }

    Ref<Game> game = New<Game>();
    std::vector<std::unique_ptr<IFunction_Base>> groups;
    std::vector<Ref<ScriptModule>> modules;
};

TEST_F(Scripts, CallEachOtherAndWaitForTheAnswer) {
    Start("double = function(x)\nEvent::ResultFunc(x * 2)\nend function\nEvent::RegisterFunc(\"double\")");
    // The first script has to run before the second one starts, or its function would not be
    // registered yet when it is asked for. The answer is then 21 * 2 = 42.
    Frames();
    const auto caller = Start("Event::Result(Event::WaitCallFunc(\"double\", 21))");
    Frames();
    ASSERT_TRUE(caller->Result());
    EXPECT_EQ(caller->Result()->Number(), 42);
    // Waiting for a function that nobody offers must not hang: it answers null at once, and the
    // call that does not wait answers 0.
    EXPECT_EQ(Answer("Event::WaitCallFunc(\"nobody\")"), "null");
    EXPECT_EQ(Answer("Event::CallFunc(\"nobody\")"), "0");
}

TEST_F(Scripts, WhoeverWaitsGoesOnWhenTheOtherScriptDies) {
    // The wait of 1000 is far longer than the test runs, so only disposing the callee can release
    // the caller.
    const auto callee = Start("sleep = function\nwait 1000\nend function\nEvent::RegisterFunc(\"sleep\")");
    Frames();
    const auto caller = Start("Event::WaitCallFunc(\"sleep\")\nEvent::Result(\"on\")");
    Frames();
    EXPECT_FALSE(caller->Result());
    callee->Dispose();
    Frames();
    EXPECT_TRUE(caller->Result());

    // Nobody can wait for a function of his own script.
    const auto lonely = Start(
        "f = function\nend function\nEvent::RegisterFunc(\"f\")\nEvent::WaitCallFunc(\"f\")\n"
        "Event::Result(1)");
    Frames();
    EXPECT_TRUE(lonely->Result());
}

TEST_F(Scripts, WhatAScriptAnswersOutlivesIt) {
    // The list and record are made in the callee but read after both modules are gone, so the
    // result must not depend on either of them. The list circle contains itself, which makes a
    // cycle that disposing the callee has to cope with.
    const auto callee = Start(
        "make = function\nplace = {\"at\": [1, 2]}\nEvent::ResultFunc(place)\nend function\n"
        "circle = []\ncircle.push(circle)\nEvent::RegisterFunc(\"make\")");
    Frames();
    const auto caller = Start("Event::Result(Event::WaitCallFunc(\"make\"))");
    Frames();
    callee->Dispose();
    caller->Dispose();
    ASSERT_TRUE(caller->Result());
    EXPECT_EQ(caller->Result()->Code(), "{\"at\": [1, 2]}");
}

TEST_F(Scripts, SourcesCanChangeTheirFlagsAndStop) {
    ScriptSource source;
    // Stopping must do no harm before Initialize, and further down it must leave an initialized
    // source valid.
    source.Stop();
    ASSERT_TRUE(source.Initialize("Test", "yield", {}));
    source.SetFlags(ScriptSourceFlag::AddEventHandler, true);
    source.SetFlags(ScriptSourceFlag::NoScript, true);
    EXPECT_TRUE(source.IsAddEventHandler());
    source.SetFlags(ScriptSourceFlag::AddEventHandler, false);
    // Flags are set and taken away one by one: both were added, one was removed, and the other has
    // to remain.
    EXPECT_EQ(source.Flags(), ScriptSourceFlag::NoScript);
    source.Stop();
    EXPECT_TRUE(source.IsValid());
}

TEST_F(Scripts, ACallMayEndTheScriptThatRunsIt) {
    const auto module = Start("f = function\nend function");
    Frames();
    int ends = 0;
    // OnComplete disposes the module in the middle of its own update. OnEnd still has to come, and
    // only once. The reference held by the fixture keeps the object itself alive meanwhile.
    module->AddInvokeFunction(
        {.FunctionName = "f", .OnComplete = [&] { module->Dispose(); }, .OnEnd = [&] { ++ends; }});
    Frames();
    EXPECT_FALSE(module->IsValid());
    EXPECT_EQ(ends, 1);
}

TEST_F(Scripts, ArgumentsCanBeRecords) {
    const auto made = FunctionHelper::GetObjectJson("game::data::KV_Int", R"({"Key": "a", "Value": 3})");
    ASSERT_TRUE(made);
    EXPECT_EQ(static_cast<const data::KV_Int*>(made.get())->Value, 3);
    // An unknown type or broken JSON gives an empty pointer here. The form with a type argument
    // has no pointer to leave empty, so it gives a default record, whose Value is 0.
    EXPECT_FALSE(FunctionHelper::GetObjectJson("game::data::Unknown", "{}"));
    EXPECT_FALSE(FunctionHelper::GetObjectJson("game::data::KV_Int", "{\"Value\": 3"));
    EXPECT_EQ(FunctionHelper::GetObjectJson<data::KV_Int>("{\"Value\": 3}").Value, 3);
    EXPECT_EQ(FunctionHelper::GetObjectJson<data::KV_Int>("{\"Value\": 3, [").Value, 0);
}

TEST_F(Scripts, CallsFromOutsideTellTheirStartAndEnd) {
    // The yield puts off the definitions, so the first call arrives before note exists and has to
    // wait for it.
    const auto module = Start(
        "yield\nn = 0\nUpdate = function\nglobals.n = n + 1\nend function\n"
        "note = function(m)\nEvent::ResultMap(\"seen\", m.a)\nend function");
    std::string told;
    // The argument a is given twice and the later one counts, so note stores 5 and not 1.
    const auto call = [&](const std::string& function) {
        return module->AddInvokeFunction({.FunctionName = function,
                                          .Arguments = {{"a", 1}, {"a", 5}},
                                          .OnStart = [&] { told += "start "; },
                                          .OnComplete = [&] { told += "complete "; },
                                          .OnEnd = [&] { told += "end "; }});
    };
    EXPECT_TRUE(call("note"));  // waits until the script is ready
    EXPECT_EQ(told, "");
    Frames(4);
    EXPECT_EQ(told, "start complete end ");
    EXPECT_EQ(module->GetResultMap("seen", false)->Number(), 5);
    // Reading with false takes the entry out, so the second read finds nothing, and there is
    // nothing left to remove either.
    EXPECT_FALSE(module->GetResultMap("seen", false));
    EXPECT_FALSE(module->HasResultMap("seen") || module->RemoveResultMap("seen"));
    module->SetResultMap("seen", 1);
    EXPECT_TRUE(module->HasResultMap("seen") && module->RemoveResultMap("seen"));
    EXPECT_FALSE(module->HasResultMap("seen"));
    told.clear();
    EXPECT_FALSE(call("unknown"));
    // A refused call still reports its end, though it never started, so whoever waits for OnEnd is
    // not left waiting.
    EXPECT_EQ(told, "end ");
    told.clear();
    EXPECT_TRUE(call("note"));
    module->Stop();
    // Stopped before it could finish, the call reports no completion, but again an end.
    EXPECT_EQ(told, "start end ");
}

TEST_F(Scripts, PlacesCanBeWrittenInThreeWays) {
    // A place may be a record, a list or a text of numbers. What is not a place gives null, or 0
    // for a distance: "3 4" lacks a third number. An absent second vector adds nothing, whereas a
    // null factor counts as 0. [0, 0, 0] to [3, 4, 0] is the root of 9 + 16, which is 5. A vector
    // without length is normalized to itself, so nothing is divided by zero.
    const std::pair<const char*, const char*> cases[] = {
        {"Math::AddVector3({\"x\": 1, \"y\": 2, \"z\": 3}, [1, 1, 1])", "{\"x\": 2, \"y\": 3, \"z\": 4}"},
        {"Math::AddVector3(\"1, 2, 3\")", "{\"x\": 1, \"y\": 2, \"z\": 3}"},
        {"Math::AddVector3(5)", "null"},
        {"Math::MultiVector2([1, 2], \"0.5\")", "{\"x\": 0.5, \"y\": 1}"},
        {"Math::XMultiVector2([1, 2], null)", "{\"x\": 0, \"y\": 0}"},
        {"Math::DistanceVector3([0, 0, 0], [3, 4, 0])", "5"},
        {"Math::DistanceVector3([0, 0, 0], \"3 4\")", "0"},
        {"Math::NormalizedVector3([0, 0, 4])", "{\"x\": 0, \"y\": 0, \"z\": 1}"},
        {"Math::NormalizedVector3([0, 0, 0])", "{\"x\": 0, \"y\": 0, \"z\": 0}"},
        {"Math::NormalizedVector3(5)", "null"},
        {"Math::ToQuaternion([0, 0, 0])", "{\"x\": 0, \"y\": 0, \"z\": 0, \"w\": 1}"},
        {"Enemy::Create(\"E1\", 3, \"1 2\")", "0"},
        {"Enemy::Create(\"E1\", 3, \"1 2 3\")", "1"},
        {"Enemy::Remove(\"boss|guard\")", "1"},
        {"Enemy::Remove(5)", "0"},
        {"Enemy::GetSkillCoolTime", "7"},
        {"Effect::WaitPlay(\"fire\")", "\"id_fire\""},
        {"Effect::Play(\"\")", "0"},
        {"Effect::WaitPlayOL(\"Enemy\", \"boss|guard\", \"fire\")", "[\"boss\", \"guard\"]"},
        {"Effect::WaitPlayOL(\"Enemy\", null, \"fire\")", "null"},
        {"Effect::Stop([\"a\", null, \"b\"])", "1"},
        {"Core::ScriptName", "\"Test\""},
    };
    for (const auto& [expression, answer] : cases) EXPECT_EQ(Answer(expression), answer) << expression;
    // Has to come after the cases above, which need a valid listener.
    game->isValid = false;
    EXPECT_EQ(Answer("Enemy::GetSkillCoolTime"), "0");
}

TEST_F(Scripts, TextsGiveUpToFourComponents) {
    // Commas and blanks both separate, and empty pieces are skipped, so "1,, 2.5" has two
    // components. A word still counts as a component but gives 0. At most four pieces are made and
    // the fourth takes all the rest.
    const struct {
        const char* text;
        int count;
        Vector4 vector;
    } cases[] = {{"", 0, {}},
                 {" , ", 0, {}},
                 {"1,, 2.5", 2, {1, 2.5f, 0, 0}},
                 {"a, 2 3", 3, {0, 2, 3, 0}},
                 {"1 2 3 4", 4, {1, 2, 3, 4}},
                 {"1 2 3 4 5", 4, {1, 2, 3, 0}}};  // the last one is "4 5"
    for (const auto& each : cases) {
        // Starting with nines shows that all four components are written, even those for which the
        // text has nothing.
        Vector4 vector{9, 9, 9, 9};
        EXPECT_EQ(Converter_Vector::getStringToVector4(each.text, vector), each.count) << each.text;
        EXPECT_EQ(vector, each.vector) << each.text;
    }
}

TEST_F(Scripts, LabelsReadAsTheyWereWritten) {
    using Labels = Converter_ObjectLabelParam;
    // Only a plain text is split at the bar. An element of a list is taken as it is, so
    // "boss|guard" inside a list stays one label. An empty list and a number give no label at all.
    const std::pair<Value, const char*> cases[] = {
        {"boss|guard", "[\"boss\", \"guard\"]"},
        {platform::script::List{"boss|guard"}, "[\"boss|guard\"]"},
        {platform::script::List{}, "null"},
        {3, "null"},
    };
    for (const auto& [value, labels] : cases) {
        const auto read = Labels::ValueToObjectLabelParam(value);
        EXPECT_EQ(Labels::ObjectLabelParamToScriptList(read).Code(), labels);
    }
}

TEST_F(Scripts, WaitUntilASkillWasUsedAndHasHit) {
    // The script waits twice: in UseSkill until the callback is called, then in GetSkillHitResult
    // until the skill counts as completed.
    const auto module = Start(
        "Event::ResultMap(\"used\", Enemy::UseSkill(\"boss\", [1, 2, "
        "3]))\nEvent::Result(Enemy::GetSkillHitResult(\"boss\"))",
        {});
    Frames();
    // Calling an empty std::function would throw, so the test stops here if the script never came
    // as far as UseSkill.
    ASSERT_TRUE(game->used);
    EXPECT_FALSE(module->GetResultMap("used", true));
    game->used(true);
    Frames();
    EXPECT_EQ(module->GetResultMap("used", true)->Number(), 1);
    // The callback was called but is still kept, so Game goes on reporting the skill as
    // unfinished.
    EXPECT_FALSE(module->Result());
    game->used = nullptr;
    Frames();
    EXPECT_EQ(module->Result()->Number(), 1);
}

TEST_F(Scripts, ExtraParametersFillWhatACallLeavesOpen) {
    game->params.SetParam_String("boss.enemyId", "E1");
    game->params.SetParam_IntArray("boss.position", {1, 2, 3});
    game->params.SetParam_IntArray("boss.value1", {4, 5, 6, 7});
    FallbackArgument fallback;
    fallback.Setup();
    fallback.SetKVExParamGetter("", [this] { return &game->params; });
    // "boss" fills the open arguments from the parameters whose names start with it. "boss:1:3"
    // takes three elements from index 1 on: of 4, 5, 6, 7 these are 5, 6, 7. "boss:1" takes only
    // the 5. An argument that is written down is not filled, even when it is an empty text, so the
    // last Create fails.
    const std::pair<const char*, const char*> cases[] = {
        {"Enemy::Create(@ex: \"boss\")", "1"},
        {"Enemy::Create(@ex: \"boss:1\")", "0"},  // one number is no place
        {"Math::AddVector3(@ex: \"boss:1:3\")", "{\"x\": 5, \"y\": 6, \"z\": 7}"},
        {"Math::AddVector3(@ex: \"boss:1: 3 \")", "{\"x\": 5, \"y\": 6, \"z\": 7}"},
        {"Math::AddVector3(@ex: \"boss:1:3:4\")", "null"},  // "3:4" is no count, so it is one element
        {"Enemy::Create(@ex: \"boss.DYN\")", "0"},
        {"Enemy::Create(@ex: \"boss.\")", "0"},
        {"Enemy::Create(\"\", @ex: \"boss\")", "0"},
        {"ExParam::GetString(\"boss.enemyId\")", "\"E1\""},
        {"ExParam::GetFloat(\"rate\", 2)", "2"},
        {"ExParam::GetIntArray(\"none\", \"x\")", "\"x\""},
        {"ExParamDYN::SetIntArray(\"ids\", 3)", "1"},
        {"ExParamDYN::IntArrayExists(\"ids\")", "1"},
        {"ExParamDYN::IntExists(\"ids\", 3)", "1"},
        {"ExParamDYN::GetParamKeyType(\"ids\")", "\"IntArray\""},
        {"ExParamDYN::RemoveIntArray(\"ids\")", "1"},
        {"ExParamDYN::SetIntArray(\"ids\")", "1"},  // an absent list
        {"ExParamDYN::GetIntArray(\"ids\", \"x\")", "null"},
        {"ExParamDYN::IntArrayExists(\"ids\")", "0"},
        {"ExParamDYN::RemoveIntArray(\"ids\")", "1"},
        {"ExParamDYN::GetIntArray(\"ids\", \"x\")", "\"x\""},
        {"ExParam::GetParamKeyType(\"\")", "0"},
    };
    // The order matters, since the dynamic parameters live on from case to case. Setting ids to 3
    // stores a list with one number. Setting it without a value stores an entry without a list:
    // reading gives null and not the default, it does not count as existing, yet it can be
    // removed. Only after that does reading give the default "x".
    for (const auto& [expression, answer] : cases) EXPECT_EQ(Answer(expression), answer) << expression;
}

}  // namespace
}  // namespace game::script
