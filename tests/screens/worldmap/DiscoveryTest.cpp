/*
 * Checks the layout that presents a discovered place, and the blocker that shuts off map input.
 * The layout's callbacks each append a word to one string, so the order of zoom, clouds and marker
 * can be compared as text. Init has to succeed before the discovery is played, and the animation
 * is then followed through the player of the stage. The rows of stars and glasses are read back as
 * one sign per icon. The input test at the end needs no layout.
 */
#include "framework/localization/Localization.h"
#include "platform/container/Container.h"
#include "screens/worldmap/UILayoutWorldMapDiscovery.h"
#include "screens/worldmap/WorldMapInputBlocker.h"
#include "tests/ui/widgets/IconStage.h"
#include "ui/effects/Volumes.h"
#include "ui/widgets/InteractionLocks.h"
#include "world/manager/WorldMapInputController.h"
#include "world/manager/WorldMapManager.h"

namespace game::screens {
namespace {

class Discovery : public ui::IconStage {
protected:
    Discovery() {
        test::Await(Localization::InitializeLocalization({}));
        layout = test::Await(UILayoutWorldMapDiscovery::Create(canvas));
        // The task is already finished, so waiting for the clouds costs the animation no time.
        layout->OnHideCloud = [this] {
            events += "clouds ";
            return Task<>();
        };
        layout->OnShowDungeon = [this] { events += "marker "; };
        layout->OnZoomCamera = [this](float, float) { events += "zoom "; };
    }
    // Reads a row of icons, numbered from 1, as text: '-' for hidden, 'o' for plain and '*' for
    // one with its overlay.
    std::string Icons(std::string_view kind, int count) const {
        std::string icons;
        for (int i = 1; i <= count; ++i) {
            const auto icon = layout->GetSceneObject()->FindDeep(std::string(kind) + " " + std::to_string(i));
            // Visibility is asked first, through the whole hierarchy, so an icon in a hidden row
            // counts as hidden even if its own overlay is switched on.
            icons += !icon->IsActiveInHierarchy()                  ? '-'
                     : icon->FindDeep("star5over")->IsActiveSelf() ? '*'
                                                                   : 'o';
        }
        return icons;
    }

    Ptr<UILayoutWorldMapDiscovery> layout;
    std::string events;
};

TEST_F(Discovery, TheAnimationOpensCloudsAndRevealsThePlace) {
    // Without a blur volume Init refuses. The second call shows that the refusal does not spoil
    // the layout.
    EXPECT_FALSE(layout->Init(nullptr, {}));
    ASSERT_TRUE(layout->Init(VolumeSettings::Current<ui::RadialBlurVolume>(),
                             {.IsWaitHideCloud = true, .IsShowMedalIcon = true}));
    layout->SetName("Stonecrown");
    layout->SetVisibleIcon(DiscoveryEffectType::Dungeon);
    layout->SetRank(4, 0);
    test::Await(layout->PlayInAnim());
    test::Await(layout->PlayRankLotteryEffect(4));
    // Neither the entrance nor the rank lottery may touch the map. The callbacks belong to
    // PlayDiscovery.
    EXPECT_EQ(events, "");
    const auto discovery = layout->PlayDiscovery();
    player.WaitFor("the marker", [&] { return events.find("marker") != std::string::npos; });
    // The marker is not the end: the task goes on with the rest of the animation.
    EXPECT_FALSE(discovery.IsCompleted());
    player.Wait(1.2f);
    player.TakePicture("build/pictures/discovery.png");
    test::Await(discovery);
    // Compares the whole text, so a callback that came twice or out of turn would show.
    EXPECT_EQ(events, "zoom clouds marker ");
    test::Await(layout->PlayOutAnim());
}

TEST_F(Discovery, StarsTellTheRankOrHowMuchIsToBeInvestigated) {
    struct Case {
        int rank, investigation;
        std::string stars, glasses;
    };
    // Rank 7 lies 2 above the five stars, so all five are lit and the first two carry the overlay.
    // Rank 0 still shows one star. An investigation count of 2 shows two glasses and hides the
    // stars, although the rank is 3.
    for (const auto& [rank, investigation, stars, glasses] : {Case{3, 0, "ooo--", "-----"},
                                                              {7, 0, "**ooo", "-----"},
                                                              {0, 0, "o----", "-----"},
                                                              {3, 2, "-----", "oo---"}}) {
        layout->SetRank(rank, investigation);
        EXPECT_EQ(Icons("Star", 5), stars) << rank;
        EXPECT_EQ(Icons("Glass", 5), glasses) << investigation;
    }
    layout->HideRank();
    EXPECT_EQ(Icons("Star", 5) + Icons("Glass", 5), "----------");
}

TEST_F(Discovery, OneThatIsLeftEnds) {
    ASSERT_TRUE(layout->Init(VolumeSettings::Current<ui::RadialBlurVolume>(), {}));
    const auto discovery = layout->PlayDiscovery();
    player.Wait(0.1f);
    // The layout goes away in mid-animation. Its task must then end as cancelled instead of
    // waiting for something that no longer runs.
    Destroy(layout->GetSceneObject());
    player.WaitFor("the end", [&] { return discovery.IsCompleted(); });
    EXPECT_THROW(discovery.GetResult(), OperationCanceledException);
}

TEST(MapInput, IsBlockedUntilTheLastHandleEnds) {
    struct Menu final : Object, Implements<ui::IGlobalMenuInputInterrupter> {
        int held = 0;
        AutoReleaseHandle Interrupt() override {
            ++held;
            return OnRelease([this] { --held; });
        }
    };
    const auto menu = New<Menu>();
    const auto input = New<world::WorldMapInputController>();
    // Switched on beforehand, so that the value seen after the last release can be told from a
    // block that still holds.
    input->SetInputEnable(true);
    const auto blocker = New<WorldMapInputBlocker>();
    blocker->GlobalMenuInputInterrupter = Ptr<ui::IGlobalMenuInputInterrupter>(menu);
    blocker->WorldMapInputController = Ptr<world::WorldMapInputController>(input);
    // The second round shows that the blocker works again after it was fully released.
    for (int i = 0; i < 2; ++i) {
        auto first = blocker->Block(), second = blocker->Block();
        // One of two handles is gone, and the menu and the map must both stay blocked for the
        // other.
        first = nullptr;
        EXPECT_EQ(menu->held, 1);
        EXPECT_FALSE(input->InputEnable());
        second = nullptr;
        EXPECT_EQ(menu->held, 0);
        EXPECT_TRUE(input->InputEnable());
    }
}

}  // namespace
}  // namespace game::screens
