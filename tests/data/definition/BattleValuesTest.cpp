#include <gtest/gtest.h>

#include "data/definition/BuffConstants.h"
#include "data/definition/BuffValues.h"
#include "data/definition/ObjectLabel.h"
#include "data/definition/SpeedLayerParam.h"

namespace game::data {

TEST(MultiValue, KeepsBothPartsApartAndInRange) {
    const auto expect = [](const MultiValue& value, double d, int64_t l) {
        EXPECT_EQ(value.DoubleValue, d);
        EXPECT_EQ(value.LongValue, l);
    };
    expect(-2.9, -2.9, -2);
    expect(7, 7, 7);
    expect(std::optional<double>(), 0, 0);
    expect(MultiValue(2.5, 2).Round(), 3, 2);
    expect(MultiValue(2.5, 2).Round(true), 2, 2);
    expect(MultiValue(-7) / 2.0f, -3.5, -3);
    expect(MultiValue(-3.5).ClampMinus(), 0, 0);
    EXPECT_EQ((MultiValue(1) / MultiValue(0)).LongValue, std::numeric_limits<int64_t>::max());
    EXPECT_EQ((MultiValue(0) / MultiValue(0)).LongValue, 0);
    EXPECT_TRUE((MultiValue(true) + MultiValue(1)).BooleanValue);
    EXPECT_FALSE((MultiValue(1) + MultiValue(true)).BooleanValue);
}

TEST(SpeedLayerParam, FoldsByPriority) {
    const auto fold = [](SpeedLayerParam value, const SpeedLayerParam& more) {
        value.MergeFrom(more);
        return value;
    };
    const SpeedLayerParam half{0.5f, 1, 1, {}};
    const SpeedLayerParam stopped{0.5f, 0, 1, 10};
    EXPECT_EQ(fold(half, {0.5f, 2, {}, {}}), (SpeedLayerParam{0.25f, 2, 1, {}}));
    EXPECT_EQ(fold(half, {{}, 0, {}, 10}), stopped);
    EXPECT_EQ(fold(stopped, {2, 2, 2, {}}), stopped);
    EXPECT_EQ(fold(stopped, {2, {}, {}, 5}), stopped);
    EXPECT_EQ(fold(stopped, {2, {}, {}, 10}), (SpeedLayerParam{1, 0, 1, 10}));
    EXPECT_EQ(fold(stopped, {2, {}, {}, 20}), (SpeedLayerParam{2, 0, 1, 20}));
}

TEST(ObjectLabel, IsFoundByAnyOfTheAskedLabels) {
    const ObjectLabel flying("boss,flying");
    EXPECT_TRUE(flying.HasLabel(std::string_view("boss")));
    EXPECT_FALSE(flying.HasLabel(std::string_view("boss,flying")));
    EXPECT_TRUE(flying.HasLabel(ObjectLabelParam("ship flying", true)));
    EXPECT_FALSE(flying.HasLabel(ObjectLabelParam("ship flying", false)));
    EXPECT_FALSE(flying.HasLabel(ObjectLabelParam()));
    EXPECT_EQ(ObjectLabelHelper::SplitLabel("a, b|c"), (std::vector<std::string>{"a", "b", "c"}));
}

TEST(BuffValues, TimedBuffsStayTimed) {
    BuffEffectData timed(BuffConstants::BuffEffectType::Status_Attack, EffectReflectType::PreAdd, 5);
    EXPECT_GT(timed.AddEffectTime(-10), 0);
    BuffEffectData passive({}, EffectReflectType::None, -1);
    EXPECT_EQ(passive.AddEffectTime(10), -1);
    passive.SetEffectTime(3);
    EXPECT_TRUE(passive.IsPassive());
    passive.SetEffectTime(3, false, true);
    EXPECT_EQ(passive.EffectTime(), 3);

    EXPECT_EQ(BuffConstants::StepBuffEffect(-3), 0.769);
    EXPECT_EQ(BuffConstants::StepBuffEffect(0), 1.0);
    EXPECT_EQ(BuffConstants::StepBuffEffect(7), 1.7);
    EXPECT_EQ(BuffConstants::StepBuffEffect(25), 3.0);
    EXPECT_EQ(BuffConstants::StepBuffEffect(-30), 0.333);
    EXPECT_EQ(BuffEffectType("Param_SkillCoolTimeDownSpeed"),
              BuffConstants::BuffEffectType::Param_SkillCoolTimeDownRate);
}

TEST(BuffIds, ListsOfTextsBecomeIdsAndBack) {
    std::vector<std::string> texts{"a", ""};
    const auto seen = BuffKey::ToEnumerable(texts);
    texts.push_back("b");
    const std::vector<BuffKey> keys{BuffKey("a"), BuffKey(), BuffKey("b")};
    EXPECT_EQ(BuffKey::ToArray(texts), keys);
    EXPECT_EQ(BuffKey::ToRawArray(keys), texts);
    size_t count = 0;
    for (const auto key : seen) EXPECT_EQ(key, keys[count++]);
    EXPECT_EQ(count, 3u) << "it shows what was added later";
}

}  // namespace game::data
