#include "screens/missions/MissionList.h"

#include "framework/localization/Localization.h"
#include "screens/missions/MissionGroupViewModelCreator.h"
#include "tests/ui/widgets/IconStage.h"

namespace game::screens {
namespace {

UIMissionViewModel Mission(const char* title, int progress, int target, bool isReceived = false) {
    using data::EnumItemType;
    return {.Id = title,
            .IconName = "item_coin",
            .TitleText = title,
            .RewardItemType = EnumItemType::Coin,
            .RewardItemNum = 500,
            .IsReceived = isReceived,
            .ProgressValue = static_cast<float>(progress) / static_cast<float>(target),
            .ProgressText = std::to_string(progress) + "/" + std::to_string(target),
            .RemainTime = "6 h left",
            .MissionTagType = data::EnumMissionTagType::Daily,
            .IsReceivable = progress >= target && !isReceived,
            .ChallengeButtonEnable = true};
}

class Missions : public ui::IconStage {
protected:
    Missions() {
        test::Await(Localization::InitializeLocalization({}));
        layout = test::Await(UILayoutMission::Create(canvas));
        const auto note = [this](const char* what) {
            return [this, what](const auto& which) { told += what + Text(which) + " "; };
        };
        layout->OnCollect = note("take:");
        layout->OnChallenge = note("go:");
        layout->OnCellIconClick = note("reward:");
        layout->OnCollectAll = note("all:");
        layout->OnTabSelected = note("tab:");
        layout->OnClose = [this] { told += "close "; };
    }
    static std::string Text(const std::string& id) { return id; }
    static std::string Text(int tab) { return std::to_string(tab); }
    void Show(std::vector<UIMissionViewModel> missions) {
        layout->SetData({std::move(missions)});
        player.Wait(0.5f);
    }

    Ptr<UILayoutMission> layout;
    std::string told;
};

TEST_F(Missions, EachOffersWhatCanBeDoneAboutIt) {
    auto locked = Mission("Locked", 0, 1);
    locked.ChallengeButtonEnable = false;
    Show({Mission("Done", 3, 3), Mission("Begun", 1, 3), locked, Mission("Taken", 1, 1, true)});
    player.TakePicture("build/pictures/missions_list.png");
    player.TapBeside("Done", "Claim");
    player.TapBeside("Begun", "Go");
    player.TapBeside("Begun", "icon");
    EXPECT_FALSE(player.CanTap("Taken/receiveBtn"));
    player.Tap("Claim all");
    player.Tap("Limited");
    player.Tap("button");
    EXPECT_EQ(told, "take:Done go:Begun reward:Begun all:0 tab:1 close ");
}

TEST_F(Missions, ATabWithoutAnySaysSo) {
    Show({Mission("Done", 1, 1)});
    EXPECT_TRUE(player.Sees("NormalBadge") && !player.Sees("LimitedBadge"));
    layout->UpdateTab(1);
    Show({Mission("Done", 1, 1)});
    EXPECT_TRUE(player.Sees("There is nothing to do"));
    EXPECT_FALSE(player.CanTap("Claim all"));
    EXPECT_TRUE(player.Sees("NormalBadge")) << "the other tab still has something";
}

TEST(MissionOrder, WhatCanBeTakenComesFirstThenABeginnersNextTwoSteps) {
    auto missions = std::vector{Mission("taken", 1, 1, true), Mission("usual", 0, 1), Mission("step1", 0, 1),
                                Mission("step2", 0, 1),       Mission("step3", 0, 1), Mission("done", 1, 1)};
    for (int i : {0, 2, 3, 4}) missions[i].MissionTagType = data::EnumMissionTagType::Beginner;
    std::string order;
    for (const auto& mission : MissionGroupViewModelCreator::SortMissions(missions))
        order += mission.Id + " ";
    EXPECT_EQ(order, "done step1 step2 usual step3 taken ");
}

}  // namespace
}  // namespace game::screens
