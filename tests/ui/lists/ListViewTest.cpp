/*
 * Covers a list that keeps entries, the data, apart from items, the objects on the screen, along
 * with its scroll bar and the template that copies come from. Entries are added first and get an
 * item from RepositionItem if they are near the window; scrolling passes the same few items on to
 * other entries. Items can also be made directly, and then the list orders them and removes them
 * by name.
 */
#include <gtest/gtest.h>

#include "platform/task/CompletionSource.h"
#include "tests/ui/lists/ListStage.h"
#include "ui/lists/ListView.h"
#include "ui/lists/TemplateInfo.h"

namespace game::ui {

// 100 entries of 300 x 50 in a window of 300 x 500.
TEST_F(ListStage, EntriesHaveItemsWhileTheyAreNearTheWindow) {
    const auto original = SceneObject::CreateInactive("Original", canvas->GetSceneObject());
    original->AddComponent<Image>();
    RectangleOf(*original)->SetSizeDelta({300, 50});
    const auto object = AddPlate({300, 500});
    // Without an original no list comes back, and the object can still be used for the second try.
    EXPECT_FALSE(ListViewUtility::InitListView(ListViewBase::Direction::Vertical, object, "None", nullptr));
    const auto list =
        ListViewUtility::InitListView(ListViewBase::Direction::Vertical, object, "Entries", original);
    list->Initialize(original, DescribedType<CommonListItem>(), -1, RectangleOf(*object)->Area());
    std::vector<Ptr<ListItemData>> entries;
    for (int i = 0; i < 100; ++i) entries.push_back(list->AddItemData("Entry " + std::to_string(i), nullptr));
    list->RepositionItem();
    Frames(2);
    EXPECT_EQ(list->GetItemAll().size(), 10u);
    // Entry 9 ends at 500, where the window ends and entry 10 begins, so entry 10 has no item yet.
    EXPECT_TRUE(entries[9]->UsingItem && !entries[10]->UsingItem);

    std::string clicked;
    list->Clicked().Subscribe([&](ListItemData& entry) { clicked += entry.Name; });
    // 25 below the top edge of the window, which is the middle of entry 0.
    Tap({0, 225});
    EXPECT_EQ(clicked, "Entry 0");

    list->UpdateScrollPosition(entries[99]);
    Frames(2);
    EXPECT_EQ(list->GetItemAll().size(), 10u) << "items are used again";
    ASSERT_TRUE(entries[99]->UsingItem);
    // The link goes both ways, so a reused item must point to its new entry and the old entry must
    // have let go of it.
    EXPECT_EQ(entries[99]->UsingItem->ItemData(), entries[99]);
    EXPECT_FALSE(entries[0]->UsingItem);
    list->RemoveItemData("Entry 99");
    EXPECT_EQ(list->ItemDataAll().size(), 99u);
}

TEST_F(ListStage, ItemsOfTheCallersOwnAreOrderedAndRemoved) {
    const auto list = AddPlate({300, 500})->AddComponent<ListViewBase>();
    const auto names = [&] {
        std::string all;
        list->ForEachItem([&](ListItemBase& item) { all += item.Name(); });
        return all;
    };
    const auto c = list->CreateItem<CommonListItem>("c", nullptr);
    // The third argument is the item to go in front of. Without it an item goes to the end, which
    // gives a, c, b.
    list->CreateItem<CommonListItem>("a", nullptr, c);
    list->CreateItem<CommonListItem>("b", nullptr);
    EXPECT_FALSE(list->CreateItem("no item", nullptr, DescribedType<Image>()));
    EXPECT_EQ(names(), "acb");

    // The object is destroyed without telling the list. A sort with no comparison keeps the order
    // of the others and moves the empty place to the end.
    DestroyNow(c->GetSceneObject());
    list->CreateItem<CommonListItem>("0", nullptr);
    list->ExecSort();
    EXPECT_EQ(names(), "ab0");
    EXPECT_FALSE(list->GetItemAll().back()) << "what is gone comes last";
    list->ExecSort([](const auto& x, const auto& y) { return x.Name() < y.Name(); });
    EXPECT_EQ(names(), "0ab");
    list->RemoveItem("a");
    EXPECT_EQ(names(), "0b");
    list->RemoveItemAll();
    EXPECT_EQ(list->ItemCount(), 0);
}

TEST_F(ListStage, ItemsLieOnWholePixelsWhileTheListRests) {
    const auto list = AddPlate({301, 500})->AddComponent<ListViewBase>();
    // The area reaches well past the plate, so the first entry keeps its item while the list moves
    // a little. That matters because offPixel reads the item without a check.
    list->Initialize(nullptr, DescribedType<CommonListItem>(), -1, Rect(-500, -500, 1000, 1000));
    list->SetGridLayout(ListViewBase::Direction::Vertical, 101, -33, 1);
    const auto entry = list->AddItemData("Entry", nullptr);
    for (int i = 0; i < 40; ++i) list->AddItemData("More", nullptr);
    list->RepositionItem();
    // Distance of a corner from the nearest whole pixel, both axes added. A plate 301 wide on a
    // screen of 1280 has its left edge at 489.5, which alone would give 0.5.
    const auto offPixel = [&] {
        const auto corner = RectangleOf(*entry->UsingItem)->WorldCorners().front();
        return std::abs(corner.x - std::round(corner.x)) + std::abs(corner.y - std::round(corner.y));
    };
    Frames(3);
    EXPECT_TRUE(list->PixelPerfect());
    EXPECT_NEAR(offPixel(), 0, 1e-3f);
    list->ScrollArea()->SetVelocity({0, 100});
    Frames(2);
    EXPECT_FALSE(list->PixelPerfect());
    list->ScrollArea()->StopMovement();
    Frames(3);
    EXPECT_NEAR(offPixel(), 0, 1e-3f);
}

TEST_F(ListStage, ABarWithoutAnImageHasNoHandle) {
    const auto object = AddPlate({20, 300});
    const auto image = SceneObject::Create("Handle", object)->AddComponent<Image>();
    const auto bar = object->AddComponent<ScrollBarBase>();
    EXPECT_EQ(bar->Direction(), BarDirection::TopToBottom);
    bar->SetBarSprite("Handle");
    bar->SetValue(1);
    // Taken at value 1, so the change to 0 would show if the bar still had hold of the image.
    const auto low = image->GetRectangle()->AnchorMin();
    bar->SetBarSprite("Nothing");
    bar->SetValue(0);
    EXPECT_EQ(image->GetRectangle()->AnchorMin(), low) << "it stays where it is";
    bar->SetBarSprite("Handle");
    // Finding the image again applies the value 0 that was set in the meantime, with no further
    // SetValue.
    EXPECT_NE(image->GetRectangle()->AnchorMin(), low);
}

TEST_F(ListStage, AnOriginalGivesCopiesOnceItIsLoaded) {
    const TemplateInfo ready(SceneObject::CreateInactive("Row"));
    EXPECT_TRUE(ready.IsLoadComplete());
    const auto copy = ready.Instantiate(canvas->GetSceneObject());
    ASSERT_TRUE(copy);
    EXPECT_EQ(copy->Name(), "Row");
    EXPECT_EQ(copy->Parent(), canvas->GetSceneObject());

    CompletionSource<assets::ResourceContentRef<SceneObject>> request;
    const TemplateInfo loading(request.Task());
    EXPECT_FALSE(loading.IsLoadComplete() || loading.Instantiate());
    EXPECT_EQ(loading.Progress(), 0);
    request.TrySetResult(nullptr);  // there is no such asset
    // Complete means that the load has ended, not that it found something, so a caller still has
    // to check the copy for null.
    EXPECT_TRUE(loading.IsLoadComplete());
    EXPECT_FALSE(loading.OriginalObject() || loading.Instantiate());
}

}  // namespace game::ui
