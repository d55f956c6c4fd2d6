#include <gtest/gtest.h>

#include "battle/units/BattleFormula.h"
#include "battle/units/CharacterStatus.h"
#include "battle/units/SkillDamageCalculator.h"
#include "platform/task/FrameLoop.h"

namespace game::battle {

TEST(BattleFormula, GivesTheNumbersOfTheBattle) {
    EXPECT_DOUBLE_EQ(BattleFormula::AttackBaseDamage(1, 100, 1, 0), 102);
    EXPECT_DOUBLE_EQ(BattleFormula::AttackBaseDamage(11, 100, 1, 100), 5);
    EXPECT_DOUBLE_EQ(BattleFormula::AttackBaseDamage(-3, -5, 1, -5), 2);
    const struct {
        double base;
        int64_t damage;
    } roundings[] = {{10.00004, 10}, {10.5, 11}, {0, 1}, {1e15, 2147483647}};
    for (const auto& each : roundings) EXPECT_EQ(BattleFormula::Damage(each.base, 1).LongValue, each.damage);
    EXPECT_FLOAT_EQ(BattleFormula::CriticalFormula(5, 120, 20), 11);
    EXPECT_FLOAT_EQ(BattleFormula::CriticalFormula(-3, 5, 50), 0);
    EXPECT_FLOAT_EQ(SkillCoolTimeFormula::SkillCoolTime({}, 6000, 10, 10), 5);
    EXPECT_FLOAT_EQ(SkillCoolTimeFormula::SkillCoolTime({}, 0, 0.5f, 10), 1);
    EXPECT_FLOAT_EQ(CharacterMoveSpeedFormula::GetMoveSpeed(1500), 1.55f);
    EXPECT_FLOAT_EQ(CharacterMoveSpeedFormula::GetMoveSpeed(-1), 1.1f);
}

TEST(CharacterStatus, ValuesAreKeptForAFrameOnlyWhenTheyMayBe) {
    BaseCharacterStatusProcessor status;
    int calls = 0;
    status.Status_Attack = {[&] { return CSP::ProcessedValue<int>(++calls); }};
    status.Status_Speed = {[&] { return CSP::Cache(++calls); }};
    EXPECT_EQ(status.Attack(), 1);
    EXPECT_EQ(status.Attack(), 2);
    EXPECT_EQ(status.Speed(), 3);
    EXPECT_EQ(status.Speed(), 3);
    FrameLoop::RunFrame(0.05f);
    EXPECT_EQ(status.Speed(), 4);
    EXPECT_EQ(status.Luck(), 0);
    EXPECT_EQ(CachedObjectStatus(status).Speed(), 4);

    BaseCharacterStatus record;
    record.SetHP(-5);
    EXPECT_EQ(record.HP(), 0);
    EXPECT_TRUE(record.IsDead());
}

struct Party final : Object, Implements<ISkillOwnerGroup> {
    std::vector<Ptr<ISkillOwner>> members;
    data::ObjectLabel label;
    std::vector<Ptr<ISkillOwner>> Members() const override { return members; }
    const data::ObjectLabel& GroupLabel() const override { return label; }
    const data::IBaseObjectStatus* Status() const override { return nullptr; }
    bool IsGroupMovable() const override { return true; }
    int MaxMemberCount() const override { return 4; }
};

struct Fighter final : Object, Implements<ISkillOwner> {
    BaseCharacterStatusProcessor status;
    Ref<Party> party = New<Party>();
    int64_t hp = 100;
    Fighter() {
        status.Status_HP = {[this] { return CSP::ProcessedValue<int64_t>(hp); }};
        status.Status_MaxHP = {[] { return CSP::ProcessedValue<int64_t>(100); }};
        status.Status_Attack = {[] { return CSP::ProcessedValue<int>(150); }};
    }
    Ptr<ISkillOwnerGroup> GetGroup() const override { return party; }
    Vector3 GetPosition() const override { return {}; }
    float GetDirection() const override { return 0; }
    Vector3 GetSize() const override { return {}; }
    const data::IBaseObjectStatus& Status() const override { return status; }
    bool IsInSkillExecuting() const override { return false; }
    bool IsInSkillFollowing() const override { return false; }
    bool IsSkillMoveReady() const override { return true; }
    bool IsDead() const override { return false; }
    std::string DebugName() const override { return "Fighter"; }
    Ptr<ISkillOwnerBuff> SkillOwnerBuff() const override { return nullptr; }
    AutoReleaseHandle LockOnExecuting(const SkillOwnerLockParam&) override { return nullptr; }
    AutoReleaseHandle ApplyBuffEffect(const std::vector<std::string>&) override { return nullptr; }
    AutoReleaseHandle OnHitAction(const SkillObjectActionHitResult&) override { return nullptr; }
};

TEST(SkillDamageCalculator, PowerGrowsWithTheSituation) {
    using enum data::SkillObjectActionEffectDamageCalculateType;
    const auto fighter = New<Fighter>();
    fighter->party->members = {fighter};
    const auto power = [&](data::SkillObjectActionEffectDamageCalculateType type, data::SkillValues values,
                           float base) {
        return SkillDamageCalculator::Calculate(type, values, base, fighter, nullptr, nullptr, "",
                                                data::SkillObjectActionEffectStatusType::Attack);
    };
    EXPECT_FLOAT_EQ(power(Default, {9}, 1.2f), 1.2f);
    EXPECT_FLOAT_EQ(power(MaxHpRate, {}, 0.1f), 0.1f);
    EXPECT_FLOAT_EQ(power(SelfHpRateLessEnhance, {0.5f, 0.3f}, 2), 0.5f);
    fighter->hp = 65;
    EXPECT_FLOAT_EQ(power(SelfHpRateLessEnhance, {0.5f, 0.3f}, 2), 1.25f);
    fighter->hp = 20;
    EXPECT_FLOAT_EQ(power(SelfHpRateLessEnhance, {0.5f, 0.3f}, 2), 2);
    EXPECT_FLOAT_EQ(power(TargetHpRateMoreEnhance, {1, 0.5f}, 3), 1);
    EXPECT_FLOAT_EQ(power(MemberLessEnhance, {1, 0}, 4), 4);
    fighter->party->members.push_back(fighter);
    EXPECT_NEAR(power(MemberLessEnhance, {1, 0}, 4), 1.889f, 0.001f);
    EXPECT_FLOAT_EQ(power(SelfHigherStatusEnhance, {1, 300, 0}, 2), 1.5f);
    EXPECT_THROW(power(static_cast<data::SkillObjectActionEffectDamageCalculateType>(11), {}, 1),
                 ArgumentOutOfRangeException);
}

}  // namespace game::battle
