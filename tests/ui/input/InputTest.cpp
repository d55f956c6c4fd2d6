/*
 * Plays fingers and a mouse against BaseInputManager and InputUtility and checks what they report.
 * Each helper feeds one touch event to Input, runs a frame, lets the manager update and returns
 * its readings as a short string, so a whole gesture can be compared at a glance. The plate on the
 * left is the UI and the rest is the field, which is why the x of a touch decides who owns it.
 */
#include <gtest/gtest.h>

#include "platform/event/EventSystem.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/window/Input.h"
#include "ui/input/BaseInputManager.h"
#include "ui/input/EmojiUtility.h"

namespace game::ui {
namespace {

void Frame() { FrameLoop::RunFrame(0.02f); }

// A field with a plate of the UI from x = 0 to 100.
class InputTest : public testing::Test {
protected:
    InputTest() {
        Time::UseVirtualTime(true);
        const auto canvas = Canvas::Create("Canvas");
        SceneObject::Create("EventSystem")->AddComponent<EventSystem>();
        plate = SceneObject::Create("Plate", canvas->GetSceneObject());
        plate->AddComponent<Image>();
        const auto rectangle = RectangleOf(*plate);
        // Both anchors lie on the left edge and span the full height; the offsets then make the
        // plate 100 wide. So x = 50 hits it and x = 300 does not.
        rectangle->SetAnchors({0, 0}, {0, 1});
        rectangle->SetOffsets({0, 0}, {100, 0});
        input->Initialize();
        Frame();
    }
    ~InputTest() override {
        input->OnDestroyed();
        // The fingers are global state, and a test may end with one still down.
        Input::ReleaseAll();
        FrameLoop::RunFrames(3);
        EngineScene::EndAll();
    }

    // The readings of the next frame: d(own), t(ouch), u(p).
    std::string Next() {
        // The frame comes first, so that the update sees the event that was just fed in.
        Frame();
        input->UpdateInput();
        return std::string(input->IsTouchDown() ? "d" : "") + (input->IsTouch() ? "t" : "") +
               (input->IsTouchUp() ? "u" : "");
    }
    std::string Down(float x, float y = 300, int finger = 0) {
        Input::TouchDown(finger, {x, y});
        return Next();
    }
    std::string Move(float x, float y = 300, int finger = 0) {
        Input::TouchMove(finger, {x, y});
        return Next();
    }
    std::string Up(float x, float y = 300, int finger = 0) {
        Input::TouchUp(finger, {x, y});
        return Next();
    }

    Ptr<SceneObject> plate;
    Ref<BaseInputManager> input = New<BaseInputManager>();
};

}  // namespace

TEST_F(InputTest, ATouchBelongsToWhatItBeganOn) {
    EXPECT_EQ(Down(50) + Move(300) + Up(300), "") << "from the UI to the field";
    EXPECT_EQ(Down(300), "dt");
    EXPECT_EQ(Move(50), "t") << "from the field over the UI";
    // Ownership and position are separate: the touch still counts for the field although the
    // finger is now over the plate.
    EXPECT_TRUE(input->IsTouchUI());
    EXPECT_EQ(Up(50), "u");
    EXPECT_EQ(Next(), "");

    plate->SetTag("Field");
    // The function names the tag to look through, so the tagged plate counts as field.
    input->IgnoreTapUITagFunc = [] { return "Field"; };
    EXPECT_EQ(Down(50) + Up(50), "dtu") << "an ignored object is none";
}

TEST_F(InputTest, ADragCountsWithinItsRange) {
    // The values fit a range from 37.5 to 150: 20 is below it and gives 0, (93.75 - 37.5) / (150 -
    // 37.5) = 0.5, and 400 is cut to 150. TotalVelocity has the upper limit but not the lower one,
    // so it still reads 20.
    const struct {
        float way, velocity, share;
    } cases[] = {{20, 0, 0}, {93.75f, 93.75f, 0.5f}, {150, 150, 1}, {400, 150, 1}};
    for (const auto& [way, velocity, share] : cases) {
        Down(200);
        Move(200 + way);
        EXPECT_FLOAT_EQ(input->InputVelocity().x, velocity);
        EXPECT_FLOAT_EQ(input->GetController()->NormalizeVelocity().x, share);
        EXPECT_FLOAT_EQ(input->GetController()->TotalVelocity().x, std::min(way, 150.0f));
        Up(200 + way);
        EXPECT_FLOAT_EQ(input->InputVelocity().x, velocity) << "stays readable in the frame of the release";
    }
}

TEST_F(InputTest, OneFingerIsFollowedWhereItMayBegin) {
    InputArea left;
    // The area ends just before 540: a touch at 540 is refused and one at 539 is taken.
    left.SetLeft(540);
    input->GetController()->SetInputArea(left);
    EXPECT_EQ(Down(540) + Up(540), "");
    EXPECT_EQ(Down(539), "dt");
    // The t comes from the first finger, which is still held; the second adds no d and does not
    // move the position.
    EXPECT_EQ(Down(300, 100, 1), "t");
    EXPECT_EQ(input->CurrentTouchPos(), Vector2(539, 300));
    EXPECT_EQ(Up(539), "u");
    EXPECT_EQ(Next(), "") << "the other finger is not taken up later";
    Up(300, 100, 1);

    bool isAllowed = true;
    input->ControllableFunc = [&] { return isAllowed; };
    EXPECT_EQ(Down(300), "dt");
    // The readings stop at once, without a u for the finger that is still down.
    isAllowed = false;
    EXPECT_EQ(Next(), "");
    isAllowed = true;
    EXPECT_EQ(Next() + Up(300), "") << "a finger held through the pause is not picked up again";
}

TEST_F(InputTest, TwoFingersPinchOnlyWhileTheyMove) {
    // With pinching on, a second finger silences the readings for one finger.
    input->GetController()->SetEnablePinch(true);
    Down(300);
    EXPECT_EQ(Down(400, 300, 1), "");
    EXPECT_EQ(input->InputPinchVelocity(), 0);
    EXPECT_EQ(Move(410, 300, 1), "");
    // The distance grows from 100 to 110, and the velocity is that difference.
    EXPECT_FLOAT_EQ(input->InputPinchVelocity(), 10);
    Next();
    EXPECT_EQ(input->InputPinchVelocity(), 0) << "fingers at rest";
    // The finger is lifted 40 further out, but a jump in the frame of the release is no pinch.
    Up(450, 300, 1);
    EXPECT_EQ(input->InputPinchVelocity(), 0);
    Up(300);
}

TEST_F(InputTest, TheUIFollowsTheFirstFingerUntilItIsLifted) {
    Down(300, 300, 0);
    Down(400, 300, 1);
    EXPECT_EQ(InputUtility::GetUITouchPosition(), Vector2(300, 300));
    // The end is reported for one frame; in the next one the finger that is left takes over.
    Up(300, 300, 0);
    EXPECT_EQ(InputUtility::GetUITouch(), TouchPhase::Ended);
    Next();
    EXPECT_EQ(InputUtility::GetUITouchPosition(), Vector2(400, 300));
    Down(300, 300, 0);
    EXPECT_EQ(InputUtility::GetUITouchPosition(), Vector2(400, 300)) << "also when the first one comes back";
    Up(300, 300, 0);
    Up(400, 300, 1);
    Next();
    EXPECT_EQ(InputUtility::GetUITouch(), TouchPhase::None);

    Input::MouseDown({500, 100});
    Next();
    EXPECT_EQ(InputUtility::GetUITouch(), TouchPhase::Began);
    // A held button reads as Moved even though the mouse stays where it is.
    Next();
    EXPECT_EQ(InputUtility::GetUITouch(), TouchPhase::Moved);
    EXPECT_EQ(InputUtility::GetUITouchPosition(), Vector2(500, 100));
    Input::MouseUp({500, 100});
}

}  // namespace game::ui
