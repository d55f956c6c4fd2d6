#include "battle/ai/CharacterAIControllers.h"

#include "battle/ai/ChaseStrategies.h"
#include "battle/ai/PointStrategies.h"
#include "tests/battle/ai/UnitFixture.h"
#include "tests/battle/units/TestCharacter.h"

namespace game::battle {
namespace {

class CharacterAITest : public CharacterFixture {
protected:
    static std::string NextMove(const Ptr<Unit>& unit) {
        unit->Step();
        unit->ai->UnbindAgent();  // so that the same move is told again
        unit->ai->BindAgent(unit);
        return unit->told.back().substr(1);
    }
};

TEST_F(CharacterAITest, AnEnemyRatherFightsThanFlees) {
    const auto enemy = Unit::Create<EnemyAIController>({});
    const auto player = Unit::Create({5, 0, 0});
    EXPECT_EQ(NextMove(enemy), "Stop");
    enemy->ai->SetHomePosition(Vector3{1, 0, 0});
    EXPECT_EQ(NextMove(enemy), "ToHome");
    enemy->ai->SetEscapePosition(Vector3{9, 0, 0});
    EXPECT_EQ(NextMove(enemy), "Escape");
    enemy->ai->SetCurrentTarget(player);
    enemy->ai->UpdateAI();  // the battle begins
    EXPECT_EQ(NextMove(enemy), "Chase");
}

TEST_F(CharacterAITest, APivotMovesAsItsPartyDoes) {
    const auto pivot = Unit::Create<PartyAIController>({});
    const auto ai = Cast<PartyAIController>(pivot->ai);
    ai->Setup(pivot);
    for (const auto& [state, name] :
         {std::pair(PartyMoveStateType::Stop, "Stop"), std::pair(PartyMoveStateType::ChaseTarget, "Chase"),
          std::pair(PartyMoveStateType::MoveToHome, "ToHome")}) {
        pivot->partyState = state;
        EXPECT_EQ(NextMove(pivot), name);
    }
}

TEST_F(CharacterAITest, ADyingLeaderGoesOnWithWhatHeDoes) {
    for (const auto type : {PlayerType::Leader, PlayerType::Member}) {
        const auto player = TestCharacter::Create({}, TargetType::Player);
        const auto ai = player->GetSceneObject()->AddComponent<PlayerAIController>();
        ai->Setup(player, [type] { return type; });
        ai->BindAgent(player);
        ai->AddPriorityMoveStrategy(CreateStrategy<MoveStrategy_Warp>(MoveStrategyParam_Warp()));
        ai->OnDeadStart();
        EXPECT_EQ(ai->HasPriorityMoveStrategy(), type == PlayerType::Leader);
    }
}

TEST_F(CharacterAITest, AFollowerStopsWhenThePartyReachesItsLeadersTarget) {
    const auto leader = TestCharacter::Create({0, 0, 0}, TargetType::Player);
    const auto member = TestCharacter::Create({0, 0, 1}, TargetType::Player);
    const auto enemy = TestCharacter::Create({3, 0, 0});
    for (const auto& each : {leader, member}) {
        each->AttackRange = world::RangeSphere(1, each->GetTransform());
        each->BaseAIController()->SetCurrentTarget(enemy);
    }
    Vector3 center;
    MoveStrategyParam_ChaseFollow param;
    param.Getter_PartyMembers = [&](auto& members) { members = {leader, member}; };
    param.Getter_VignetteCenter = [&] { return center; };
    const auto follow = CreateStrategy<MoveStrategy_ChaseFollow>(param);
    follow->SetInterface(member, member->BaseAIController());

    EXPECT_EQ(follow->Execute().ActionType, AIMoveActionType::ToTarget);
    EXPECT_EQ(follow->MoveStrategyState, MoveStrategyState_ChaseFollow::Running);
    leader->GetTransform()->SetPosition({2, 0, 0});
    follow->Execute();
    EXPECT_EQ(follow->MoveStrategyState, MoveStrategyState_ChaseFollow::End_Completed);
    center = {-2, 0, 0};
    EXPECT_EQ(follow->Execute().ActionType, AIMoveActionType::ToTarget) << "far from the centre, all must";
    member->GetTransform()->SetPosition({3, 0, 1});
    follow->Execute();
    EXPECT_TRUE(follow->IsCompleted());
    follow->OnExitStrategy();
    EXPECT_EQ(follow->MoveStrategyState, MoveStrategyState_ChaseFollow::None);
}

}  // namespace
}  // namespace game::battle
