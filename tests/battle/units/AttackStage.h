#pragma once

#include "battle/units/BattleManager.h"
#include "data/master/ConstAccessors.h"
#include "data/master/MasterDataManager.h"
#include "platform/container/Container.h"
#include "tests/battle/skills/SilentSkills.h"
#include "tests/battle/units/TestCharacter.h"
#include "tests/ui/tutorial/SilentTutorials.h"

namespace game::battle {

// Writes down what comes of attacks.
class BattleNotes final
    : public Object,
      public Implements<IBattleManagerNotification, ui::SilentTutorials, ISkillEffectLogger,
                        IBattleStatusLogger, IBattleAttackNotification, SilentSkills> {
public:
    std::vector<std::string> told;
    std::vector<DamageParam> damages;

    void OnStartBossBattleDemo(const Ptr<BaseCharacterController>&,
                               const Ptr<EnemyGroupController>&) override {}
    void OnEndBossBattleDemo(const Ptr<BaseCharacterController>&) override {}
    void OnInGameEnd() override { told.push_back("end"); }
    void AddDamageLog(const AttackerInfo&, const Ptr<BaseCharacterController>&, const DamageParam& param,
                      const DamageResult&, const AttackAction&, float) override {
        damages.push_back(param);
    }
    void SetLimit(int) override {}
    void AddAndUpdateCharacter(const BaseCharacterController&) override { told.push_back("status"); }
    void ClearLogs() override {}
    void OnPreAttack(const AttackEntry&) override { told.push_back("before"); }
    void OnPostAttack(const AttackEntry&) override { told.push_back("after"); }

    void CancelAll(bool) override { told.push_back("cancel"); }
};

// A manager, with an enemy and a player who attack each other.
class AttackStage : public CharacterFixture {
protected:
    AttackStage() {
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
    ~AttackStage() override { data::MasterDataManager::Destroy(); }
    static AttackAction Action(AttackActionType type, const Ptr<TestCharacter>& receiver, float rate = 1) {
        return AttackAction::Create_Attack(type, Ptr<IAttackReceiver>(receiver), {rate});
    }

    Ref<BattleNotes> notes = New<BattleNotes>();
    Ref<InGameLogger> logger = New<InGameLogger>();
    Ref<Container> container = New<Container>("Battle");
    Ptr<BattleManager> manager;
    Ptr<TestCharacter> enemy = TestCharacter::Create();
    Ptr<TestCharacter> player = TestCharacter::Create({3, 0, 0}, TargetType::Player);
};

}  // namespace game::battle
