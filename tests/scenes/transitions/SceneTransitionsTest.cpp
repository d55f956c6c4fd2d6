/*
 * Plays the scene transitions on virtual time and checks what they cover and how long they take.
 * The fixture installs a plain look, and Make builds a transition from its template address and
 * marks it as created, so that a test can run its begin and end by hand. Results are read from the
 * fade image's material, from pixels drawn into a bitmap, or from the clock.
 */
#include "scenes/transitions/SceneTransitions.h"

#include <gtest/gtest.h>

#include "platform/camera/Material.h"
#include "platform/draw/Bitmap.h"
#include "platform/draw/Painter.h"
#include "platform/look/PlainLook.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/Time.h"
#include "platform/template/Template.h"
#include "scenes/transitions/FadeImage.h"
#include "tests/support/Frames.h"

namespace game::scenes {
namespace {

using ::test::Await;

class SceneTransitions : public testing::Test {
protected:
    SceneTransitions() {
        PlainLook::Install();
        Time::UseVirtualTime(true);
    }
    // The look, the clock and the running scenes are global, so they are cleared here to keep one
    // test from reaching into the next.
    ~SceneTransitions() override {
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
        Time::UseVirtualTime(false);
        SetTemplateDresser(nullptr);
    }
    template <class T>
    static Ptr<T> Make(const std::string& address) {
        const auto transition = Instantiate<T>(address);
        transition->SetCreated(true);
        return transition;
    }
    // The clock is read just before the wait and again after it, so only time that passes during
    // the wait is counted.
    static double SecondsOf(Task<> task) {
        const double start = Time::SinceStart();
        Await(std::move(task));
        return Time::SinceStart() - start;
    }
};

TEST_F(SceneTransitions, EveryOneCoversTheScreenAndUncoversIt) {
    int count = 0;
    for (const auto* info : TemplateInfo::All()) {
        if (!info->Address().starts_with("SceneTransition/")) continue;
        const auto transition = Make<AnimatorTransition>(info->Address());
        const auto image = transition->GetSceneObject()->GetComponentInChildren<FadeImage>();
        Await(transition->OnTransition_Begin(nullptr));
        // The material value is 0 once the screen is covered and 1 once it is open. SetRange, used
        // in the next test, runs the other way: 0 paints nothing and 1 paints everything.
        EXPECT_FLOAT_EQ(image->GetMaterial()->GetFloat("_Range"), 0) << info->Address();
        Await(transition->OnTransition_Begin(nullptr));  // the scene that takes it over closes it too
        Await(transition->OnTransition_End(nullptr));
        EXPECT_FLOAT_EQ(image->GetMaterial()->GetFloat("_Range"), 1) << info->Address();
        ++count;
    }
    // Guards the filter above: if no address matched, the loop would pass without checking
    // anything. A new transition template means raising this number.
    EXPECT_EQ(count, 12);
}

TEST_F(SceneTransitions, CloudsCloseFromTheSidesAndLeaveNoGap) {
    const auto transition = Make<MaskTransition>("SceneTransition/MaskTransition/MaskTransition");
    const auto image = transition->GetSceneObject()->GetComponentInChildren<FadeImage>();
    image->GetRectangle()->SetAnchors({0, 0}, {0, 0});
    image->GetRectangle()->SetSize({90, 160});
    image->SetColor(Color::Black);
    const auto draw = [&](float range) {
        image->SetRange(range);
        Bitmap picture(90, 160, Color::White);
        Painter painter(picture);
        image->Draw(painter, {90, 160});
        return picture;
    };
    const auto half = draw(0.5f);
    // Black is painted on white, so a low red value means covered. Halfway, the column at x 2 is
    // already dark while the middle at x 45 is still open.
    EXPECT_LT(half.At(2, 80).r, 0.1f);
    EXPECT_GT(half.At(45, 80).r, 0.9f);
    for (const auto [x, y] : {std::pair{0, 0}, {45, 80}, {89, 159}}) {
        EXPECT_FLOAT_EQ(draw(0).At(x, y).r, 1) << x;
        EXPECT_FLOAT_EQ(draw(1).At(x, y).r, 0) << x;
    }
}

TEST_F(SceneTransitions, APageMoveShowsForAMoment) {
    const auto usual = Make<MaskTransition>("SceneTransition/MaskTransition/MaskTransition");
    Await(usual->OnTransition_Begin(nullptr));
    const double ending = SecondsOf(usual->OnTransition_End(nullptr));

    const std::string address = "SceneTransition/MovePageMaskTransition/MovePageMaskTransition";
    const auto quick = Make<MovePageMaskTransition>(address);
    Await(quick->OnTransition_Begin(nullptr));
    EXPECT_GE(SecondsOf(quick->OnTransition_End(nullptr)), ending + 0.15);

    const auto slow = Make<MovePageMaskTransition>(address);
    Await(slow->OnTransition_Begin(nullptr));
    FrameLoop::RunFrames(10);
    FrameLoop::RunFrames(10);
    // The extra time is a minimum counted from the beginning, not a fixed delay. Ended at once,
    // the page move takes at least 0.15 seconds longer than the usual one; after twenty frames it
    // may take at most 0.1 longer.
    EXPECT_LE(SecondsOf(slow->OnTransition_End(nullptr)), ending + 0.1);
}

}  // namespace
}  // namespace game::scenes
