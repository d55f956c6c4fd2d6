#include "tests/battle/units/TestCharacter.h"

namespace game::battle {
namespace {

using world::EventListenerHelper;
using world::EventSubscribeKey;
using world::EventSubscribeType;

class CharacterTest : public CharacterFixture {};

TEST_F(CharacterTest, RefusedDamageSaysWhyAndDoesNothing) {
    const auto enemy = TestCharacter::Create({0, 0, 0});
    const auto player = TestCharacter::Create({3, 0, 0}, TargetType::Player);
    const auto friendly = TestCharacter::Create({0, 0, 3});
    {
        const auto invincible = enemy->AutoReleaseInvincible();
        const auto second = enemy->AutoReleaseInvincible();
        second->Dispose();
        EXPECT_EQ(Hit(enemy, player, 10).InvalidReasonType, DamageInvalidReasonType::Invincible);
        EXPECT_TRUE(Hit(enemy, friendly, 10).IsHit()) << "one's own team gets through";
        EXPECT_TRUE(Hit(enemy, player, 5, DamageType::Heal).IsHit());
        const auto ignoring = enemy->AutoReleaseCharacterStateFlag(CharacterStateFlag::IgnoreDamage);
        EXPECT_EQ(Hit(enemy, player, 10).InvalidReasonType, DamageInvalidReasonType::IgnoreDamage);
    }
    EXPECT_EQ(enemy->CharacterStatus().HP(), 95);
    EXPECT_TRUE(Hit(enemy, player, 10).IsHit());
    EXPECT_EQ(enemy->TotalReceivedDamage, 20) << "heals don't count";
    Hit(enemy, player, 1000, DamageType::Heal);
    EXPECT_EQ(enemy->CharacterStatus().HP(), 100);
}

TEST_F(CharacterTest, AKilledCharacterDiesOnce) {
    const auto enemy = TestCharacter::Create();
    const auto player = TestCharacter::Create({3, 0, 0}, TargetType::Player);
    enemy->SetCharacterStateFlag(CharacterStateFlag::IsInvincibleForTutorial, true);
    EXPECT_FALSE(Hit(enemy, player, 500).IsDead);
    EXPECT_EQ(enemy->CharacterStatus().HP(), 1);
    enemy->SetCharacterStateFlag(CharacterStateFlag::IsInvincibleForTutorial, false);

    int deaths = 0;
    enemy->AddEventListener({EventSubscribeType::Character_DeadStart, {}},
                            EventListenerHelper::Func([&] { ++deaths; }));
    EXPECT_TRUE(Hit(enemy, player, 5).IsDead);
    EXPECT_EQ(Hit(enemy, player, 5).InvalidReasonType, DamageInvalidReasonType::Dead);
    EXPECT_EQ(deaths, 1);
    EXPECT_TRUE(enemy->IsCharacterStateFlag(CharacterStateFlag::DeadStart));
    enemy->told.clear();
    enemy->UpdateScene();
    enemy->UpdateScene();
    EXPECT_EQ(enemy->told, std::vector<std::string>{"dies"});
    EXPECT_TRUE(enemy->IsValidPlayEffect());
    enemy->OnDeadEnd();
    EXPECT_FALSE(enemy->IsCharacterStateFlag(CharacterStateFlag::DeadWait));
    EXPECT_FALSE(enemy->IsValidPlayEffect()) << "it is out of play";
}

TEST_F(CharacterTest, AHitWithForcePushesAwayAndThenHoldsStill) {
    const auto enemy = TestCharacter::Create({0, 0, 0});
    const auto player = TestCharacter::Create({-2, 0, 0}, TargetType::Player);
    AttackAction action;
    action.SkillParam.KnockBackParam = {AttackKnockBackDirectionType::Normal, 10, 0.5f, {}, {}};
    {
        const auto armor = enemy->AutoReleaseSuperArmor();
        Hit(enemy, player, 1, DamageType::HP, action);
        EXPECT_FALSE(enemy->HasContinuationMove());
    }
    Hit(enemy, player, 1, DamageType::HP, action);
    EXPECT_TRUE(enemy->HasContinuationMove());
    EXPECT_FALSE(enemy->IsKnockbacking());
    for (int i = 0; i < 60 && !enemy->IsKnockbacking(); ++i) {
        enemy->UpdateScene();
        enemy->PostUpdateScene();
        Run(1.0f / 30);
    }
    EXPECT_TRUE(enemy->IsKnockbacking());
    EXPECT_GT(enemy->GetTransform()->Position().x, 0.5f);
}

// Each change lasts as long as somebody wants it, and of several the right one counts.
TEST_F(CharacterTest, HandlesOfOneKindGoTogether) {
    const auto enemy = TestCharacter::Create();
    auto red = enemy->AutoReleaseFieldElement(EnumElementType::Red);
    auto blue = enemy->AutoReleaseFieldElement(EnumElementType::Blue);
    EXPECT_EQ(enemy->FieldElement(), EnumElementType::Blue);
    blue->Dispose();
    EXPECT_EQ(enemy->FieldElement(), EnumElementType::Red);
    red->Dispose();
    EXPECT_EQ(enemy->FieldElement(), EnumElementType::Unknown);

    auto stop = enemy->AutoReleaseStopAllAction();
    EXPECT_EQ(enemy->GetMovableState(), MovableStateType::Unavailable);
    EXPECT_TRUE(enemy->IsCharacterStateFlag(CharacterStateFlag::IgnoreUseSkill));
    auto wait = enemy->AutoReleaseStopCharacterMove();
    stop->Dispose();
    EXPECT_EQ(enemy->GetMovableState(), MovableStateType::PriorityMoveOnly);
    wait->Dispose();
    EXPECT_EQ(enemy->GetMovableState(), MovableStateType::Available);

    auto poison = enemy->AutoReleaseIgnoreBuffCreateId("Poison");
    EXPECT_FALSE(enemy->IsValidBuffCreateId(world::BuffCreateId("Poison")));
    EXPECT_TRUE(enemy->IsValidBuffCreateId(world::BuffCreateId("Burn")));
    poison->Dispose();
    EXPECT_TRUE(enemy->IsValidBuffCreateId(world::BuffCreateId("Poison")));
}

TEST_F(CharacterTest, APausedObjectIsHeldByEachPauseAndTheGamesSpeedDoesntMoveIt) {
    const auto enemy = TestCharacter::Create();
    auto first = enemy->AutoReleaseGamePause();
    auto second = enemy->AutoReleaseGamePause();
    enemy->SetGameSpeed(2);
    first->Dispose();
    EXPECT_EQ(enemy->ActiveSpeedLayerParam().GetValidEffect(1), 0);
    EXPECT_FALSE(enemy->NavMeshController()->IsEnabled());
    second->Dispose();
    EXPECT_EQ(enemy->ActiveSpeedLayerParam().GetValidEffect(1), 2);
    EXPECT_TRUE(enemy->NavMeshController()->IsEnabled());
}

TEST_F(CharacterTest, ListenersMayComeGoAndCallAgainWhileTheyAreCalled) {
    const auto enemy = TestCharacter::Create();
    const EventSubscribeKey key{EventSubscribeType::Character_DeadEnd, {}};
    int calls = 0, late = 0;
    enemy->AddEventListener(key, EventListenerHelper::OnceFunc([&] {
                                enemy->AddEventListener(key, EventListenerHelper::Func([&] { ++late; }));
                            }));
    enemy->AddEventListener(key, EventListenerHelper::Func([&] {
                                ++calls;
                                enemy->CallEventListener(key);
                            }));
    enemy->CallEventListener(key);
    EXPECT_EQ(calls, BaseBattleObjectController::CallEventListenerNestMax) << "a circle ends";
    EXPECT_GT(late, 0);
    EXPECT_FALSE(enemy->AddEventListener({}, EventListenerHelper::Func([] {})));
}

TEST_F(CharacterTest, ABadStatusTakesHoldMoreEasilyAfterEachTryAndLessAfterEachSuccess) {
    const auto enemy = TestCharacter::Create();
    const world::BuffEffectType poison("Condition_Poison");
    const auto resists = [&](float value) {
        int resisted = 0;
        for (int i = 0; i < 200; ++i) resisted += enemy->ResistBuff(poison, value);
        return resisted;
    };
    EXPECT_EQ(resists(100), 0);
    EXPECT_GT(resists(1), 180);
    enemy->OnPostResistBuff(poison, 99, 0, true);
    EXPECT_EQ(resists(1), 0) << "what was resisted adds up";
    enemy->OnPostResistBuff(poison, 0, 1000, false);
    EXPECT_GT(resists(100), 130) << "five times as hard";
    enemy->ResetBuffResistant();
    EXPECT_EQ(resists(100), 0);
}

}  // namespace
}  // namespace game::battle
