/*
 * Checks what the buffs of a battle do to the character that carries them: its states and motions,
 * the damage it takes over time, and what it passes on to others nearby. The fixture puts a master
 * data row together for each buff and lets the character's own buff module create it from that.
 * Attacks and motions end in recorders, which the tests read after letting frames pass.
 */
#include "battle/ai/TargetSearch.h"
#include "battle/buffs/BattleBuffFactory.h"
#include "battle/flow/BattleMediators.h"
#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/BuffRows.h"
#include "tests/battle/units/MotionRecorder.h"
#include "tests/battle/units/TestCharacter.h"

namespace game::battle {
namespace {

using Flag = AttackActionFlag;

struct AttackRecorder final : Object, Implements<IAttackMediator> {
    struct Entry {
        AttackAction action;
        DamageParam damage;
    };
    std::vector<Entry> attacks;
    // An attack without damage would throw here, so the test fails instead of recording a hit that
    // has no amount.
    void Attack(AttackerInfo, AttackAction action, std::optional<DamageParam> damage) override {
        attacks.push_back({std::move(action), damage.value()});
    }
};

class BattleBuffTest : public CharacterFixture {
protected:
    BattleBuffTest() {
        owner->MotionPresenterGetter.emplace(Ptr<world::IMotionPresenter>(motions));
        // The factory gets the recorder as its attack mediator, so damage dealt by a buff lands in
        // the list. The cast to a reference throws if the module is of another kind.
        dynamic_cast<world::BuffModule_Base&>(*owner->BuffModule())
            .BuffFactory()
            .AddCreateBuffFunc(BuffExtensionFactory_BattleCharacter(
                owner, LazyGetter<Ptr<IAttackMediator>>(Ptr<IAttackMediator>(recorder))));
    }
    ~BattleBuffTest() override {
        // The owner is a member and is destroyed only after this body, which is too late for its
        // buffs, so it leaves by hand.
        owner->OnExit();  // while the rows of its buffs exist
        data::MasterDataManager::Destroy();
    }

    struct Texts : std::map<std::string, std::string> {
        using map::map;
    };
    // A buff of that kind, without end.
    Ptr<world::BuffContainer_Base> Add(const std::string& createId, double value = 0,
                                       const Texts& texts = {}) {
        // The id of the buff and the kind it is created from are the same text, so a test can end
        // or look up a buff by its kind.
        data::Buff row{
            .BuffId = createId, .EffectValues = {value}, .EffectTimes = {-1}, .BuffCreateId = createId};
        data::KVExParam param;
        for (const auto& [key, text] : texts) param.SetParam_String(key, text);
        // "Priority" works as a switch: its text doesn't matter and the number is 8. "Rate" on the
        // other hand is parsed as a number.
        if (texts.contains("Priority")) param.SetParam_Int("MotionPriority", 8);
        if (texts.contains("Rate")) param.SetParam_Float("RemoveDamageRate", std::stof(texts.at("Rate")));
        row._ExParam = param.ToJson();
        row.Buildup();
        data::Master<data::BuffMasterData>().SetAll({row});
        owner->BuffModule()->RegisterCreateBuff(world::BuffId(createId));
        return owner->BuffModule()->GetBuffContainerFirst(world::BuffId(createId));
    }
    void End(const std::string& id) { owner->BuffModule()->UnregisterBuffFromId(world::BuffId(id)); }
    bool Has(const std::string& id) const { return owner->BuffModule()->IsBuffExists(world::BuffId(id)); }
    void Pass(float seconds) {
        // Ten frames a second, rounded, so 2.5 s are 25 frames. The owner's scene updates are
        // called by hand after each frame.
        for (int i = static_cast<int>(seconds * 10 + 0.5f); i > 0; --i) {
            FrameLoop::RunFrame(0.1f);
            owner->UpdateScene();
            owner->PostUpdateScene();
        }
    }

    Ref<AttackRecorder> recorder = New<AttackRecorder>();
    Ref<MotionRecorder> motions = New<MotionRecorder>();
    Ptr<TestCharacter> owner = TestCharacter::Create();
};

TEST_F(BattleBuffTest, AStunnedCharacterHoldsItsMotionAndDoesNothing) {
    Add("Stun", 0, {{"Motion", "DamageL"}, {"Priority", ""}});
    EXPECT_TRUE(owner->IsCharacterStateFlag(CharacterStateFlag::StopAllAction));
    Pass(0.1f);
    // The recorded text joins the name of the motion and the priority of 8 that was set in the
    // row.
    EXPECT_EQ(motions->played.back(), "DamageL8");
    End("Stun");
    EXPECT_EQ(motions->played.back(), "Idle");
    EXPECT_FALSE(owner->IsCharacterStateFlag(CharacterStateFlag::StopAllAction));

    // Emptied so that the check after the next buff proves that sealing skills plays no motion,
    // neither at its start nor at its end.
    motions->played.clear();
    Add("SkillSealed");
    Pass(0.1f);
    EXPECT_TRUE(owner->IsCharacterStateFlag(CharacterStateFlag::IgnoreUseSkill));
    EXPECT_FALSE(owner->IsCharacterStateFlag(CharacterStateFlag::StopAllAction));
    End("SkillSealed");
    EXPECT_TRUE(motions->played.empty());

    Add("Invincible");
    EXPECT_TRUE(owner->IsInvincible());
    End("Invincible");
    EXPECT_FALSE(owner->IsInvincible());
}

TEST_F(BattleBuffTest, OnlyRealHitsWakeASleeper) {
    // Only the first row wakes the sleeper. Each of the others differs from it in one point: a
    // normal attack, a damage of 0.5, or a rate of 0.
    const struct {
        const char* rate;
        double damage;
        SkillSequenceType sequence;
        bool sleepsOn;
    } cases[] = {{"1", 5, SkillSequenceType::Skill, false},
                 {"1", 5, SkillSequenceType::NormalAttack, true},
                 {"1", 0.5, SkillSequenceType::Skill, true},
                 {"0", 5, SkillSequenceType::Skill, true}};
    for (const auto& each : cases) {
        const auto sleep = Add("Sleep", 0, {{"Rate", each.rate}});
        AttackAction action;
        action.SkillParam.SkillSequenceType = each.sequence;
        // The buff is told of the damage directly, without a real attack, so nothing but its own
        // decision is tested.
        Cast<IBuffOwnerDamageReceiveDelegate>(sleep)->OnDamageReceive(action, {DamageType::HP, each.damage});
        EXPECT_EQ(Has("Sleep"), each.sleepsOn) << &each - cases;
        // In the first case the buff is already gone, and ending it again has to do no harm.
        End("Sleep");
    }
}

TEST_F(BattleBuffTest, DamageComesInIntervalsAndAsItsRowSays) {
    owner->CharacterStatus().SetMaxHP(1000);
    const auto always = static_cast<Flag>(172);
    // Rates are taken of the 1000 HP and halves go to the even number: 0.0025 gives 2.5 and then
    // 2, 0.0035 gives 3.5 and then 4. Fixed values are cut off, 7.9 to 7. HP_Heal turns a DoT into
    // healing but leaves Poison as damage. A negative Regen heals 0, unless its flags allow minus
    // damage, when it costs 6 HP. Flags given in the row replace the usual set instead of adding
    // to it.
    const struct {
        const char* createId;
        double value;
        Texts texts;
        DamageType type;
        int amount;
        Flag flags;
    } cases[] = {
        {"Burn", 0.05, {{"CalcType", "Rate"}}, DamageType::HP, 50, always},
        {"Burn", 0.0025, {{"CalcType", "Rate"}}, DamageType::HP, 2, always},
        {"Burn", 0.0035, {{"CalcType", "Rate"}}, DamageType::HP, 4, always},
        {"Poison", 7.9, {{"EffectType", "HP_Heal"}}, DamageType::HP, 7, always},
        {"DoT", 7, {{"EffectType", "HP_Heal"}}, DamageType::Heal, 7, always},
        {"Regen", -6, {}, DamageType::Heal, 0, always},
        {"Regen", -6, {{"Flags", "AllowMinusDamage"}}, DamageType::HP, 6, Flag::IgnoreSetTarget},
        {"DoT", 3, {{"Flags", "IgnoreMotion"}}, DamageType::HP, 3, static_cast<Flag>(20)},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(&each - cases);
        recorder->attacks.clear();
        Add(each.createId, each.value, each.texts);
        Pass(2.5f);
        // Has to be an assertion that stops the test, because the first attack is read right after
        // it.
        ASSERT_EQ(recorder->attacks.size(), 2u);
        const auto& [action, damage] = recorder->attacks.front();
        EXPECT_EQ(action.ActionType, AttackActionType::Dot);
        EXPECT_EQ(action.Flags, each.flags);
        EXPECT_EQ(damage.Type, each.type);
        EXPECT_EQ(damage.Value.LongValue, each.amount);
        // Several rows use the same kind of buff, and Add gives back the first one with that id,
        // so the old one has to go before the next case.
        End(each.createId);
    }
    // An unknown way of calculating is an error and doesn't fall back to a default.
    EXPECT_THROW(Cast<BuffContainer_DoT>(Add("DoT"))->CalcFixDamage(static_cast<DoTEffectCalcType>(9), 1),
                 ArgumentOutOfRangeException);
}

TEST_F(BattleBuffTest, ACoveringBuffSaysWhichHitsItTakes) {
    Add("Covering");
    EXPECT_EQ(owner->EffectTypeFlag(), CoveringEffectTypeFlag::Damage);
    EXPECT_EQ(owner->StatusTargetType(), CoveringStatusTargetType::Receiver);
    const auto flagsOf = [&](const Texts& texts) {
        // Ends the buff of the previous check first, otherwise Add could answer with that one and
        // its old flags.
        End("Covering");
        return Cast<ICoveringBuff>(Add("Covering", 0, texts))->GetCoveringEffectTypeFlag();
    };
    EXPECT_EQ(flagsOf({}), CoveringEffectTypeFlag::Damage);
    EXPECT_EQ(flagsOf({{"Flags", "Buff"}}), static_cast<CoveringEffectTypeFlag>(5));
}

TEST_F(BattleBuffTest, WhoIsGatheredIsPulledToThePoint) {
    const auto buff = Cast<IAssembleBuff>(Add("Assemble", 2));
    // The group is 7 and the point lies at x = 5. With a value of 2 the owner gets about 2 units
    // closer in one second, so it is pulled steadily and isn't put on the point at once.
    buff->SetupAssemble(7, {5, 0, 0}, -1);
    Pass(1);
    EXPECT_EQ(buff->GroupId(), 7);
    EXPECT_NEAR(owner->GetTransform()->Position().x, 2, 0.4f);
}

// Those around are found by the battle's search.
class Surroundings final : public TargetSearchService {
public:
    struct List final : Object, Implements<ITargetSearchServiceMediator> {
        std::vector<Ptr<ITarget>> targets;
        void Search(std::vector<TargetSearchResultInfo>& results, const TargetSeachOwnInfo& ownInfo,
                    const TargetSearchParam& param, float) override {
            for (const auto& target : targets) {
                const float distance = (target->TargetPosition() - ownInfo.Position()).Magnitude();
                // The distance is dereferenced unchecked, so a search has to bring one. The added
                // 0.5 allows for the size of the target.
                if (distance <= *param.SearchDistance + 0.5f) results.push_back({target, distance});
            }
        }
    };
    explicit Surroundings(Ptr<List> list) : _list(std::move(list)) {}

protected:
    std::vector<ServiceInfo> CreateSearchServices() override {
        return {{TargetType::Player, [this] { return Ptr<ITargetSearchServiceMediator>(_list); }}};
    }

private:
    Ptr<List> _list;
};

TEST_F(BattleBuffTest, DamageSpreadsOnceToEachWhoComesNear) {
    const auto list = New<Surroundings::List>();
    TargetSearchService::SetCreator([&] { return New<Surroundings>(list); });
    // Runs at the end of the scope, also when an assertion leaves the test early. It is declared
    // after the list that the creator captures by reference, so the creator is gone before the
    // list is.
    const auto end = OnRelease([] {
        TargetSearchService::SetCreator(nullptr);
        TargetSearchService::Destroy();
    });
    const auto near = TestCharacter::Create({1, 0, 0}), far = TestCharacter::Create({9, 0, 0});
    // The owner is in the list too, to prove that the buff leaves out its own carrier.
    list->targets = {owner, near, far};
    AttackSkillParam skill;
    skill.KnockBackParam.Power = 10;
    const auto attacker = TestCharacter::Create({0, 0, 9}, TargetType::Player);
    Cast<ISpreadDamageBuff>(Add("SpreadDamage", 0.5))
        ->SetupSpreadDamage(attacker->QueryAttacker(), {DamageType::HP, 40}, skill);
    Pass(1);
    ASSERT_EQ(recorder->attacks.size(), 1u) << "its owner isn't hit";
    // The buff's value of 0.5 scales both the damage, 40 to 20, and the power of the knock back,
    // 10 to 5.
    EXPECT_EQ(recorder->attacks[0].damage.Value.LongValue, 20);
    EXPECT_EQ(recorder->attacks[0].action.SkillParam.KnockBackParam.Power, 5);
    // Now both others are within reach, but near was hit before. One more attack, two in all,
    // shows that each is hit once.
    far->GetTransform()->SetPosition({0, 0, 1});
    Pass(1);
    EXPECT_EQ(recorder->attacks.size(), 2u);
}

}  // namespace
}  // namespace game::battle
