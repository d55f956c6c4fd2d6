#include <gtest/gtest.h>

#include "battle/skills/SkillMasterDataResolver.h"
#include "data/master/MasterTables.h"
#include "platform/file/File.h"
#include "platform/record/Json.h"
#include "tests/battle/skills/SkillStage.h"

namespace game::battle {
namespace {

template <class Table>
void Load(const std::string& name) {
    auto rows = ReadJson<std::vector<typename Table::Row>>(
        File::ReadAllText("content/master/master_" + name + ".json"));
    for (auto& row : rows) {
        if constexpr (requires { row.Buildup(); }) row.Buildup();
    }
    data::Master<Table>().SetAll(std::move(rows));
}

}  // namespace

TEST(ContentSkills, EverySkillAndAttackCanBePlayed) {
    Load<data::SkillMasterData>("skills");
    Load<data::NormalAttackSkillMasterData>("normal_attack_skills");
    Load<data::SkillSequenceMasterData>("skill_sequences");
    Load<data::SkillSequenceGroupMasterData>("skill_sequence_groups");
    Load<data::SkillObjectActionBehaviorMasterData>("skill_object_action_behaviors");
    Load<data::SkillObjectActionEffectMasterData>("skill_object_action_effects");
    Load<data::SkillBehaviorVisualMasterData>("skill_behavior_visuals");
    Load<data::SkillCharacterMoveBehaviorMasterData>("skill_character_move_behaviors");
    Load<data::SkillAdditionalVisualBehaviorMasterData>("skill_additional_visual_behaviors");
    for (const auto& action : data::Master<data::SkillObjectActionBehaviorMasterData>().GetAll()) {
        EXPECT_FALSE(action.EndCondition.EndConditionType == data::SkillBehaviorEndConditionType::Completed &&
                     action.Move.MoveType == data::SkillObjectActionMoveType::Fixed)
            << action.ObjectActionId << " holds its owner until it hits somebody";
    }
    {
        SkillStage stage;
        const auto masters = New<SkillMasterDataResolver>();
        const auto manager =
            New<SkillManager>(AppTask(), masters, masters, Ptr<ISkillBehaviorExternalDependencyResolver>(),
                              nullptr, stage.Logger());
        for (const auto& skill : data::Master<data::SkillMasterData>().GetAll())
            EXPECT_TRUE(manager->Register(stage.owner, skill)) << skill.SkillId;
        for (const auto& attack : data::Master<data::NormalAttackSkillMasterData>().GetAll())
            EXPECT_TRUE(manager->Register(stage.owner, attack)) << attack.NormalAttackSkillId;
        EXPECT_EQ(stage.warnings, std::vector<std::string>());
        manager->Dispose();
    }
    data::MasterDataManager::Destroy();
}

}  // namespace game::battle
