#include <gtest/gtest.h>

#include "platform/task/FrameLoop.h"
#include "platform/window/Input.h"
#include "usecases/home/OutGameDragProcessor.h"

namespace game::usecases {
namespace {

TEST(OutGameDrag, OnlyUpwardMovesTakeAnItemOutOfTheList) {
    const struct {
        Vector2 way;
        bool isDrag, isHeldNext;
    } cases[] = {{{0, 3}, false, true},   {{0, 5}, true, true},   {{5, 0}, false, false},
                 {{0, -5}, false, false}, {{10, 10}, true, true}, {{-10, 2.5f}, false, false},
                 {{10, 2.7f}, true, true}};
    for (const auto& expected : cases) {
        const auto drag = New<OutGameDragProcessor>();
        const auto finger = New<PointerEvent>();
        std::string told;
        drag->SetDragItemValid([](int index) { return index != 9; });
        drag->OnDragItemStart = [&](int index) { told += "start" + std::to_string(index); };
        drag->OnDragItemEnd = [&](bool isCancel) { told += isCancel ? " cancel" : " end"; };
        drag->SetDragItemEvent(true, 9, finger);
        EXPECT_FALSE(drag->IsDragging());

        drag->SetDragItemEvent(true, 2, finger);
        finger->position = expected.way;
        EXPECT_TRUE(drag->UpdateDragItem());
        EXPECT_EQ(drag->IsDragItemMode(), expected.isDrag) << expected.way.x << " " << expected.way.y;
        EXPECT_EQ(drag->UpdateDragItem(), expected.isHeldNext);
        drag->SetDragItemEvent(false, 2, finger);
        EXPECT_EQ(told, expected.isDrag ? "start2 end" : "");
        EXPECT_FALSE(drag->IsDragging());
    }
}

TEST(OutGameDrag, ASecondFingerEndsTheDragOfAModel) {
    const auto drag = New<OutGameDragProcessor>();
    const auto finger = New<PointerEvent>();
    std::string told;
    drag->OnDragModelStart = [&](int order) { told += "start" + std::to_string(order); };
    drag->OnDragModelEnd = [&](bool isCancel) { told += isCancel ? " cancel" : " end"; };
    drag->SetDragModelEvent(true, 1, finger);
    Input::TouchDown(0, {100, 100});
    Input::TouchDown(1, {300, 100});
    FrameLoop::RunFrame(0.03f);
    EXPECT_TRUE(drag->CancelByMultiTap());
    EXPECT_TRUE(drag->CancelByMultiTap());
    drag->SetDragModelEvent(false, 1, finger);
    EXPECT_EQ(told, "start1 cancel");
    EXPECT_FALSE(drag->IsDragging()) << "taps would be taken for a part of it";
    Input::TouchUp(0, {100, 100});
    Input::TouchUp(1, {300, 100});
    FrameLoop::RunFrames(2);
}

}  // namespace
}  // namespace game::usecases
