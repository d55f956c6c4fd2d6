/*
 * Checks a scrolling list of sections with headers, first through a real list on a stage and then
 * through the calculator that gives the rectangles of its parts. The fixture builds templates for
 * a cell and a header, writes the layout values into the list's fields and hands over the data
 * source last, so the list has no data before its settings stand. A test then scrolls, taps or
 * reloads, lets frames run where needed and compares the outcome with sums made from the same
 * sizes. The last two tests need no list: they cover exclusive button clicks and the end of view
 * animations.
 */
#include <gtest/gtest.h>

#include "platform/log/Log.h"
#include "platform/template/Template.h"
#include "platform/widget/Button.h"
#include "platform/widget/Slider.h"
#include "tests/ui/lists/ListStage.h"
#include "ui/legacy/UICollectionView.h"

namespace game::ui::legacy {
namespace {

class Product final : public UICollectionViewCell {
public:
    UIIndexPath shown;
};
const ComponentType<Product> s_productType;

// Sections with a header and 7, 0 and 100 products.
class Products final : public Object,
                       public Implements<IUICollectionViewDataSource, IUICollectionViewDelegate> {
public:
    // The empty section still takes up the height of its header, and the scroll offsets below
    // depend on that.
    std::vector<int> sections{7, 0, 100};
    std::vector<UIIndexPath> selected;

    int NumberOfSection() override { return static_cast<int>(sections.size()); }
    int NumberOfItemsInSection(UICollectionView&, int section) override {
        // The index isn't checked here, so the list must stay below NumberOfSection().
        return sections[static_cast<size_t>(section)];
    }
    Ptr<UICollectionViewCell> CellForItemAtIndexPath(UICollectionView& view, UIIndexPath path) override {
        const auto product = view.DequeueReusableCell<Product>();
        // A dequeued cell may have stood for another item before, so the path is written every
        // time.
        product->shown = path;
        return product;
    }
    bool IsUseSectionHeaderOfSectionIndex(int) override { return true; }
    Ptr<UICollectionViewSectionHeader> SectionHeaderOfSectionIndex(UICollectionView& view, int) override {
        return view.DequeueReusableHeader<UICollectionViewSectionHeader>();
    }
    void DidSelectRowAtIndexPath(UICollectionView&, UIIndexPath path) override { selected.push_back(path); }
};

class SectionedListTest : public ListStage {
protected:
    SectionedListTest() {
        const auto object = AddPlate({320, 400});
        const auto cell = Original(object, {100, 50})->AddComponent<Product>();
        cell->GetSceneObject()->AddComponent<Button>();
        const auto header = Original(object, {300, 40})->AddComponent<UICollectionViewSectionHeader>();
        list = object->AddComponent<UICollectionView>();
        SetField(*list, "cellTemplate", cell);
        SetField(*list, "sectionHeaderTemplate", header);
        SetValue("column", 3);
        SetValue("spacing", 10);
        SetValue("sectionHeaderSpacing", 5);
        SetValue("sectionSpacing", 20);
        list->SetDelegate(products);
        list->SetDataSource(products);
    }
    static Ptr<SceneObject> Original(const Ptr<SceneObject>& parent, Vector2 size) {
        const auto original = SceneObject::CreateInactive("Original", parent);
        original->AddComponent<Image>();
        RectangleOf(*original)->SetSizeDelta(size);
        return original;
    }
    // Writes an int into the list's own field of that name. A name that matches nothing is passed
    // over in silence, so a misspelt one shows up only as wrong offsets.
    void SetValue(std::string_view name, int value) {
        for (auto* member = list->FirstMember(); member; member = member->Next()) {
            auto* field = static_cast<SerializedField*>(member);
            if (field->Name() == name) *static_cast<int*>(field->Value()) = value;
        }
    }
    float Scrolled() const { return list->ScrollArea()->Content()->AnchoredPosition().y; }

    // Initialised before the body of the constructor runs, which already passes it to the list.
    Ref<Products> products = New<Products>();
    Ptr<UICollectionView> list;
};

}  // namespace

TEST_F(SectionedListTest, ShowsWhatLiesInTheWindowAndScrollsToSections) {
    Frames(2);
    // Section 0 is 215 high and lies wholly inside the window of 400, while row 99 of section 2 is
    // far below it and has no cell.
    ASSERT_TRUE(list->CellForRow({0, 6}));
    EXPECT_FALSE(list->CellForRow({2, 99}));

    list->ScrollToSectionAt(2, UICollectionView::ScrollPosition::Top, false);
    Frames(1);
    // Section 0 takes 40 + 5 + 3 * 50 + 2 * 10 = 215. The empty section is its header alone, 40
    // without the 5 under it, and a gap of 20 follows each of the two, which makes 295.
    EXPECT_FLOAT_EQ(Scrolled(), 215 + 20 + 40 + 20);
    list->ScrollToRowAt({2, 99}, UICollectionView::ScrollPosition::Bottom, false);
    Frames(1);
    ASSERT_TRUE(list->CellForRow({2, 99}));
    EXPECT_FALSE(list->CellForRow({0, 0}));
    EXPECT_EQ(Cast<Product>(list->CellForRow({2, 99}))->shown, UIIndexPath(2, 99));

    const float before = Scrolled();
    // Section 2 ends at row 99, so row 100 and section -1 are both one step outside the data.
    list->ScrollToRowAt({2, 100}, UICollectionView::ScrollPosition::Top, false);
    list->ScrollToSectionAt(-1, UICollectionView::ScrollPosition::Top, false);
    Frames(1);
    EXPECT_EQ(Scrolled(), before) << "what doesn't exist";

    // The new content is 40 + 5 + 50 = 95 high, less than the window, so the offset has to come
    // back to 0. The checks follow with no frame between, so ReloadData must do its work within
    // the call.
    products->sections = {2};
    list->ReloadData();
    EXPECT_TRUE(list->CellForRow({0, 1}));
    EXPECT_EQ(Scrolled(), 0);
    int cells = 0;
    // Cells put aside for reuse may still be children here, so inactive ones aren't counted.
    for (const auto& object : list->ScrollArea()->Content()->GetSceneObject()->Children()) {
        cells += object->IsActiveInHierarchy() && object->GetComponent<Product>();
    }
    EXPECT_EQ(cells, 2);
}

TEST_F(SectionedListTest, ATouchOnAFastListStopsItAndSelectsNothing) {
    Frames(2);
    list->ScrollArea()->SetVelocity({0, 1000});
    Frames(2);
    // The centre of the first column: 50 from the left edge of a plate 320 wide is 50 - 160 = -110
    // from the middle.
    const Vector2 firstColumn(-110, 0);
    Tap(firstColumn);
    EXPECT_EQ(list->ScrollArea()->Velocity(), Vector2());
    Frames(2);
    EXPECT_EQ(products->selected.size(), 0u);
    list->ScrollToSectionAt(2, UICollectionView::ScrollPosition::Top, false);
    Frames(1);
    Tap(firstColumn);
    // With section 2 at the top, the middle of the window lies 200 down, or 155 below the start of
    // the cells. Rows repeat every 60, so that is row 2, and its first column holds item 2 * 3 =
    // 6.
    EXPECT_EQ(products->selected, (std::vector<UIIndexPath>{{2, 6}}));
}

TEST_F(SectionedListTest, ABarThatAlwaysShowsIsAMistake) {
    const auto area = list->ScrollArea();
    area->SetDirections(false, true);
    area->SetBars(nullptr, SceneObject::Create("Bar", list->GetSceneObject())->AddComponent<ScrollBar>());
    std::string warnings;
    const int listener = Log::AddListener([&](const LogEntry& entry) {
        warnings += entry.Text();
        return true;
    });
    Frames(2);
    // The listener writes to a local string, so it must go before that string does.
    Log::RemoveListener(listener);
    EXPECT_NE(warnings.find("UICollectionView support auto hide scrollbar visibility only. : "),
              std::string::npos);
}

TEST(UICollectionViewRectCalculator, FindsRectanglesAndWhatLiesAtAPosition) {
    UICollectionViewRectCalculator rects;
    UICollectionViewRectCalculator::Settings settings{700, {100, 50}, {300, 40}, 3, 10, 5, 20};
    // Each build starts from nothing, or the sections would pile up. The lambda sees the settings
    // by reference, so a change to them counts from the next build.
    const auto build = [&] {
        rects.Clear();
        rects.Setup(settings);
        rects.AddSection(7, true);
        rects.AddSection(0, true);
    };
    build();
    EXPECT_EQ(rects.GetSectionRect(0), Rect(0, 0, 320, 215));
    // Item 4 is in row 1, column 1: x = 100 + 10 and y = 40 + 5 + 60 = 105.
    EXPECT_EQ(rects.GetCellRect({0, 4}), Rect(110, 105, 100, 50));
    EXPECT_EQ(rects.GetSectionRect(1), Rect(0, 235, 320, 40));
    EXPECT_EQ(rects.GetContentRect(), Rect(0, 0, 320, 275));
    // With the flag the height includes the space below the cell: 50 + 20 at the end of a section,
    // 50 + 10 between rows.
    EXPECT_EQ(rects.GetCellRect({0, 6}, true).height, 70);
    EXPECT_EQ(rects.GetCellRect({0, 5}, true).height, 60);

    EXPECT_EQ(rects.SearchSectionIndexAtPosition(-5), 0);
    EXPECT_EQ(rects.SearchSectionIndexAtPosition(230), 0) << "the gap belongs to the section before";
    EXPECT_EQ(rects.SearchSectionIndexAtPosition(9000), 1);
    // A position past the end gives the last row; a section that is empty or doesn't exist gives
    // -1.
    EXPECT_EQ(rects.CalcFirstRowInSectionAtPosition(0, 9000), 6);
    EXPECT_EQ(rects.CalcLastRowInSectionAtPosition(0, 9000), 6);
    EXPECT_EQ(rects.CalcLastRowInSectionAtPosition(1, 0), -1);
    EXPECT_EQ(rects.CalcFirstRowInSectionAtPosition(-1, 0), -1);

    settings.childAlignment = ChildAlignment::Center;
    build();
    // Three cells with their gaps are 320 wide, so (700 - 320) / 2 = 190. The header of 300 is
    // centred by itself, at 200.
    EXPECT_EQ(rects.GetCellRect({0, 0}).x, 190);
    EXPECT_EQ(rects.GetHeaderRect(0).x, 200);
    settings.childForceExpand = true;
    settings.controlChildSize = true;
    settings.rowDirectionLength = 200;
    build();
    EXPECT_EQ(rects.GetCellRect({0, 0}).width, 60) << "cells shrink to fit";
}

TEST_F(ListStage, OneExclusiveButtonActsInAFrame) {
    const auto owner = New<Products>();
    const auto first = AddPlate({10, 10})->AddComponent<Button>(),
               second = AddPlate({10, 10})->AddComponent<Button>();
    int count = 0;
    for (const auto& button : {first, second})
        ButtonClickEventExtension::AddListenerAsExclusive(button->Clicked(), owner, [&] { ++count; });
    // Both clicks fall into one frame, so the second is dropped although it comes from another
    // button. After the next frame the same button gets through.
    first->Click();
    second->Click();
    EXPECT_EQ(count, 1);
    Frames(1);
    second->Click();
    EXPECT_EQ(count, 2);
}

TEST_F(ListStage, AnAnimationIsOverOnceItsStateIsComplete) {
    const auto object = AddPlate({10, 10});
    const auto view = object->AddComponent<UIView>();
    int done = 0;
    view->Animate("In", [&] { ++done; });
    // Without an Animator the callback runs inside the call itself; with one, as below, it comes
    // only after frames have passed.
    EXPECT_EQ(done, 1) << "nothing to wait for";

    const auto animated = AddPlate({10, 10});
    animated->AddComponent<Animator>();
    const auto moving = animated->AddComponent<UIView>();
    moving->Animate("In", [&] { ++done; });
    EXPECT_EQ(done, 1);
    Frames(120);
    EXPECT_EQ(done, 2);
}

}  // namespace game::ui::legacy
