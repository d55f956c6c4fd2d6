/*
 * Places, draws and hit-tests small canvases on a 1280 by 720 screen and compares the outcome with
 * numbers worked out by hand. The fixture holds one canvas whose root rectangle the tests fill
 * through Add and AddImage; PlaceOf reads a place back, and Drawn renders the scene into a bitmap.
 * Places count upwards from the lower left corner while bitmap rows count downwards, so a point
 * 100 units above the centre lies in row 260. The layout group tests call Layout::Update before
 * they look, whereas anchors and aspect fitters answer at once.
 */
#include "platform/ui/Canvas.h"

#include <gtest/gtest.h>

#include "platform/camera/Camera.h"
#include "platform/camera/ScenePicture.h"
#include "platform/draw/Bitmap.h"
#include "platform/draw/Texture.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/Layout.h"
#include "platform/ui/StaysOnScreen.h"
#include "platform/window/Screen.h"

namespace platform {

namespace {

class CanvasTest : public testing::Test {
protected:
    CanvasTest() : canvas(Canvas::Create("Canvas")) {}
    // The scaler test changes the screen's size, so it is put back here; the pixel positions in
    // the other tests hold for 1280 by 720 only.
    ~CanvasTest() override {
        EngineScene::EndAll();
        Screen::SetSize(1280, 720);
    }

    // A new rectangle sits in the middle of its parent, so 400 by 200 under the root covers 440 to
    // 840 across and 260 to 460 upwards.
    Ptr<Rectangle> Add(const Ptr<Rectangle>& parent, Vector2 size = {100, 100}) {
        const auto rectangle = RectangleOf(*SceneObject::Create("Child", parent->GetSceneObject()));
        rectangle->SetSizeDelta(size);
        return rectangle;
    }
    Ptr<Image> AddImage(const Ptr<Rectangle>& parent, Vector2 size, const Color& color) {
        const auto image = Add(parent, size)->GetSceneObject()->AddComponent<Image>();
        image->SetColor(color);
        return image;
    }
    static Bitmap Drawn() {
        Bitmap picture(Screen::Width(), Screen::Height());
        ScenePicture::Draw(picture);
        return picture;
    }

    Ptr<Canvas> canvas;
    Ptr<Rectangle> root = canvas->GetRectangle();
};

// Left, bottom, width and height in the space of the rectangle around it, from its lower left corner.
Rect PlaceOf(const Ptr<Rectangle>& rectangle) {
    const Rect outer = rectangle->ParentRectangle()->Area(), area = rectangle->Area();
    // Area is measured from a rectangle's own pivot and LocalPosition runs from pivot to pivot, so
    // both corners have to be brought in. For 100 by 50 centred in 400 by 200 this gives 0 - 50 +
    // 200 = 150 and 0 - 25 + 100 = 75.
    const Vector2 position = rectangle->LocalPosition().XY() + area.Position() - outer.Position();
    return Rect::From(position, area.Size());
}

}  // namespace

TEST_F(CanvasTest, AnchorsSayWhatARectangleFollows) {
    const auto outer = Add(root, {400, 200});
    const auto inner = Add(outer);
    struct Case {
        Vector2 anchorMin, anchorMax, pivot, position, delta;
        Rect expected;
    };
    // The delta is added to the span between the anchors. Anchors that meet leave the delta as the
    // size; anchors at 0 and 1 in a parent of 400 by 200 with a delta of -20 and -40 give 380 by
    // 160. In the second case the top lies at 200 - 20 = 180, so the bottom is at 130.
    const Case cases[] = {
        {{0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, 0.5f}, {0, 0}, {100, 50}, {150, 75, 100, 50}},
        {{0, 1}, {0, 1}, {0, 1}, {10, -20}, {100, 50}, {10, 130, 100, 50}},
        {{0, 0}, {1, 1}, {0.5f, 0.5f}, {0, 0}, {-20, -40}, {10, 20, 380, 160}},
        {{0, 0}, {0.5f, 0}, {0, 0}, {5, 0}, {0, 30}, {5, 0, 200, 30}},
    };
    for (const auto& [anchorMin, anchorMax, pivot, position, delta, expected] : cases) {
        inner->SetAnchors(anchorMin, anchorMax);
        inner->SetPivot(pivot);
        inner->SetSizeDelta(delta);
        inner->SetAnchoredPosition(position);
        EXPECT_EQ(PlaceOf(inner), expected);
    }
    // The margins are left, right, top and bottom: the width is 400 - 10 - 20 = 370 and the height
    // 200 - 30 - 40 = 130.
    inner->Stretch(10, 20, 30, 40);
    EXPECT_EQ(PlaceOf(inner), (Rect{10, 40, 370, 130}));
    // The margins stay when the parent grows, so the size follows: 500 - 30 = 470 and 300 - 70 =
    // 230.
    outer->SetSize({500, 300});
    EXPECT_EQ(PlaceOf(inner), (Rect{10, 40, 470, 230}));
    // Even between stretched anchors these set the resulting size, not the delta.
    inner->SetWidth(100);
    inner->SetHeight(50);
    EXPECT_EQ(inner->Size(), (Vector2{100, 50}));
}

TEST_F(CanvasTest, MovingItOrItsParentKeepsPositionAndAnchorsTogether) {
    const auto a = Add(root, {400, 200}), b = Add(root, {100, 100}), child = Add(a, {10, 10});
    child->SetAnchors({0, 0}, {0, 0});
    // Local zero is the parent's pivot in its middle, which is 200 and 100 away from the anchor in
    // the lower left corner.
    child->SetLocalPosition({0, 0, 0});
    EXPECT_EQ(child->AnchoredPosition(), (Vector2{200, 100}));
    b->SetAnchoredPosition({50, 0});
    const Vector3 world = child->Position();
    // Without a second argument the world position is kept, so the anchored one has to change: the
    // child stays at the middle of a, 50 left of b's centre, which is 0 and 50 from b's lower left
    // corner.
    child->SetParent(b);
    EXPECT_EQ(child->Position(), world);
    // With false the anchored position is kept instead, and the child moves in the world.
    child->SetParent(a, false);
    EXPECT_EQ(child->AnchoredPosition(), (Vector2{0, 50}));
    // The corners run from the lower left by way of the upper left and upper right to the lower
    // right.
    const auto corners = a->WorldCorners();
    EXPECT_EQ(corners[0], (Vector3{440, 260, 0}));
    EXPECT_EQ(corners[1], (Vector3{440, 460, 0}));
    EXPECT_EQ(corners[2], (Vector3{840, 460, 0}));
    EXPECT_EQ(corners[3], (Vector3{840, 260, 0}));
}

TEST_F(CanvasTest, AScalerGivesEveryScreenTheSameUnits) {
    const auto scaler = canvas->GetSceneObject()->AddComponent<CanvasScaler>();
    scaler->SetReferenceResolution({640, 960});
    struct Case {
        ScreenMatch match;
        Vector2Int screen;
        Vector2 size;
    };
    // A screen of 1280 by 960 is 2 times the reference in width and 1 time in height. Expand takes
    // the smaller factor, so no side falls below the reference; Shrink takes the larger, so no
    // side exceeds it. Width and Height go by their own side.
    const Case cases[] = {
        {ScreenMatch::Expand, {1280, 960}, {1280, 960}},
        {ScreenMatch::Shrink, {1280, 960}, {640, 480}},
        {ScreenMatch::Width, {1280, 960}, {640, 480}},
        {ScreenMatch::Height, {1280, 1920}, {640, 960}},
    };
    for (const auto& [match, screen, size] : cases) {
        Screen::SetSize(screen.x, screen.y);
        scaler->SetMatch(match);
        EXPECT_EQ(root->Size(), size) << int(match);
        // World corners stay in pixels, whatever the size of a unit.
        EXPECT_EQ(root->WorldCorners()[2], (Vector3{float(screen.x), float(screen.y), 0}));
    }
}

TEST_F(CanvasTest, LaterChildrenAndHigherOrdersLieInFront) {
    AddImage(root, {100, 100}, Color::Red);
    const auto front = AddImage(root, {50, 50}, Color::Green);
    const auto other = Canvas::Create("Other");
    const auto blue = AddImage(other->GetRectangle(), {20, 20}, Color::Blue);
    // Both canvases have the same order here, and the one created later lies in front.
    EXPECT_EQ(Drawn().At(640, 360), Color::Blue);
    canvas->SetSortingOrder(1);
    const Bitmap picture = Drawn();
    EXPECT_EQ(picture.At(640, 360), Color::Green);
    // Green reaches from 615 to 665 and red from 590 to 690, so 680 shows red alone.
    EXPECT_EQ(picture.At(680, 360), Color::Red);
    // The first sibling is drawn first, so red now covers green.
    front->GetSceneObject()->SetAsFirstSibling();
    EXPECT_EQ(Drawn().At(640, 360), Color::Red);

    const auto inner = front->GetSceneObject()->AddComponent<Canvas>();
    // With an order of its own the nested canvas leaves its place among the siblings and comes
    // before red again.
    inner->SetOwnOrder(true);
    inner->SetSortingOrder(5);
    EXPECT_EQ(Drawn().At(640, 360), Color::Green);
}

TEST_F(CanvasTest, GroupsFadeAndMasksCutAllBelow) {
    const auto outer = AddImage(root, {100, 100}, Color::White);
    const auto group = outer->GetSceneObject()->AddComponent<CanvasGroup>();
    // The strip reaches from 440 to 840, far beyond its parent's 590 to 690, so column 500 shows
    // the child without the parent behind it.
    AddImage(outer->GetRectangle(), {400, 50}, Color::White);
    group->SetAlpha(0.5f);
    EXPECT_NEAR(Drawn().At(500, 360).a, 0.5f, 0.01f);
    group->SetAlpha(0);
    EXPECT_EQ(group->Alpha(), 0.0f);
    EXPECT_EQ(Drawn().At(640, 360).a, 0);

    group->SetAlpha(1);
    const auto mask = outer->GetSceneObject()->AddComponent<Mask>();
    // The mask cuts at the parent's rectangle: 500 lies outside, 600 inside.
    EXPECT_EQ(Drawn().At(500, 360).r, 0);
    EXPECT_EQ(Drawn().At(600, 360).r, 1);
    outer->SetPlate({50});
    outer->GetRectangle()->SetSize({100, 100});
    AddImage(outer->GetRectangle(), {400, 400}, Color::Red);
    // This pixel is 47 to the side of the centre and 47 above it, about 66 away. That is inside
    // the square but outside a circle of radius 50, so it tells the two kinds of mask apart.
    EXPECT_EQ(Drawn().At(593, 313), Color::Red);
    mask->SetUsesGraphic(true);
    EXPECT_EQ(Drawn().At(593, 313).r, 0) << "outside the round plate";
    EXPECT_EQ(Drawn().At(640, 360), Color::Red);
    mask->SetShowsGraphic(false);
    group->SetAlpha(0.5f);
    // Row 395 is below the white strip, which ends at 385, so only the red child and perhaps the
    // mask's own graphic count here.
    EXPECT_NEAR(Drawn().At(640, 395).a, 0.5f, 0.01f);
    mask->SetShowsGraphic(true);
    // Half-transparent red over half-transparent white gives 0.5 + 0.5 * 0.5 = 0.75.
    EXPECT_NEAR(Drawn().At(640, 395).a, 0.75f, 0.01f) << "each fades once";
}

TEST_F(CanvasTest, APlateIsARoundGaugeToo) {
    const auto gauge = AddImage(root, {100, 100}, Color::Red);
    gauge->SetPlate({50});
    // A quarter of the circle fills the upper right part; the three pixels around the centre tell
    // the quarters apart.
    gauge->SetFill({FillMethod::Radial, 0.25f});
    const Bitmap picture = Drawn();
    EXPECT_EQ(picture.At(660, 340), Color::Red);
    EXPECT_EQ(picture.At(620, 340).a, 0);
    EXPECT_EQ(picture.At(660, 380).a, 0);
    // This pixel lies in the filled quarter, but 48 to the side and 48 up is about 68 from the
    // centre.
    EXPECT_EQ(picture.At(688, 312).a, 0) << "outside the round plate";
}

TEST_F(CanvasTest, ABalloonMovesAwayFromTheScreensEdge) {
    const auto balloon = Add(root, {400, 100});
    balloon->GetSceneObject()->AddComponent<StaysOnScreen>();
    const auto leftAt = [&](float x) {
        balloon->SetAnchoredPosition({x, 0});
        // The component needs frames to move the balloon, so the place is read after two of them.
        FrameLoop::RunFrames(2);
        return PlaceOf(balloon).x;
    };
    EXPECT_EQ(leftAt(0), 440);
    // Unmoved, the left edge would be at 640 - 600 - 200 = -160; a margin of 16 is kept instead.
    // On the right side it is 1280 - 16 - 400 = 864.
    EXPECT_EQ(leftAt(-600), 16);
    EXPECT_EQ(leftAt(600), 1280 - 416);
    // Back in the open the balloon stands where it was put, so earlier shifts do not add up.
    EXPECT_EQ(leftAt(100), 540);
}

TEST_F(CanvasTest, APhotoCoversItsFrameUncompressed) {
    const auto photo = Add(root, {200, 50})->GetSceneObject()->AddComponent<RawImage>();
    Bitmap flag(10, 20, Color::Red);
    // The two middle rows of twenty are blue. Squeezed into a height of 50 they are 5 pixels high,
    // from 357.5 to 362.5, so row 350 is still red.
    for (int y = 9; y < 11; ++y) std::fill_n(flag.Row(y), 10, ToPixel(Color::Blue));
    photo->SetOwnTexture(New<Texture>(std::move(flag)));
    EXPECT_EQ(Drawn().At(640, 350), Color::Red);
    photo->SetKeepsAspect(true);
    // To cover a width of 200 the picture grows twentyfold to 200 by 400 and is cut to the frame.
    // The blue band would then reach from 340 to 380, so 350 is blue, while 330 lies above the
    // frame's edge at 335.
    photo->SetCovers(true);
    const Bitmap picture = Drawn();
    EXPECT_EQ(picture.At(640, 350), Color::Blue);
    EXPECT_EQ(picture.At(545, 360), Color::Blue);
    EXPECT_EQ(picture.At(640, 330), Color::Clear);
}

TEST_F(CanvasTest, ACanvasBeforeACameraFillsItsView) {
    const auto camera = SceneObject::Create("Camera")->AddComponent<Camera>();
    camera->GetTransform()->SetPositionAndRotation({3, 4, 5}, Quaternion::Euler(20, 130, 0));
    canvas->SetCamera(camera);
    canvas->SetKind(CanvasKind::Camera);
    const auto image = AddImage(root, {0, 0}, Color::Red);
    // The margins put the image at columns 100 to 1080 and rows 50 to 570. The pixels below lie
    // two or three inside and outside these edges.
    image->GetRectangle()->Stretch(100, 200, 50, 150);
    const auto around = SceneObject::Create("Around");
    around->GetTransform()->SetPositionAndRotation({1080, 7, 0}, Quaternion::Euler(0, 40, 0));
    around->GetTransform()->SetLocalScale({2, 2, 2});
    for (const bool isOrthographic : {false, true}) {
        camera->SetOrthographic(isOrthographic);
        // In the second round the canvas hangs below a moved, turned and doubled parent, and must
        // fill the view all the same.
        if (isOrthographic) root->GetSceneObject()->SetParent(around);
        const Bitmap picture = Drawn();
        EXPECT_EQ(root->Size(), (Vector2{1280, 720}));
        EXPECT_EQ(picture.At(102, 52), Color::Red);
        EXPECT_EQ(picture.At(1077, 567), Color::Red);
        EXPECT_EQ(picture.At(97, 52), Color::Black);
        EXPECT_EQ(picture.At(1077, 573), Color::Black);
    }
}

TEST_F(CanvasTest, ACoverLeavesItsHoleFree) {
    AddImage(root, {1280, 720}, Color::Red);
    const auto cover = Add(root, {1280, 720})->GetSceneObject()->AddComponent<HoledCover>();
    cover->SetColor(Color::Black);
    const auto hole = Add(cover->GetRectangle(), {100, 50});
    // The hole covers columns 290 to 390 and rows 235 to 285 of the bitmap. IsHit counts upwards
    // from the centre, where the hole reaches from 75 to 125, so 160 hits the cover.
    hole->SetAnchoredPosition({-300, 100});
    cover->SetHole(hole);
    const Bitmap picture = Drawn();
    EXPECT_EQ(picture.At(340, 260), Color::Red);
    EXPECT_EQ(picture.At(340, 300), Color::Black);
    EXPECT_FALSE(cover->IsHit({-300, 100}));
    EXPECT_TRUE(cover->IsHit({-300, 160}));
}

TEST_F(CanvasTest, ACopyLooksLikeItsOriginal) {
    const auto image = AddImage(root, {100, 60}, Color::Red);
    image->SetPlate({10, 2, Color::Blue, 4});
    const auto label = Add(image->GetRectangle())->GetSceneObject()->AddComponent<Label>();
    label->SetText("Copy");
    label->SetFontSize(30);
    const Bitmap before = Drawn();
    Clone(*image->GetSceneObject(), root->GetSceneObject());
    // The copy stands in the same place, so the original has to go before the second drawing, or
    // it could hide differences.
    image->GetSceneObject()->SetActive(false);
    const Bitmap after = Drawn();
    for (int y = 0; y < before.Height(); ++y) {
        ASSERT_TRUE(std::equal(before.Row(y), before.Row(y) + before.Width(), after.Row(y))) << y;
    }
}

TEST_F(CanvasTest, LayoutsShareTheRoom) {
    const auto panel = Add(root, {400, 300});
    const auto layout = panel->GetSceneObject()->AddComponent<HorizontalLayout>();
    layout->SetPadding({10, 10, 20, 20});
    layout->SetSpacing(10);
    const auto a = Add(panel), b = Add(panel);
    const auto elementOf = [](const Ptr<Rectangle>& r) {
        return r->GetSceneObject()->GetOrAddComponent<LayoutElement>();
    };
    elementOf(a)->SetPreferred({100, 50});
    elementOf(b)->SetMin({60, 0});
    elementOf(b)->SetFlexible({1, 1});
    // The first child takes its preferred 100 at the padding of 10, and its bottom is at 300 - 20
    // - 50 = 230. The flexible one starts at 10 + 100 + 10 = 120 and takes the rest, 400 - 10 -
    // 120 = 270, and the full height of 260.
    Layout::Update();
    EXPECT_EQ(PlaceOf(a), (Rect{10, 230, 100, 50}));
    EXPECT_EQ(PlaceOf(b), (Rect{120, 20, 270, 260}));

    layout->SetChildAlignment({0.5f, 0.5f});
    elementOf(b)->SetFlexible({0, 0});
    elementOf(b)->SetPreferred({80, 40});
    // Nothing is flexible any more, so 100 + 10 + 80 = 190 is centred in the 380 between the
    // paddings: 10 + 95 = 105.
    Layout::Update();
    EXPECT_EQ(PlaceOf(a), (Rect{105, 125, 100, 50}));
    EXPECT_EQ(PlaceOf(b), (Rect{215, 130, 80, 40}));

    // An inactive child takes neither room nor spacing, so the other is centred alone: (400 - 80)
    // / 2 = 160.
    a->GetSceneObject()->SetActive(false);
    Layout::Update();
    EXPECT_EQ(PlaceOf(b), (Rect{160, 130, 80, 40}));
    a->GetSceneObject()->SetActive(true);
    a->GetSceneObject()->SetAsLastSibling();
    Layout::Update();
    EXPECT_EQ(PlaceOf(b).x, 105);
    a->GetSceneObject()->SetAsFirstSibling();
    Layout::Update();
    EXPECT_EQ(PlaceOf(a).x, 105);

    // A layout that is switched off no longer overrides positions set by hand.
    layout->SetEnabled(false);
    a->SetAnchoredPosition({77, 0});
    Layout::Update();
    EXPECT_EQ(a->AnchoredPosition(), (Vector2{77, 0}));
}

TEST_F(CanvasTest, ContentMakesItsFrameGrow) {
    const auto panel = Add(root, {200, 10});
    panel->GetSceneObject()->AddComponent<VerticalLayout>()->SetPadding({5, 5, 5, 5});
    panel->GetSceneObject()->AddComponent<ContentSizeFitter>();
    // The label's height has to pass through this row to reach the panel, so the test covers
    // nested layouts too.
    const auto row = Add(panel);
    row->GetSceneObject()->AddComponent<HorizontalLayout>();
    const auto label = Add(row)->GetSceneObject()->AddComponent<Label>();
    label->SetText("One line");
    Layout::Update();
    const float one = panel->Height();
    // The padding adds 5 above and 5 below the one line of text.
    EXPECT_NEAR(one, 10 + 24 * 1.24f, 1);
    label->SetText("So many words that the panel, narrow as it is, needs several lines for them");
    Layout::Update();
    EXPECT_GT(panel->Height(), one * 3);
    EXPECT_EQ(row->Width(), 190);
}

TEST_F(CanvasTest, GridsFillRowByRow) {
    const auto panel = Add(root, {320, 400});
    const auto grid = panel->GetSceneObject()->AddComponent<GridLayout>();
    grid->SetCellSize({100, 50});
    grid->SetSpacing({10, 5});
    std::vector<Ptr<Rectangle>> cells;
    for (int i = 0; i < 5; ++i) cells.push_back(Add(panel));
    // Three cells and two gaps fill the 320 exactly, so the fourth cell starts a new row. Its
    // neighbour, the fifth, has its bottom at 400 - 50 - 5 - 50 = 295.
    Layout::Update();
    EXPECT_EQ(PlaceOf(cells[2]), (Rect{220, 350, 100, 50}));
    EXPECT_EQ(PlaceOf(cells[4]), (Rect{110, 295, 100, 50}));
    grid->SetConstraint(GridConstraint::Columns, 2);
    // With two columns the fifth cell opens a third row: 400 - 3 * 50 - 2 * 5 = 240.
    Layout::Update();
    EXPECT_EQ(PlaceOf(cells[4]), (Rect{0, 240, 100, 50}));
    grid->SetChildAlignment({0.5f, 0});
    // Rows are centred one by one: a full row begins at (320 - 210) / 2 = 55, the single cell at
    // (320 - 100) / 2 = 110.
    Layout::Update();
    EXPECT_EQ(PlaceOf(cells[2]), (Rect{55, 295, 100, 50}));
    EXPECT_EQ(PlaceOf(cells[4]), (Rect{110, 240, 100, 50})) << "alone in its row";
    EXPECT_EQ(Layout::SizeOf(*panel, LayoutAxis::Vertical).preferred, 160);
}

TEST_F(CanvasTest, AspectFittersKeepTheProportion) {
    const auto panel = Add(root, {400, 100}), child = Add(panel);
    const auto fitter = child->GetSceneObject()->AddComponent<AspectFitter>();
    // At 2 to 1 in a parent of 400 by 100 the height limits what fits, 200 by 100, and the width
    // decides what covers, 400 by 200.
    fitter->SetAspect(AspectMode::FitInParent, 2);
    EXPECT_EQ(child->Size(), (Vector2{200, 100}));
    fitter->SetAspect(AspectMode::CoverParent, 2);
    EXPECT_EQ(child->Size(), (Vector2{400, 200}));
    panel->SetSize({100, 100});
    EXPECT_EQ(child->Size(), (Vector2{200, 100}));
    fitter->SetAspect(AspectMode::WidthControlsHeight, 4);
    child->SetWidth(80);
    EXPECT_EQ(child->Height(), 20);
}

TEST_F(CanvasTest, AChildThatFitsItsContentIsPlacedByItsNewSize) {
    const auto panel = Add(root, {200, 10});
    // The layout sets widths but leaves heights to the children, so the first gets its 70 from its
    // own fitter and the second keeps its 30. With the first child's old height of 100 the panel
    // would come to 130.
    panel->GetSceneObject()->AddComponent<VerticalLayout>()->SetControl(true, false);
    panel->GetSceneObject()->AddComponent<ContentSizeFitter>();
    const auto first = Add(panel), second = Add(panel, {100, 30});
    first->GetSceneObject()->AddComponent<LayoutElement>()->SetPreferred({100, 70});
    first->GetSceneObject()->AddComponent<ContentSizeFitter>();
    Layout::Update();
    EXPECT_EQ(panel->Height(), 100);
    EXPECT_EQ(PlaceOf(first).y, 30);
    EXPECT_EQ(PlaceOf(second).y, 0);
}

TEST_F(CanvasTest, WhatIsSwitchedOffLeavesTheLayoutToTheRest) {
    const auto panel = Add(root, {300, 100});
    panel->GetSceneObject()->AddComponent<HorizontalLayout>();
    const auto item = Add(panel), next = Add(panel);
    const auto inner = item->GetSceneObject()->AddComponent<HorizontalLayout>();
    inner->SetPadding({40, 40, 0, 0});
    // The inner layout is empty, so its paddings alone make the item 40 + 40 = 80 wide.
    Layout::Update();
    EXPECT_EQ(PlaceOf(next).x, 80);

    const auto object = item->GetSceneObject();
    const auto earlier = object->AddComponent<LayoutElement>(), later = object->AddComponent<LayoutElement>();
    earlier->SetPreferred({50, 50});
    later->SetPreferred({60, 60});
    // With the inner layout off the elements decide. The later of the two wins while it is
    // enabled, then the earlier one; without both the item has no width left.
    inner->SetEnabled(false);
    Layout::Update();
    EXPECT_EQ(PlaceOf(next).x, 60);
    later->SetEnabled(false);
    Layout::Update();
    EXPECT_EQ(PlaceOf(next).x, 50);
    earlier->SetEnabled(false);
    Layout::Update();
    EXPECT_EQ(PlaceOf(next).x, 0);
}

class Copier final : public Component {
public:
    static inline Ptr<SceneObject> s_copy;

protected:
    void OnDestroyed() override {
        // The copy is made while the object is already ending, and only as long as none is held.
        if (!s_copy) s_copy = Clone(*GetSceneObject());
    }
};
const ComponentType<Copier> s_copierType;

TEST_F(CanvasTest, ACopyOfAnObjectThatEndsHasItsRectangle) {
    const auto original = Add(root, {70, 30})->GetSceneObject();
    original->AddComponent<LayoutElement>();
    original->AddComponent<Copier>();
    // OnDestroyed has run when this returns, so the copy can be read right away.
    DestroyNow(original);
    const auto copy = Copier::s_copy;
    ASSERT_TRUE(copy);
    EXPECT_EQ(RectangleOf(*copy)->Size(), (Vector2{70, 30}));
    EXPECT_TRUE(copy->GetComponent<LayoutElement>());
}

}  // namespace platform
