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

// Knows a behaviour by its row, and refuses what no object action can do.
struct RowReader final : AbstractSkillBehaviorPlayer {
    explicit RowReader(const data::SkillObjectActionBehavior* row) {
        if (!row || row->IsEmpty()) throw ArgumentException("There is no such object action");
        EXPECT_FALSE(row->EndCondition.EndConditionType == data::SkillBehaviorEndConditionType::Completed &&
                     row->Move.MoveType == data::SkillObjectActionMoveType::Fixed)
            << row->ObjectActionId << " holds its owner until it hits somebody";
    }
    bool IsNeedOwnerLock() const override { return false; }
    bool Prepare(const Ptr<ISkillContext>&, const data::SkillSequenceStartConditionDefinition&,
                 const data::SkillSequenceEndConditionDefinition&) override {
        return true;
    }
    Task<SkillBehaviorPlayerResult> Execute(Ptr<ISkillContext>, SkillBehaviorPlayerResult,
                                            SkillBehaviorPlayerInstanceId instanceId,
                                            std::shared_ptr<SkillOwnerLocker>, std::string,
                                            std::string) override {
        co_return SkillBehaviorPlayerResult(instanceId, SkillBehaviorPlayerStateType::Completed);
    }
    bool TryToGetRegisteredData(RegisteredSkillSequenceData&, int) override { return true; }
};
struct RowReaders final : Object, Implements<ISkillBehaviorPlayerFactory> {
    Ref<ISkillBehaviorPlayer> Create(data::SkillBehaviorType, const std::string& id,
                                     const Ptr<ISkillBehaviorMasterManager>& masters) override {
        return New<RowReader>(masters->GetSkillObjectActionBehavior(id));
    }
};

}  // namespace

TEST(ContentSkills, EverySkillAndAttackCanBePlayed) {
    Load<data::SkillMasterData>("skills");
    Load<data::NormalAttackSkillMasterData>("normal_attack_skills");
    Load<data::SkillSequenceMasterData>("skill_sequences");
    Load<data::SkillSequenceGroupMasterData>("skill_sequence_groups");
    Load<data::SkillObjectActionBehaviorMasterData>("skill_object_action_behaviors");
    {
        SkillStage stage;
        const auto masters = New<SkillMasterDataResolver>();
        const auto manager =
            New<SkillManager>(AppTask(), masters, masters, New<RowReaders>(), nullptr, stage.Logger());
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
