#include <gtest/gtest.h>

#include "tests/ui/lists/ListStage.h"
#include "ui/lists/ListView.h"

namespace game::ui {

// 100 entries of 300 x 50 in a window of 300 x 500.
TEST_F(ListStage, EntriesHaveItemsWhileTheyAreNearTheWindow) {
    const auto original = SceneObject::CreateInactive("Original", canvas->GetSceneObject());
    original->AddComponent<Image>();
    RectangleOf(*original)->SetSizeDelta({300, 50});
    const auto object = AddPlate({300, 500});
    EXPECT_FALSE(ListViewUtility::InitListView(ListViewBase::Direction::Vertical, object, "None", nullptr));
    const auto list =
        ListViewUtility::InitListView(ListViewBase::Direction::Vertical, object, "Entries", original);
    list->Initialize(original, DescribedType<CommonListItem>(), -1, RectangleOf(*object)->Area());
    std::vector<Ptr<ListItemData>> entries;
    for (int i = 0; i < 100; ++i) entries.push_back(list->AddItemData("Entry " + std::to_string(i), nullptr));
    list->RepositionItem();
    Frames(2);
    EXPECT_EQ(list->GetItemAll().size(), 10u);
    EXPECT_TRUE(entries[9]->UsingItem && !entries[10]->UsingItem);

    std::string clicked;
    list->Clicked().Subscribe([&](ListItemData& entry) { clicked += entry.Name; });
    Tap({0, 225});
    EXPECT_EQ(clicked, "Entry 0");

    list->UpdateScrollPosition(entries[99]);
    Frames(2);
    EXPECT_EQ(list->GetItemAll().size(), 10u) << "items are used again";
    ASSERT_TRUE(entries[99]->UsingItem);
    EXPECT_EQ(entries[99]->UsingItem->ItemData(), entries[99]);
    EXPECT_FALSE(entries[0]->UsingItem);
    list->RemoveItemData("Entry 99");
    EXPECT_EQ(list->ItemDataAll().size(), 99u);
}

}  // namespace game::ui
