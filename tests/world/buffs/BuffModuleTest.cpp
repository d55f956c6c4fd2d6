/*
 * Follows buffs through the module from table row to calculated value: how they are classed,
 * refused, resisted, linked to each other, timed, filtered by keyword and created. Each test fills
 * the table, registers buffs by id and compares what the module or the owner's record says. Loops
 * over cases unregister all buffs at the end of each round, because one module serves the whole
 * test and leftovers would change the next result. Placement previews and enemies get modules of
 * their own.
 */
#include "tests/world/buffs/BuffFixture.h"
#include "world/buffs/BuffAgentForPlacement.h"

namespace game::world {

using Type = BuffConstants::BuffEffectType;

class BuffModuleTest : public BuffFixture {};

TEST_F(BuffModuleTest, RowsSayWhatABuffIs) {
    // Added values are judged against 0 and multiplied ones against 1, and the neutral value still
    // counts as a buff: AddMultiply 1 is a Buff, 0.9 a Debuff. For resisting a stun and for the
    // attack delay the direction is turned round, so -10 is good there and 1.1 is bad. Conditions
    // need no reflect type, while an attack status without one has no category.
    const struct {
        const char* effectType;
        const char* reflectType;
        double value;
        EnumBuffEffectCategory category;
        const char* group = "";
    } cases[] = {
        {"Status_Attack", "PreAdd", 0, EnumBuffEffectCategory::Buff},
        {"Status_Attack", "PreAdd", -1, EnumBuffEffectCategory::Debuff},
        {"Status_Attack", "AddMultiply", 1, EnumBuffEffectCategory::Buff},
        {"Status_Attack", "AddMultiply", 0.9, EnumBuffEffectCategory::Debuff},
        {"Status_Attack", "", 5, EnumBuffEffectCategory::None},
        {"Condition_Resist_Stun", "PostAdd", -10, EnumBuffEffectCategory::Buff},
        {"Condition_Resist_Stun", "PostAdd", 10, EnumBuffEffectCategory::Debuff},
        {"Param_NormalAttackDelayTime", "AddMultiply", 1.1, EnumBuffEffectCategory::Debuff},
        {"Condition_Regen", "", 0, EnumBuffEffectCategory::Buff},
        {"Condition_Stun", "", 0, EnumBuffEffectCategory::BadStatus, "BadStatusOverrideGroup_Default"},
        {"Condition_Covering", "", 0, EnumBuffEffectCategory::GoodStatus, "GoodStatusOverrideGroup_Default"},
        {"Special_Unregister", "", 0, EnumBuffEffectCategory::System},
        {"Status_MagicAttack", "PreAdd", 1, EnumBuffEffectCategory::None},
        {"Unheard", "Of", 1, EnumBuffEffectCategory::None},
    };
    for (const auto& each : cases) {
        // The broken parameter text must not keep the buff from being made. A time of -1 gives a
        // buff that doesn't run out.
        SetRows({{.BuffId = "b",
                  .EffectType = each.effectType,
                  .EffectValues = {each.value},
                  .EffectTimes = {-1},
                  ._EffectReflectType = each.reflectType,
                  ._ExParam = "{broken"}});
        const auto buff = Add("b");
        ASSERT_TRUE(buff) << each.effectType;
        EXPECT_EQ(buff->GetBuffEffectCategory(), each.category) << each.effectType << each.value;
        EXPECT_EQ(buff->OverwriteGroup().Raw(), each.group);
        // Looks at the first character of the expected text, which is zero just when the text is
        // empty.
        EXPECT_EQ(buff->IsValidOverwriteGroup(), *each.group != 0);
        module->UnregisterBuffAll();
    }
}

TEST_F(BuffModuleTest, LevelsPickValueAndTime) {
    // The two lists differ in length on purpose of the check: level 3 lies past the end of the
    // values, so the last one, 2, is used, while the times do have a third entry, 9.
    SetRows({{.BuffId = "b", .EffectValues = {1, 2}, .EffectTimes = {5, 8, 9}}});
    const auto buff = Add("b", {.SetupAction = [](auto& each) { each.SetupFromLevel(3); }});
    EXPECT_EQ(buff->Value().Value_Double0, 2);
    EXPECT_EQ(buff->Effect()->EffectTime(), 9);
    // Level 0 lies below the first entry and gives 0, not the first value.
    buff->SetupFromLevel(0);
    EXPECT_EQ(buff->Value().Value_Double0, 0);
}

TEST_F(BuffModuleTest, OwnersRefuseWhatIsNotForThem) {
    SetRows({{.BuffId = "all", .EffectTimes = {-1}},
             {.BuffId = "enemy", .EffectTimes = {-1}, ._BuffTarget = "Enemy"},
             {.BuffId = "both", .EffectTimes = {-1}, ._BuffTarget = "Enemy|Player"},
             {.BuffId = "stun", .EffectTimes = {-1}, .BuffCreateId = "Stun"}});
    // The collection is made only when needed. Asking for a buff or a value must not create it,
    // and without buffs the base value 7 comes back as it went in.
    EXPECT_FALSE(module->IsBuffCollectionCreated());
    EXPECT_FALSE(Has("all"));
    EXPECT_EQ(Value(Type::Status_Attack, 7), 7);
    EXPECT_FALSE(module->IsBuffCollectionCreated());

    EXPECT_FALSE(Add(""));
    EXPECT_FALSE(Add("enemy"));
    // The row's target would suit this owner; it is the create id that gets it refused.
    owner->blocked = BuffConstants::BuffCreateId::Stun;
    EXPECT_FALSE(Add("stun"));
    // The flag alone makes the difference: the same id is accepted below without it.
    EXPECT_FALSE(Add("all", {.Flags = BuffRegisterFlag::FactoryExistsOnly}));
    // A unique id is the buff id with a running number. The four refusals above have used none up,
    // so this is number 1, and the count goes on across different ids.
    EXPECT_EQ(Add("both")->UniqueId().Raw(), "both#1");
    EXPECT_EQ(Add("all")->UniqueId().Raw(), "all#2");
    EXPECT_TRUE(Add("unknown"));  // it has no duration, so it has ended
    EXPECT_FALSE(Has("unknown"));
    // An invalid owner takes nothing, not even the buff it accepted a moment ago.
    owner->isValid = false;
    EXPECT_FALSE(Add("all"));

    // The placement agent takes the same side as a player: it refuses what is for enemies and
    // accepts what names both. Once it is no target, even a buff for all is refused.
    const auto agent = New<BuffAgentForPlacement>();
    const auto preview = New<BuffModule_Player>(agent);
    EXPECT_FALSE(preview->RegisterCreateBuff(BuffId("enemy")));
    EXPECT_TRUE(preview->RegisterCreateBuff(BuffId("both")));
    agent->IsTarget = false;
    EXPECT_FALSE(preview->RegisterCreateBuff(BuffId("all")));
}

TEST_F(BuffModuleTest, BadStatusesCanBeResisted) {
    // The values have fixed places: the second, 40, goes to the owner as the chance to resist, and
    // the third and fourth come back to him afterwards as "5/6". The rows below leave out some or
    // all of them.
    SetRows({{.BuffId = "poison",
              .EffectType = "Condition_Poison",
              .EffectValues = {1, 40, 5, 6},
              .EffectTimes = {9},
              .ChainBuffIds = {"chained"}},
             {.BuffId = "sure", .EffectType = "Condition_Burn", .EffectValues = {1}, .EffectTimes = {9}},
             {.BuffId = "bare", .EffectType = "Condition_Stun", .EffectTimes = {9}},
             {.BuffId = "chained", .EffectTimes = {-1}}});
    float chance = 0;
    owner->resists = [&](float effectValue) {
        chance = effectValue;
        return true;
    };
    EXPECT_FALSE(Add("poison"));
    EXPECT_EQ(chance, 40);
    // A resisted buff brings none of its chained buffs along.
    EXPECT_FALSE(Has("chained"));
    EXPECT_EQ(owner->told, (std::vector<std::string>{"Condition_Poison", "5/6 resisted"}));
    EXPECT_FALSE(Add("bare"));
    // A row without any values hands 100 to the owner.
    EXPECT_EQ(chance, 100);
    owner->told.clear();
    // With a first value but no second, the owner isn't asked at all: the buff is added although
    // he would resist everything, and he is told nothing.
    EXPECT_TRUE(Add("sure"));
    EXPECT_TRUE(owner->told.empty());
    owner->resists = [](float) { return false; };
    Add("poison");
    Add("poison");
    // Counted from the clearing above. The poison is already running when it is added again, so
    // the owner hears of it as overwriting.
    EXPECT_EQ(owner->told[3], "Condition_Poison again");
}

TEST_F(BuffModuleTest, ChildrenEndWithTheirParentAndChainedBuffsDoNot) {
    SetRows(
        {{.BuffId = "parent", .EffectTimes = {-1}, .ChildBuffIds = {"child"}, .ChainBuffIds = {"chained"}},
         {.BuffId = "child", .EffectTimes = {-1}, .ChildBuffIds = {"grandchild"}},
         {.BuffId = "grandchild", .EffectTimes = {-1}},
         {.BuffId = "chained", .EffectTimes = {-1}},
         {.BuffId = "endless", .EffectTimes = {-1}, .ChainBuffIds = {"endless"}}});
    int setUp = 0;
    const auto parent = Add("parent", {.SubSetupAction = [&](auto&) { ++setUp; }});
    // Four buffs come into being, but the action runs three times, which fits the child, the
    // grandchild and the chained buff without the parent.
    EXPECT_EQ(setUp, 3);
    // Removal goes down through the children to the grandchild. The chained buff was only started
    // by the parent and stays.
    module->UnregisterBuff(parent->UniqueId());
    EXPECT_FALSE(Has("child") || Has("grandchild"));
    EXPECT_TRUE(Has("chained"));
    // This row chains itself, so registering it would never return without a limit. The chain
    // stops with twelve of them.
    Add("endless");
    EXPECT_EQ(CountOf("endless"), 12u);
}

TEST_F(BuffModuleTest, OtherBuffsChangeHowLongOneLasts) {
    // The effect type ends in the id of the buff whose time it changes. With "longer" in place, b
    // gets 4 + 5 = 9 seconds.
    SetRows({{.BuffId = "b", .EffectTimes = {4}},
             {.BuffId = "longer",
              .EffectType = "Initialize_EffectTime_b",
              .EffectValues = {5},
              .EffectTimes = {-1},
              ._EffectReflectType = "PostAdd"},
             {.BuffId = "never",
              .EffectType = "Initialize_EffectTime_b",
              .EffectValues = {0},
              .EffectTimes = {-1},
              ._EffectReflectType = "StackMultiply"}});
    Add("longer");
    const auto buff = Add("b");
    EXPECT_EQ(buff->Effect()->EffectTime(), 9);
    // The change is made before the buff begins, so its original time is 9 as well, not the 4 of
    // the row.
    EXPECT_EQ(buff->Effect()->OriginalEffectTime(), 9);
    // Both have to go, so that the next b is made anew with nothing but "never" acting on it.
    module->UnregisterBuffFromId(BuffId("longer"));
    module->UnregisterBuffFromId(BuffId("b"));
    Add("never");
    // A time multiplied by 0 leaves nothing. Adding still returns a buff, but it has ended already
    // and no longer counts as existing.
    EXPECT_TRUE(Add("b"));
    EXPECT_FALSE(Has("b"));
}

TEST_F(BuffModuleTest, TheGroupLearnsOfABuffThatOnlyOneMayHave) {
    SetRows({{.BuffId = "cover", .EffectType = "Condition_Covering", .EffectTimes = {-1}},
             {.BuffId = "other", .EffectTimes = {-1}}});
    BuffEffectType announced;
    owner->announcer->AddEventListener(EventSubscribeKey::CreateFromUniqueBuff(),
                                       EventListenerHelper::Func([&](const EventPayload& payload) {
                                           if (const auto* effectType = payload.Value<BuffEffectType>())
                                               announced = *effectType;
                                       }));
    // An ordinary buff is not announced, so the variable is still empty. Only then is the covering
    // condition added, which sends its effect type as the payload.
    Add("other");
    EXPECT_TRUE(announced.IsEmpty());
    Add("cover");
    EXPECT_EQ(announced, Type::Condition_Covering);
}

TEST_F(BuffModuleTest, KeywordsDecideWhatCounts) {
    const auto keyword = [](const char* id, const char* key, const char* word) {
        return data::Buff{.BuffId = id,
                          .EffectTimes = {-1},
                          .BuffCreateId = "AdjustmentKeyword",
                          ._ExParam = Texts(key, {word})};
    };
    data::KVExParam fire, onlyIce;
    // The separators and the blank at the end must not become keywords of their own; the results
    // below hold for "Fire" alone.
    fire.SetParam_String("Keyword", "Fire| ,");
    onlyIce.SetParam_StringArray("AddKeyword", {"Fire"});
    // Here the added keyword has a condition: Fire is supplied only when Ice is among the keys
    // asked for.
    onlyIce.SetParam_String("Keyword", "Ice");
    SetRows({{.BuffId = "attack",
              .EffectType = "Status_Attack",
              .EffectValues = {5},
              .EffectTimes = {-1},
              ._EffectReflectType = "PreAdd",
              ._ExParam = fire.ToJson()},
             keyword("add", "AddKeyword", "Fire"),
             keyword("remove", "RemoveKeyword", "Fire"),
             {.BuffId = "addWithIce",
              .EffectTimes = {-1},
              .BuffCreateId = "AdjustmentKeyword",
              ._ExParam = onlyIce.ToJson()}});
    const std::vector<BuffKey> ice{BuffKey("Ice")}, both{BuffKey("Ice"), BuffKey("Fire")};
    // The numbers are the results for no key, for Ice, and for Ice with Fire, from a base of 10.
    // The attack adds 5 when Fire is among the keys, hence 10, 10, 15 when it is alone. "add"
    // supplies Fire to every query and gives 15 throughout. "remove" takes it away and wins over
    // "add", even when it was registered first.
    const struct {
        std::vector<const char*> buffs;
        double none, ice, both;
    } cases[] = {
        {{"attack"}, 10, 10, 15},
        {{"attack", "add"}, 15, 15, 15},
        {{"attack", "remove"}, 10, 10, 10},
        {{"remove", "attack", "add"}, 10, 10, 10},
        {{"attack", "addWithIce"}, 10, 15, 15},
    };
    for (const auto& each : cases) {
        for (const auto* id : each.buffs) Add(id);
        EXPECT_EQ(Value(Type::Status_Attack, 10), each.none) << &each - cases;
        EXPECT_EQ(Value(Type::Status_Attack, 10, ice), each.ice) << &each - cases;
        EXPECT_EQ(Value(Type::Status_Attack, 10, both), each.both) << &each - cases;
        // The overload for raw values has to agree with the one for multiple values.
        const auto raw = module->CalculateBuffValue(Type::Status_Attack, RawBuffValue{10}, ice);
        EXPECT_EQ(raw.Value_Double0, each.ice) << &each - cases;
        module->UnregisterBuffAll();
    }
    // No buff is left that could add or remove a keyword, so the result points into the caller's
    // array and is good only as long as that array lives.
    EXPECT_EQ(module->QueryBuffKeys(both).Keys().data(), both.data());  // nothing is copied
}

TEST_F(BuffModuleTest, StatementsReadOtherBuffs) {
    // The two rows refer to each other. That ends because a buff that is already being evaluated
    // reads as 0 further down.
    SetRows({{.BuffId = "a",
              .EffectType = "Status_Attack",
              .EffectValues = {4},
              .EffectTimes = {-1},
              ._EffectReflectType = "PreAdd",
              ._EvalValue = {"+=[b]", "+=[@this]", "+=[@this.elapsedtime]"}},
             {.BuffId = "b", .EffectValues = {2}, .EffectTimes = {-1}, ._EvalValue = {"*=10", "+=[a]"}}});
    const auto a = Add("a");
    // There is no b yet, a reads itself as 0 and no time has passed, so only the row's 4 is left.
    EXPECT_EQ(a->QueryCurrentValue().Value_Double0, 4);
    const auto b = Add("b");
    Pass(3);
    // Within a, b is 2 * 10 = 20, as its reference back to a gives 0. With the 3 seconds elapsed
    // that makes 4 + 20 + 0 + 3 = 27.
    EXPECT_FLOAT_EQ(a->QueryCurrentValue().Value_Double0, 27);
    // Starting from b it is 2 * 10 plus a, and a is 4 + 0 + 0 + 3 = 7 here.
    EXPECT_FLOAT_EQ(b->QueryCurrentValue().Value_Double0, 27);  // there b reads itself as 0
    EXPECT_FLOAT_EQ(Value(Type::Status_Attack, 100), 127);
}

// Adds nothing to its base, like the class below. They are separate types so that a test can tell
// by the type which delegate made a buff.
class ById final : public BuffContainer_Base {
public:
    using BuffContainer_Base::BuffContainer_Base;
};
class ByKind final : public BuffContainer_Base {
public:
    using BuffContainer_Base::BuffContainer_Base;
};
struct Kinds final : IBuffExtensionFactoryDelegateSet {
    // One function for each type, whose address goes into the delegate lists below.
    template <class Kind>
    static Ref<BuffContainer_Base> Make(const Ptr<IBuffAgent>& agent, const Ptr<IBuffModule>& module,
                                        const BuffFactoryBasicParam& param) {
        return New<Kind>(BuffContainerCreateBasicParam{agent, module, param}, BuffEffectData(),
                         BuffValue::Zero);
    }
    std::vector<BuffExtensionFactoryDelegate<BuffId>> Delegates_Id() const override {
        return {{BuffId("special"), &Make<ById>}};
    }
    std::vector<BuffExtensionFactoryDelegate<BuffCreateId>> Delegates_CreateId() const override {
        return {{BuffCreateId("Stun"), &Make<ByKind>}};
    }
};

TEST_F(BuffModuleTest, FactoriesPreferTheIdToTheKind) {
    // The first row fits both delegates, by its id and by its create id. The second fits only the
    // one for the create id.
    SetRows({{.BuffId = "special", .EffectTimes = {-1}, .BuffCreateId = "Stun"},
             {.BuffId = "stun", .EffectTimes = {-1}, .BuffCreateId = "Stun"},
             {.BuffId = "watch", .EffectTimes = {-1}, .BuffCreateId = "Monitoring"}});
    const auto fighter =
        New<BuffModule_Enemy>(owner, nullptr, nullptr, nullptr,
                              [](BuffFactory_Enemy& factory) { factory.AddCreateBuffFunc(Kinds()); });
    // The delegate for the id wins, though "Stun" has one too.
    EXPECT_TRUE(fighter->RegisterCreateBuff<ById>(BuffId("special")));
    EXPECT_TRUE(fighter->RegisterCreateBuff<ByKind>(BuffId("stun")));
    EXPECT_TRUE(fighter->RegisterCreateBuff<BuffContainer_Monitoring>(BuffId("watch")));
    EXPECT_EQ(fighter->EnumerateBuffContainer<ByKind>(BuffId("stun")).size(), 1u);
    const auto group = New<BuffModule_EnemyGroup>(owner);
    // The same row that gave a monitoring buff for an enemy becomes a general one for a group, as
    // each module has its own factory.
    EXPECT_TRUE(group->RegisterCreateBuff<BuffContainer_General>(BuffId("watch")));

    auto& factory = fighter->BuffFactory();
    // A discarded factory makes nothing more, not even the "stun" it made before.
    factory.OnDiscard();
    EXPECT_FALSE(factory.CallCreateBuff({BuffUniqueId("x#1"), BuffId("stun")}));
}

}  // namespace game::world
