#include "platform/camera/Camera.h"
#include "platform/ui/Canvas.h"
#include "platform/window/Input.h"
#include "tests/play/Visit.h"
#include "ui/widgets/UIPlacementIconList.h"

namespace game::play {
namespace {

class BookVisit : public Visit {
protected:
    void OpenBook() {
        player.Tap("Book");
        ASSERT_TRUE(player.WaitToSee("Lantern Cove", 30));
        player.Wait(3);
    }
    void TapIcon(int index) {
        const auto list = player.Find("inventoryList")->GetComponent<ui::UIPlacementIconList>();
        const auto icon = list->GetCellFromCollectionView(index)->GetComponent<Rectangle>();
        const auto corners = icon->WorldCorners();
        const auto middle = (corners[0] + corners[2]) * 0.5f;
        const auto camera = icon->GetRootCanvas()->GetCamera();
        player.TapAt(camera ? camera->WorldToScreenPoint(middle).XY() : middle.XY());
        player.Wait(1.5f);
    }
};

TEST_F(BookVisit, TellsOfWhomThePlayerHasMetAndFillsItsPictures) {
    EnterMap({"PictureBook"});
    OpenBook();
    TapIcon(0);
    EXPECT_TRUE(player.WaitToSee("Moss Hare"));
    player.Tap("Kinds");
    player.Tap("backButton");
    player.Wait(1);
    TapIcon(5);
    EXPECT_TRUE(player.WaitToSee("Digs for roots")) << "whom he hasn't met";
    Input::MouseDown({4, 4});
    player.Wait(0.1f);
    Input::MouseUp({4, 4});
    player.Wait(0.1f);
    EXPECT_FALSE(player.Sees("Digs for roots")) << "a click closes it like a touch";
    player.Tap("surveryStatusButton");
    player.Tap("Close");

    player.Tap("All seas");
    player.Tap("surveyButton");
    player.Tap("OK");
    ASSERT_TRUE(player.WaitToSee("From the book", 30));
    player.Tap("Close");
    player.Tap("survetRateButton");
    ASSERT_TRUE(player.WaitToSee("Sharp eyes"));
    player.TakePicture("build/pictures/book.png");
    player.Tap("Close");
    player.Tap("pagerNextButton");
    ASSERT_TRUE(player.WaitToSee("First breakfast"));
    player.Tap("UI_Layout_CmnBtnBack/button");
    player.Tap("Home");
    WaitForMap();
}

TEST_F(BookVisit, BeginsWithALesson) {
    EnterMap();
    player.Tap("Book");
    ASSERT_TRUE(player.WaitToSee("Welcome to my picture book"));
    const auto listenUntil = [&](const char* next) {
        for (int i = 0; i < 20 && !player.CanTap(next); ++i) {
            player.TapAt({540, 1000});
            player.Wait(1.5f);
        }
    };
    listenUntil("surveyButton");
    player.Tap("surveyButton");
    player.Tap("OK");
    ASSERT_TRUE(player.WaitToSee("A whole scene", 30));
    listenUntil("Close");
    player.Tap("Close");
    EXPECT_TRUE(player.WaitToSee("47%"));
    player.Tap("UI_Layout_CmnBtnBack/button");
    EXPECT_TRUE(player.WaitToSee("Under way"));
}

TEST_F(BookVisit, EveryFifthStarRaisesTheRankOfASea) {
    EnterMap({"PictureBook"});
    OpenBook();
    const auto read = [this](int index) {
        TapIcon(index);
        player.Tap("backButton");
        player.Wait(2);
    };
    for (int i = 0; i < 3; ++i) read(i);
    player.Tap("Ornaments");
    player.Wait(1);
    read(0);
    EXPECT_FALSE(player.Sees("Rank of this sea"));
    read(1);
    EXPECT_TRUE(player.Sees("Rank of this sea"));
    player.Tap("tapArea");
    player.Tap("All seas");
}

}  // namespace
}  // namespace game::play
