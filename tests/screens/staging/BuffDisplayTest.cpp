/*
 * Tests two displays of buffs: the effects on a fighter, which take turns, and the status icons,
 * whose changes are worked off one by one. Both tests collect what happens in a string and compare
 * it after short stretches of time. For effects the string holds the paths in the order they
 * started. For icons it holds the first letter of the change, then the icon, with brackets for
 * activation and deactivation.
 */
#include "screens/staging/BuffVFXPresenter.h"
#include "screens/staging/StatusIconList.h"
#include "tests/screens/staging/StagedEffects.h"

namespace game::screens {
namespace {

using data::BuffUniqueId;
using Category = data::EnumBuffEffectCategory;

class BuffDisplayTest : public StagingTest {
protected:
    void Play(const std::string& path, Category category, CancellationToken token = {}) {
        data::VFXEffect effect;
        effect.Path = path;
        presenter->Play(
            ui::EffectType::Game, effect, ui::EffectTarget(fighter),
            [this, path](ui::EffectInfoRef) { told += path; }, category, token);
    }
    Ptr<SceneObject> fighter = SceneObject::Create("Fighter");
    Ptr<PlayerBuffVFXPresenter> presenter = fighter->AddComponent<PlayerBuffVFXPresenter>();
    std::string told;
};

// Notes what it is asked to show; each change takes a tenth of a second.
struct NotedTransition final : Object, Implements<IStatusIconTransition> {
    std::string told;
    bool isShown = false;
    bool IsDisappearReady() const override { return !isShown; }
    Task<> OnUpdateStatusIcon(StatusIconTransitionType type, std::string iconPath,
                              CancellationToken) override {
        told += EnumText(type).substr(0, 1) + iconPath + " ";
        co_await wait::Seconds(0.1f);
        // Changes after the delay, so IsDisappearReady turns true when the disappearance has
        // finished, not when it starts.
        isShown = type != StatusIconTransitionType::Disappear;
    }
    void OnActivate() override { told += "("; }
    void OnDeactivate() override { told += ")"; }
};

}  // namespace

TEST_F(BuffDisplayTest, EffectsThatStrengthenOrWeakenWaitForEachOther) {
    CancellationTokenSource playing, waiting;
    Play("a", Category::Buff);
    Play("b", Category::Debuff, playing.Token());
    Play("c", Category::Buff, waiting.Token());
    Play("d", Category::Buff);
    Play("!", Category::GoodStatus);
    // "b", "c" and "d" wait behind "a", while "!" is of another category and starts at once.
    EXPECT_EQ(told, "a!");
    effects->played[0].effect->Stop(false);
    Pass(0.15f);
    EXPECT_EQ(told, "a!b");
    // "c" is cancelled while it waits and is never shown; cancelling "b" while it plays ends its
    // turn, so "d" follows.
    waiting.Cancel();
    playing.Cancel();
    Pass(0.15f);
    EXPECT_EQ(told, "a!bd");
    Play("e", Category::Buff);
    Pass(0.3f);
    EXPECT_EQ(told, "a!bd");
    // Nobody stops "d", yet "e" starts between 0.3 and 0.65 seconds after it was asked for: an
    // effect holds up the next for a limited time.
    Pass(0.35f);
    EXPECT_EQ(told, "a!bde");
}

TEST_F(BuffDisplayTest, AnIconStaysWhileAnyBuffHasIt) {
    const auto transition = New<NotedTransition>();
    const auto holder = New<StatusIconHolder>(std::vector{Category::Buff}, transition);
    CancellationTokenSource end;
    const auto loop = holder->UpdateLoopAsync(end.Token());
    const BuffUniqueId one("1"), two("2");
    holder->RegisterStatusIcon(one, "A");
    holder->RegisterStatusIcon(two, "A");
    holder->UnregisterStatusIcon(one, "A");
    // A second removal by the same buff must not use up the hold that `two` has on the icon.
    holder->UnregisterStatusIcon(one, "A");
    Pass(0.5f);
    EXPECT_EQ(transition->told, "(AA UA ");
    holder->RegisterStatusIcon(one, "B");
    holder->UnregisterStatusIcon(two, "A");
    // "B" is removed before it was shown, but still appears first: changes are played in order,
    // each taking 0.1 seconds, hence "AB DA DB" and then the closing bracket.
    holder->UnregisterStatusIcon(one, "B");
    Pass(0.05f);
    EXPECT_EQ(transition->told, "(AA UA (AB ");
    Pass(0.6f);
    EXPECT_EQ(transition->told, "(AA UA (AB DA DB )");
    end.Cancel();
    Pass(0.05f);
    EXPECT_TRUE(loop.IsCanceled());
}

}  // namespace game::screens
