/*
 * Registers buffs through a module and checks which of them stay, end or are refused, how their
 * values combine, and when their time runs. The early cases try one rule at a time through the
 * fixture's Add, Pass and Value; the last mixes the rules in a seeded random sequence, also from
 * inside callbacks. BuffIndexes belongs to that: it holds the collection's other maps against the
 * one by unique id, once an operation has finished. Rows must be set before a buff is added by its
 * id.
 */
#include <random>

#include "tests/support/Seeds.h"
#include "tests/world/buffs/BuffFixture.h"

namespace game::world {

using Type = BuffConstants::BuffEffectType;

// Compares the ways to a buff.
struct BuffIndexes {
    const BuffCollection& collection;

    // Takes the map by unique id as the truth, looks up its buffs in the other maps and counts the
    // hits; the totals at the end then reveal entries of buffs that are gone. A failed ASSERT
    // leaves this method, not the test, so a caller has to ask HasFatalFailure() itself.
    void Check() const {
        size_t inGroups = 0, inSlots = 0, inEffects = 0, inCategories = 0;
        for (const auto& [uniqueId, entry] : collection._containers_UniqueId) {
            const Ptr<BuffContainer_Base> buff(entry.container);
            ASSERT_FALSE(buff->IsEnded());
            ASSERT_EQ(buff->UniqueId(), uniqueId);
            ASSERT_EQ(CountIn(*collection._containers_Id.EnumerateValue(buff->Id()), buff), 1);
            inGroups += CountIn(*collection._overwriteGroupContainers.EnumerateValue(entry.group), buff);
            inCategories +=
                CountIn(*collection._effectCategoryContainers.EnumerateValue(entry.category), buff);
            inSlots += collection._containers_SlotLimit.ContainsKey(uniqueId);
            if (const auto* set = collection.FindInternalEffectTypeSet(entry.effectType))
                inEffects += CountIn(set->Containers(), buff);
            ASSERT_EQ(entry.group.IsEmpty(), !buff->IsValidOverwriteGroup());
        }
        // Nobody else is in any of them.
        size_t effects = 0;
        for (const auto& [effectType, set] : collection._effectTypeContainers) {
            // A type whose last buff has left must not keep an empty set.
            ASSERT_FALSE(set.Containers().empty());
            effects += set.Containers().size();
        }
        ASSERT_EQ(collection._containers_Id.Count(), collection.ContainerCount());
        ASSERT_EQ(size_t(collection._overwriteGroupContainers.Count()), inGroups);
        ASSERT_EQ(size_t(collection._effectCategoryContainers.Count()), inCategories);
        ASSERT_EQ(size_t(collection._containers_SlotLimit.Count()), inSlots);
        ASSERT_EQ(effects, inEffects);
    }

private:
    template <class List>
    static int CountIn(const List& list, const Ptr<BuffContainer_Base>& buff) {
        int count = 0;
        for (const auto& each : list) count += each == buff;
        return count;
    }
};

class BuffCollectionTest : public BuffFixture {
protected:
    // Priority decides between weak and strong in the group G. A time of -1 means no end, as free
    // shows in the case about durations.
    BuffCollectionTest() {
        SetRows(
            {{.BuffId = "weak", .EffectTimes = {-1}, .OverwriteGroup = "G", .Priority = 1},
             {.BuffId = "strong", .EffectTimes = {-1}, .OverwriteGroup = "G", .Priority = 2},
             {.BuffId = "free", .EffectTimes = {-1}},
             {.BuffId = "timed", .EffectTimes = {5}},
             {.BuffId = "poison", .EffectType = "Condition_Poison", .EffectValues = {1}, .EffectTimes = {9}},
             {.BuffId = "burn", .EffectType = "Condition_Burn", .EffectValues = {1}, .EffectTimes = {9}}});
    }
};

TEST_F(BuffCollectionTest, TheLatestOfTheHighestPriorityStaysInItsGroup) {
    const auto first = Add("weak");
    // 1 against 1: equal priority favours the newcomer, and the first weak ends.
    EXPECT_TRUE(Add("weak"));
    EXPECT_TRUE(first->IsEnded());
    EXPECT_EQ(CountOf("weak"), 1u);
    EXPECT_TRUE(Add("strong"));
    EXPECT_FALSE(Has("weak"));
    // 1 against 2: the newcomer is refused and Add gives nothing back.
    EXPECT_FALSE(Add("weak"));
    EXPECT_TRUE(Has("strong"));
    Add("free");
    Add("free");
    EXPECT_EQ(CountOf("free"), 2u);
    // Without groups of their own, bad statuses share one.
    Add("poison");
    Add("burn");
    EXPECT_FALSE(Has("poison"));
    EXPECT_EQ(owner->told.back(), "-Condition_Poison");
}

TEST_F(BuffCollectionTest, ItTellsBeforehandWhoWouldMakeRoom) {
    const auto collection = module->BuffCollection();
    const auto weak = Add("weak");
    Add("free");
    // A candidate gets no more than its ids, so group and priority have to come from the row of
    // that id.
    const auto candidate = [&](const char* id) {
        return New<BuffContainer_General>(
            BuffContainerCreateBasicParam{.Param = {BuffUniqueId("new"), BuffId(id)}}, BuffEffectData(),
            BuffValue::Zero);
    };
    BuffContainerList replaced{weak};
    EXPECT_TRUE(collection->CheckRegisterContainer(*candidate("free"), &replaced));
    EXPECT_TRUE(replaced.empty());
    // strong would push out weak, which is listed but lives on: asking changes nothing. A refusal,
    // as for weak below, empties the list again.
    EXPECT_TRUE(collection->CheckRegisterContainer(*candidate("strong"), &replaced));
    EXPECT_EQ(replaced, BuffContainerList{weak});
    EXPECT_FALSE(weak->IsEnded());
    Add("strong");
    EXPECT_FALSE(collection->CheckRegisterContainer(*candidate("weak"), &replaced));
    EXPECT_TRUE(replaced.empty());
}

TEST_F(BuffCollectionTest, SeveralEffectsAreAskedForAtOnce) {
    const auto add = [&](BuffEffectType effectType, std::vector<BuffKey> keys) {
        // The setup action refers to the arguments of this call, so it has to run before
        // RegisterCreateBuff returns.
        return module->RegisterCreateBuff(BuffId("free"), {.SetupAction = [&](BuffContainer_Base& buff) {
                                              buff.Setup({.Keys = keys, .EffectType = effectType});
                                          }});
    };
    const std::vector<BuffKey> fire{BuffKey("Fire")};
    const auto luck = add(Type::Status_Luck, {});
    const auto attack = add(Type::Status_Attack, fire);
    const auto iceAttack = add(Type::Status_Attack, {BuffKey("Ice")});
    add(Type::Status_Speed, {});
    const auto collection = module->BuffCollection();
    // Results follow the order of the types asked for, and within a type the order of
    // registration. luck was registered first but comes last in any; Status_Wisdom has no buff and
    // adds nothing.
    const BuffEffectType asked[] = {Type::Status_Attack, Type::Status_Wisdom, Type::Status_Luck};
    BuffContainerList any, burning, listed, keyless;
    collection->GetContainerFromEffectTypeList(any, asked);
    // With Fire asked for, a buff passes if it has that key or none at all, so luck stays and
    // iceAttack drops out.
    collection->GetContainerFromEffectTypeList(burning, asked, fire);
    collection->GetContainerFromEffectType(listed, fire, {Type::Status_Luck, Type::Status_Attack});
    // Without keys this method differs from GetContainerFromEffectTypeList above: that one admits
    // buffs with whatever keys, this one just those without, so both attacks drop out.
    collection->GetContainerFromEffectType(keyless, {Type::Status_Attack, Type::Status_Luck});
    EXPECT_EQ(any, (BuffContainerList{attack, iceAttack, luck}));
    EXPECT_EQ(burning, (BuffContainerList{attack, luck}));
    EXPECT_EQ(listed, (BuffContainerList{luck, attack}));
    EXPECT_EQ(keyless, BuffContainerList{luck});
    std::vector<Ptr<BuffContainer_General>> general;
    std::vector<Ptr<BuffContainer_Unregister>> others;
    collection->GetContainerFromEffectTypeList(general, asked, fire);
    collection->GetContainerFromEffectTypeList(others, asked);
    EXPECT_EQ(general.size(), 2u);
    EXPECT_TRUE(others.empty());
}

TEST_F(BuffCollectionTest, TheOldestLeaveTheirSlots) {
    owner->slots = 3;
    const BuffCreateParam slot{.SetupAction = [](auto& buff) { buff.SetFlags(BuffFlag::SlotLimit, true); }};
    const auto first = Add("free", slot);
    const auto other = Add("free");
    const auto second = Add("timed", slot);
    Add("free", slot);
    EXPECT_FALSE(first->IsEnded());
    // The fourth with the flag needs one of the 3 slots, and first, the oldest of them, gives up
    // its own. other has no flag and takes no slot.
    Add("free", slot);
    EXPECT_TRUE(first->IsEnded());
    EXPECT_FALSE(second->IsEnded());
    EXPECT_FALSE(other->IsEnded());
}

TEST_F(BuffCollectionTest, ARowMayTakeASlot) {
    owner->slots = 1;
    SetRows({{.BuffId = "old", .EffectTimes = {-1}, .IsSlotLimit = true},
             {.BuffId = "new", .EffectTimes = {-1}, .IsSlotLimit = true},
             {.BuffId = "free", .EffectTimes = {-1}}});
    for (const auto* id : {"old", "free", "new"}) Add(id);
    EXPECT_FALSE(Has("old"));
    EXPECT_TRUE(Has("free") && Has("new"));
}

TEST_F(BuffCollectionTest, TimeEndsWhatHasADuration) {
    const auto timed = Add("timed");
    const auto passive = Add("free");
    Pass(2);
    EXPECT_FLOAT_EQ(*timed->EffectTimeLeft(), 3);
    EXPECT_FALSE(passive->EffectTimeLeft());
    isClockStopped = true;
    Pass(10);
    EXPECT_FLOAT_EQ(*timed->EffectTimeLeft(), 3);
    // What is over ends also while the clock stands still.
    timed->Effect()->AddEffectTime(-10);
    // 3 - 10 is below zero, and a frame of length 0 is enough to end the buff.
    Pass(0);
    EXPECT_TRUE(timed->IsEnded());
    EXPECT_FALSE(passive->IsEnded());
}

class Ticking final : public BuffContainer_Base {
public:
    using BuffContainer_Base::BuffContainer_Base;
    void Update() override { ++ticks; }
    int ticks = 0;
};

TEST_F(BuffCollectionTest, TheDeadAndTheStoppedClockTickOnlyWhatTheyMay) {
    module->BuffFactory().AddCreateBuffFunc(BuffId("free"), [](const BuffFactoryBasicParam& param) {
        return New<Ticking>(BuffContainerCreateBasicParam{.Param = param}, BuffEffectData(), BuffValue::Zero);
    });
    const auto mortal = module->RegisterCreateBuff<Ticking>(BuffId("free"));
    const auto immortal = module->RegisterCreateBuff<Ticking>(
        BuffId("free"), [](Ticking& buff) { buff.SetFlags(BuffFlag::UpdateOnDead, true); });
    // Both tick in the first frame. With the owner dead, just the one with UpdateOnDead does, and
    // on a stopped clock neither, flag or not: 1 and 2.
    Pass(1);
    owner->isDead = true;
    Pass(1);
    isClockStopped = true;
    Pass(1);
    EXPECT_EQ(mortal->ticks, 1);
    EXPECT_EQ(immortal->ticks, 2);
    // timed does not make a Ticking, so the typed call returns nothing, and the buff must not stay
    // registered behind the caller's back.
    EXPECT_FALSE(module->RegisterCreateBuff<Ticking>(BuffId("timed")));
    EXPECT_FALSE(Has("timed"));
}

TEST_F(BuffCollectionTest, ANewcomerOfTheSameUniqueIdKeepsTheChildrenOfBoth) {
    const auto old = Add("free");
    const auto shared = old->AddCreateChildBuff(BuffId("timed"));
    const auto own = old->AddCreateChildBuff(BuffId("timed"));
    class Heir final : public BuffContainer_Base {
    public:
        Heir(const BuffContainer_Base& old, Ptr<IBuffModule> module)
            : BuffContainer_Base({.Module = module, .Param = {old.UniqueId(), old.Id()}}, BuffEffectData(),
                                 BuffValue::Zero) {}
    };
    const auto heir = New<Heir>(*old, module);
    // The heir makes the shared one his own under the same id.
    module->UnregisterBuff(shared->UniqueId());
    const auto again = heir->AddCreateChildBuff(BuffId("timed"));
    // Ending old takes along own, the child of old alone. again lives under an id that the heir
    // claims too, so it has to survive until the heir goes.
    EXPECT_TRUE(module->RegisterBuff(heir));
    EXPECT_TRUE(old->IsEnded());
    EXPECT_TRUE(own->IsEnded());
    EXPECT_FALSE(again->IsEnded());
    EXPECT_EQ(module->GetBuffContainer(old->UniqueId()), heir);
    module->UnregisterBuff(heir->UniqueId());
    EXPECT_TRUE(again->IsEnded());
}

TEST_F(BuffCollectionTest, AFailingCallbackLeavesNothingHalfDone) {
    Add("free");
    const auto collection = module->BuffCollection();
    auto failing =
        collection->OnUnregisterContainerAction.Subscribe([](BuffContainer_Base&) { throw Exception("no"); });
    const auto buff = module->GetBuffContainerFirst(BuffId("free"));
    // A Ref keeps the buff alive past its removal, so that it can still be asked whether it ended.
    const auto kept = Ref<BuffContainer_Base>::Share(buff);
    EXPECT_THROW(module->UnregisterBuff(buff->UniqueId()), Exception);
    EXPECT_TRUE(kept->IsEnded());
    EXPECT_EQ(collection->ContainerCount(), 0);

    auto refusing =
        collection->OnRegisterContainerAction.Subscribe([](BuffContainer_Base&) { throw Exception("no"); });
    // A callback that throws does not undo the registration: the buff stays, and the maps must
    // agree.
    EXPECT_THROW(Add("free"), Exception);
    EXPECT_TRUE(Has("free"));
    BuffIndexes{*collection}.Check();
    // The callback that throws on removal has not been withdrawn, yet this call has to return
    // normally.
    module->UnregisterBuffAll();
    EXPECT_FALSE(Has("free"));
}

TEST_F(BuffCollectionTest, ValuesFoldInTheirOrder) {
    const auto Pre = EffectReflectType::PreAdd, Post = EffectReflectType::PostAdd,
               Stack = EffectReflectType::StackMultiply, Add = EffectReflectType::AddMultiply,
               Step = EffectReflectType::AddMultiply_StepBuff, None = EffectReflectType::None;
    // The third row, step by step: PreAdd comes first, 100 + 20 = 120; StackMultiply factors are
    // multiplied in, 120 * 2 = 240; AddMultiply factors add up what they have above one, 1 + 0.5 +
    // 0.2 = 1.7, which gives 408; PostAdd comes last, 408 + 5 = 413. The order of registration
    // plays no part.
    const struct {
        // An AddMultiply sum below zero counts as zero: 1 - 0.5 - 0.7 - 0.9 = -1.1, so the row
        // gives 0 + 3. Steps are added up and cut to a whole number, 2.9 to 2. Then n steps up
        // give (10 + n) / 10, and n down give 10 / (10 + n) to three decimals, so 2 down is 0.833.
        // 25 and -30 give what 20 steps would. A step joins the AddMultiply sum: 1 + 0.1 + 0.5 =
        // 1.6.
        std::vector<std::pair<EffectReflectType, double>> buffs;
        double value;  // of 100
    } cases[] = {
        {{}, 100},
        {{{None, 7}}, 100},
        {{{Post, 5}, {Stack, 2}, {Add, 1.5}, {Pre, 20}, {Add, 1.2}}, 413},
        {{{Add, 0.5}, {Add, 0.3}, {Add, 0.1}, {Post, 3}}, 3},
        {{{Stack, 2}, {Stack, 3}}, 600},
        {{{Step, 3}, {Step, -1}}, 120},
        {{{Step, 2.9}}, 120},
        {{{Step, -2.9}}, 83.3},
        {{{Step, 25}}, 300},
        {{{Step, -30}}, 33.3},
        {{{Step, 1}, {Add, 1.5}}, 160},
        {{{Post, -105}}, -5},
    };
    for (const auto& each : cases) {
        module->UnregisterBuffAll();
        for (const auto& [type, value] : each.buffs) {
            module->RegisterCreateBuff(BuffId("free"), {.SetupAction = [&](BuffContainer_Base& buff) {
                                           buff.Setup({.EffectType = Type::Status_Attack,
                                                       .EffectReflectType = type,
                                                       .Value = BuffValue{value}});
                                       }});
        }
        EXPECT_NEAR(Value(Type::Status_Attack, 100), each.value, 1e-9) << &each - cases;
    }
    // Rests on the last row of the table, whose buff is still registered: 100 - 105 = -5.
    // LongValue stops at 0, while the overload for RawBuffValue keeps the -5. A new last row could
    // change both.
    EXPECT_EQ(module->CalculateBuffValue(Type::Status_Attack, 100.0).LongValue, 0);  // never below
    EXPECT_EQ(module->CalculateBuffValue(Type::Status_Attack, RawBuffValue{100}).Value_Double0, -5);
}

TEST_F(BuffCollectionTest, AValueMayNotBePartOfItself) {
    class Asking final : public BuffContainer_Base {
    public:
        using BuffContainer_Base::BuffContainer_Base;
        BuffEffectType asked = Type::Status_Defense;
        RawBuffValue QueryCurrentValue() const override {
            return {Module()->CalculateBuffValue(asked, MultiValue(3.0)).DoubleValue};
        }
    };
    module->BuffFactory().AddCreateBuffFunc(BuffId("ask"), [&](const BuffFactoryBasicParam& param) {
        return New<Asking>(BuffContainerCreateBasicParam{nullptr, module, param},
                           BuffEffectData(Type::Status_Attack, EffectReflectType::PreAdd, -1),
                           BuffValue::Zero);
    });
    const auto asking = module->RegisterCreateBuff<Asking>(BuffId("ask"));
    // No buff touches Status_Defense, so the inner calculation returns its 3 and the outer one 10
    // + 3 = 13.
    EXPECT_EQ(Value(Type::Status_Attack, 10), 13);
    // Now the attack needs the attack to be calculated, which would recurse without end; the
    // calculation has to notice and throw.
    asking->asked = Type::Status_Attack;
    EXPECT_THROW(Value(Type::Status_Attack, 10), InvalidOperationException);
    asking->asked = Type::Status_Defense;
    // Whatever marks a calculation as running has to be undone by the exception, or this one would
    // throw too.
    EXPECT_EQ(Value(Type::Status_Attack, 10), 13);
}

// Buffs that register, replace, watch, chain and remove each other, from inside each other's callbacks too.
TEST_F(BuffCollectionTest, AllWaysToABuffAgreeWhateverHappens) {
    const std::vector<std::string> ids{"a", "b", "c", "d", "e", "f", "g", "h"};
    // One set of parameters serves four kinds of buff. BoT reads ID and the other three read Id,
    // so the two spellings are separate entries.
    data::KVExParam listening;
    listening.SetParam_StringArray("Id", {"a", "e"});
    listening.SetParam_StringArray("ID", {"b", "f"});
    listening.SetParam_StringArray("KeyType", {"Character_AttackAction", "Character_DeadStart"});
    listening.SetParam_Float("IntervalTime", 0.5f);
    const auto exParam = listening.ToJson();
    // The rows form a circle: b brings e, e chains f, and f brings b and itself on its beat. c
    // outranks a in the group G, so a cannot enter while c is there.
    SetRows({{.BuffId = "a",
              .EffectType = "Status_Attack",
              .EffectValues = {3},
              .EffectTimes = {2},
              .OverwriteGroup = "G",
              .Priority = 1,
              ._EffectReflectType = "PreAdd",
              .ChainBuffIds = {"b"}},
             {.BuffId = "b",
              .EffectType = "Condition_Poison",
              .EffectValues = {3},
              .EffectTimes = {1, 3},
              .ChildBuffIds = {"c", "e"}},
             {.BuffId = "c",
              .EffectType = "Status_Attack",
              .EffectValues = {2, -1},
              .OverwriteGroup = "G",
              .Priority = 2,
              ._EffectReflectType = "PostAdd"},
             {.BuffId = "d",
              .EffectType = "Special_Unregister",
              .EffectTimes = {4},
              .BuffCreateId = "Unregister",
              ._ExParam = exParam},
             {.BuffId = "e", .EffectType = "Condition_Covering", .EffectTimes = {-1}, .ChainBuffIds = {"f"}},
             {.BuffId = "f", .EffectTimes = {-1}, .BuffCreateId = "BoT", ._ExParam = exParam},
             {.BuffId = "g",
              .EffectTimes = {3},
              .BuffCreateId = "EventAction",
              .ChildBuffIds = {"a", "h"},
              ._ExParam = exParam},
             {.BuffId = "h", .EffectTimes = {-1}, .BuffCreateId = "Monitoring", ._ExParam = exParam}});

    for (const auto seed : platform::Seeds(5)) {
        SCOPED_TRACE(seed);
        std::mt19937 random(seed);
        const auto below = [&](int count) { return static_cast<int>(random() % count); };
        const auto anyId = [&] { return BuffId(ids[below(8)]); };

        const auto monitor = New<BuffMonitor_Base>();
        owner = New<BuffOwner>();
        owner->slots = 3;
        module = New<BuffModule_Character>(owner, owner->announcer, nullptr, monitor);
        monitor->Setup(module);
        int depth = 0;
        std::vector<Ptr<BuffContainer_Base>> seen;
        // Does one random operation. That can set off callbacks which call act again, so depth
        // limits the nesting: calls at depth 0 to 3 go through, and a fifth inside them returns at
        // once.
        std::function<void()> act = [&] {
            if (depth > 3) return;
            ++depth;
            const auto collection = module->BuffCollection();
            // 5 to 9 have no case of their own, so half of the draws register a buff.
            // UnregisterBuffAll needs another 1 in 5 and comes in 1 of 50 draws, which lets buffs
            // pile up.
            switch (below(10)) {
                case 0:
                    module->UnregisterBuffFromId(anyId());
                    break;
                case 1:
                    owner->announcer->CallEventListener({EventSubscribeType::Character_AttackAction, {}});
                    break;
                case 2:
                    module->BuffAction([&](BuffContainer_Base& buff) {
                        EXPECT_FALSE(buff.IsEnded());
                        // Removes the buff in the middle of the walk. The next draw may then call
                        // Setup on a buff that has just ended, and the walk must still not hand
                        // out ended ones.
                        if (below(4) == 0) module->UnregisterBuff(buff.UniqueId());
                        if (below(4) == 0)
                            buff.Setup({.EffectType = Type::Status_Luck, .Value = BuffValue{-1}});
                    });
                    break;
                case 3:
                    module->UnregisterBuffMatch([&](const BuffContainer_Base&) { return below(3) == 0; });
                    break;
                case 4:
                    if (below(5) == 0) module->UnregisterBuffAll();
                    break;
                default:
                    seen.emplace_back();
                    module->RegisterCreateBuff(anyId(), {.SetupAction = [&](BuffContainer_Base& buff) {
                                                   buff.SetFlags(BuffFlag::SlotLimit, below(2) == 0);
                                                   if (below(2) == 0) buff.SetupFromLevel(2);
                                                   // A Ptr does not keep the buff alive, so at the end
                                                   // it shows whether somebody else still does.
                                                   seen.push_back(&buff);
                                               }});
            }
            --depth;
        };
        const auto maybeAct = [&](BuffContainer_Base&) {
            if (below(6) == 0) act();
        };
        module->BuffCollection()->OnRegisterContainerAction.Subscribe(maybeAct);
        module->BuffCollection()->OnUnregisterContainerAction.Subscribe(maybeAct);

        for (int step = 0; step < 300; ++step) {
            act();
            isClockStopped = below(5) == 0;
            owner->isDead = below(8) == 0;
            if (below(3) == 0) Pass(below(8) * 0.25f);
            BuffIndexes{*module->BuffCollection()}.Check();
            if (HasFatalFailure()) return;
        }
        // The callbacks refer to locals of this round, so the module has to be discarded while
        // those still exist. Afterwards no listener and no buff may be left.
        module->OnDiscard();
        EXPECT_TRUE(owner->announcer->listeners.empty());
        for (const auto& buff : seen) EXPECT_FALSE(buff);
    }
}

}  // namespace game::world
