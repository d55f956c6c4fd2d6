/*
 * Checks which target an automatic skill picks and in what order the members of a party use their
 * skills. The fixture sets up three members at the origin, a search over two lists of units and a
 * processor that asks one party object for everything it needs to know. The first test calls the
 * selector directly for the first member, with one kind of skill after another. The second runs
 * the processor in steps of a quarter of a second and reports each use back to it, since turns and
 * cooldowns depend on that.
 */
#include "battle/ai/AutoModeSkillUseProcessor.h"

#include <gmock/gmock.h>

#include "battle/ai/TargetRelationChecker.h"
#include "battle/flow/BattleMediators.h"
#include "battle/skills/ObjectAction.h"
#include "data/master/ConstAccessors.h"
#include "data/rows/GeneralRows.h"
#include "tests/battle/ai/ListedTargets.h"
#include "tests/battle/units/TestCharacter.h"

namespace game::battle {
namespace {

// Somebody with a skill of a kind.
class SkillUser final : public TestCharacter {
public:
    // The tests change these fields between calls, and the overrides below hand them to the
    // selector and the processor.
    data::Skill skill, special;
    bool isReady = true, isBoss = false, isApplicable = true;
    std::shared_ptr<RegisteredSkillSequenceData> sequence = std::make_shared<RegisteredSkillSequenceData>();

    const data::Skill& Skill() const override { return skill; }
    const data::Skill& SpecialSkill() const override { return special; }
    std::shared_ptr<const RegisteredSkillSequenceData> SkillSequenceData() const override { return sequence; }
    bool IsSkillAvailable() const override { return isReady; }
    bool IsBoss() const override { return isBoss; }
    // Adds the relation checker for this character's own type to what the base gives.
    battle::TargetOwnerInfo TargetOwnerInfo() const override {
        auto info = TestCharacter::TargetOwnerInfo();
        info.RelationChecker = std::make_shared<AdventureTargetRelationChecker>(type);
        return info;
    }

protected:
    bool OnSkillApplicableCheck(const Ptr<IReadOnlySkillOwner>&,
                                const SkillObjectActionHitCheckParam&) const override {
        return isApplicable;
    }
};

// What the party is asked.
struct SkillParty final : Object,
                          Implements<IAutoModeParty, IInGameStatus, IPartyActionTargets, ITensionGaugeStatus,
                                     IAutoSkillSelectSetting> {
    std::vector<Ptr<BaseCharacterController>> members;
    std::vector<Ptr<ITarget>> actionTargets;
    // One field answers both IsInBattle and IsInBattleState, so the two cannot disagree in a test.
    bool isInBattle = true, isGaugeFull = false;

    Vector3 GetBasePosition() const override { return {}; }
    bool IsInBattle() const override { return isInBattle; }
    std::vector<Ptr<BaseCharacterController>> GetMembers() const override { return members; }
    bool IsCharacterMovableState() const override { return true; }
    bool IsInBattleState() const override { return isInBattle; }
    bool IsUseSkillAvailableState() const override { return true; }
    std::vector<Ptr<ITarget>> ValidEnemies() const override { return actionTargets; }
    bool IsFullTensionGaugeNum() const override { return isGaugeFull; }
    float TensionGaugeNum() const override { return 0; }
    float AttackSkillUseCoolTimeDef() const override { return 0.6f; }
    float SkillUseCoolTime() const override { return 2; }
    bool IsExecuteSpecialSkillInBattleOnly() const override { return true; }
};

class AutoSkillTest : public CharacterFixture {
protected:
    AutoSkillTest() {
        // The lists are shared and not copied, so units added later in a test are found as well.
        // The creator captures this fixture and is taken back in the destructor.
        TargetSearchService::SetCreator([this] { return New<ListSearch>(enemies, players); });
        // The healing threshold comes from the global master data. The destructor destroys that
        // data so that later tests do not see it.
        data::Master<data::ConstMasterData>().SetAll(
            {{.Key = "AUTO_MODE_SKILL_TYPE_HEAL_HP_RATE_CONDITION", .Value = "0.7"}});
        // Members and enemies are made by the same function, and the members are then also entered
        // in the party in the same order, which gives them their indices.
        for (int i = 0; i < 3; ++i) Add(players, TargetType::Player, {});
        for (const auto& each : players->units) party->members.push_back(Cast<BaseCharacterController>(each));
        processor = SceneObject::Create("Auto")->AddComponent<AutoModeSkillUseProcessor>();
        processor->Initialize(party, party, nullptr, party, party, party, *consts);
        processor->SetActive(true);
        processor->SetOptionFlag(AutoModeOptionFlag::UseSkill, true);
    }
    ~AutoSkillTest() override {
        TargetSearchService::SetCreator(nullptr);
        TargetSearchService::Destroy();
        data::MasterDataManager::Destroy();
    }

    Ptr<SkillUser> Add(const Ref<ListedTargets>& side, TargetType type, const Vector3& position) {
        const auto user = TestCharacter::Create<SkillUser>(position, type);
        // A skill reaches ten units, so the enemy placed at 30 in the first test is never a
        // candidate.
        user->skill.VariableMax = 10;
        user->skill.SkillKind = EnumSkillKind::Debuff;
        // One hit check with default values gives OnSkillApplicableCheck something to be asked
        // about.
        user->sequence->HitCheckParams.emplace_back(data::SkillObjectActionEffect(),
                                                    std::vector<data::SkillObjectActionEffectFilter>());
        side->units.push_back(user);
        return user;
    }
    Ptr<SkillUser> Member(size_t index) const { return Cast<SkillUser>(party->members[index]); }
    Ptr<ITarget> TargetOf(EnumSkillKind kind, bool isEndAttackSkillCoolDown = true) {
        Member(0)->skill.SkillKind = kind;
        // The selector is made anew for each question, so no answer depends on an earlier one.
        return AutoUsableSkillSelector(party, party, *consts)
            .FindSkillEffectTarget(*Member(0), isEndAttackSkillCoolDown);
    }
    // Who uses his skill in each quarter of a second.
    std::string Turns(int count) {
        std::string turns;
        for (int i = 0; i < count; ++i) {
            FrameLoop::RunFrame(0.25f);
            processor->UpdateState();
            const auto skill = processor->TargetSkill();
            // The letter is the index of the member whose skill was chosen, A for the first, and a
            // dash means that no skill is due.
            turns += !skill ? '-' : static_cast<char>('A' + skill->SkillIndex);
            // Tells the processor that the skill was used. This stands in for the real execution,
            // and the next step builds on it.
            if (skill) processor->OnExecuteAutoSkill(*skill);
        }
        return turns;
    }

    Ref<ListedTargets> players = New<ListedTargets>(), enemies = New<ListedTargets>();
    Ref<SkillParty> party = New<SkillParty>();
    Ref<data::MstConst> consts = New<data::MstConst>();
    Ptr<AutoModeSkillUseProcessor> processor;
};

TEST_F(AutoSkillTest, EachKindOfSkillHasItsOwnTargets) {
    const auto near = Add(enemies, TargetType::Enemy, {0, 0, 3});
    const auto boss = Add(enemies, TargetType::Enemy, {0, 0, 6});
    Add(enemies, TargetType::Enemy, {0, 0, 30});
    boss->isBoss = true;
    // An attack skill goes for the boss at 6 although another enemy stands at 3. A debuff, two
    // lines down, takes the nearer one.
    EXPECT_EQ(TargetOf(EnumSkillKind::Attack), boss);
    // Attack skills have a cooldown of their own, and while it runs they find no target.
    EXPECT_EQ(TargetOf(EnumSkillKind::Attack, false), nullptr);
    EXPECT_EQ(TargetOf(EnumSkillKind::Debuff), near);
    EXPECT_EQ(TargetOf(EnumSkillKind::FastMove), boss);
    EXPECT_EQ(TargetOf(EnumSkillKind::None), nullptr);

    party->isInBattle = false;
    // Outside a battle FastMove does not use the enemies that the search finds, only the party's
    // action targets, and that list is still empty.
    EXPECT_EQ(TargetOf(EnumSkillKind::FastMove), nullptr);
    party->actionTargets = {near};
    EXPECT_EQ(TargetOf(EnumSkillKind::FastMove), near);
    near->isApplicable = false;
    EXPECT_EQ(TargetOf(EnumSkillKind::FastMove), nullptr);
    // MoveAndBuff still accepts a target to which the skill does not apply, whereas FastMove
    // refuses it and Debuff passes on to the next enemy.
    EXPECT_EQ(TargetOf(EnumSkillKind::MoveAndBuff), near);
    EXPECT_EQ(TargetOf(EnumSkillKind::Debuff), boss);
    // UnselectableLength cuts a hole around the user. The boss at 6 lies within 7, the near enemy
    // is not applicable and the third is beyond reach, so nobody is left.
    Member(0)->skill.UnselectableLength = 7;
    EXPECT_EQ(TargetOf(EnumSkillKind::Debuff), nullptr) << "inside the hole";

    EXPECT_EQ(TargetOf(EnumSkillKind::Heal), nullptr) << "nobody is hurt";
    // All members stand on the same spot, at distance 0, so the hole would shut them out as well.
    Member(0)->skill.UnselectableLength = 0;
    Member(1)->CharacterStatus().SetHP(40);
    Member(2)->CharacterStatus().SetHP(60);
    // Two members are hurt, and the one with 60 HP is chosen, not the one with 40.
    EXPECT_EQ(TargetOf(EnumSkillKind::Heal), Member(2));
}

TEST_F(AutoSkillTest, MembersTakeTurns) {
    EXPECT_EQ(Turns(1), "-") << "there is no enemy";
    Add(enemies, TargetType::Enemy, {0, 0, 3});
    // The turn passes on after each use and starts again at the first member after the last.
    EXPECT_EQ(Turns(4), "ABCA");
    Member(1)->isReady = false;
    Member(2)->sequence->EstimateSelfDamageHpRate = -1;  // it would die of it
    // A member who cannot use his skill is skipped without costing a step, so A comes up each
    // time.
    EXPECT_EQ(Turns(2), "AA");
    Member(0)->skill.SkillKind = EnumSkillKind::Attack;
    // Attack skills are 0.6 s apart. In steps of 0.25 s that is reached after three, at 0.75 s,
    // which leaves two empty steps between uses.
    EXPECT_EQ(Turns(6), "A--A--") << "attack skills need time in between";
    processor->SetFlag(AutoModeFlag::BossMode, true);
    // BossMode lifts this pause, so the attack skill is used at every step.
    EXPECT_EQ(Turns(3), "AAA");
    processor->SetOptionFlag(AutoModeOptionFlag::UseSkill, false);
    EXPECT_EQ(Turns(1), "-");
}

}  // namespace
}  // namespace game::battle
