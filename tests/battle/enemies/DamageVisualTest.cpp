#include "battle/units/DamageVisuals.h"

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
        if (each.isDead) enemy->Die();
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

// What lasts is told each step.
class LastingVisual final : public BaseDamageVisual {
public:
    int begun = 0, ended = 0;
    void Hit() { OnVisual(nullptr, {{}, {}, false}, nullptr); }

protected:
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
    for (int i = 0; i < 3; ++i) {
        visual->Hit();
        Pass(0.1f);
    }
    Pass(0.3f);
    EXPECT_EQ(visual->begun, 1);
    EXPECT_EQ(visual->ended, 0);
    Pass(0.2f);
    EXPECT_EQ(visual->ended, 1);
    visual->Hit();
    EXPECT_EQ(visual->begun, 2);
}

}  // namespace
}  // namespace game::battle
