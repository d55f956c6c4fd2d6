/*
 * Tests the cut-in shown when a party uses its special skill: how long it stops the fight, when it
 * ends, who is in the picture and what is left after it is cut short. The fixture builds a party
 * of two, puts StagedEffects in the effect manager's place and lets NotedBattle record what is
 * held. Show starts a cut-in whose skill lasts until the test completes `skill`. State sums up
 * speed, holds, picture and effects in one string, so a test can compare before and after.
 */
#include <gmock/gmock.h>

#include "battle/enemies/EnemyGroupController.h"
#include "framework/core/TimeEx.h"
#include "platform/camera/Camera.h"
#include "platform/camera/Renderer.h"
#include "platform/draw/Texture.h"
#include "screens/hud/Announcements.h"
#include "screens/staging/SpecialSkillCutInDirection.h"
#include "tests/screens/hud/HudStage.h"
#include "tests/screens/staging/NotedBattle.h"
#include "tests/screens/staging/StagedEffects.h"

namespace game::screens {
namespace {

// A party of two that has its cut-in. Their skill goes on until the test ends it.
class CutInTest : public HudStage {
protected:
    CutInTest() {
        // The time function, the effect manager and its creator are global, so TearDown has to put
        // them back for the tests that follow.
        TimeEx::SetGameTimeFunc([] { return false; });
        SingletonHelper::SetupDerivedGO<StagedEffects, ui::EffectManager>();
        effects = ui::EffectManager::GetCastInstance<StagedEffects>();
        battle->party = SceneObject::Create("Party")->AddComponent<PlayerPartyController>();
        PartyBaseSettings settings;
        settings.CharacterGroupFlag = CharacterGroupFlag::Player;
        battle->party->OnControllerCreated(settings);
        for (int i = 0; i < 2; ++i)
            battle->party->Controllers.push_back(
                SceneObject::Create("Member")->AddComponent<PlayerController>());
        // Without health the members would count as fallen and be left out of the picture.
        for (const auto& member : battle->party->Controllers) Restore(member);
        battle->hasCutIns = true;
        battle->param.GlobalBattleResourceSource = resources;
        battle->param.BattleResourceSource = resources;
        battle->param.UIBlur = battle;
        presenter = battle->AddPresenter();
    }
    void TearDown() override {
        // The presenter goes first: its end undoes a running staging, including the game speed,
        // and for that GameSceneManager must still be there.
        DestroyNow(presenter->GetSceneObject());
        DestroyNow(battle->party->GetSceneObject());
        ui::EffectManager::Destroy();
        ui::EffectManager::SetCreator(nullptr);
        GameSceneManager::Destroy();
        TimeEx::SetGameTimeFunc();
        HudStage::TearDown();
    }
    static void Restore(const Ptr<UserCharacterController>& member) {
        member->CharacterStatus().SetMaxHP(10);
        member->CharacterStatus().SetHP(10);
    }
    // Frames last 0.05 seconds, so 0.7 seconds are 14 frames. The added half rounds to the nearest
    // frame; without it a product of 13.99 would be cut to 13.
    static void Pass(float seconds) { FrameLoop::RunFrames(int(seconds * 20 + 0.5f), 0.05f); }

    Task<> Show() {
        // A new source for each cut-in, otherwise the result of the last skill would end the next
        // one at once.
        skill = {};
        return presenter->ShowSpecialSkillCutIn(CharacterGroupFlag::Player, [this] {
            battle->Tell("skill");
            return skill.Task();
        });
    }
    // How far right of the middle the members stand in the picture.
    std::vector<float> Places() {
        const auto staging = Show();
        Pass(0.7f);
        std::vector<float> places;
        for (const auto& member : FindAll<ui::CharacterModelSetting>())
            places.push_back(member->GetTransform()->Position().x);
        skill.TrySetResult();
        // Gives the cut-in time to close, so that the next call doesn't find its figures still in
        // the scene.
        Pass(1.5f);
        return places;
    }
    std::string State() const {
        // The held names come out of the set sorted, so the text doesn't depend on the order in
        // which they were taken.
        std::string state = "speed " + std::to_string(GameSceneManager::GetInstance()->GameSpeed());
        for (const auto& name : battle->held) state += ", " + name;
        if (canvas->GetComponentInChildren<UILayoutCutIn>()) state += ", picture";
        if (effects->Playing() > 0) state += ", effects";
        return state;
    }

    Ref<NotedBattle> battle = New<NotedBattle>();
    Ptr<BattleDirectionPresenter> presenter;
    Ptr<StagedEffects> effects;
    CompletionSource<> skill;
};

}  // namespace

TEST_F(CutInTest, TheFightStandsStillUntilTheSkillBegins) {
    const auto before = State();
    const auto staging = Show();
    Pass(0.5f);
    // After half a second the fight is frozen and the skill has not been called. By 0.7 seconds
    // the speed is back at 1 and the blur is held, while the picture is still there.
    EXPECT_EQ(State(), "speed 0.000000, input, taps, under, upper, picture, effects");
    EXPECT_EQ(battle->told.find("skill"), std::string::npos);
    Pass(0.2f);
    EXPECT_EQ(State(), "speed 1.000000, blur, input, taps, under, upper, picture, effects");
    player.TakePicture("build/pictures/cut_in.png");
    Pass(1);
    EXPECT_FALSE(staging.IsCompleted()) << "the skill goes on";
    skill.TrySetResult();
    // The picture's own time is long over by now, so one frame after the skill is enough.
    Pass(0.05f);
    EXPECT_TRUE(staging.IsCompleted());
    EXPECT_EQ(State(), before);

    const auto next = Show();
    Pass(0.7f);
    // This skill ends early, at 0.7 seconds. The cut-in is still open at 1.0 and done by 1.6, so
    // it lasts until both the skill and the picture are finished.
    skill.TrySetResult();
    Pass(0.3f);
    EXPECT_FALSE(next.IsCompleted()) << "the picture still moves";
    Pass(0.6f);
    EXPECT_TRUE(next.IsCompleted());
}

TEST_F(CutInTest, TheFallenDontCheer) {
    const auto leader = battle->party->Controllers[0];
    // Two figures stand 1.1 to either side of the middle; one alone stands at 0.
    EXPECT_THAT(Places(), testing::ElementsAre(-1.1f, 1.1f));
    leader->CharacterStatus().SetHP(0);
    EXPECT_THAT(Places(), testing::ElementsAre(0));
    Restore(leader);
    EXPECT_THAT(Places(), testing::ElementsAre(-1.1f, 1.1f));
}

TEST_F(CutInTest, WholeCrewsStandSideBySideInThePicture) {
    const std::vector<std::string> crews[] = {
        {"ClockOwl"},
        {"BellCaptain", "KilnKnight"},
        {"TideCub", "DuskMoth", "ReefCrab"},
        {"MossHare", "ReedPiper", "TideCub", "RootBoar"},
        {"FernArcher", "LampWhale", "BellCaptain", "ClockOwl", "FirstSnow"}};
    const auto picture = New<RenderTexture>(720, 1280, "CutIn");
    for (const auto& crew : crews) {
        resources->SetCrew(crew);
        auto& members = battle->party->Controllers;
        // The party starts with two members and only grows, so for the first crew it has one
        // member more than the picture has figures.
        while (members.size() < crew.size()) {
            members.push_back(SceneObject::Create("Member")->AddComponent<PlayerController>());
            Restore(members.back());
        }
        // The variants are default ones and give just the number of figures; which models appear
        // was set with SetCrew.
        const auto direction = ::test::Await(SpecialSkillCutInDirection::Create(
            CharacterGroupFlag::Player, std::vector<data::CharacterVariant>(crew.size()), resources,
            resources, battle, presenter->GetSceneObject()));
        direction->LeaveOutFallen({members.begin(), members.end()});
        direction->GetSceneObject()->SetActive(true);
        const auto camera = direction->GetSceneObject()->GetComponentInChildren<Camera>();
        // Viewport points depend on the shape of the target, so the figures are measured in a
        // portrait picture.
        camera->SetTargetTexture(picture);

        // The map sorts the figures from left to right. Two with the same left edge would fall
        // into one entry, which the check of the size below would catch.
        std::map<float, float> reaches;  // from the left of each to his right
        for (const auto& figure :
             direction->GetSceneObject()->GetComponentsInChildren<ui::CharacterModelSetting>()) {
            // Start at the opposite edges, so that the first part measured inside the picture
            // replaces both values.
            float left = 1, right = 0;
            for (const auto& renderer : figure->GetSceneObject()->GetComponentsInChildren<Renderer>()) {
                // Soft and transparent parts may overlap a neighbour, so they don't count towards
                // a figure's width.
                if (renderer->IsSoft() || renderer->IsTransparent()) continue;
                const auto bounds = renderer->WorldBounds();
                const Vector3 side{bounds.extents.x, 0, 0};
                left = std::min(left, camera->WorldToViewportPoint(bounds.center - side).x);
                right = std::max(right, camera->WorldToViewportPoint(bounds.center + side).x);
            }
            reaches[left] = right;
        }
        ASSERT_EQ(reaches.size(), crew.size());
        float free = 0;
        for (const auto& [left, right] : reaches) {
            // Neighbours may overlap by 0.02 of the picture's width: if one reaches to 0.48, the
            // next may begin at 0.46. As `free` starts at 0, the first may also stick out by that
            // much on the left.
            EXPECT_GE(left, free - 0.02f) << crew.front() << " and " << crew.size() - 1 << " others";
            free = right;
        }
        // Now `free` is the right edge of the last figure, which has to lie within the picture.
        EXPECT_LE(free, 1) << crew.front();
        DestroyNow(direction->GetSceneObject());
    }
}

TEST_F(CutInTest, ABossWaitsForItsEnd) {
    const auto group = SceneObject::Create("Group")->AddComponent<EnemyGroupController>();
    const auto boss = SceneObject::Create("Boss")->AddComponent<EnemyController>();
    const auto cutIn = Show();
    const auto entrance = presenter->BossAppearance(boss, group, "music");
    Pass(2);
    // The skill is never completed, so the cut-in is still open after two seconds and the entrance
    // must not even have started its music.
    EXPECT_EQ(battle->told.find("music"), std::string::npos) << "nobody would see it";
}

TEST_F(CutInTest, OneThatIsCutShortLeavesTheFightAsItWas) {
    const auto before = State();
    // Cuts it off after 0 to 34 frames, up to 1.7 seconds, which covers the standstill, the start
    // of the skill and the moving picture.
    for (int frames = 0; frames < 36; frames += 2) {
        const auto staging = Show();
        Pass(float(frames) * 0.05f);
        DestroyNow(presenter->GetSceneObject());
        Pass(0.1f);
        // The skill never ends here, so no round can finish by itself and every one has to be
        // cancelled.
        EXPECT_TRUE(staging.IsCanceled());
        EXPECT_EQ(State(), before) << "after " << frames << " frames";
        // The next round needs a living presenter, and so does TearDown after the last one.
        presenter = battle->AddPresenter();
    }
}

}  // namespace game::screens
