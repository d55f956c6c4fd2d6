#include "data/definition/ExParam.h"
#include "data/definition/ExParamExtension.h"

#include <gtest/gtest.h>

namespace game::data {
namespace {

TEST(ExParams, TheLastOfANameCountsAndItsListsAreSearchedTogether) {
    const auto params = KVExParam::FromJson(R"({
        "Param_Int": [{"Key": "n", "Value": 1}, {"Key": "n", "Value": 2}],
        "Param_IntArray": [{"Key": "ids", "Value": [1, 2]}, {"Key": "ids", "Value": [3]}],
        "Param_Float": [{"Key": "k", "Value": 0.5}], "Param_String": [{"Key": "k", "Value": "text"}]})");
    ASSERT_TRUE(params);
    EXPECT_EQ(params->GetParam_Int("n", 0), 2);
    EXPECT_EQ(params->GetParam_IntArray("ids"), std::vector{3});
    EXPECT_EQ(params->GetParam_IntExists("ids", 1), true);
    EXPECT_EQ(params->GetParam_IntExists("ids", 4), false);
    EXPECT_EQ(params->GetParam_IntExists("n", 2), std::nullopt) << "a number is no list";
    EXPECT_EQ(params->GetParamKeyType("k"), KVExParamKeyType::String);
    EXPECT_EQ(params->GetParamKeyType("other"), KVExParamKeyType::None);
    EXPECT_EQ(params->GetParam_IntBool("n"), true);
    EXPECT_TRUE(params->GetParam_IntBool("other", true));
    EXPECT_EQ(KVExParam::FromJson(params->ToJson()), params);
}

TEST(ExParams, WhatCantBeReadIsNone) {
    for (const char* text : {"", "no json", "[]", R"({"Param_Int": [{"Key": "n", "Value": "x"}]})"})
        EXPECT_FALSE(KVExParam::FromJson(text)) << text;
    EXPECT_EQ(KVExParam::FromJson("{}"), KVExParam());
}

TEST(ExParams, CanBeSetTakenAwayAndMerged) {
    KVExParam mine, theirs;
    mine.SetParam_Float("x", 1);
    mine.SetParam_Float("x", 1.5f);
    theirs.SetParam_Float("x", 2);
    EXPECT_EQ(mine.GetParam_Float("x", 0), 1.5f);
    EXPECT_EQ(mine.Merge(theirs).GetParam_Float("x", 0), 2);

    auto merged = mine.Merge(theirs);
    merged.SetParam_Float("x", 3);
    EXPECT_TRUE(merged.RemoveParam_Float("x"));
    EXPECT_FALSE(merged.RemoveParam_Float("x"));
    EXPECT_EQ(merged, KVExParam());
}

TEST(ExParams, AListMayBeStoredAsAbsent) {
    KVExParam params;
    params.SetParam_IntArray("ids", std::nullopt);
    EXPECT_FALSE(params.GetParam_IntArray("ids"));
    EXPECT_EQ(params.GetParam_IntExists("ids", 1), false);
    EXPECT_EQ(params.GetParamKeyType("ids"), KVExParamKeyType::IntArray);
    EXPECT_EQ(KVExParam::FromJson(params.ToJson()), params);
    EXPECT_TRUE(params.RemoveParam_IntArray("ids"));
}

TEST(ExParams, ArraysAreValidByTheirFirstElements) {
    const auto isPositive = [](int value) { return value > 0; };
    const struct {
        std::vector<int> array;
        int length;
        bool isValid;
    } cases[] = {{{}, 0, false},      {{1, -1}, 0, true}, {{-1, 1}, 0, false}, {{1, 2, -1}, 2, true},
                 {{1, -1}, 2, false}, {{1, 2}, 3, false}, {{1}, -5, true}};
    for (const auto& each : cases)
        EXPECT_EQ(KVExParam::IsValidArray(each.array, each.length, isPositive), each.isValid)
            << &each - cases;
}

TEST(ExParams, OneSetLiesOverAnother) {
    KVExParam under, over;
    under.SetParam_Float("a", 1);
    under.SetParam_Float("b", 2);
    over.SetParam_Float("a", 3);
    using Both = ExParamExtension;
    EXPECT_EQ(Both::GetParam_Float(&under, &over, "a"), 3);
    EXPECT_EQ(Both::GetParam_Float(&under, &over, "b"), 2);
    EXPECT_EQ(Both::GetParam_Float(&under, nullptr, "a"), 1);
    EXPECT_FALSE(Both::GetParam_Float(nullptr, nullptr, "a"));
    EXPECT_EQ(Both::GetParamKeyType(&under, &over, "b"), KVExParamKeyType::Float);
}

}  // namespace
}  // namespace game::data
