#include "battle/units/BattleManager.h"

#include "battle/units/PartyGauges.h"
#include "data/master/ConstAccessors.h"
#include "data/master/MasterDataManager.h"
#include "platform/container/Container.h"
#include "tests/battle/units/TestCharacter.h"

namespace game::battle {
namespace {

class Notes final : public Object,
                    public Implements<IBattleManagerNotification, ui::ITutorialTrigger, ISkillEffectLogger,
                                      IBattleStatusLogger, IBattleAttackNotification, ISkillMediator> {
public:
    std::vector<std::string> told;
    std::vector<DamageParam> damages;

    void OnStartBossBattleDemo(const Ptr<BaseCharacterController>&,
                               const Ptr<EnemyGroupController>&) override {}
    void OnEndBossBattleDemo(const Ptr<BaseCharacterController>&) override {}
    void OnInGameEnd() override { told.push_back("end"); }
    bool IsIntroduction() const override { return false; }
    bool IsDownload() const override { return false; }
    bool IsMembershipForm() const override { return false; }
    bool IsMain01_01_01() const override { return false; }
    bool IsMain02_01() const override { return false; }
    bool IsMain02_02() const override { return false; }
    bool IsMain03_End() const override { return true; }
    bool IsTutorialCompleted() const override { return true; }
    bool IsTargetTutorialAchieved(ui::TutorialEvent) const override { return true; }
    void AddDamageLog(const AttackerInfo&, const Ptr<BaseCharacterController>&, const DamageParam& param,
                      const DamageResult&, const AttackAction&, float) override {
        damages.push_back(param);
    }
    void SetLimit(int) override {}
    void AddAndUpdateCharacter(const BaseCharacterController&) override { told.push_back("status"); }
    void ClearLogs() override {}
    void OnPreAttack(const AttackEntry&) override { told.push_back("before"); }
    void OnPostAttack(const AttackEntry&) override { told.push_back("after"); }

    SkillData RegisterSkill(const Ptr<ISkillOwner>&, const data::Skill&) override { return nullptr; }
    SkillData RegisterNormalSkill(const Ptr<ISkillOwner>&, const data::NormalAttackSkill&) override {
        return nullptr;
    }
    SkillData RegisterSpecialSkill(const Ptr<ISkillOwner>&, const data::Skill&) override { return nullptr; }
    void UnregisterSkill(const Ptr<ISkillOwner>&) override {}
    void ExecuteSkillFromScript(const Ptr<ISkillOwner>&, const data::Skill&, const Vector3&, float,
                                std::function<void(bool)>, std::function<void(bool)>, int) override {}
    void Execute(const Ptr<ISkillOwner>&, SkillSequenceType, const SkillRangeResult&, Completed,
                 int) override {}
    void ExecuteNormalAttackSkill(const Ptr<ISkillOwner>&, const Vector3&) override {}
    void CancelSkill(const Ptr<ISkillOwner>&, SkillSequenceType, bool) override {}
    void CancelAll(bool) override { told.push_back("cancel"); }
    bool IsIgnoreSkillExecution() const override { return false; }
};

class BattleManagerTest : public CharacterFixture {
protected:
    BattleManagerTest() {
        container->Bind<IBattleManagerNotification>().Instance(notes).WithId("Player");
        container->Bind<ui::ITutorialTrigger>().Instance(notes);
        container->Bind<ISkillEffectLogger>().Instance(notes);
        container->Bind<IBattleStatusLogger>().Instance(notes);
        container->Bind<IInGameTimer, InGameTimer>().Single();
        container->Bind<data::MstConst>().Single();
        container->Bind<BattleManager>().OnNewSceneObject().Single();
        manager = container->Resolve<BattleManager>();
        manager->SetupInterface(nullptr, notes, logger);
        manager->Initialize().Forget();
        manager->PostInitialize(nullptr, notes, nullptr, {}).Forget();
    }
    ~BattleManagerTest() override { data::MasterDataManager::Destroy(); }
    static AttackAction Action(AttackActionType type, const Ptr<TestCharacter>& receiver, float rate = 1) {
        return AttackAction::Create_Attack(type, Ptr<IAttackReceiver>(receiver), {rate});
    }

    Ref<Notes> notes = New<Notes>();
    Ref<InGameLogger> logger = New<InGameLogger>();
    Ref<Container> container = New<Container>("Battle");
    Ptr<BattleManager> manager;
    Ptr<TestCharacter> enemy = TestCharacter::Create();
    Ptr<TestCharacter> player = TestCharacter::Create({3, 0, 0}, TargetType::Player);
};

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
