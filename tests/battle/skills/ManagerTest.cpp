/*
 * Checks what the skill manager accepts, refuses and keeps: registration, execution while the
 * owner is busy, the choice of a sequence, and cancellation. The tests work on a fresh SkillStage
 * and read the outcome from return values, the story and the list of warnings. TakeStory hands
 * over what has been told so far, and the next story begins at frame 0 again, so the place of
 * these calls matters.
 */
#include <gtest/gtest.h>

#include "battle/skills/ObjectAction.h"
#include "tests/battle/skills/SkillStage.h"

namespace game::battle {

using Trigger = SkillStage::Trigger;

TEST(SkillManager, RefusesBrokenSequencesWithAWarningThatNamesThem) {
    // The checks have an order: a lone node that waits for itself is reported as a missing start,
    // because nothing begins on its own. Only beside a proper first node is it said to depend on
    // itself.
    struct {
        std::vector<SkillStage::Node> nodes;
        std::string warning;
    } const cases[] = {
        {{}, "Bad is not contain skill sequence groups."},
        {{{.id = "a", .trigger = Trigger::AfterHit, .watched = "a"}},
         "Bad is not contain startup behavior (SkillSequenceStartConditionTriggerType = AllWays)"},
        {{{.id = "a"}, {.id = "b", .trigger = Trigger::AfterHit, .watched = "x"}},
         "Bad/b depends invalid triggerID x"},
        {{{.id = "a"}, {.id = "b", .trigger = Trigger::WithId, .watched = "b"}}, "Bad/b depends oneself b"},
        {{{.id = "a", .endWatched = "x"}}, "Bad/a depends invalid end triggerID x"},
        {{{.id = "a", .endWatched = "a"}}, "Bad/a depends oneself a"},
        {{{.id = "a"}, {.id = "a"}}, "The sequence Bad has the trigger a twice"},
    };
    for (const auto& [nodes, warning] : cases) {
        SkillStage stage;
        stage.Define("Bad", nodes);
        stage.Define("Good", {{.id = "a"}});
        EXPECT_FALSE(stage.manager->Register(stage.owner, SkillStage::SkillOf("Bad")));
        ASSERT_FALSE(stage.warnings.empty()) << warning;
        // Only the end is compared; what stands before the colon is left open.
        EXPECT_TRUE(stage.warnings.front().ends_with(": " + warning)) << stage.warnings.front();

        EXPECT_EQ(stage.Play("Bad"), "|0 Failed") << warning;
        EXPECT_EQ(stage.warnings.back(), ": Skill's skill Bad is not registered.");
        // A refused skill does not keep its owner from registering a good one.
        EXPECT_TRUE(stage.manager->Register(stage.owner, SkillStage::AttackOf("Good")));
    }
}

TEST(SkillManager, AnUnknownSequenceOrAnEmptySkillIsNotRegistered) {
    SkillStage stage;
    EXPECT_FALSE(stage.manager->Register(stage.owner, SkillStage::SkillOf("None")));
    EXPECT_FALSE(stage.manager->Register(stage.owner, data::Skill()));
    EXPECT_FALSE(stage.manager->RegisterSpecialSkill(stage.owner, SkillStage::SkillOf("")));
    // Comparing the whole list also shows that each refusal warns exactly once.
    EXPECT_EQ(stage.warnings,
              (std::vector<std::string>{": None is not defined by master data.", ": / is invalid",
                                        ": Skill Sequence Id is Null or Empty"}));
}

TEST(SkillManager, ABusyOwnerRefusesAllButASpecialSkill) {
    SkillStage stage;
    stage.Define("S", {{.id = "s", .behavior = {.duration = 4}}}, 5);
    stage.Define("A", {{.id = "a", .behavior = {.duration = 2}}});
    const auto& manager = stage.manager;
    manager->Register(stage.owner, SkillStage::SkillOf("S"));
    EXPECT_TRUE(manager->Register(stage.owner, SkillStage::AttackOf("A")));
    EXPECT_FALSE(manager->Register(stage.owner, SkillStage::AttackOf("A")));

    stage.Execute(SkillSequenceType::SpecialSkill);
    EXPECT_EQ(stage.TakeStory(), "|0 Failed");
    EXPECT_EQ(stage.warnings.back(), ": SpecialSkill is not found.");
    manager->RegisterSpecialSkill(stage.owner, SkillStage::SkillOf("A"));

    stage.Execute(SkillSequenceType::NormalAttack);
    stage.RunFrames(5);
    EXPECT_EQ(stage.TakeStory(), "|0 a1.made a1.start |3 a1.done a.end hits 0") << "it locks nobody";
    stage.Execute(SkillSequenceType::NormalAttack);
    EXPECT_TRUE(manager->CancelBy(stage.owner, SkillSequenceType::NormalAttack, false, true));
    EXPECT_TRUE(stage.TakeStory().ends_with("Canceled hits 0"));

    // Cleared so that the check below can prove that refusing a busy owner adds no warning, unlike
    // the special skill above that was not registered.
    stage.warnings.clear();
    stage.Execute(SkillSequenceType::Skill);
    EXPECT_EQ(stage.owner->lastLock.SkillFlag, SkillFlag::SuperArmor);
    EXPECT_TRUE(stage.owner->lastLock.IsOwner);
    stage.TakeStory();
    stage.Execute(SkillSequenceType::NormalAttack);
    stage.Execute(SkillSequenceType::Skill);
    EXPECT_EQ(stage.TakeStory(), "|0 Failed Failed");
    EXPECT_TRUE(stage.warnings.empty());
    // The special skill runs beside S: A with its 2 is done at 0 + 2 + 1 = 3, S with its 4 at 5.
    // Each locks and frees for itself, and each counts its runs from 1.
    stage.Execute(SkillSequenceType::SpecialSkill);
    stage.RunFrames(10);
    EXPECT_EQ(stage.TakeStory(),
              "|0 lock a1.made a1.start |3 a1.done free Completed a.end hits 0 |5 s1.done "
              "free Completed s.end hits 0");
}

TEST(SkillManager, ATimelyReleaseAndTheIndexPickTheSequence) {
    SkillStage stage;
    auto skill = SkillStage::SkillOf("S0", "Just");
    skill.Sequences.push_back(SkillStage::SkillOf("S1").Sequences.front());
    // With "-" at the end of the id the first run reads "S0-1", which the search below looks for.
    for (const auto* id : {"S0", "S1", "Just"}) stage.Define(id, {{.id = std::string(id) + "-"}});
    EXPECT_TRUE(stage.manager->Register(stage.owner, skill));

    // With two sequences, 0 and 1 pick by index, while 2 and -1 fall back to the first. A just
    // timing goes before the index.
    const struct {
        bool isJust;
        int index;
        std::string sequence;
    } cases[] = {{false, 0, "S0"}, {false, 1, "S1"}, {false, 2, "S0"}, {false, -1, "S0"}, {true, 1, "Just"}};
    for (const auto& [isJust, index, sequence] : cases) {
        SkillRangeResult range;
        range.IsJustTiming = isJust;
        stage.manager->Execute(stage.owner, SkillSequenceType::Skill, range, {}, {}, index);
        EXPECT_NE(stage.TakeStory().find(" " + sequence + "-1.start"), std::string::npos) << sequence;
    }
    // Given the skill itself instead of its registered type, an index beyond the list does not
    // fall back to the first sequence, and the callback is not called either.
    stage.manager->Execute(
        stage.owner, skill, {}, [&](const auto&) { stage.Note("told"); }, {}, 5);
    EXPECT_EQ(stage.TakeStory(), "") << "beyond the last choice nothing happens";
}

TEST(SkillManager, ASequenceIsKeptAsLongAsAnybodyHasIt) {
    SkillStage stage;
    stage.Define("S", {{.id = "a", .repeat = 3}, {.id = "b", .repeat = 12}});
    const auto other = New<SkillStage::Owner>(&stage);
    stage.manager->Register(stage.owner, SkillStage::SkillOf("S"));
    stage.manager->Register(other, SkillStage::SkillOf("S"));
    EXPECT_TRUE(stage.manager->Unregister(stage.owner));
    // This owner has nothing left to give up, while other still keeps the sequence for the lookup
    // below.
    EXPECT_FALSE(stage.manager->Unregister(stage.owner));

    const auto data = stage.manager->TryToGetRegisteredData("S");
    ASSERT_TRUE(data);
    EXPECT_EQ(data->SkillSequenceId, "S");
    EXPECT_EQ(data->EffectNames, (std::vector<std::string>{"Fire", "Spark"}));
    EXPECT_EQ(data->PreloadCountDic, (std::map<std::string, int>{{"Fire", 15}, {"Spark", 22}}));

    EXPECT_TRUE(stage.manager->Unregister(other));
    EXPECT_FALSE(stage.manager->TryToGetRegisteredData("S"));
}

TEST(SkillManager, OnlyAnObjectThatStillFliesMayBeSpared) {
    SkillStage stage;
    // The run of a ends within Execute, which frees the owner, while b would go on until 0 + 3 + 1
    // = 4.
    stage.Define("S", {{.id = "a"},
                       {.id = "b", .trigger = Trigger::WithId, .watched = "a", .behavior = {.duration = 3}}});
    stage.Execute(SkillStage::SkillOf("S"));
    EXPECT_EQ(stage.owner->locks, 0);
    // With the first flag set, a skill that no longer locks its owner is left running, and false
    // says that nothing was cancelled.
    EXPECT_FALSE(stage.manager->CancelBy(stage.owner, SkillSequenceType::Skill, true, true));
    EXPECT_TRUE(stage.manager->CancelBy(stage.owner, SkillSequenceType::Skill, false, true));
    // Two frames are short of b's own end at 4, so it is the cancellation that has brought the
    // stage to rest.
    stage.RunFrames(2);
    EXPECT_TRUE(stage.IsAtRest());
}

}  // namespace game::battle
