#pragma once

#include "battle/ai/AIController.h"
#include "battle/mapgen/InGameNavMesh.h"
#include "battle/units/AttackerInfo.h"
#include "battle/units/Character.h"
#include "battle/units/DamageVisual.h"
#include "tests/world/movement/MoverFixture.h"

namespace game::battle {

// The plainest battle character: it has numbers and an AI, and writes down what happens to it.
class TestCharacter : public BaseCharacterController {
public:
    battle::TargetType type = battle::TargetType::Enemy;
    std::vector<std::string> told;
    Ptr<ISkillOwnerGroup> group;

    template <class T = TestCharacter>
    static Ptr<T> Create(const Vector3& position = {}, battle::TargetType type = battle::TargetType::Enemy) {
        const auto object = SceneObject::Create("TestCharacter");
        object->GetTransform()->SetPosition(position);
        const auto fighter = object->AddComponent<T>();
        fighter->type = type;
        fighter->OwnRange = world::RangeSphere(0.5f, object->GetTransform());
        fighter->SetBaseAIController(object->AddComponent<battle::BaseAIController>());
        fighter->NavMeshController()->Initialize(world::NavMeshAgentInfo::Create_Index(0, 5, 0.5f));
        fighter->NavMeshController()->SetInterface(&fighter->MoveCharacterModule());
        fighter->BaseInitialize({}).Forget();
        fighter->BasePostInitialize().Forget();
        fighter->Activate();
        return fighter;
    }

    battle::TargetOwnerInfo TargetOwnerInfo() const override {
        battle::TargetOwnerInfo info;
        info.TargetType = type;
        info.BattleObjectController = const_cast<TestCharacter*>(this);
        return info;
    }
    const InGameNavMeshPathSamplingParam& SkillPathSamplingParam() const override {
        return InGameNavMeshHelper::EnemySkill();
    }
    Ptr<ISkillOwnerGroup> GetGroup() const override { return group; }
    int CalculateBuffCount(std::span<const data::SkillObjectActionEffectFilter>) const override { return 0; }

protected:
    std::unique_ptr<BaseCharacterStatus> CreateCharacterStatus() const override {
        auto status = std::make_unique<BaseCharacterStatus>();
        status->SetMaxHP(100);
        status->SetHP(100);
        status->SetSpeed(100);
        return status;
    }
    AttackerInfo CreateAttackerInfo() const override {
        AttackerInfoFactory::Identity identity;
        identity.TargetType = type;
        return AttackerInfoFactory::CreateAttackerInfo(const_cast<TestCharacter*>(this), std::move(identity));
    }
    Ref<world::BuffModule_Base> CreateBuffModule() override {
        return New<world::BuffModule_Enemy>(Ptr<world::IBuffAgent>(this),
                                            Ptr<world::IEventListenerCaller>(this));
    }
    std::shared_ptr<const battle::DyingInfo> CreateDyingInfo(const AttackerInfo& attacker,
                                                             const DamageParam& param,
                                                             const AttackAction& action) const override {
        return std::make_shared<const battle::DyingInfo>(attacker, param, action, 3.0f);
    }
    bool OnSkillApplicableCheck(const Ptr<IReadOnlySkillOwner>&,
                                const SkillObjectActionHitCheckParam&) const override {
        return true;
    }
    void PlayDeadPhase() override { told.push_back("dies"); }
    void CallBattleSynchronization() override { told.push_back("to battle"); }
    void OnNormalAttackCanceled() override { told.push_back("knocked"); }
};

class CharacterFixture : public world::MoverFixture {
protected:
    CharacterFixture() { Build({platform::test::Floor(40, 40)}); }

    static DamageResult Hit(const Ptr<TestCharacter>& receiver, const Ptr<TestCharacter>& attacker,
                            int64_t value, DamageType type = DamageType::HP, AttackAction action = {}) {
        return receiver->OnDamage(attacker->QueryAttacker(), {type, value}, action, nullptr);
    }
};

}  // namespace game::battle
