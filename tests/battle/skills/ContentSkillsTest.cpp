/*
 * Holds the rows the game is played with against rules that the rows alone cannot enforce. Each
 * test loads the tables it needs into the shared master data, goes through them, and destroys the
 * master data at the end so that the next test starts without them. The first test also registers
 * the skills and attacks with a real manager, and the others compare rows with one another.
 */
#include <gtest/gtest.h>

#include <map>

#include "battle/skills/SkillMasterDataResolver.h"
#include "data/master/MasterTables.h"
#include "data/rows/CharacterRows.h"
#include "tests/battle/skills/SkillStage.h"
#include "tests/data/WorldRows.h"

namespace game::battle {

TEST(ContentSkills, EverySkillAndAttackCanBePlayed) {
    data::LoadWorldRows<data::SkillMasterData>("skills");
    data::LoadWorldRows<data::NormalAttackSkillMasterData>("normal_attack_skills");
    data::LoadWorldRows<data::SkillSequenceMasterData>("skill_sequences");
    data::LoadWorldRows<data::SkillSequenceGroupMasterData>("skill_sequence_groups");
    data::LoadWorldRows<data::SkillObjectActionBehaviorMasterData>("skill_object_action_behaviors");
    data::LoadWorldRows<data::SkillObjectActionEffectMasterData>("skill_object_action_effects");
    data::LoadWorldRows<data::SkillBehaviorVisualMasterData>("skill_behavior_visuals");
    data::LoadWorldRows<data::SkillCharacterMoveBehaviorMasterData>("skill_character_move_behaviors");
    data::LoadWorldRows<data::SkillAdditionalVisualBehaviorMasterData>("skill_additional_visual_behaviors");
    // A fixed object has no way to complete, so with this end condition a hit would be the one
    // thing to end it.
    for (const auto& action : data::Master<data::SkillObjectActionBehaviorMasterData>().GetAll()) {
        EXPECT_FALSE(action.EndCondition.EndConditionType == data::SkillBehaviorEndConditionType::Completed &&
                     action.Move.MoveType == data::SkillObjectActionMoveType::Fixed)
            << action.ObjectActionId << " holds its owner until it hits somebody";
    }
    {
        // The block makes stage and manager go before the tables are destroyed, since the rows are
        // handed over by reference.
        SkillStage stage;
        // One resolver answers for the sequences and for the behaviours alike.
        const auto masters = New<SkillMasterDataResolver>();
        const auto manager =
            New<SkillManager>(AppTask(), masters, masters, Ptr<ISkillBehaviorExternalDependencyResolver>(),
                              nullptr, stage.Logger());
        for (const auto& skill : data::Master<data::SkillMasterData>().GetAll()) {
            EXPECT_TRUE(manager->Register(stage.owner, skill)) << skill.SkillId;
            // Each skill is tried on an owner who has no other.
            manager->Unregister(stage.owner);
        }
        for (const auto& attack : data::Master<data::NormalAttackSkillMasterData>().GetAll())
            EXPECT_TRUE(manager->Register(stage.owner, attack)) << attack.NormalAttackSkillId;
        // Compared with an empty list instead of asking for its size, so that a failure prints the
        // warnings themselves.
        EXPECT_EQ(stage.warnings, std::vector<std::string>());
        manager->Dispose();
    }
    data::MasterDataManager::Destroy();
}

// Enemies stop where they can strike, and a crew that nobody steers stays where it is.
TEST(ContentSkills, WhoeverIsStruckReachesHisFoeToo) {
    data::LoadWorldRows<data::CharacterParameterMasterData>("character_parameters");
    // One entry for each different distance, with the first character that has it, as `emplace`
    // leaves an existing key alone. One entry in all means that everybody strikes equally far, and
    // if there are more, the message names an example of each. A table without rows fails too.
    std::map<float, std::string> reaches;
    for (const auto& each : data::Master<data::CharacterParameterMasterData>().GetAll())
        reaches.emplace(each.AttackDistance, each.ParameterId);
    EXPECT_EQ(reaches.size(), 1u) << testing::PrintToString(reaches);
    data::MasterDataManager::Destroy();
}

// On auto mode a crew uses nothing that nobody would feel.
TEST(ContentSkills, WhatHappensAroundItsOwnerReachesWhomHandsReach) {
    data::LoadWorldRows<data::CharacterParameterMasterData>("character_parameters");
    data::LoadWorldRows<data::SkillMasterData>("skills");
    for (const auto& each : data::Master<data::CharacterParameterMasterData>().GetAll()) {
        // `Get` is dereferenced unchecked, so every character's `SkillId` needs a row in the
        // table.
        const auto& skill = *data::Master<data::SkillMasterData>().Get(each.SkillId);
        // Heals and buffs are left out, because they need not reach a foe.
        const bool isForFriends =
            skill.SkillKind == EnumSkillKind::Heal || skill.SkillKind == EnumSkillKind::Buff;
        if (!isForFriends) EXPECT_GE(skill.AutoUseSkillRadius(), each.AttackDistance) << skill.SkillId;
    }
    data::MasterDataManager::Destroy();
}

// A crew stands still as long as one of them has an enemy in reach: who stayed where a skill took him would
// fight alone.
TEST(ContentSkills, WhoeverLeavesHisFriendsForASkillComesBack) {
    using Goal = data::SkillCharacterMoveGoalType;
    data::LoadWorldRows<data::SkillSequenceGroupMasterData>("skill_sequence_groups");
    data::LoadWorldRows<data::SkillCharacterMoveBehaviorMasterData>("skill_character_move_behaviors");
    // The goal of the owner's last move in each sequence. A later step overwrites an earlier one,
    // so a leap to the target followed by a way back leaves `StartPosition`. This counts on the
    // table listing the steps of a sequence in the order of play.
    std::map<std::string, Goal> lastGoals;
    for (const auto& step : data::Master<data::SkillSequenceGroupMasterData>().GetAll()) {
        const auto* move =
            data::Master<data::SkillCharacterMoveBehaviorMasterData>().Get(step.FireBehaviorId);
        // `move` is null for a step that fires some other kind of behaviour, and such a step
        // changes nothing.
        if (move && move->Group.TargetType == data::SkillCharacterMoveBehaviorTargetType::OwnerOnly)
            lastGoals[step.SkillSequenceId] = move->Move.GoalType;
    }
    // Without this the loop below would pass on an empty map.
    EXPECT_FALSE(lastGoals.empty());
    for (const auto& [sequence, goal] : lastGoals) EXPECT_EQ(goal, Goal::StartPosition) << sequence;
    data::MasterDataManager::Destroy();
}

}  // namespace game::battle
