/*
 * Looks up values in the game's fixed tables and evaluates its small formula language, with the
 * stress on inputs at or beyond the edge of a table. Lookups there answer with an empty text, a
 * default or the nearest entry, and the one for rarity icons with an exception. The formula tests
 * first build texts that show the order of operations, then combine enum flags.
 */
#include <gtest/gtest.h>

#include "framework/math/EnumFlag.h"
#include "framework/settings/AnimationParam.h"
#include "framework/settings/BattleLayout.h"
#include "framework/settings/EffectNames.h"
#include "framework/settings/EvalDefinitionValueFormula.h"
#include "framework/settings/GameConfigParam.h"
#include "framework/settings/ModelResources.h"
#include "framework/settings/SpriteTagDef.h"
#include "framework/settings/UIResources.h"

using namespace game;

TEST(GameConfigParam, CombosRaiseRatingAndDamage) {
    // A count takes the rating of the highest step it has reached: 10 is the first to have one, 49
    // is at 2, and 9 and negative counts give -1.
    const std::pair<int, int> ratings[] = {{-5, -1}, {9, -1}, {10, 0}, {49, 2}, {1000, 3}};
    for (const auto [count, rating] : ratings) {
        EXPECT_EQ(static_cast<int>(GameConfigParam::FindCombParam(count).EvalulationType), rating) << count;
    }
    EXPECT_EQ(GameConfigParam::GetDamageRateText(9), "");
    EXPECT_EQ(GameConfigParam::GetDamageRateText(250), "+10% damage");
    EXPECT_FLOAT_EQ(GameConfigParam::GetDamageRate(57), 0.05f);
    // 15 and 16 lie on either side of a price step, so a comparison that is off by one shows here.
    EXPECT_EQ(GameConfigParam::Status_CalcTrainingCoin(15), 10);
    EXPECT_EQ(GameConfigParam::Status_CalcTrainingCoin(16), 20);
}

TEST(EnemyAIOverrideParam, FindsTheBehaviourOfASkillKind) {
    const auto nameOf = [](EnumSkillKind kind) {
        return std::string(
            EnemyAIOverrideParamExtension::GetParam(GameConfigParam::EnemyAIOverrideParams, kind).AIName);
    };
    EXPECT_EQ(nameOf(EnumSkillKind::None), "Boss_Skill90");
    // A kind without an entry yields a parameter with an empty name, not a failure; None does have
    // an entry.
    EXPECT_EQ(nameOf(EnumSkillKind::MoveAndBuff), "");
}

TEST(MoveBrakingParam, SlowsDownNearTheGoal) {
    const auto& braking = GameConfigParam::MoveBrakingParam_Character;
    EXPECT_FLOAT_EQ(braking.CalcSpeedRate(2.5f, 0), 0.5f);
    // At the goal a tenth of the speed is left, so the mover does not stall just before it; far
    // away the rate stops at 1.
    EXPECT_FLOAT_EQ(braking.CalcSpeedRate(0.0f, 0), 0.1f);
    EXPECT_FLOAT_EQ(braking.CalcSpeedRate(WrappedFloat::PositiveInfinity, 0), 1);
    // Without a distance the last argument comes back as it is, even above 1.
    EXPECT_FLOAT_EQ(braking.CalcSpeedRate(WrappedFloat::None, 0, 7), 7);
}

TEST(ResourceNames, AreFilledWithElementRankAndLevel) {
    EXPECT_EQ(WorldMapResources::SearchQuestModelPath(EnumElementType::Green),
              "Prefabs/World/Wor_QuestBaseS_Green");
    EXPECT_EQ(WorldMapResources::SearchQuestModelPath(EnumElementType::Unknown), "Prefabs/World/");
    EXPECT_EQ(WorldMapResources::GetShipResName(EnumElementType::Unknown), "Wor_ShipNormal_Normal");
    EXPECT_EQ(ElementResources::GetElementResName_Num("A{0}", EnumElementType::Blue), "A0002");
    EXPECT_EQ(ElementResources::GetElementAlias(EnumElementType::Max), "PUR");
    EXPECT_STREQ(EffectNames::GetDropEffect(0), "Drop_Base");
    EXPECT_STREQ(EffectNames::GetDropEffect(9), "Drop_Rainbow");
    EXPECT_EQ(UIResources::Rank::GetFrameResName(5), "CharacterIcon_RaritySR");
    EXPECT_EQ(UIResources::Rank::GetFrameResName(0), "");
    EXPECT_EQ(UIResources::IconHelper::GetItemIconPath("Item_02_000000"), UIResources::Common::CoinIconPath);
    EXPECT_EQ(UIResources::IconHelper::GetDifficultyLevelIconPath(3),
              "Image/SeaDangerLevel/UI_SeaDangerLevel03[UI_SeaDangerLevel03]");
    EXPECT_EQ(SpriteTagDef::GetSpriteIcon("Item_01_000000"), "<sprite name=UI_CmnIcon02>");
    EXPECT_EQ(SpecialSkillCutInResources::GetCharacterLocPath(3), "Prefabs/Demo/Demo_Cut_CharacterLoc_03");
    EXPECT_THROW(TextIcon::GetRarity(4), platform::IndexOutOfRangeException);
}

TEST(BattleLayout, TriggersAreNamedByTheirMembers) {
    using Layout = InGame_UILayoutBattle_static;
    EXPECT_EQ(Layout::GetUpperWindowTriggerName(Layout::UpperWindowTrigger::BossIn), "BossIn");
    EXPECT_EQ(Layout::GetCardAnimName(Layout::CardAnimName::_Invalid), "");
    EXPECT_EQ(Layout::GetCardAnimHash(Layout::CardAnimName::_Max), 0);
    EXPECT_EQ(Layout::GetCardAnimHash(Layout::CardAnimName::Idle), platform::NameHash("Idle"));
    EXPECT_EQ(AnimationParam::AnimatorHash_Idle, platform::NameHash("Idle"));
}

namespace {
// Each value is a bit of its own, so formulas can combine them: Player|Enemy is 1|2 = 3.
ENUM(Kind, Player = 1, Enemy = 2, FieldObject = 4, EnemyGroup = 8);
}

TEST(Formula, PrecedenceAndWhatIsMissing) {
    // Texts show in which order the operators are applied.
    const auto eval = [](std::string_view formula) {
        return EvalDefinitionValueFormula<std::string>::Eval(
            formula, [](const std::string& name) { return name.empty() ? std::string("_") : name; },
            [](const auto& a, const auto& b) { return "(" + a + "&" + b + ")"; },
            [](const auto& a, const auto& b) { return "(" + a + "|" + b + ")"; },
            [](const auto& a) { return "!" + a; });
    };
    // & binds tighter than |, and ! tighter than both. A missing right side of | is dropped, while
    // after & it makes the result empty; between two | the lookup gets an empty name and answers
    // with _. A name directly before ! is lost. Blanks and hyphens vanish inside names, and
    // unbalanced parentheses are put up with.
    const std::pair<const char*, const char*> cases[] = {
        {"", ""},
        {"  ", ""},
        {"A|B&C", "(A|(B&C))"},
        {"!A&B", "(!A&B)"},
        {"!(A|B)&C|D", "((!(A|B)&C)|D)"},
        {"((A))", "A"},
        {"(A|B", "(A|B)"},
        {"A|B)", "(A|B)"},
        {"A|", "A"},
        {"A&", ""},
        {"A!", "!"},
        {"A!B", "!B"},
        {"!!A", "!!A"},
        {"A||B", "((A|_)|B)"},
        {"A | B C", "(A|BC)"},
        {"Pla-yer", "Player"},
    };
    for (const auto& [formula, expected] : cases) EXPECT_EQ(eval(formula), expected) << formula;
    // Nesting this deep has to end in an exception before it uses up the stack.
    EXPECT_THROW(eval(std::string(100'000, '(')), platform::FormatException);
}

TEST(EnumFlag, FormulasOfNames) {
    const auto eval = [](std::string_view formula) { return static_cast<int>(EvalEnumFlag<Kind>(formula)); };
    EXPECT_EQ(eval("Player|Enemy"), 3);
    EXPECT_EQ(eval("(Player|Enemy)&Enemy"), 2);
    EXPECT_EQ(eval("Player|player"), 1);
    EXPECT_EQ(eval("Player|5"), 5);
    // ! flips the bits: ~1 & 15 = 14, where the 15 keeps out the higher bits.
    EXPECT_EQ(eval("!Player&15"), 14);
}
