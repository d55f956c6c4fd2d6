#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "data/definition/BuffEvalValue.h"
#include "data/rows/BuffRows.h"
#include "data/rows/SkillBehaviorRows.h"
#include "data/rows/SkillRows.h"

namespace game::data {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

template <class Row>
Row BuiltUp(Row row) {
    row.Buildup();
    return row;
}

TEST(SkillRows, ListTheirSequencesByPlace) {
    const auto skill = BuiltUp(Skill{.SkillSequenceId = "a,b|c",
                                     .JustTimingSkillSequenceId = "just",
                                     .SelectSequenceType = "Random",
                                     .SequenceValue0 = "3 x"});
    ASSERT_EQ(skill.Sequences.size(), 3u);
    EXPECT_EQ(skill.GetSequenceId(0, true), "just");
    EXPECT_EQ(skill.GetSequenceId(0, false), "a");
    EXPECT_EQ(skill.GetSequenceId(1, true), "b");
    EXPECT_EQ(skill.GetSequenceId(3, false), "");
    EXPECT_EQ(skill.Sequences[2].SequenceSelectType, SelectSequenceType::Random);
    EXPECT_EQ(skill.Sequences[0].Weight(), 3);
    EXPECT_EQ(skill.Sequences[1].Weight(), 0);
    EXPECT_EQ(skill.Sequences[1].InvokeCount(), 1);

    const auto plain = BuiltUp(Skill{.SelectSequenceType = "Never"});
    ASSERT_EQ(plain.Sequences.size(), 1u) << "one without an id";
    EXPECT_EQ(plain.Sequences[0].SequenceSelectType, SelectSequenceType::Loop);
}

TEST(SkillRows, ObjectsKnowHowTheyCollideAndWhereTheyBegin) {
    using Type = SkillObjectActionCollisionType;
    const auto collisions = [](const char* text) {
        return BuiltUp(SkillObjectActionBehavior{.CollisionType = text}).Collision.CollisionTypes;
    };
    EXPECT_THAT(collisions(""), ElementsAre(Type::Default, Type::Default, Type::Default));
    EXPECT_THAT(collisions("Penetration"),
                ElementsAre(Type::Penetration, Type::Penetration, Type::Penetration));
    EXPECT_THAT(collisions("Single|None"), ElementsAre(Type::Single, Type::None));
    EXPECT_THAT(collisions("Single|None|Single|Default"),
                ElementsAre(Type::Single, Type::None, Type::Single));

    const auto action = BuiltUp(SkillObjectActionBehavior{
        .SpawnPositionX = 1, .SpawnPositionY = 2, .ActionEffectId1 = "hit", .ActionEffectId3 = "burn"});
    EXPECT_EQ(action.SpawnPoint.Position.Value, Vector3(1, 0, 2));
    EXPECT_THAT(action.ActionEffectIds, ElementsAre("hit", "burn"));
}

TEST(SkillRows, FiltersReadWhatTheirKindNeeds) {
    const auto filter = [](const char* type, const char* value0, const char* value1) {
        return BuiltUp(SkillObjectActionEffectFilter{.FilterType = type, .Value0 = value0, .Value1 = value1});
    };
    EXPECT_EQ(filter("Tribe", "12", "").TribeId, 12);
    EXPECT_EQ(filter("Tribe", "bird", "").TribeId, std::nullopt);
    EXPECT_EQ(filter("Escape", "12", "").TribeId, std::nullopt);
    EXPECT_TRUE(filter("Escape", "", "").IsEscape());
    EXPECT_THAT(filter("Debuff", "a,b", "c").BuffEffectTypes, ElementsAre("a", "b", "c"));
    EXPECT_THAT(filter("Tribe", "a,b", "").BuffEffectTypes, IsEmpty());
}

TEST(SkillRows, ALeaderSkillHandsItsParametersToItsEffects) {
    LeaderSkill skill;
    skill._ExParam = R"({"Param_Int": [{"Key": "a", "Value": 1}, {"Key": "b", "Value": 1}]})";
    skill.EffectArray = {
        {._ConditionType = "RankOver", ._ExParam = R"({"Param_Int": [{"Key": "b", "Value": 2}]})"},
        {._ExParam = "no json"}};
    skill.Buildup();
    skill.Buildup();
    EXPECT_EQ(skill.EffectArray[0].ConditionType, OrganizationCondition::ConditionType::RankOver);
    EXPECT_EQ(skill.EffectArray[0].ExParam.GetParam_Int("a", 0), 1);
    EXPECT_EQ(skill.EffectArray[0].ExParam.GetParam_Int("b", 0), 2) << "its own ones count";
    EXPECT_EQ(skill.EffectArray[1].ConditionType, std::nullopt);
    EXPECT_EQ(skill.EffectArray[1].ExParam, skill.ExParam);
}

TEST(BuffRows, ReadTargetsStatementsAndEffects) {
    auto buff = BuiltUp(Buff{.BuffId = "b"});
    EXPECT_THAT(buff.BuffTargets(), ElementsAre(BuffTarget::All));
    EXPECT_EQ(buff.GetEffectReflectType(EffectReflectType::PostAdd), EffectReflectType::PostAdd);
    EXPECT_EQ(buff.EvalValue(), nullptr);
    EXPECT_EQ(buff.InitEffectTimeEffectType(), "Initialize_EffectTime_b");

    buff =
        BuiltUp(Buff{._EffectReflectType = "Sometimes", ._BuffTarget = "Player|Enemy", ._EvalValue = {"=1"}});
    EXPECT_THAT(buff.BuffTargets(), ElementsAre(BuffTarget::Player, BuffTarget::Enemy));
    EXPECT_EQ(buff.GetEffectReflectType(EffectReflectType::PostAdd), EffectReflectType::None);
    EXPECT_NE(buff.EvalValue(), nullptr);

    const auto vfx = BuiltUp(BuffVfx{
        .Effect =
            R"({"Path": "glow", "_ExParam": ["Float: scale :1.5", "Int.count.3", "Int.none", "Colour.c.red"]})"});
    EXPECT_TRUE(vfx.EndVFXEffect.IsEmpty());
    const auto& params = vfx.VFXEffect.ParsedExParam;
    ASSERT_EQ(params.size(), 4u);
    EXPECT_EQ(params[0].Key, "scale");
    EXPECT_EQ(params[0].Value_Float(), 1.5f);
    EXPECT_EQ(params[1].Value_Int(), 3);
    EXPECT_EQ(params[2].Value_Int(), 0);
    EXPECT_EQ(params[3].Type, VFXExParamType::None);
}

}  // namespace
}  // namespace game::data
