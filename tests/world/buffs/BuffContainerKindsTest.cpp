/*
 * Exercises the kinds of buff that act by themselves: adding others on a beat, on an event or
 * while a condition holds, removing others, ending outside an area, and growing by a formula. A
 * row picks the kind by BuffCreateId and feeds it through _ExParam, or a case does so through
 * SetExternalExParam. The fixture puts a BuffMonitor_Character over a status whose hit points the
 * cases change between frames. Some cases run the game's own rows from content/master and depend
 * on what these contain; the last one parses event keys without a module.
 */
#include <sanitizer/allocator_interface.h>

#include "data/definition/ObjectStatus.h"
#include "data/rows/SkillBehaviorRows.h"
#include "data/rows/SkillRows.h"
#include "platform/file/File.h"
#include "platform/record/Json.h"
#include "platform/scene/SceneObject.h"
#include "tests/world/buffs/BuffFixture.h"

namespace game::world {

struct SomeStatus final : data::IBaseObjectStatus {
    int64_t hp = 100, maxHP = 100;
    int Rank() const override { return 1; }
    int Level() const override { return 1; }
    int64_t HP() const override { return hp; }
    int64_t MaxHP() const override { return maxHP; }
    int Attack() const override { return 0; }
    int Defense() const override { return 0; }
    int Wisdom() const override { return 0; }
    int Luck() const override { return 0; }
    int Speed() const override { return 0; }
};

class BuffContainerKindsTest : public BuffFixture {
protected:
    BuffContainerKindsTest() {
        monitor = New<BuffMonitor_Character>(status);
        // The two refer to each other: the module takes the monitor when it is built, so the
        // monitor comes first and gets its module through Setup.
        module = New<BuffModule_Character>(owner, owner->announcer, nullptr, monitor);
        monitor->Setup(module);
    }
    void Announce(EventSubscribeType type, const EventPayload& payload = {}) {
        owner->announcer->CallEventListener({type, {}}, payload);
    }
    // The cases change hp after the monitor was built and expect it to notice, so the monitor has
    // to work on this object and not on a copy.
    SomeStatus status;
    Ref<BuffMonitor_Character> monitor;
};

TEST_F(BuffContainerKindsTest, BuffsOverTimeKeepTheirBeat) {
    const struct {
        // The first frame starts the count. With interval 2 and frames of 1, the first effect
        // comes in the third frame, when 2 have gone by since; an offset of 2 brings it forward to
        // the second. With interval 1, a frame of 3 owes three effects, which come one per frame,
        // also in frames of length 0. An interval of 0 gives one in each frame, the first
        // included.
        float interval, offset;
        std::vector<float> frames;
        std::vector<size_t> effects;  // until then
    } cases[] = {
        {2, 0, {1, 1, 1, 1, 2}, {0, 0, 1, 1, 2}},
        {2, 2, {1, 1, 1, 1}, {0, 1, 2, 2}},
        {1, 0, {1, 3, 0, 0, 0}, {0, 1, 2, 3, 3}},  // the missed ones follow
        {0, 0, {1, 0, 0}, {1, 2, 3}},
    };
    for (const auto& each : cases) {
        data::KVExParam param;
        param.SetParam_Float("IntervalTime", each.interval);
        param.SetParam_Float("OffsetStartTime", each.offset);
        param.SetParam_StringArray("ID", {"b", "refused"});
        SetRows({{.BuffId = "over", .EffectTimes = {-1}, .BuffCreateId = "BoT", ._ExParam = param.ToJson()},
                 {.BuffId = "refused", ._BuffTarget = "Enemy"},
                 {.BuffId = "b", .EffectValues = {1, 2}, .EffectTimes = {-1}}});
        // Level 2 is given to over alone, yet b ends up with 2, the second of its values: the
        // level is handed on.
        Add("over", {.SetupAction = [](auto& buff) { buff.SetupFromLevel(2); }});
        for (size_t i = 0; i < each.frames.size(); ++i) {
            Pass(each.frames[i]);
            EXPECT_EQ(CountOf("b"), each.effects[i]) << &each - cases << " frame " << i;
        }
        EXPECT_EQ(module->GetBuffContainerFirst(BuffId("b"))->Value().Value_Double0, 2);
        module->UnregisterBuffAll();
    }
}

TEST_F(BuffContainerKindsTest, ABeatCanBeMoved) {
    data::KVExParam param;
    param.SetParam_Float("IntervalTime", 5);
    param.SetParam_StringArray("ID", {"b"});
    SetRows({{.BuffId = "over", .EffectTimes = {-1}, .BuffCreateId = "BoT", ._ExParam = param.ToJson()},
             {.BuffId = "b", .EffectTimes = {-1}}});
    const auto over = module->RegisterCreateBuff<BuffContainer_BoT>(BuffId("over"));
    // Empty until the first frame sets it to the current play time. Moving it back by 4 leaves 1
    // of the interval of 5, so the next frame of 1 brings b.
    EXPECT_FALSE(over->IntervalStartTime);
    Pass(1);
    EXPECT_FLOAT_EQ(*over->IntervalStartTime, TimeEx::GamePlayTime());
    *over->IntervalStartTime -= 4;
    Pass(1);
    EXPECT_EQ(CountOf("b"), 1u);
}

TEST_F(BuffContainerKindsTest, EventsBringBuffs) {
    data::KVExParam param;
    param.SetParam_StringArray("KeyType", {"Character_AttackAction"});
    param.SetParam_StringArray("Id", {"b"});
    SetRows(
        {{.BuffId = "action", .EffectTimes = {-1}, .BuffCreateId = "EventAction", ._ExParam = param.ToJson()},
         {.BuffId = "b", .EffectTimes = {-1}}});
    Add("action");
    EXPECT_FALSE(Has("b"));
    Announce(EventSubscribeType::Character_AttackAction);
    Announce(EventSubscribeType::Character_AttackAction);
    Announce(EventSubscribeType::Character_DeadStart);
    EXPECT_EQ(CountOf("b"), 2u);
    // The two b that the events brought stay when action goes, but its listener has to go with it.
    module->UnregisterBuffFromId(BuffId("action"));
    Announce(EventSubscribeType::Character_AttackAction);
    EXPECT_EQ(CountOf("b"), 2u);
    EXPECT_TRUE(owner->announcer->listeners.empty());
}

class Sparing final : public Object, public Implements<IIgnoreUnregister> {
public:
    std::vector<BuffKey> keys;
    BuffKeys IgnoreUnregisterKeys() const override { return keys; }
};

TEST_F(BuffContainerKindsTest, BuffsAreRemovedAtOnceOrByAnEvent) {
    data::KVExParam atOnce, byEvent;
    atOnce.SetParam_StringArray("Id", {"b"});
    // What matters is the KeyType added to the copy: without one, the removal happens on
    // registration.
    byEvent = atOnce;
    byEvent.SetParam_String("KeyType", "Character_AttackAction");
    byEvent.SetParam_IntBool("KeepSelf", true);
    byEvent.SetParam_StringArray("IgnoreKey", {"Holy"});
    SetRows(
        {{.BuffId = "now", .EffectTimes = {-1}, .BuffCreateId = "Unregister", ._ExParam = atOnce.ToJson()},
         {.BuffId = "later", .EffectTimes = {-1}, .BuffCreateId = "Unregister", ._ExParam = byEvent.ToJson()},
         {.BuffId = "b", .EffectTimes = {-1}}});
    Add("b");
    Add("b");
    EXPECT_TRUE(Add("now"));
    EXPECT_FALSE(Has("b") || Has("now"));

    Add("later");
    Add("b");
    const auto sparing = New<Sparing>();
    // An empty key spares b just as the matching Holy does; Dark, further down, is not in
    // IgnoreKey and spares nobody. KeepSelf lets later outlive its own event.
    for (const auto* key : {"", "Holy"}) {
        sparing->keys = {BuffKey(key)};
        Announce(EventSubscribeType::Character_AttackAction, sparing);
        EXPECT_TRUE(Has("b")) << key;
    }
    sparing->keys = {BuffKey("Dark")};
    Announce(EventSubscribeType::Character_AttackAction, sparing);
    EXPECT_FALSE(Has("b"));
    EXPECT_TRUE(Has("later"));

    owner->announcer = nullptr;  // an owner without events, as in a preview
    Add("b");
    // Without an announcer even the removal on registration does not take place.
    Add("now");
    EXPECT_TRUE(Has("b"));
}

TEST_F(BuffContainerKindsTest, WatchedBuffsAreThereWhileTheConditionHolds) {
    data::KVExParam param, condition;
    param.SetParam_StringArray("Id", {"b"});
    condition.SetParam_String("LeftType", "HPRate");
    condition.SetParam_String("Operator", "<");
    condition.SetParam_String("RightType", "Double");
    condition.SetParam_String("RightValue", "0.5");
    SetRows(
        {{.BuffId = "watch", .EffectTimes = {-1}, .BuffCreateId = "Monitoring", ._ExParam = param.ToJson()},
         {.BuffId = "b", .EffectTimes = {2}}});
    module->RegisterCreateBuff<BuffContainer_Monitoring>(
        BuffId("watch"), [&](BuffContainer_Monitoring& watch) { watch.SetExternalExParam(condition); });
    const auto hasAt = [&](int64_t hp) {
        status.hp = hp;
        Pass(0.25f);
        return CountOf("b");
    };
    // 50 of 100 is exactly 0.5 and not below it; 49 is.
    EXPECT_EQ(hasAt(50), 0u);
    EXPECT_EQ(hasAt(49), 1u);
    EXPECT_EQ(hasAt(10), 1u);
    // The 2 of b run out here while the condition still holds. The watcher must see it fail once,
    // at 60, before it brings b again.
    Pass(3);
    Pass(1);
    EXPECT_EQ(hasAt(10), 0u);  // it ended by itself: not again before the condition fails
    EXPECT_EQ(hasAt(60), 0u);
    EXPECT_EQ(hasAt(10), 1u);
    module->UnregisterBuffFromId(BuffId("watch"));
    EXPECT_FALSE(Has("b"));
}

TEST_F(BuffContainerKindsTest, ConditionsCompareWhatTheyName) {
    struct Target final : IBuffMonitorTarget {
        data::KVExParam param;
        // Stays the same for the three answers of a case, so what is kept in it must not freeze
        // the hit points or the buff b.
        BuffMonitorCache cache;
        const data::KVExParam* ExParam() const override { return &param; }
        BuffId Id() const override { return {}; }
        BuffMonitorCache& MonitorCache() override { return cache; }
    };
    SetRows({{.BuffId = "b", .EffectValues = {3}, .EffectTimes = {-1}}});
    const struct {
        // Empty types hold without a comparison, and MatchReverse turns the answer round.
        // Operators have signs and words, such as < and lt, and numbers may have spaces around
        // them. What cannot be read gives n, even with !=: the value seven, the operator like, the
        // type Mana.
        const char *leftType, *leftValue, *op, *rightType, *rightValue, *flags;
        // 0 of 0 counts as a rate below 0.5, where a plain floating-point division would give NaN
        // and compare as false.
        const char* holds;  // with 40 of 100 HP; also with buff b; also with 0 of 0 HP
    } cases[] = {
        {"", "", "", "", "", "", "yyy"},
        {"", "", "", "", "", "MatchReverse", "nnn"},
        {"HPRate", "", "<", "Double", "0.5", "", "yyy"},
        {"HPRate", "", "<", "Double", "0.5", "MatchReverse", "nnn"},
        {"HP", "", ">=", "Long", "40", "", "yyn"},
        {"HP", "", "lt", "Double", "40.5", "", "yyy"},
        {"MaxHP", "", "=", "Long", "100", "", "yyn"},
        {"BuffValue", "b", ">", "Long", "2", "", "nyy"},
        {"Long", "7", "<>", "Long", " 8 ", "", "yyy"},
        {"Long", "seven", "!=", "Long", "8", "", "nnn"},
        {"Long", "7", "like", "Long", "7", "", "nnn"},
        {"Mana", "7", "=", "Long", "7", "", "nnn"},
    };
    for (const auto& each : cases) {
        Target target;
        target.param.SetParam_String("LeftType", each.leftType);
        target.param.SetParam_String("LeftValue", each.leftValue);
        target.param.SetParam_String("Operator", each.op);
        target.param.SetParam_String("RightType", each.rightType);
        target.param.SetParam_String("RightValue", each.rightValue);
        target.param.SetParam_String("Flags", each.flags);
        const auto holds = [&] {
            return monitor->CheckRegistrationCondition(target) == MonitorCondition::Match ? 'y' : 'n';
        };
        std::string answers;
        status.hp = 40;
        status.maxHP = 100;
        answers += holds();
        Add("b");
        answers += holds();
        status.hp = status.maxHP = 0;
        answers += holds();
        EXPECT_EQ(answers, each.holds) << &each - cases;
        module->UnregisterBuffAll();
    }
}

TEST_F(BuffContainerKindsTest, BuffsOfAnAreaEndOutsideIt) {
    SetRows({{.BuffId = "area", .EffectTimes = {-1}}});
    const auto skill = SceneObject::Create("Skill");
    const auto character = SceneObject::Create("Character");
    // The body counts, not just its centre: a sphere of 0.5 at 2 is within the reach of 3, while
    // at 4 its nearest point is at 3.5 and outside. The row has no end of its own, so just the
    // area can end the buff.
    const auto body = Range::Create(RangeCreateParam::Create_Sphere(0.5f), character->GetTransform());
    for (const auto& shape : {RangeCreateParam::Create_Sphere(3), RangeCreateParam::Create_Fan(3, 90)}) {
        character->GetTransform()->SetPosition({0, 0, 2});
        const auto area = Range::Create(shape, skill->GetTransform());
        Add("area", {.SkillRange = area, .AgentRange = body});
        Pass(0.25f);
        EXPECT_TRUE(Has("area"));
        character->GetTransform()->SetPosition({0, 0, 4});
        Pass(0.25f);
        EXPECT_FALSE(Has("area"));
    }
    DestroyNow(skill);
    DestroyNow(character);
}

// Those that the game comes with, and some that do what none of them does.
static std::vector<data::Buff> ManyBuffs() {
    auto rows = ReadJson<std::vector<data::Buff>>(File::ReadAllText("content/master/master_buffs.json"));
    rows.push_back({.BuffId = "cry",
                    .EffectType = "Status_Attack",
                    .EffectValues = {10},
                    .EffectTimes = {10},
                    ._EffectReflectType = "PreAdd",
                    .ChildBuffIds = {"BF_Tailwind"},
                    .ChainBuffIds = {"grit"}});
    rows.push_back({.BuffId = "grit",
                    .EffectType = "Status_Defense",
                    .EffectValues = {15},
                    .EffectTimes = {12},
                    ._EffectReflectType = "PostAdd"});
    rows.push_back({.BuffId = "steps",
                    .EffectType = "Status_Attack",
                    .EffectValues = {1, 2},
                    .EffectTimes = {15},
                    ._EffectReflectType = "AddMultiply_StepBuff"});
    // The formula puts the elapsed time into <t>, caps it at 10 and adds it to the 5: 5 + 3 = 8
    // after 3, and 5 + 10 = 15 after 15.
    rows.push_back({.BuffId = "grows",
                    .EffectType = "Status_Attack",
                    .EffectValues = {5},
                    .EffectTimes = {20},
                    ._EffectReflectType = "PreAdd",
                    ._EvalValue = {"<t>=[@this.elapsedtime]", "@if <t> > 10", "<t>=10", "+=<t>"}});
    return rows;
}

TEST_F(BuffContainerKindsTest, ABuffMayBringOthersAndGrow) {
    SetRows(ManyBuffs());
    Add("cry");
    EXPECT_TRUE(Has("BF_Tailwind") && Has("grit"));
    // cry is over after 10 and takes its child BF_Tailwind along. grit was chained, not a child,
    // and runs on to its own 12.
    Pass(10.5f);
    EXPECT_FALSE(Has("cry") || Has("BF_Tailwind"));
    EXPECT_TRUE(Has("grit"));

    Add("grows");
    Pass(3);
    EXPECT_FLOAT_EQ(Value(BuffConstants::BuffEffectType::Status_Attack, 100), 108);
    Pass(12);
    EXPECT_FLOAT_EQ(Value(BuffConstants::BuffEffectType::Status_Attack, 100), 115);
}

// The buffs that the game comes with.
TEST_F(BuffContainerKindsTest, TheGamesOwnRowsDoWhatTheySay) {
    SetRows(ReadJson<std::vector<data::Buff>>(File::ReadAllText("content/master/master_buffs.json")));
    auto skills = ReadJson<std::vector<data::LeaderSkill>>(
        File::ReadAllText("content/master/master_leader_skills.json"));
    skills[0].Buildup();

    Add("BF_DrumBeat");
    EXPECT_TRUE(Has("BF_Tailwind"));
    Pass(12.5f);
    EXPECT_FALSE(Has("BF_DrumBeat") || Has("BF_Tailwind"));

    Add("BF_Poison");
    EXPECT_TRUE(module->IsBuffCategoryExist(EnumBuffEffectCategory::BadStatus));
    Add("BF_Steadfast");
    Add("BF_Cleanse");
    EXPECT_FALSE(Has("BF_Poison") || Has("BF_Cleanse"));
    EXPECT_TRUE(Has("BF_Steadfast"));

    // Relies on the first leader skill being one that brings BF_LastStandAttack when hit points
    // run low: not at 100, but at 49.
    const auto& effect = skills[0].EffectArray[0];
    module->RegisterCreateBuff<BuffContainer_MonitoringBase>(
        BuffId(effect.BuffId), [&](auto& watch) { watch.SetExternalExParam(effect.ExParam); });
    Pass(0.25f);
    EXPECT_FALSE(Has("BF_LastStandAttack"));
    status.hp = 49;
    Pass(0.25f);
    EXPECT_TRUE(Has("BF_LastStandAttack"));
}

// Keepers have a defence of 10, and old crews one of 400.
TEST_F(BuffContainerKindsTest, WhatASkillRaisesOrLowersItDoesByTheSameShareForAll) {
    SetRows(ReadJson<std::vector<data::Buff>>(File::ReadAllText("content/master/master_buffs.json")));
    const auto effects = ReadJson<std::vector<data::SkillObjectActionEffect>>(
        File::ReadAllText("content/master/master_skill_object_action_effects.json"));
    for (const auto& effect : effects) {
        for (const auto& id : {effect.Buffid0, effect.Buffid1, effect.Buffid2, effect.Buffid3}) {
            const auto* row = data::Master<data::BuffMasterData>().Get(id);
            // Ids without a row and effects on something other than a status have no value to
            // compare.
            if (!row || !row->EffectType.starts_with("Status_")) continue;
            const BuffEffectType status(row->EffectType);
            Add(id.c_str());
            EXPECT_NE(Value(status, 10), 10) << id;
            // A share passes and a fixed amount does not: a factor of 1.2 gives 12 * 40 = 480 on
            // both sides, but a plus of 5 gives 15 * 40 = 600 against 405.
            EXPECT_NEAR(Value(status, 10) * 40, Value(status, 400), 0.01) << id;
            module->UnregisterBuffAll();
        }
    }
}

#if __has_feature(address_sanitizer)
// The hooks below are plain function pointers and cannot capture, so the count has to live outside
// the test. Nothing removes them afterwards, so just differences of the count mean something.
static int64_t s_allocations = 0;

TEST_F(BuffContainerKindsTest, ASteadyFrameAllocatesNothing) {
    __sanitizer_install_malloc_and_free_hooks([](const volatile void*, size_t) { ++s_allocations; },
                                              [](const volatile void*) {});
    SetRows(ManyBuffs());
    for (const auto* id : {"BF_AttackUp", "steps", "grows", "BF_LastStand", "BF_Feast"}) Add(id);
    const auto frame = [&] {
        module->Update();
        return Value(BuffConstants::BuffEffectType::Status_Attack, 100);
    };
    // Two frames go first, so that what is allocated once, on first use, is not counted.
    frame();
    frame();
    const auto before = s_allocations;
    // Runs between the two readings of the counter. A result above 100 shows that the buffs took
    // part.
    EXPECT_GT(frame(), 100);
    EXPECT_EQ(s_allocations, before);
}
#endif

TEST(BuffEventKey, ReadsWhatToListenTo) {
    const struct {
        // The list and the text both go under the name KeyType, and both are used, the list first.
        // Values after a colon or in SubType are split at | and +, while spaces, empty parts and
        // unknown names such as Typo drop out. The second row thus gives B1 and B2, each behind
        // the number of its event, 11.
        std::vector<std::string> list;
        const char *text, *subType;
        // Typo alone gives no key, but naming nothing at all gives the key 0. That takes the true
        // passed to SetupFromUniqueParam; with false, as at the end, the result is not valid.
        const char* keys;
    } cases[] = {
        {{"Character_AttackAction"}, "", "", "3 "},
        {{" SubType_BuffRegister_Id:B1 | B2+ ", "", "Typo"}, "", "", "11B1 11B2 "},
        {{"Character_DeadStart"}, "SubType_BuffRegister_Id", "B1+B2|", "5 11B1 11B2 "},
        {{}, "Typo", "B1", ""},
        {{}, "", "", "0 "},
    };
    for (const auto& each : cases) {
        data::KVExParam param;
        if (!each.list.empty()) param.SetParam_StringArray("KeyType", each.list);
        param.SetParam_String("KeyType", each.text);
        param.SetParam_String("SubType", each.subType);
        BuffEventKey eventKey;
        eventKey.SetupFromUniqueParam(param, true);
        std::string keys;
        for (const auto& key : eventKey.Keys())
            keys += std::to_string(int(key.Subscribe)) + key.SubType_StringValue + " ";
        EXPECT_EQ(keys, each.keys);
    }
    BuffEventKey none;
    none.SetupFromUniqueParam({}, false);
    EXPECT_FALSE(none.IsValid());
}

}  // namespace game::world
