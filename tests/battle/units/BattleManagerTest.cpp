#include "battle/units/PartyGauges.h"
#include "tests/battle/units/AttackStage.h"

namespace game::battle {
namespace {

using BattleManagerTest = AttackStage;

TEST_F(BattleManagerTest, AttacksWaitForTheirTurnAndThoseThatTheyCauseComeLast) {
    manager->Attack(nullptr, Action(AttackActionType::Heal, enemy));
    manager->Attack(player->QueryAttacker(), Action(AttackActionType::Heal, enemy, 3));
    manager->Attack(player->QueryAttacker(), Action(AttackActionType::Heal, enemy, 4));
    EXPECT_TRUE(notes->damages.empty()) << "nothing is resolved at once";
    manager->UpdateScene();
    ASSERT_EQ(notes->damages.size(), 2u);
    EXPECT_EQ(notes->damages[0].Value.DoubleValue, 3);
    EXPECT_EQ(notes->damages[1].Value.DoubleValue, 4);
    EXPECT_EQ(notes->told, (std::vector<std::string>{"before", "after", "before", "after"}));

    manager->Attack(player->QueryAttacker(), Action(AttackActionType::Heal, enemy));
    manager->CancelBattleActionAll();
    manager->UpdateScene();
    EXPECT_EQ(notes->damages.size(), 2u) << "what still waited is dropped";
}

TEST_F(BattleManagerTest, FlagsAndFixedDamageSayWhatHappens) {
    auto onlyTold = Action(AttackActionType::Heal, enemy);
    onlyTold.SetFlag(AttackActionFlag::NotificationOnly, true);
    manager->Attack(player->QueryAttacker(), onlyTold);
    manager->Attack(player->QueryAttacker(), Action(AttackActionType::Dot, enemy));
    manager->UpdateScene();
    EXPECT_EQ(notes->told, (std::vector<std::string>{"before", "before", "after"}));
    EXPECT_TRUE(notes->damages.empty()) << "no formula for damage over time";

    manager->Attack(player->QueryAttacker(), Action(AttackActionType::Dot, enemy),
                    DamageParam{DamageType::HP, 40});
    auto nothing = Action(AttackActionType::Dot, enemy);
    nothing.SetFlag(AttackActionFlag::SkipZeroDamage, true);
    manager->Attack(player->QueryAttacker(), nothing, DamageParam{DamageType::HP, 0.5});
    manager->UpdateScene();
    EXPECT_EQ(enemy->CharacterStatus().HP(), 60);
    EXPECT_EQ(notes->damages.size(), 1u);
}

TEST_F(BattleManagerTest, ABossThatDiesByOneHitEndsTheBattleAndIsRemembered) {
    manager->OnInitializedEnemy(enemy, nullptr, {true, true});
    manager->Attack(player->QueryAttacker(), Action(AttackActionType::Attack, enemy),
                    DamageParam{DamageType::HP, 100});
    EXPECT_FALSE(manager->IsDestroyBoss());
    manager->UpdateScene();
    EXPECT_TRUE(manager->IsDestroyBoss());
    EXPECT_TRUE(logger->Log().IsBossOneHitKnockOut);
    EXPECT_TRUE(logger->Log().IsEscapeEnemyDestroyed);
    EXPECT_EQ(std::ranges::count(notes->told, "end"), 1);
}

}  // namespace
}  // namespace game::battle
