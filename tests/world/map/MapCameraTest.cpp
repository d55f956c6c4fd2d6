/*
 * Drives the map camera over a small open sea and checks where its view, AtPos, ends up after
 * drags, flicks, scripted moves, focus, pictures and following. Touch turns a place on the sea
 * into a screen point and presses there, and a release passes on the finger's speed. Nothing moves
 * until Frame runs the frame loop and then updates the camera, so tests act first, run frames and
 * then look.
 */
#include "world/map/WorldMapCameraController.h"

#include "framework/core/TimeEx.h"
#include "platform/camera/Camera.h"
#include "tests/world/map/SeaStage.h"
#include "ui/input/IGameInputService.h"

namespace game::world {
namespace {

struct Finger final : ui::IGameInputService {
    // place is a point on the screen; way is the speed that a release reads to decide on a glide.
    Vector2 place, way;

    void UpdateInput() override {}
    bool IsTouchDown() const override { return false; }
    bool IsTouchUp() const override { return false; }
    bool IsTouch() const override { return true; }
    Vector2 CurrentTouchPos() const override { return place; }
    Vector2 InputVelocity() const override { return way; }
    AutoReleaseHandle AutoReleaseDisableControll() override { return {}; }
};

// Looks at the middle of an open sea of 6 by 4 cells, 120 by 80 units.
class MapCameraTest : public SeaStage {
protected:
    MapCameraTest() {
        // These functions are held outside the fixture, so the destructor has to set them back for
        // later tests.
        TimeEx::SetGameTimeFunc([] { return false; }, [] { return false; }, [] { return 1.0f; });
        // Cells -3 to 2 and -2 to 1 cover x from -60 to 60 and z from -40 to 40; the tests at the
        // border count from this 60.
        for (int w = -3; w < 3; ++w) {
            for (int h = -2; h < 2; ++h) Open({{w, h}});
        }
        const auto ground = SceneObject::Create("ground");
        ground->SetLayer(Layers::Navigation);
        ground->AddComponent<BoxCollider>()->SetSize({1000, 0.01f, 1000});

        const auto object = SceneObject::Create("Camera");
        // 100 up, 100 back and tilted by 45 degrees, so the middle of the view meets the sea at
        // (0, 0, 0).
        object->GetTransform()->SetPosition({0, 100, -100});
        object->GetTransform()->SetEulerAngles({45, 0, 0});
        lens = object->AddComponent<Camera>();
        lens->SetFieldOfView(30);
        camera = object->AddComponent<WorldMapCameraController>();
        Bind<WorldMapCameraMoveRestriction>();
        camera->Setup({}, Get<WorldMapCameraMoveRestriction>());
        camera->UpdateScene(false);
    }
    ~MapCameraTest() override { TimeEx::SetGameTimeFunc(); }
    void Frame() {
        FrameLoop::RunFrame(0.05f);
        camera->UpdateScene(false);
    }
    // 200 frames of 0.05 seconds are 10 seconds, enough for a glide or a spring back to end; the
    // check makes sure of it.
    void Settle() {
        for (int i = 0; i < 200; ++i) Frame();
        EXPECT_FALSE(camera->ScrollSpeedRate() > 0);
    }
    // Projects with the lens as it stands now: after the camera has moved, the same place gives
    // another screen point.
    void Touch(const Vector3& place) {
        finger.place = lens->WorldToScreenPoint(place).XY();
        camera->onPress(finger);
    }
    // Each finger's way in one step.
    void Drag(float way) {
        // Both presses come before the frame and so use the same view. Pulling the sea from 0 to
        // -10 carries the view to +10.
        Touch({0, 0, 0});
        Touch({way, 0, 0});
        Frame();
    }

    Ptr<Camera> lens;
    Ptr<WorldMapCameraController> camera;
    Finger finger;
};

TEST_F(MapCameraTest, TheSeaStaysUnderTheFinger) {
    // Its own height is put into the target, so only x and z are compared.
    EXPECT_NEAR(Vector3::Distance(camera->AtPos(), {0, camera->AtPos().y, 0}), 0, 0.01f);
    Drag(-10);
    EXPECT_NEAR(camera->AtPos().x, 10, 0.2f);
    camera->onRelease(finger);
    Settle();
    EXPECT_NEAR(camera->AtPos().x, 10, 0.2f);
}

TEST_F(MapCameraTest, AFingerThatAPageTookAwayHoldsTheSeaNoLonger) {
    Touch({0, 0, 0});
    // Frames without a press make the camera let go. The next touch at -40 then starts a new hold;
    // with the old one the view would jump to 40.
    for (int i = 0; i < 3; ++i) Frame();
    Touch({-40, 0, 0});
    Frame();
    EXPECT_NEAR(camera->AtPos().x, 0, 0.01f);
    // The hold lapses again, so the release that follows mustn't start a glide in spite of its
    // speed.
    for (int i = 0; i < 3; ++i) Frame();
    finger.way = {-10, 0};
    camera->onRelease(finger);
    Settle();
    EXPECT_NEAR(camera->AtPos().x, 0, 0.01f);
}

TEST_F(MapCameraTest, AFlickGlidesOnAndSlowsDown) {
    finger.way = {-10, 0};
    // No press came before this release, so the camera ignores it.
    camera->onRelease(finger);
    Settle();
    EXPECT_NEAR(camera->AtPos().x, 0, 0.01f) << "it came down on a page above the map";
    Touch({0, 0, 0});
    camera->onRelease(finger);
    Frame();
    const float first = camera->AtPos().x;
    // A way of 10 gives about 30 units a second, which is 1.5 in a frame of 0.05 seconds.
    EXPECT_NEAR(first, 30 * 0.05f, 0.3f);
    Settle();
    EXPECT_GT(camera->AtPos().x, 5 * first);
    // Without slowing down, 1.5 units a frame would pass 20 after 14 frames, long before Settle
    // ends.
    EXPECT_LT(camera->AtPos().x, 20);
}

TEST_F(MapCameraTest, TheViewLeavesTheOpenSeaOnlyUnderTheFinger) {
    finger.way = {-1000, 0};
    for (int i = 0; i < 5; ++i) {
        // Touches where the camera looks now, so the point stays in view as the flicks carry it
        // toward the border.
        Touch({camera->AtPos().x, 0, 0});
        camera->onRelease(finger);
        Settle();
    }
    // Two limits count from the border at 60: Min is where the view comes to rest, Max is how far
    // a held finger may pull it.
    constexpr auto c_offset = GameConfigParam::WorldMapCameraMoveOffset;
    EXPECT_NEAR(camera->AtPos().x, 60 + c_offset.Min, 0.5f);
    const float edge = camera->AtPos().x;

    Touch({edge, 0, 0});
    // Unlimited, this pull would take the view 30 units past its resting place.
    Touch({edge - 30, 0, 0});
    Frame();
    EXPECT_GT(camera->AtPos().x, edge + 1);
    EXPECT_LE(camera->AtPos().x, 60 + c_offset.Max + 0.1f);
    // With no speed on release, the way back can come only from the spring and not from a glide.
    finger.way = {};
    camera->onRelease(finger);
    Settle();
    EXPECT_NEAR(camera->AtPos().x, 60 + c_offset.Min, 0.5f) << "it springs back";
}

TEST_F(MapCameraTest, ATapLeavesTheViewWhereItHasTravelled) {
    for (const float x : {-50.0f, 50.0f}) {
        camera->MoveToTargetImmediate({x, 0, 0});
        Frame();
        finger.way = {};
        Touch({x, 0, 0});
        camera->onRelease(finger);
        Settle();
        EXPECT_NEAR(camera->AtPos().x, x, 0.01f);
    }
}

TEST_F(MapCameraTest, ALaterMoveTakesThePlaceOfAnEarlierOne) {
    std::string told;
    // The inner lambda copies what, because that parameter is gone when the callback runs; told
    // outlives the frames and is shared.
    const auto tell = [&](const char* what) { return [&told, what] { told += what; }; };
    camera->MoveToTarget({20, 0, 0}, tell("arrived "), tell("ended "));
    Frame();
    camera->MoveToTarget({-20, 0, 0}, tell("there "), tell("over "));
    for (int i = 0; i < 20; ++i) Frame();
    // A move that is replaced never reports its arrival but still reports its end, so whoever
    // waits for it isn't left hanging. The move that gets there reports both, arrival first.
    EXPECT_EQ(told, "ended there over ");
    EXPECT_NEAR(camera->AtPos().x, -20, 0.01f);
}

TEST_F(MapCameraTest, AStoryTakesThePlayersHandsOff) {
    bool isOver = false;
    const auto end = [&] { isOver = true; };
    camera->Focus({}, 20, 1, {}, end);
    // With no actors the end is reported inside the call. exchange reads the flag and clears it
    // for the next focus.
    EXPECT_TRUE(std::exchange(isOver, false)) << "there is nobody to look at";
    const auto island = New<PositionActor>(Vector3{20, 0, 0}, "island");
    camera->Focus({island}, 20, 1, {}, end);
    Frame();
    EXPECT_FALSE(camera->Interactable());
    // This move takes over the travelling only: the focus still reaches its field of view of 20,
    // calls end and gives control back.
    camera->MoveToTarget({-20, 0, 0});
    for (int i = 0; i < 40; ++i) Frame();
    EXPECT_TRUE(isOver && camera->Interactable()) << "though another move came between";
    EXPECT_NEAR(lens->FieldOfView(), 20, 0.01f);
    test::Await(camera->FocusToDefaultAsync());
    EXPECT_NEAR(lens->FieldOfView(), 30, 0.01f);
    {
        // The handle needs a name to live until the end of the block. Its destruction lets the
        // view widen from 10 to 30 again.
        const auto near = camera->AutoReleaseFoV(10, 0);
        Frame();
        EXPECT_NEAR(lens->FieldOfView(), 10, 0.01f);
    }
    for (int i = 0; i < 20; ++i) Frame();
    EXPECT_NEAR(lens->FieldOfView(), 30, 0.01f);
}

// Collects the pictures it is given and offers none itself, so the texture measured in the test
// must come from the camera.
struct Album final : Object, Implements<IWorldMapCaptureController> {
    std::vector<Ref<Texture>> pictures;
    Ref<Texture> GetCaptureTexture2D(const Vector3&, CaptureType) override { return nullptr; }
    void AddWorldMapCaptureTexture(Ref<Texture> texture) override { pictures.push_back(std::move(texture)); }
};

TEST_F(MapCameraTest, GoesOnAsBeforeAfterAPicture) {
    const auto album = New<Album>();
    EXPECT_EQ(camera->GetCaptureTexture2D({30, 0, 0}, *album)->Width(), 512);
    EXPECT_EQ(album->pictures.size(), 1u);
    // No frame has run since the picture, so the camera must have put everything back before the
    // call returned.
    EXPECT_EQ(lens->GetTransform()->Position(), (Vector3{0, 100, -100}));
    EXPECT_NEAR(lens->FieldOfView(), 30, 0.01f);
    EXPECT_TRUE(lens->GetSceneObject()->IsActiveSelf());
}

TEST_F(MapCameraTest, FollowsSomebody) {
    const auto ship = SceneObject::Create("Ship");
    ship->GetTransform()->SetPosition({15, 0, 5});
    // The handle is kept to the end of the test so that the following lasts through the frame.
    const auto following = camera->AutoReleaseSetTarget(ship);
    Frame();
    EXPECT_NEAR(camera->AtPos().x, 15, 0.01f);
    EXPECT_NEAR(camera->AtPos().z, 5, 0.01f);
}

}  // namespace
}  // namespace game::world
