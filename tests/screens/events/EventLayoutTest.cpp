/*
 * Builds the event layouts on a canvas, feeds them view models and checks what a player would see:
 * button states, texts, visible parts and reactions to taps and the back button. The fixture's
 * helpers look parts up by their scene names, so renaming an object in a layout breaks these
 * tests. Waits stand between a change and its check where the layout needs frames to settle.
 */
#include "framework/localization/Localization.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "screens/events/EventPortals.h"
#include "screens/events/EventRankings.h"
#include "tests/ui/widgets/IconStage.h"
#include "ui/widgets/ExButton.h"

namespace game::screens {
namespace {

class EventLayouts : public ui::IconStage {
protected:
    // Must finish before any test runs, because layouts and expected values both read localized
    // texts.
    EventLayouts() { test::Await(Localization::InitializeLocalization({})); }
    // Takes the layout itself instead of its scene object. Declaring it hides the base class's
    // function of the same name, so that one has to be called with its class name.
    bool IsOn(const Ptr<Component>& layout, std::string_view name) const {
        return IconStage::IsOn(layout->GetSceneObject(), name);
    }
    // The named object and its label must exist, as neither lookup is checked.
    static std::string TextOn(const Ptr<Component>& layout, std::string_view name) {
        return layout->GetSceneObject()->FindDeep(name)->GetComponent<Label>()->Text();
    }
    // Of some buttons: "o" open, "g" greyed out, "x" closed.
    static std::string States(const Ptr<Component>& layout, const std::vector<std::string>& buttons) {
        std::string states;
        for (const auto& name : buttons) {
            const auto button = layout->GetSceneObject()->FindDeep(name)->GetComponent<ui::ExButton>();
            const bool isClosed = !button->IsInteractableItself() || !button->IsEnabled();
            // A button that isn't shown as disabled is "o" whatever its other flags say. Among the
            // disabled-looking ones, "g" can still be pressed and "x" can't, being either not
            // interactable or not enabled.
            states += !button->IsActiveDisable() ? 'o' : isClosed ? 'x' : 'g';
        }
        return states;
    }
    static data::UIPlacementIconModel Hare() {
        return {"hare", UIIconType::Character, "character_MossHare", 1, 4, 20, EnumElementType::Green, false};
    }
};

TEST_F(EventLayouts, ADuelShowsOnlyWhatIsStillOpen) {
    const std::vector<std::string> buttons{"ranking", "exchange", "mission", "researchPlan"};
    struct Case {
        bool isCounting, isOnlyTrade;
        std::string states, dates;
    };
    // The letters follow the order of the button names above. Counting closes only the ranking,
    // and it wins when both flags are set. The trade period alone closes mission and research plan
    // and replaces the dates with the text for an ended event.
    for (const auto& [isCounting, isOnlyTrade, states, dates] :
         {Case{false, false, "oooo", "3 days"}, Case{true, true, "xooo", "3 days"},
          Case{false, true, "ooxx", Localization::Get("event_mes_is_end")}}) {
        const auto portal = test::Await(UILayoutDuelBattlePortal::Create(canvas));
        UIDuelBattlePortalBeforeViewModel model;
        model.Title = "Harbour cup";
        model.EventDates = "3 days";
        model.EventText = "Who has the best crew?";
        model.HasTrade = true;
        model.IsAggregate = isCounting;
        model.IsTradeDates = isOnlyTrade;
        portal->SetDuelBattleBeforeData(model);
        EXPECT_EQ(States(portal, buttons), states);
        EXPECT_EQ(TextOn(portal, "eventDates"), dates);
        EXPECT_EQ(IsOn(portal, "eventContents"), !isCounting);

        // Says that the player can play today, yet the research plan must stay as the first model
        // left it. This guards against the second call reopening a button that the trade period
        // closed.
        UIDuelBattlePortalAfterViewModel standing;
        standing.IsTodayCanPlay = true;
        standing.Point = "1,200";
        standing.BannerName = "lost";
        portal->SetDuelBattleAfterData(standing);
        EXPECT_EQ(States(portal, {"researchPlan"}), isOnlyTrade && !isCounting ? "x" : "o")
            << "it stays closed";
        // Gives the banner time to load before checking that it stays hidden for this name.
        player.Wait(0.3f);
        EXPECT_FALSE(IsOn(portal, "banner"));
        int backs = 0;
        portal->OnBack = [&] { ++backs; };
        player.PressBack();
        EXPECT_EQ(backs, 1);
        if (!isCounting && !isOnlyTrade) player.TakePicture("build/pictures/duel.png");
        // Every round creates its own portal, so the old one has to go before the next is checked,
        // or two would share the canvas and the back button.
        DestroyNow(portal->GetSceneObject());
        player.Wait(0.2f);
    }
}

TEST_F(EventLayouts, ARaidComesBackFromItsLastDays) {
    const auto portal = test::Await(UILayoutRaidPortal::Create(canvas));
    UIRaidPortalBeforeViewModel model;
    model.Title = "The Clock Owl";
    model.InfoPath = "raid/owl";
    std::string told;
    portal->OnInfo = [&](const std::string& url) { told = url; };
    // Called before the ranking and trade flags are set, to check that both content areas stay
    // hidden.
    portal->SetRaidBeforeData(model);
    EXPECT_FALSE(IsOn(portal, "eventContents") || IsOn(portal, "eventContentsOthers")) << "without a ranking";
    model.HasRanking = model.HasTrade = true;
    // Uses one portal for all three states, so each call has to undo the one before. The last row
    // matters most: the mission button closed by "oox" must open again.
    for (const auto& [isCounting, isOnlyTrade, states] : std::vector<std::tuple<bool, bool, std::string>>{
             {true, false, "xoo"}, {false, true, "oox"}, {false, false, "ooo"}}) {
        model.IsAggregate = isCounting;
        model.IsTradeDates = isOnlyTrade;
        portal->SetRaidBeforeData(model);
        EXPECT_EQ(States(portal, {"ranking", "exchange", "mission"}), states);
    }
    player.Tap("infoButton");
    EXPECT_EQ(told, "raid/owl");
    player.TakePicture("build/pictures/raid.png");
}

TEST_F(EventLayouts, ARankingHasItsPodiumAndTheOthers) {
    const auto ranking = test::Await(UILayoutRanking::Create(canvas));
    EXPECT_EQ(ranking->TopPlayersCount(), 3);
    UIRankingViewModel model;
    model.Title = "Harbour cup";
    // Only two names for a podium of three, so the third place has to be hidden.
    for (const auto* name : {"Alba", "Bo"}) model.RankingTopViewModels.push_back({name, 1234567, Hare()});
    // Makes 36 rows, from "Sailor 4" with 8996 points to "Sailor 39", following on from the three
    // podium places.
    for (int i = 4; i < 40; ++i)
        model.RankingViewModels.push_back({"Sailor " + std::to_string(i), std::to_string(i) + "th", 9000 - i,
                                           Hare(), ui::EnumRankIconType::Gold});
    model.UserPartsRankingViewModel = {"Me", "812th", 12, Hare(), ui::EnumRankIconType::Iron};
    ranking->SetData(model);
    // An empty text hides the time limit altogether, and the later call with "2 days" comes after
    // that check.
    ranking->SetTimeLimit("");
    player.Wait(0.5f);
    EXPECT_TRUE(player.Sees("1,234,567") && player.Sees("Sailor 4") && player.Sees("812th"));
    EXPECT_TRUE(IsOn(ranking, "Place2"));
    EXPECT_FALSE(IsOn(ranking, "Place3") || IsOn(ranking, "timeLimit"));
    ranking->SetTimeLimit("2 days");
    player.TakePicture("build/pictures/ranking.png");
    // The players set above are still in the model, so this shows that the empty design hides the
    // medals and the player's own row by itself.
    ranking->SetEmptyDesign(true);
    EXPECT_FALSE(IsOn(ranking, "Medal1") || IsOn(ranking, "playerCell"));
    EXPECT_TRUE(IsOn(ranking, "emptyDesign"));

    int closes = 0;
    ranking->OnClose = [&] { ++closes; };
    player.PressBack();
    // The second press comes after the layout is gone and must not reach its callback, so the
    // count stays at 1.
    DestroyNow(ranking->GetSceneObject());
    player.Wait(0.2f);
    player.PressBack();
    EXPECT_EQ(closes, 1);
}

TEST_F(EventLayouts, ARewardRowHidesWhatItLacks) {
    const auto list = test::Await(UILayoutEventRewardList::Create(canvas));
    UIPartsEventRewardViewModel row;
    row.Rank = "Top 100";
    row.RankIconType = ui::EnumRankIconType::Top100;
    row.Point = 5000;
    row.IsTopN = true;
    // Two rewards fill Reward0 and Reward1, as the slots count from zero. Reward2 is therefore the
    // first one that has to be hidden.
    row.RewardIconInfoList = {{data::EnumItemType::Coin, "Item_02_000000", 0, 0, 300},
                              {data::EnumItemType::Character, "character_MossHare", 0, 2, 0}};
    UIEventRewardViewModel model{"Rewards", {row}, row, "Ends in 2 days"};
    // The same row serves as list entry and as the player's own. Only the model's copy is marked,
    // so the list entry stays an ordinary one.
    model.UserPartsEventRewardViewModel.IsUser = true;
    list->SetData(model);
    player.Wait(0.5f);
    // Passing true also returns inactive cells, which the loop skips. At least two are expected:
    // one from the list and the player's own.
    const auto rows = list->GetSceneObject()->GetComponentsInChildren<UIEventRewardCollectionCell>(true);
    ASSERT_GE(rows.size(), 2u);
    for (const auto& cell : rows) {
        if (!cell->IsActiveAndEnabled()) continue;
        const bool isUser = cell->GetSceneObject()->Name() == "playerCell";
        // Both rows hold 5000 points, but only the player's own may show them, and without the
        // tilde.
        EXPECT_EQ(IsOn(cell, "point"), isUser);
        EXPECT_TRUE(IsOn(cell, "Reward1"));
        EXPECT_FALSE(IsOn(cell, "Reward2") || (isUser && IsOn(cell, "pointTilde")));
    }
    player.TakePicture("build/pictures/rewards.png");
}

}  // namespace
}  // namespace game::screens
