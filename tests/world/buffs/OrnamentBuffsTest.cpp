/*
 * Checks how ornaments turn into buffs: how a value is split among members, which of several
 * similar buffs counts, and which ornaments apply to a character. The first two tests hand setup
 * infos, each with a level and buff ids, to the setupper and read the result from the module. The
 * last two look at the step before, where triggers decide which infos are made at all.
 */
#include "world/buffs/OrnamentBuffs.h"

#include "data/records/UserCharacter.h"
#include "tests/world/buffs/BuffFixture.h"

namespace game::world {

class OrnamentBuffSetupTest : public BuffFixture {};

TEST_F(OrnamentBuffSetupTest, MembersShareWhatIsAdded) {
    // Shares are cut toward zero, and the member with the rest gets what the others leave: 10
    // among 3 gives 3, 3 and 4, and -7 between 2 gives -3 and -4. 2.9 between 2 is cut to 1, but a
    // single member with the rest keeps all 2.9. Multipliers and the move speed are not split, so
    // each member has the full 10.
    const struct {
        const char *effectType, *reflectType;
        double value;
        int members;
        bool withRest;
        double share;
    } cases[] = {
        {"Status_Attack", "PreAdd", 10, 3, false, 3},         {"Status_Attack", "PreAdd", 10, 3, true, 4},
        {"Status_Attack", "PostAdd", -7, 2, false, -3},       {"Status_Attack", "PostAdd", -7, 2, true, -4},
        {"Status_Attack", "PreAdd", 2.9, 2, false, 1},        {"Status_Attack", "PreAdd", 2.9, 1, true, 2.9},
        {"Status_Attack", "StackMultiply", 10, 3, false, 10}, {"Param_MoveSpeed", "PreAdd", 10, 3, false, 10},
    };
    for (const auto& each : cases) {
        SetRows({{.BuffId = "b",
                  .EffectType = each.effectType,
                  .EffectValues = {0, each.value},
                  .EffectTimes = {-1},
                  ._EffectReflectType = each.reflectType}});
        // The leading 2 is the level, which picks the second value of the row. The first is 0, so
        // a wrong level would show.
        const std::vector<OrnamentBuffSetupInfo> infos{{2, {"b"}, each.members, each.withRest}};
        int setUp = 0;
        OrnamentBuffSetupper::SetupOrnamentBuffs(module, infos, [&](auto&) { ++setUp; });
        EXPECT_EQ(module->GetBuffContainerFirst(BuffId("b"))->Value().Value_Double0, each.share)
            << &each - cases;
        EXPECT_EQ(setUp, 1);
        module->UnregisterBuffAll();
    }
}

// One of a higher rank begins below what a trained one has reached. What doesn't grow goes by the rank.
TEST_F(OrnamentBuffSetupTest, OfAKindTheStrongestCountsWhereverItStands) {
    // The values are listed by level, and the rank becomes the priority within the group.
    const auto row = [](const char* id, const char* effectType, std::vector<double> values, const char* group,
                        int rank) {
        return data::Buff{.BuffId = id,
                          .EffectType = effectType,
                          .EffectValues = std::move(values),
                          .EffectTimes = {-1},
                          .OverwriteGroup = group,
                          .Priority = rank,
                          ._EffectReflectType = "PreAdd"};
    };
    SetRows({row("lamp1", "Status_Attack", {6, 10, 14}, "lamp", 1),
             row("lamp2", "Status_Attack", {12, 20}, "lamp", 2),
             row("kettle", "Status_Attack", {100}, "kettle", 1),
             row("clock1", "Param_SkillCoolTimeDownSpeed", {9}, "clock", 1),
             row("clock2", "Param_SkillCoolTimeDownSpeed", {8}, "clock", 2)});
    // Each group counts once, with its strongest value at the given level. lamp1 at level 3 has 14
    // and beats lamp2 at level 1 with 12, despite the lower rank; at level 2 lamp2 has 20 and
    // wins. Two equal lamps give 20, not 40. The kettle is in a group of its own and adds up: 100
    // + 10 = 110. The clocks have a single value each, so the higher rank wins with 8 over 9.
    const struct {
        const char* effectType;
        OrnamentBuffSetupInfo one, other;
        double together;
    } cases[] = {
        {"Status_Attack", {1, {"lamp1"}}, {2, {"lamp1"}}, 10},
        {"Status_Attack", {3, {"lamp1"}}, {1, {"lamp2"}}, 14},
        {"Status_Attack", {3, {"lamp1"}}, {2, {"lamp2"}}, 20},
        {"Status_Attack", {2, {"lamp2"}}, {2, {"lamp2"}}, 20},
        {"Status_Attack", {1, {"lamp1", "kettle"}}, {2, {"lamp1"}}, 110},
        {"Param_SkillCoolTimeDownSpeed", {3, {"clock1"}}, {1, {"clock2"}}, 8},
    };
    for (const auto& each : cases) {
        // Both orders are tried, since the outcome must not depend on which buff was registered
        // first.
        for (const auto& infos : {std::vector{each.one, each.other}, std::vector{each.other, each.one}}) {
            OrnamentBuffSetupper::SetupOrnamentBuffs(module, infos);
            EXPECT_EQ(Value(BuffEffectType(each.effectType), 0), each.together) << &each - cases;
            module->UnregisterBuffAll();
        }
    }
}

TEST_F(OrnamentBuffSetupTest, OrnamentsWakeForWhoeverSuitsThem) {
    SetRows({{.BuffId = "b", .EffectTimes = {-1}}});
    std::vector<data::Ornament> rows{{.OrnamentId = "lamp", .AdditionalBuffIds = {"b"}},
                                     {.OrnamentId = "plain"}};
    // Set directly in its finished form, as these rows are not built up from text.
    rows[0].AdditionalBuffTriggerParam = {data::EnumTriggerType::Character, "C1"};
    data::Master<data::OrnamentMasterData>().SetAll(std::move(rows));
    const std::vector<data::UserFriendOrnament> ornaments{{.OrnamentId = "lamp", .Rank = 1},
                                                          {.OrnamentId = "plain", .Rank = 1},
                                                          {.OrnamentId = "lamp", .Rank = 1}};
    const auto count = [&](const char* characterId) {
        // There are two places for three ornaments, so the third is passed over although it is a
        // lamp like the first.
        const OrnamentAdditionalBuffSetupParam param{characterId, "", {{}, {}}};  // the third stands nowhere
        const auto infos = param.CreateSetupperInfo(ornaments, [](const auto&) { return 7; });
        // Multiplies the number of infos, the level and the buff ids into one figure. For C1 it is
        // 1 * 7 * 1 = 7; an info for the third ornament or for the plain one, which has no buffs,
        // would double it.
        return infos.empty() ? 0 : infos.size() * infos[0].Level * infos[0].BuffIds.size();
    };
    EXPECT_EQ(count("C1"), 7u);
    EXPECT_EQ(count("C2"), 0u);
}

TEST(OrnamentTrigger, NamesItsElementInAnyCase) {
    data::Ornament ornament;
    ornament.TriggerType = "DioramaElement";
    ornament.TriggerTargetId = "red";
    // Turns the two texts above into the trigger parameter, so it has to come after them. The
    // lower-case "red" must still find the element.
    ornament.Buildup();
    const auto matches = [&](data::EnumElementType element) {
        // The trigger asks for an element, so the character id given along with it doesn't decide
        // the match.
        return data::OrnamentAdditionalBuffConditionParamExtension::IsMatch(
            ornament.AdditionalBuffTriggerParam, {"C1", element, ""});
    };
    EXPECT_TRUE(matches(data::EnumElementType::Red));
    EXPECT_FALSE(matches(data::EnumElementType::Blue));
}

}  // namespace game::world
