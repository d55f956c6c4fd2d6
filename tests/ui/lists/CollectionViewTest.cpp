/*
 * Drives the collection view through its data source and delegate, and its layouter directly.
 * ListTest is a template over the view class, so the plain view and the one that loads further
 * pages share a fixture; Show sets the row count, attaches the data and lets the layout run. Seen
 * reads the result back from the scene by where the rows stand on the screen, so tests compare
 * what a player would see and not the list's own bookkeeping. Later tests cover paging, through a
 * pager that answers after a delay, and a list made from a named template.
 */
#include <gtest/gtest.h>

#include <numeric>
#include <set>

#include "platform/event/EventSystem.h"
#include "platform/look/PlainLook.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/window/Input.h"
#include "tests/ui/lists/ListStage.h"
#include "ui/lists/RZUIAutoLoadCollectionView.h"

namespace game::ui {
namespace {

class Row final : public RZUICollectionViewCell {
public:
    int number = -1;
    // Shared by all tests in the program, so the fixture sets it back to 0 before it builds its
    // list.
    static inline int count = 0;

protected:
    void OnCreated() override { ++count; }
};
const ComponentType<Row> s_rowType;

class Rows final : public Object,
                   public Implements<IRZUICollectionViewDataSource, IRZUICollectionViewDelegate> {
public:
    int count = 0;
    std::vector<int> selected;
    std::vector<std::string> accessories;

    int NumberOfItemsInSection(RZUICollectionView&, int) override { return count; }
    Ptr<RZUICollectionViewCell> CellForItemAtIndexPath(RZUICollectionView& view,
                                                       RZUIIndexPath path) override {
        const auto row = view.DequeueReusableCell<Row>();
        row->Setup();
        row->number = path.Row;
        return row;
    }
    void DidSelectRowAtIndexPath(RZUICollectionView&, RZUIIndexPath path) override {
        selected.push_back(path.Row);
    }
};

// A list of 300 x 500 with rows of 300 x 50 in the middle of the screen.
template <class View>
class ListTest : public ListStage {
protected:
    ListTest() {
        Row::count = 0;
        const auto object = AddPlate({300, 500});
        const auto original = SceneObject::Create("Row", object);
        original->template AddComponent<Image>();
        original->template AddComponent<Button>();
        RectangleOf(*original)->SetSizeDelta({300, 50});
        // Switched off, so that the original doesn't stand in the plate as a row of its own.
        original->SetActive(false);
        const auto cell = original->template AddComponent<Row>();
        list = object->template AddComponent<View>();
        SetField(*list, "cellTemplate", cell);
        list->SetDelegate(rows);
    }

    // The count is set before the data source goes in, and two frames pass so that the layout has
    // run before a test looks.
    void Show(int count) {
        rows->count = count;
        list->SetDataSource(rows);
        Frames(2);
    }
    float Scrolled() const { return list->ScrollArea()->Content()->AnchoredPosition().y; }

    // The numbers on the rows that lie in the window, from the top.
    std::vector<int> Seen() const {
        // Corner 0 is at the bottom and corner 1 at the top, and y grows upwards. The half unit
        // leaves out a row that just touches an edge: at offset 0, row 10 begins exactly where the
        // window of 500 ends and isn't seen.
        const auto window = list->ScrollArea()->Viewport()->WorldCorners();
        // Keyed by the negated top, so the highest row comes first. A multimap keeps two rows at
        // the same height, so a row shown twice turns up in the result instead of vanishing.
        std::multimap<float, int> found;
        for (const auto& object : list->ScrollArea()->Content()->GetSceneObject()->Children()) {
            const auto row = object->template GetComponent<Row>();
            if (!row || !object->IsActiveInHierarchy()) continue;
            const auto corners = row->template GetComponent<Rectangle>()->WorldCorners();
            if (corners[1].y > window[0].y + 0.5f && corners[0].y < window[1].y - 0.5f)
                found.emplace(-corners[1].y, row->number);
        }
        std::vector<int> numbers;
        for (const auto& [top, number] : found) numbers.push_back(number);
        return numbers;
    }
    // Both ends are included: Numbers(0, 9) has ten entries. The last must not be less than first
    // - 1, or the size wraps round to a huge number.
    static std::vector<int> Numbers(int first, int last) {
        std::vector<int> numbers(static_cast<size_t>(last - first + 1));
        std::iota(numbers.begin(), numbers.end(), first);
        return numbers;
    }

    Ref<Rows> rows = New<Rows>();
    Ptr<View> list;
};
using CollectionViewTest = ListTest<RZUICollectionView>;

}  // namespace

TEST_F(CollectionViewTest, ShowsExactlyTheRowsOfItsData) {
    Show(0);
    EXPECT_EQ(Seen(), std::vector<int>());
    Show(1000);
    EXPECT_EQ(Seen(), Numbers(0, 9));
    // The jumps go both ways and reach the end: 1000 rows of 50 less a window of 500 leave 990 as
    // the last possible top.
    for (const int row : {3, 400, 990, 17, 500}) {
        list->ScrollToRowAt({0, row}, RZUICollectionView::ScrollPosition::Top, false);
        Frames(1);
        const int top = std::min(row, 990);
        EXPECT_EQ(Seen(), Numbers(top, top + 9));
    }
    // Ten rows fill the window, so a view that made a new row for each item it shows would be past
    // 20 after the second jump.
    EXPECT_LE(Row::count, 20) << "rows out of sight are used again";

    RectangleOf(*list)->SetHeight(250);
    Frames(2);
    EXPECT_EQ(Seen(), Numbers(500, 504));
    RectangleOf(*list)->SetHeight(500);
    Frames(2);
    EXPECT_EQ(Seen(), Numbers(500, 509));

    // Twelve rows are 600 high, so the offset can be 100 at most and row 2 is on top. With three
    // rows the content is shorter than the window and the offset falls to 0.
    rows->count = 12;
    list->ReloadData();
    EXPECT_EQ(Seen(), Numbers(2, 11));
    rows->count = 3;
    list->ReloadData();
    EXPECT_EQ(Seen(), Numbers(0, 2));
    rows->count = 0;
    list->ReloadData();
    EXPECT_EQ(Seen(), std::vector<int>());
}

TEST_F(CollectionViewTest, ATouchOnAFastListStopsItAndSelectsNothing) {
    Show(1000);
    list->ScrollArea()->SetVelocity({0, 2000});
    Frames(2);
    Tap({0, 0});
    EXPECT_EQ(list->ScrollArea()->Velocity(), Vector2());
    EXPECT_EQ(rows->selected, std::vector<int>());

    Frames(5);
    const auto seen = Seen();
    // How far the top row is scrolled out. The tap lands 250 below the top of the window: at an
    // offset of 70 the top row is 1 and 20 of it are gone, so (250 + 20) / 50 = 5 picks the sixth
    // row seen, row 6.
    const float intoRow = std::fmod(Scrolled(), 50.0f);
    Tap({0, 0});
    ASSERT_EQ(rows->selected.size(), 1u);
    EXPECT_EQ(rows->selected[0], seen[static_cast<size_t>((250 + intoRow) / 50)]);
}

TEST_F(CollectionViewTest, AScrollRequestWaitsForTheFirstLayout) {
    // There is no data yet, so the request has to be kept until Show brings some. The centre of
    // row 100 is at 5025, and half the window less gives 4775.
    list->ScrollToRowAt({0, 100}, RZUICollectionView::ScrollPosition::Middle, false);
    Frames(3);
    Show(1000);
    EXPECT_FLOAT_EQ(Scrolled(), 100 * 50 + 25 - 250);

    list->ScrollToRowAt({0, 100}, RZUICollectionView::ScrollPosition::Bottom, true, 0.5f);
    Frames(3);
    // Row 100 ends at 5050, so the goal is 4550. The list comes from 4775, so a larger offset
    // after three frames means that it is still on its way.
    EXPECT_GT(Scrolled(), 100 * 50 + 50 - 500);
    Frames(60);
    EXPECT_FLOAT_EQ(Scrolled(), 100 * 50 + 50 - 500);
    list->ScrollToRowAt({0, 0}, RZUICollectionView::ScrollPosition::Top, true, 0);
    Frames(5);
    EXPECT_FLOAT_EQ(Scrolled(), 100 * 50 + 50 - 500) << "without a duration nothing moves";
}

TEST_F(CollectionViewTest, RowsFreedFirstAreUsedFirst) {
    Show(1000);
    const auto first = list->CellForRow({0, 0}), second = list->CellForRow({0, 1});
    bool isTold = false;
    first->SelectEvent().Subscribe([&] { isTold = true; });
    list->ScrollToRowAt({0, 500}, RZUICollectionView::ScrollPosition::Top, false);
    Frames(1);
    // The jump frees the cells of rows 0, 1 and so on in that order. The list also fills two rows
    // above the window here, so row 498 is the first to need a cell and gets the one from row 0.
    EXPECT_EQ(list->CellForRow({0, 498}), first);
    EXPECT_EQ(list->CellForRow({0, 499}), second);
    EXPECT_FALSE(list->CellForRow({0, 0}));
    first->OnSelected();
    EXPECT_FALSE(isTold) << "listeners belong to the item that has gone";
    // The reused cell stands for row 498 now, and the delegate must hear that number.
    EXPECT_EQ(rows->selected, std::vector<int>{498});
}

TEST(CollectionViewCellLayouter, StandsCellsInLines) {
    const auto content = RectangleOf(*SceneObject::Create("Content"));
    content->SetSizeDelta({400, 300});
    // In the order left, right, top, bottom: the cases below add 10 + 20 to a width and 30 + 40 to
    // a height.
    const CollectionPadding padding{10, 20, 30, 40};
    const struct {
        CollectionGrid grid;
        RZUIIndexPath path;
        Rect place;           // from the upper left corner of the content
        Vector2 contentSize;  // of ten cells
    } cases[] = {
        {{false, 3, padding, {5, 7}}, {0, 7}, {10 + 85, 30 + 2 * 47, 80, 40}, {400, 4 * 40 + 3 * 7 + 70}},
        {{true, 2, padding, {5, 7}}, {0, 2}, {10 + 85, 30, 80, 40}, {5 * 80 + 4 * 5 + 30, 300}},
        {{false, 3, padding, {5, 7}, true, true}, {0, 1}, {10 + 125, 30, 120, 40}, {400, 251}},
        {{false, 3, padding, {5, 7}, false, true}, {0, 1}, {10 + 80 + 43, 30, 80, 40}, {400, 251}},
        {{false, 3, padding, {5, 7}, false, false, CollectionAlignment::Center},
         {0, 0},
         {200 - 125, 30, 80, 40},
         {400, 251}},
    };
    for (const auto& [grid, path, place, contentSize] : cases) {
        const RZUICollectionViewCellLayouter layouter(content, grid, {80, 40});
        const auto cell = SceneObject::Create("Cell")->AddComponent<RZUICollectionViewCell>();
        layouter.LayoutCell(*cell, path);
        const auto corners = RectangleOf(*cell)->WorldCorners(), outer = content->WorldCorners();
        EXPECT_FLOAT_EQ(corners[1].x - outer[1].x, place.x);
        EXPECT_FLOAT_EQ(outer[1].y - corners[1].y, place.y);
        EXPECT_EQ(RectangleOf(*cell)->Size(), place.Size());
        EXPECT_EQ(layouter.ContentSizeWithnumberOfItemsInSection(10), contentSize);
    }
    const RZUICollectionViewCellLayouter layouter(content, {false, 3}, {80, 40});
    EXPECT_EQ(layouter.GetIndexPathWithContentPosition({0, 5 * 40 + 3}, 100), RZUIIndexPath(0, 15));
    EXPECT_EQ(layouter.GetIndexPathWithContentPosition({0, -50}, 100), RZUIIndexPath::Zero);
    EXPECT_EQ(layouter.GetIndexPathWithContentPosition({0, 9000}, 100), RZUIIndexPath(0, 100));
    EXPECT_GT(RZUIIndexPath(1, 0), RZUIIndexPath(0, 99));
    EXPECT_EQ(RZUIIndexPath(0, 12).ToString(), "(0, 12)");
    // This test has no stage to take down its objects, so it does that itself.
    EngineScene::EndAll();
}

namespace {

class Pager final : public Object, public Implements<IRZAutoLoadCollectionPager> {
public:
    explicit Pager(Ptr<Rows> rows) : _rows(std::move(rows)) {}
    bool IsAutoPagerLocked() const override { return isLocked; }
    void SetAutoPagerLocked(bool locked) override { isLocked = locked; }
    Task<> LoadNext() override {
        // Counted at once, while the rows arrive two frames later, so a test can catch a page that
        // is still on its way.
        ++pages;
        co_await wait::Frames(2);
        _rows->count += 20;
    }
    bool isLocked = false;
    int pages = 0;

private:
    Ptr<Rows> _rows;
};

}  // namespace

using AutoLoadCollectionViewTest = ListTest<RZUIAutoLoadCollectionView>;

TEST_F(AutoLoadCollectionViewTest, AsksForAPageAtEachArrivalAtTheEnd) {
    const auto pager = New<Pager>(rows);
    list->Init(pager);
    // Position 0 is the end of the list, so a page is asked for within the last tenth of the way.
    list->SetBottomPositionY(0.1f);
    Show(20);
    const auto scrollTo = [&](float y) {
        list->ScrollArea()->SetVerticalPosition(y);
        Frames(5);
    };
    list->ResetScrollPosition();
    Frames(5);
    scrollTo(0.5f);
    EXPECT_EQ(pager->pages, 0);
    scrollTo(0);
    EXPECT_EQ(pager->pages, 1);
    // The page has doubled the content, yet the list stays at its offset of 500, so row 10 is
    // still on top.
    EXPECT_EQ(Seen(), Numbers(10, 19));
    list->ScrollToRowAt({0, 12}, RZUICollectionView::ScrollPosition::Top, false);
    Frames(1);
    EXPECT_EQ(Seen(), Numbers(12, 21)) << "the new rows are there";

    // The list arrives at the end while locked and nothing is asked for. It moves away before the
    // lock is lifted, so the second page comes from a new arrival, at 0.05 and thus before the
    // very end.
    pager->isLocked = true;
    scrollTo(0);
    EXPECT_EQ(pager->pages, 1);
    scrollTo(0.5f);
    pager->isLocked = false;
    scrollTo(0.05f);
    EXPECT_EQ(pager->pages, 2);

    scrollTo(0.5f);
    list->ScrollArea()->SetVerticalPosition(0);
    // One frame is enough to ask and too short for the rows to arrive, so the list is destroyed
    // with the task unfinished. The frames after that let the task run on without its list.
    Frames(1);
    EXPECT_EQ(pager->pages, 3);
    Destroy(list->GetSceneObject());  // while the page is on its way
    Frames(5);
}

namespace {

class PlainRow final : public RZUICollectionViewCell {
public:
    Ptr<Label> Title() const { return _title; }

private:
    Serialized<Label> _title{"titleText"};
};
const ComponentType<PlainRow> s_plainRowType;

class PlainScreen final : public Component, public Implements<IRZUICollectionViewDataSource> {
public:
    Ptr<RZUICollectionView> List() const { return _list; }
    int NumberOfItemsInSection(RZUICollectionView&, int) override { return 50; }
    Ptr<RZUICollectionViewCell> CellForItemAtIndexPath(RZUICollectionView& view,
                                                       RZUIIndexPath path) override {
        const auto row = view.DequeueReusableCell<PlainRow>();
        row->Title()->SetText("Row " + std::to_string(path.Row));
        return row;
    }

private:
    Serialized<RZUICollectionView> _list{"list"};
};
const platform::Template<PlainScreen> s_plainScreen{"Tests/UI_Layout_PlainList"};

}  // namespace

TEST_F(ListStage, AListWithoutALookShowsTheCellsThatItIsAskedFor) {
    PlainLook::Install();
    const auto screen = Instantiate<PlainScreen>("Tests/UI_Layout_PlainList", canvas->GetSceneObject());
    screen->List()->SetDataSource(screen);
    Frames(3);
    const auto second = screen->List()->CellForRow<PlainRow>({0, 1}),
               third = screen->List()->CellForRow<PlainRow>({0, 2});
    ASSERT_TRUE(second && third);
    EXPECT_EQ(third->Title()->Text(), "Row 2");
    // The look decides the exact sizes, so these are only bounds.
    EXPECT_GT(RectangleOf(*second)->Height(), 20);
    EXPECT_LT(RectangleOf(*second)->Height(), 200);
    EXPECT_GT(RectangleOf(*second)->Width(), 200);
    // At least one height further down, so the two rows don't overlap.
    EXPECT_LE(third->GetTransform()->Position().y,
              second->GetTransform()->Position().y - RectangleOf(*second)->Height());
    // The dresser is global, so it is taken off again for the tests that follow.
    SetTemplateDresser(nullptr);
}

}  // namespace game::ui
