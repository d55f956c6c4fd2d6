/*
 * Checks how rows turn their stored texts into enums, flags, ranges and nested values. Most rows
 * are made with a few fields set and passed through BuiltUp before their accessors are read, while
 * some helper records are asked directly. The expectations cover known names as well as the
 * defaults that stand in for unknown or empty ones.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "data/master/MasterDataHelpers.h"
#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/AllRows.h"

// What rows make of the texts that they are stored as.
namespace game::data {
namespace {

using testing::ElementsAre;

// Takes the row by value, so a temporary can be built up and returned in one expression.
template <class Row>
Row BuiltUp(Row row) {
    row.Buildup();
    return row;
}

TEST(MasterRows, ReadNamesAndFallBackToTheirDefaults) {
    const auto parameter = BuiltUp(CharacterParameter{.GrowTypeHP = "Early", .GrowTypeAttack = "Sudden"});
    EXPECT_EQ(parameter.EnumGrowTypeHP(), StatusCurveType::Early);
    EXPECT_EQ(parameter.EnumGrowTypeAttack(), StatusCurveType::Normal);

    // The two defaults differ: the shared Empty row reads Base, but a built row that names no size
    // reads Small.
    EXPECT_EQ(Diorama::Empty.EDioramaSize(), DioramaSize::Base);
    const auto diorama = BuiltUp(Diorama{.Elements = {"Red", "Wood"}, .Types = {"Coin", ""}});
    EXPECT_EQ(diorama.EDioramaSize(), DioramaSize::Small);
    // An unreadable name keeps its place in the list as a default, so the lists stay as long as
    // their texts.
    EXPECT_THAT(diorama.EElements(), ElementsAre(EnumElementType::Red, EnumElementType::Unknown));
    EXPECT_THAT(diorama.ETypes(), ElementsAre(DioramaPlacementType::Coin, DioramaPlacementType::Character));

    const QuestStartConstraint constraint{.CharacterRarities = {3}, .MaxCharacterCount = 4};
    EXPECT_THAT(constraint.Rules(), ElementsAre(QuestStartConstraintRuleFlag::Rarity,
                                                QuestStartConstraintRuleFlag::MaxCharacterCount));
    // Only fields that are set add a rule; 65 is 64 + 1, the bits of the two rules above.
    EXPECT_EQ(static_cast<int>(constraint.AllRules()), 65);
}

TEST(MasterRows, AnEnemyKnowsItsScriptItsFlagsAndItsBiomes) {
    const auto wolf =
        BuiltUp(Enemy{.AiName = "Wolf", ._Flags = "Boss, Tame|Escape", .PopBiomeRate = R"({"Forest": 3})"});
    // Comma and bar both separate names. Three names give 3, the two bits 1 + 2, so one name adds
    // nothing.
    EXPECT_EQ(static_cast<int>(wolf.Flags()), 3);
    EXPECT_EQ(wolf.BI.EventParam.EventName, "AI/Wolf");
    EXPECT_EQ(wolf.BI.EventParam.ScriptSourceFlags, "AddEventHandler");
    EXPECT_EQ(wolf.GetBiomeRate("Forest"), 3);
    EXPECT_FALSE(wolf.IsPopFromBiome("Sea"));

    const auto plain = BuiltUp(Enemy{});
    // Without an AiName there is no script and no flag for it; joining the texts checks that both
    // are empty.
    EXPECT_EQ(plain.BI.EventParam.EventName + plain.BI.EventParam.ScriptSourceFlags, "");
    EXPECT_EQ(plain.ElementType(), EnumElementType::Unknown);
}

TEST(MasterRows, ARadiusGrowsWithTheWiderSideOnTheGround) {
    const Character character{.CharacterRadius = 0.5f};
    // The height of 5 is ignored: 0.5 times the larger of 2 and 1 is 1. Below, z is the wider side
    // and gives 0.5 * 3 = 1.5.
    EXPECT_EQ(CharacterMasterDataHelper::GetCharacterScaledRadius(character, Vector3(2, 5, 1)), 1);
    EXPECT_EQ(CharacterMasterDataHelper::GetCharacterScaledRadius(character, Vector3(1, 1, 3)), 1.5f);
}

TEST(Gimmicks, ReadTheirNamesRangeAndValue) {
    const auto trap = BuiltUp(
        Gimmick{._EventType = "SpawnEnemy",
                .RangeParam = R"({"Type": "Rectangle", "Radius": 9, "Size": {"x": 1, "y": 2, "z": 3}})",
                .Value = R"({"Type": "SpawnEnemy", "SpawnEnemy_Type": "Boss", "SpawnEnemy_Units": [
            {"ObjectLabel": "first", "Position": {"x": 1, "y": 0, "z": 0}, "ValidRotation": true, "Rotation": 90},
            {"ValidPosition": true, "Position": {"x": 1, "y": 0, "z": 2}}]})",
                ._TriggerFlags = "Leader|Enemy",
                .LayoutTypeString = "OnTheRoute"});
    EXPECT_EQ(trap.EventType(), GimmickEventType::SpawnEnemy);
    EXPECT_EQ(static_cast<int>(trap.TriggerFlags()), 5);
    EXPECT_EQ(trap.LayoutType(), EnumMapGimmickLayoutType::OnTheRoute);
    // A rectangle takes its Size only; the Radius of 9 has no effect.
    EXPECT_EQ(trap.RangeCreateParam->Create(), RangeCreateParam::Create_Rectangle({1, 2, 3}, {}));

    const auto& value = *trap.GimmickValue;
    EXPECT_EQ(value.GetType(), GimmickValueType::SpawnEnemy);
    EXPECT_EQ(value.SpawnEnemyType(), SpawnEnemyType::Boss);
    ASSERT_EQ(value.SpawnEnemy_Units.size(), 2u);
    const auto& first = value.SpawnEnemy_Units[0];
    // A position counts only when ValidPosition is set, so the first unit has none although its
    // text gives one. Rotation follows ValidRotation in the same way.
    EXPECT_FALSE(first.GetPosition());
    // Turning by 90 degrees takes forward (0, 0, 1) to (1, 0, 0); the tolerance allows for float
    // rounding.
    EXPECT_LT(((*first.GetRotation() * Vector3(0, 0, 1)) - Vector3(1, 0, 0)).Magnitude(), 1e-5f);
    EXPECT_EQ(value.SpawnEnemy_Units[1].GetPosition(), Vector3(1, 0, 2));
    EXPECT_FALSE(value.SpawnEnemy_Units[1].GetRotation());
}

TEST(Gimmicks, WhatIsUnknownDoesNothing) {
    EXPECT_EQ(GimmickValue{.Type = "Explode"}.GetType(), GimmickValueType::None);
    // These texts give the empty range even with a radius of 3, while Sphere with the same radius
    // gives a shape.
    for (const char* type : {"", "Fan", "FreeRectangle", "Star"})
        EXPECT_EQ((GimmickRangeCreateParam{type, 3}).Create(), RangeCreateParam()) << type;
    EXPECT_EQ((GimmickRangeCreateParam{"Sphere", 3}).Create(), RangeCreateParam::Create_Sphere(3));
}

}  // namespace
}  // namespace game::data
