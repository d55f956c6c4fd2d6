#include "data/master/MasterAccessors.h"
#include "data/rows/AllRows.h"
#include "data/view/MarketplaceModels.h"
#include "platform/ui/Label.h"
#include "screens/home/HomeContracts.h"
#include "screens/home/UILayoutHomeContents.h"
#include "tests/ui/widgets/IconStage.h"
#include "ui/widgets/ExButton.h"

namespace game::screens {
namespace {

using Category = ui::HomeContentsCategory;
using Badge = UILayoutHomeContents::Badge;

// Notes which button was tapped.
struct NotedTaps final : Object, Implements<IHomeContentsDelegate> {
    std::string taps;

    void Note(const std::string& tap) { taps += tap + " "; }
    void OnInitialize() override {}
    void OnOpenInformation() override { Note("news"); }
    void OnOpenPresent() override { Note("presents"); }
    void OnOpenMission() override { Note("missions"); }
    void OnOpenFriend() override { Note("friends"); }
    void OnInviteFriend() override { Note("invite"); }
    void OnOpenTrade() override { Note("trade"); }
    void OnOpenSetting() override { Note("settings"); }
    void OnOpenStaminaRecover() override {}
    void OnOpenWorldMapAreaList() override { Note("atlas"); }
    void OnOpenShop() override {}
    void OnBackKey() override { Note("back"); }
    void OnOpenRaidDiscovery() override { Note("raid"); }
    void OnCollectMissionReward() override { Note("take"); }
    void OnChallengeMission() override { Note("go"); }
    void OnCellIconClick() override { Note("reward"); }
    void OnOpenDigMileage() override { Note("digging"); }
    void OnLimitedItem(const std::string& productId) override { Note(productId); }
    void OnOpenPictureBookCharacterList() override { Note("book"); }
    void OnOpenSevenDayMission() override { Note("sevenDays"); }
    void OnOpenDuelBattle() override { Note("duels"); }
    void OnOpenEngagement() override { Note("roulette"); }
    void OnOpenQuickDig() override { Note("quickDig"); }
};

class HomeButtons : public ui::IconStage {
protected:
    HomeButtons() {
        test::Await(Localization::InitializeLocalization({}));
        contents = test::Await(UILayoutHomeContents::Create(canvas, delegate, 1));
        contents->Show(true);
        player.Wait(0.5f);
    }
    void SetLock(Category category, bool isLock) {
        contents->HomeContentsLockableList()[static_cast<size_t>(category)]->SetIsLock(isLock);
        player.Wait(0.1f);
    }
    bool HasBadge(const std::string& button) const { return player.Sees(button + "/Badge"); }

    Ref<NotedTaps> delegate = New<NotedTaps>();
    Ptr<UILayoutHomeContents> contents;
};

TEST_F(HomeButtons, TheirBadgesLieOnTheMenuWhileItHidesThem) {
    contents->SetBadgeActive(Badge::Friend, true);
    EXPECT_TRUE(HasBadge("Menu"));
    EXPECT_FALSE(player.Sees("Friends"));
    player.Tap("Menu");
    player.Wait(0.6f);
    EXPECT_TRUE(HasBadge("Friends") && !HasBadge("Menu") && !HasBadge("News"));
    player.Tap("Friends");
    player.Tap("Settings");
    player.TakePicture("build/pictures/home_buttons.png");

    SetLock(Category::Friend, true);
    EXPECT_FALSE(HasBadge("Friends"));
    EXPECT_FALSE(player.CanTap("Friends"));
    SetLock(Category::Friend, false);
    EXPECT_TRUE(HasBadge("Friends"));
    player.Tap("Menu");
    player.Wait(0.6f);
    EXPECT_TRUE(HasBadge("Menu"));
    EXPECT_FALSE(player.Sees("Friends"));
    player.PressBack();
    EXPECT_EQ(delegate->taps, "friends settings back ");
}

TEST_F(HomeButtons, ANewPlayerSeesOnlyWhatHeCanUse) {
    for (const auto& lockable : contents->HomeContentsLockableList()) lockable->SetIsLock(true);
    contents->SetEngagementButton(true, "2 days");
    player.Wait(0.2f);
    for (const char* name : {"Menu", "Missions", "Duels", "Digging", "QuickDig", "Engagement", "Offers",
                             "Invite", "Book", "Atlas"})
        EXPECT_FALSE(player.Sees(name)) << name;
    SetLock(Category::Setting, false);
    EXPECT_TRUE(player.Sees("Menu"));
    player.Tap("Menu");
    player.Wait(0.6f);
    EXPECT_TRUE(player.CanTap("Settings") && !player.CanTap("News"));
    SetLock(Category::Engagement, false);
    EXPECT_TRUE(player.Sees("Engagement"));
    contents->SetEngagementButton(false, "");
    player.Wait(0.1f);
    EXPECT_FALSE(player.Sees("Engagement"));
}

TEST_F(HomeButtons, ALessonMayHoldThemOff) {
    contents->SetEnableHomeContentsButton(false);
    player.Wait(0.1f);
    EXPECT_FALSE(player.CanTap("Menu") || player.CanTap("Missions") || player.CanTap("Atlas"));
    contents->SetEnableHomeContentsButton(true);
    player.Tap("Missions");
    contents->Hide(false);
    player.Wait(0.3f);
    EXPECT_FALSE(player.CanTap("Missions"));
    contents->GetSceneObject()->SetActive(false);  // another page covers them
    contents->GetSceneObject()->SetActive(true);
    contents->Show(false);
    player.Tap("Atlas");
    EXPECT_EQ(delegate->taps, "missions atlas ");
}

TEST_F(HomeButtons, TheGuideMissionIsTriedThenTaken) {
    UIMissionViewModel mission{.Id = "m1", .IconName = "stone", .TitleText = "Survey an island"};
    mission.RewardItemType = data::EnumItemType::FreeDiamond;
    mission.RewardItemNum = 50;
    mission.ChallengeButtonEnable = true;
    struct Case {
        const char* name;
        float progress;
        bool isReceived;
        std::string goes, takes;  // "" unseen, "x" closed
    };
    for (const auto& [name, progress, isReceived, goes, takes] :
         {Case{"open", 0.5f, false, "o", ""}, Case{"achieved", 1, false, "", "o"},
          Case{"received", 1, true, "", "x"}}) {
        mission.ProgressValue = progress;
        mission.IsReceived = isReceived;
        contents->SetMissionData(std::make_shared<const UIMissionViewModel>(mission));
        player.Wait(0.5f);
        const auto state = [&](const char* button) {
            return !player.Sees(button) ? "" : player.CanTap(button) ? "o" : "x";
        };
        EXPECT_EQ(state("Guide/Go"), goes) << name;
        EXPECT_EQ(state("Guide/Take"), takes) << name;
        EXPECT_TRUE(player.Sees("Survey an island"));
    }
    test::Await(contents->HideGuideMission(false, {}));
    EXPECT_FALSE(player.Sees("Guide"));
    contents->SetMissionData(nullptr);
    EXPECT_FALSE(player.Sees("Guide"));
}

TEST_F(HomeButtons, AnOfferLeadsToItsProductAndARaidToItsSea) {
    contents->SetLimitedItemButtonList({LimitedItemButtonViewModel{
        data::EnumItemType::Character, "character_MossHare", 3, 2, "2 h", "pack1"}});
    player.Wait(0.3f);
    EXPECT_TRUE(player.Sees("Offer 1") && !player.Sees("Offer 2"));
    EXPECT_TRUE(player.Sees("Offer 1/Button/Rank 2") && !player.Sees("Offer 1/Button/Rank 1"));
    player.Tap("Offer 1/Button");
    EXPECT_FALSE(player.Sees("Raid"));
    contents->SetRaidDiscovered(true);
    player.Tap("Raid");
    player.TakePicture("build/pictures/home_offers.png");
    EXPECT_EQ(delegate->taps, "pack1 raid ");
    contents->SetLimitedItemButtonList({});
    EXPECT_FALSE(player.Sees("Offer 1"));
}

}  // namespace
}  // namespace game::screens
