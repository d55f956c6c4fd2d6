/*
 * Checks what a hit makes visible: effects, motion, flash, damage number and HP gauge, first for
 * enemies and then for the player. Attacks aren't carried out; the tests pass the finished damage
 * to the visual and compare what the recorders and UI presenters were told. The last test looks at
 * the timing of a visual that goes on for a while after a hit.
 */
#include "battle/units/DamageVisuals.h"

#include "battle/units/UserCharacter.h"
#include "tests/battle/enemies/EnemyStage.h"
#include "tests/battle/units/MotionRecorder.h"

namespace game::battle {
namespace {

struct Numbers final : Object, Implements<IDamageUIPresenter> {
    std::vector<int64_t> shown;
    void ShowDamageText(int64_t damage, const Vector3&, ShowDamageType, bool, bool) override {
        shown.push_back(damage);
    }
};

class DamageVisualTest : public EnemyStage {};

TEST_F(DamageVisualTest, ShowsOfEachHitWhatItIs) {
    const auto enemy = Create("EN_MossHare");
    const auto motions = New<MotionRecorder>();
    enemy->MotionPresenterGetter.emplace(Ptr<world::IMotionPresenter>(motions));
    const auto visual =
        enemy->GetSceneObject()->AddComponent<EnemyDamageVisual>()->AsSetup(enemy, recorder->camera);
    const auto numbers = New<Numbers>();

    using Effects = std::vector<std::string>;
    // The two flags each take away a single thing: IgnoreDamageText the number, IgnoreMotion the
    // motion. A critical hit adds its effect to the usual one. Healing, buffs and covered damage
    // show neither motion, flash nor number, and a killing hit has a bigger effect but no damage
    // motion.
    const struct {
        const char* name;
        DamageParam damage;
        AttackActionFlag flags;
        bool isDead;
        Effects effects;
        bool hasMotion, hasFlash, hasNumber;
    } cases[] = {
        {"hit", {DamageType::HP, 7}, {}, false, {"Hit_Small"}, true, true, true},
        {"critical",
         {DamageType::HP, 7, true},
         {},
         false,
         {"Hit_Small", "Hit_CriticalSmall"},
         true,
         true,
         true},
        {"silent",
         {DamageType::HP, 7},
         AttackActionFlag::IgnoreDamageText,
         false,
         {"Hit_Small"},
         true,
         true,
         false},
        {"still",
         {DamageType::HP, 7},
         AttackActionFlag::IgnoreMotion,
         false,
         {"Hit_Small"},
         false,
         true,
         true},
        {"heal", {DamageType::Heal, 7}, {}, false, {"Skill_Heal3"}, false, false, false},
        {"buff", {DamageType::Buff, 7}, {}, false, {}, false, false, false},
        {"covered", {DamageType::CoveringReceive, 7}, {}, false, {"Hit_Covered_000"}, false, false, false},
        {"killed", {DamageType::HP, 7}, {}, true, {"Hit_Big"}, false, true, true},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        // Death isn't undone and all cases share one enemy, so the dead case has to stay the last
        // in the table.
        if (each.isDead) enemy->Die();
        // The recorders are shared by the cases as well and have to be emptied, or a motion of an
        // earlier hit would count for this one.
        effects->played.clear();
        motions->played.clear();
        numbers->shown.clear();
        AttackAction action;
        action.ActionType = AttackActionType::Attack;
        action.Flags = each.flags;
        visual->OnVisual(player->QueryAttacker(), {each.damage, action, false}, numbers);
        EXPECT_EQ(effects->played, each.effects);
        EXPECT_EQ(motions->HasPlayed("DamageS"), each.hasMotion);
        EXPECT_EQ(motions->HasPlayed("flash"), each.hasFlash);
        EXPECT_EQ(numbers->shown.size(), each.hasNumber ? 1u : 0u);
    }
}

struct Gauge final : Object, Implements<ICharacterStatusUIPresenter> {
    std::string told;
    void SetInterface(Ptr<IBattleCameraMediator>) override {}
    void DispHPGuage(int64_t hp, int64_t, const Vector3&, const Vector2&) override {
        // Showing the gauge starts the text anew and updating it appends, so "100 forced for 2 s"
        // means that the gauge was shown with 100 HP and then updated by force with an interval
        // for hiding it.
        told = std::to_string(hp);
    }
    void UpdateHPGuage(int64_t, int64_t, std::optional<float> hideInterval, bool isForced) override {
        if (isForced) told += " forced";
        if (hideInterval) told += " for " + std::to_string(static_cast<int>(*hideInterval)) + " s";
    }
    void SetHPGuagePosition(const Vector3&, const Vector2&) override {}
    void HideHPGauge() override { told = "hidden"; }
    void Destroy() override {}
    AutoReleaseHandle GetSuspendDisplayHpGaugeObject() override { return nullptr; }
};

TEST_F(DamageVisualTest, AHealedPlayerSeesHisGaugeForAMoment) {
    const auto character = SceneObject::Create("Player")->AddComponent<PlayerController>();
    const auto visual =
        character->GetSceneObject()->AddComponent<PlayerDamageVisual>()->AsSetup(character, nullptr);
    const auto gauge = New<Gauge>();
    character->SetCharacterStatusUIPresenter(gauge);
    character->CharacterStatus().SetMaxHP(100);
    const auto numbers = New<Numbers>();
    // Sets the HP the character has after the hit, shows the hit and answers what the gauge was
    // told. The amount is always 5 and isn't subtracted from anything, so the HP passed in need
    // not match it.
    const auto show = [&](DamageType type, int hp, AttackActionFlag flags = {}) {
        gauge->told.clear();
        character->CharacterStatus().SetHP(hp);
        AttackAction action;
        action.Flags = flags;
        visual->OnVisual(player->QueryAttacker(), {{type, 5}, action, false}, numbers);
        FrameLoop::RunFrame(0.05f);  // the next frame reads the numbers anew
        return gauge->told;
    };
    EXPECT_EQ(show(DamageType::Heal, 60), "60 forced");
    // Only at full health, 100 of 100, does the gauge get a time after which it hides; at 60 it
    // got none.
    EXPECT_EQ(show(DamageType::Heal, 100), "100 forced for 2 s");
    EXPECT_EQ(show(DamageType::Buff, 100), "");
    EXPECT_EQ(show(DamageType::HP, 95), "95");
    // The hits so far showed no number, not even the one on HP. For the player it takes the
    // ForceDamageText flag.
    EXPECT_TRUE(numbers->shown.empty());
    show(DamageType::HP, 90, AttackActionFlag::ForceDamageText);
    EXPECT_EQ(numbers->shown, std::vector<int64_t>{5});
    visual->HideHPGauge();
    EXPECT_EQ(gauge->told, "hidden");
}

// What lasts is told each step.
class LastingVisual final : public BaseDamageVisual {
public:
    int begun = 0, ended = 0;
    // Neither an attacker nor a presenter is needed, since only the start and end of the process
    // are counted.
    void Hit() { OnVisual(nullptr, {{}, {}, false}, nullptr); }

protected:
    // Completes without waiting, so the counter is already up when the hit returns.
    Task<> OnStartProcess() override {
        ++begun;
        co_return;
    }
    Task<> OnEndProcess() override {
        ++ended;
        co_return;
    }
};

TEST_F(DamageVisualTest, HitsInARowProlongWhatLasts) {
    const auto visual = SceneObject::Create("Visual")->AddComponent<LastingVisual>();
    // The hits come at 0, 0.1 and 0.2 s, and the loop ends at 0.3 s.
    for (int i = 0; i < 3; ++i) {
        visual->Hit();
        Pass(0.1f);
    }
    // Now at 0.6 s, 0.4 s after the last hit, it still lasts. At 0.8 s, 0.6 s after that hit, it
    // has ended. The three hits began it once, as the later ones only moved the end.
    Pass(0.3f);
    EXPECT_EQ(visual->begun, 1);
    EXPECT_EQ(visual->ended, 0);
    Pass(0.2f);
    EXPECT_EQ(visual->ended, 1);
    // After the end a hit begins a new process, and at once, as no frame runs before the check.
    visual->Hit();
    EXPECT_EQ(visual->begun, 2);
}

}  // namespace
}  // namespace game::battle
