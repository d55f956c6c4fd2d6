/*
 * Lets a unit fight frame by frame with different attack strategies and compares the rhythm of its
 * attacks with an expected string. The fixture replaces the global target search by one that
 * returns a plain list of units, and makes the enemy the current target. Each test fills in a
 * parameter, creates a strategy from it, adds it to the controller and calls Fight, which advances
 * time and updates the AI. Strategies keep their timers between calls, so consecutive strings in a
 * test belong to one timeline.
 */
#include "battle/ai/AreaAttackStrategies.h"
#include "battle/flow/BattleMediators.h"
#include "tests/battle/ai/UnitFixture.h"
#include "tests/battle/skills/SilentSkills.h"

namespace game::battle {
namespace {

// Finds the units of one list, whoever asks.
struct UnitList final : Object, Implements<ITargetSearchServiceMediator> {
    std::vector<Ptr<Unit>> units;
    // Neither the range nor the side in the search parameters is looked at, so every listed unit
    // is a hit wherever it stands.
    void Search(std::vector<TargetSearchResultInfo>& results, const TargetSeachOwnInfo& ownInfo,
                const TargetSearchParam&, float) override {
        for (const auto& each : units) {
            results.push_back({each, Vector3::Distance(ownInfo.Position(), each->TargetPosition())});
        }
    }
};
class SmallSearch final : public TargetSearchService {
public:
    explicit SmallSearch(Ptr<UnitList> units) : _units(std::move(units)) {}

protected:
    std::vector<ServiceInfo> CreateSearchServices() override {
        return {{TargetType::Enemy, [this] { return _units; }}};
    }

private:
    Ptr<UnitList> _units;
};

struct SkillRecorder final : Object, Implements<SilentSkills> {
    int executed = 0, cancelled = 0;
    void ExecuteNormalAttackSkill(const Ptr<ISkillOwner>&, const Vector3&) override { ++executed; }
    void CancelSkill(const Ptr<ISkillOwner>&, SkillSequenceType, bool) override { ++cancelled; }
};

class AttackStrategyTest : public UnitFixture {
protected:
    AttackStrategyTest() {
        units->units = {enemy, other};
        // The creator captures this fixture, so the destructor has to take it back and destroy the
        // service before the next test.
        TargetSearchService::SetCreator([this] { return New<SmallSearch>(units); });
        ai->SetCurrentTarget(enemy);
    }
    ~AttackStrategyTest() override {
        TargetSearchService::SetCreator(nullptr);
        TargetSearchService::Destroy();
    }

    // The frames, a tenth of a second each, in which the unit attacked; each with its number of receivers.
    std::string Fight(int frames) {
        std::string fight;
        for (int i = 0; i < frames; ++i) {
            FrameLoop::RunFrame(0.1f);
            // Only the attacks of the last frame are left after Fight returns, and the tests read
            // their flags and receivers from there.
            unit->attacks.clear();
            ai->UpdateAI();
            // A dot is a frame without an attack, and a digit counts the receivers of the frame's
            // first attack. '0' is therefore an attack that hit nobody, which is not the same as a
            // dot. One character holds at most nine receivers.
            fight += unit->attacks.empty() ? '.' : static_cast<char>('0' + unit->attacks[0].Receivers.size());
        }
        return fight;
    }
    template <class Param>
    Param MakeParam(std::optional<float> delay) {
        Param param;
        param.AttackActionType = AttackActionType::Attack;
        param.Getter_AttackRange = [this] { return world::RangeSphere(2, unit->GetTransform()); };
        // Without a delay the skill parameter stays empty altogether, which is a different case
        // from a delay of zero.
        if (delay) param.AttackSkillParam.emplace().DelayTime = *delay;
        return param;
    }

    // The controller below is taken from this unit, so the unit has to be declared before it.
    Ptr<Unit> unit = Unit::Create({});
    Ptr<Unit> enemy = Unit::Create({5, 0, 0});
    Ptr<Unit> other = Unit::Create({0, 0, 3});
    Ptr<BaseAIController> ai = unit->ai;
    Ref<UnitList> units = New<UnitList>();
};

TEST_F(AttackStrategyTest, AUnitAttacksOnceForEachDelayWhileItsTargetIsInReach) {
    ai->AddAttackStrategy(
        CreateStrategy<AttackStrategy_Normal>(MakeParam<AttackStrategyParam_Normal>(0.35f)));
    EXPECT_EQ(Fight(5), ".....");
    enemy->Place({2.4f, 0, 0});
    // With frames of 0.1 s, a delay of 0.35 s is over after four of them, so attacks fall on
    // frames 1, 5 and 9. The enemy at 2.4 counts as in reach although the sphere has a radius of
    // 2.
    EXPECT_EQ(Fight(10), "1...1...1.");
    EXPECT_TRUE(ai->IsStateFlag(AIStateFlag::OnceSearchTarget));
    enemy->isValid = false;
    EXPECT_EQ(Fight(5), ".....");
}

TEST_F(AttackStrategyTest, AWaitAfterTheEntryPutsOffTheDelay) {
    enemy->Place({2, 0, 0});
    auto param = MakeParam<AttackStrategyParam_Normal>(0.35f);
    param.OverwriteParam_EndAttackCompleteWaitTime = 0.25f;
    ai->AddPriorityAttackStrategy(CreateStrategy<AttackStrategy_Normal>(param));
    // Three frames are the fewest that cover the wait of 0.25 s. The unit attacks in each of them,
    // regardless of the delay of 0.35 s, and then the strategy is complete and attacks no more.
    EXPECT_EQ(Fight(6), "111...") << "it ends with its completion";
}

TEST_F(AttackStrategyTest, ANormalAttackSkillWaitsItsTurns) {
    enemy->Place({2, 0, 0});
    const auto skills = New<SkillRecorder>();
    auto param = MakeParam<AttackStrategyParam_NormalAttackBridge>(0.25f);
    param.SkillMediatorGet = [&]() -> Ptr<ISkillMediator> { return skills; };
    param.AttackConditionParam.emplace().AttackTimesWaitNum = 1;
    const auto bridge = CreateStrategy<AttackStrategy_NormalAttackBridge>(param);
    ai->AddAttackStrategy(bridge);
    // The first frame starts the interval of 0.25 s, and it is over three frames later, in the
    // fourth.
    Fight(3);
    EXPECT_EQ(skills->executed, 0) << "the first turn only starts the interval";
    Fight(1);
    EXPECT_EQ(skills->executed, 1);
    Fight(2);
    bridge->CancelAttack();
    EXPECT_EQ(skills->cancelled, 1);
    // Without the interruption the next attack would fall on the first of these two frames, three
    // after the last one. Counted anew from the cancellation it falls on the third, which the next
    // call to Fight runs.
    Fight(2);
    EXPECT_EQ(skills->executed, 1) << "an interrupted attack begins its interval anew";
    Fight(1);
    EXPECT_EQ(skills->executed, 2);
}

TEST_F(AttackStrategyTest, ADelayVariesByItsShare) {
    std::optional<AttackSkillParam> skill;
    EXPECT_EQ(BaseAttackStrategy::GetDelayTimeWithFluctuation(skill), std::nullopt);
    skill.emplace().DelayTime = 2;
    skill->DelayTimeFluctuationRatio = 0.2f;
    float least = 9, most = 0;
    // The delay lies in 2 ± 0.2 * 2, so between 1.6 and 2.4. With 200 evenly spread draws it is
    // all but certain that some come within 0.1 of either end, so the checks on the spread hold
    // without a fixed seed.
    for (int i = 0; i < 200; ++i) {
        const float delay = *BaseAttackStrategy::GetDelayTimeWithFluctuation(skill);
        least = std::min(least, delay);
        most = std::max(most, delay);
    }
    EXPECT_GE(least, 1.6f);
    EXPECT_LT(least, 1.7f);
    EXPECT_LE(most, 2.4f);
    EXPECT_GT(most, 2.3f);
}

TEST_F(AttackStrategyTest, AnAreaAttackMeetsEverybodyAtOnce) {
    auto param = MakeParam<AttackStrategyParam_Range>({});
    param.RangeAttackTargetFlags = RelativeTargetFlags::OtherSideCharacter;
    // Each entry becomes an attack of its own in the same frame, with the same receivers. Only the
    // first carries FirstAttack.
    param.AttackActionTypeArray = {AttackActionType::Attack, AttackActionType::Buff};
    ai->AddPriorityAttackStrategy(CreateStrategy<AttackStrategy_Range>(param));
    // Both units are hit, at distances of 5 and 3, because the list search does not look at the
    // radius of 2.
    EXPECT_EQ(Fight(1), "2");
    ASSERT_EQ(unit->attacks.size(), 2u);
    EXPECT_TRUE(unit->attacks[0].IsFlag(AttackActionFlag::FirstAttack));
    EXPECT_FALSE(unit->attacks[1].IsFlag(AttackActionFlag::FirstAttack));
    EXPECT_EQ(unit->attacks[1].ActionType, AttackActionType::Buff);
    EXPECT_EQ(unit->attacks[1].Receivers.size(), 2u);
    EXPECT_EQ(Fight(3), "...");
}

TEST_F(AttackStrategyTest, ALastingAreaHitsEachTargetOnceForItsDelay) {
    auto param = MakeParam<AttackStrategyParam_ContinuationRange>({});
    param.RangeAttackTargetFlags = RelativeTargetFlags::OtherSideCharacter;
    // With -1 the strategy does not complete by itself, so it has to be cancelled before the next
    // one is tried.
    param.OverwriteParam_EndAttackCompleteWaitTime = -1;
    units->units = {enemy};
    ai->AddPriorityAttackStrategy(CreateStrategy<AttackStrategy_ContinuationRange>(param));
    EXPECT_EQ(Fight(2), "00") << "without any delay nobody is hit";
    ai->CancelPriorityAttackStrategy();

    param.PriorityDelayTime = 0.35f;
    ai->AddPriorityAttackStrategy(CreateStrategy<AttackStrategy_ContinuationRange>(param));
    // The strategy attacks in every frame, but the enemy is a receiver only when his 0.35 s are
    // over: in frames 1 and 5. The frames in between are attacks without receivers.
    EXPECT_EQ(Fight(5), "10001");
    EXPECT_TRUE(unit->attacks[0].IsFlag(AttackActionFlag::ContinuationAttack));
    units->units = {enemy, other};
    // These are frames 6 to 10. The newcomer is hit at once in frame 6 and again in 10, the enemy,
    // last hit in frame 5, again in 9.
    EXPECT_EQ(Fight(5), "10011") << "each has a delay of his own";
}

TEST_F(AttackStrategyTest, SeveralAttacksAreOne) {
    enemy->Place({2, 0, 0});
    auto early = MakeParam<AttackStrategyParam_Normal>(0.15f), late = early;
    late.OverwriteParam_EndAttackCompleteWaitTime = 0.25f;
    StrategyParam_MultiAttack param;
    const auto first = New<AttackStrategy_Normal>(), second = New<AttackStrategy_Normal>();
    param.StrategyParams = {{first, std::make_shared<AttackStrategyParam_Normal>(early)},
                            {nullptr, nullptr},
                            {second, std::make_shared<AttackStrategyParam_Normal>(late)}};
    const auto all = CreateStrategy<MultiAttackStrategy>(param);
    ai->AddPriorityAttackStrategy(all);
    EXPECT_EQ(Fight(1), "1");
    EXPECT_EQ(unit->attacks.size(), 2u);
    EXPECT_TRUE(first->IsCompleted());
    // The whole is complete only when its last part is. The second part waits 0.25 s, which takes
    // three frames, so two more are needed.
    EXPECT_FALSE(all->IsCompleted());
    Fight(2);
    EXPECT_TRUE(all->IsCompleted());

    const auto none = CreateStrategy<MultiAttackStrategy>(StrategyParam_MultiAttack());
    // With no parts there is nothing to wait for, and a single Execute completes it.
    none->Execute();
    EXPECT_TRUE(none->IsCompleted());
}

}  // namespace
}  // namespace game::battle
