#include "screens/hud/VirtualPad.h"

#include "platform/ui/Image.h"
#include "tests/ui/UIStage.h"

namespace game::screens {
namespace {

using enum battle::VirtualPadState;
using States = std::vector<battle::VirtualPadState>;

class Pad : public ui::UIStage {
protected:
    Pad() {
        const auto place = SceneObject::Create("Pad", canvas);
        RectangleOf(*place)->SetSize({400, 400});
        place->AddComponent<Image>();
        stick = place->AddComponent<VirtualStick>();
        pad->Setup(stick, nullptr);
        pad->EventAction().Subscribe([this](const auto& event) { events.push_back(event); });
    }
    // The states since the last call, without repetitions.
    States TakeStates() {
        States states;
        for (const auto& event : events) {
            if (states.empty() || states.back() != event.State) states.push_back(event.State);
        }
        events.clear();
        return states;
    }
    void Press() {
        finger->position = {640, 360};
        stick->OnPointerDown(*finger);
    }
    void Move(float x) {
        finger->position.x += x;
        stick->OnDrag(*finger);
    }

    Ptr<VirtualStick> stick;
    Ref<PointerEvent> finger = New<PointerEvent>();
    Ref<VirtualPad> pad = New<VirtualPad>();
    std::vector<battle::VirtualPadEventData> events;
};

TEST_F(Pad, ARestingFingerSteersOnceInEveryFrame) {
    player.Tap("Pad");
    EXPECT_EQ(TakeStates(), (States{Down, NonDragUp}));
    Press();
    for (int drag = 0; drag < 3; ++drag) {
        Move(60);
        const auto latest = events.back();
        FrameLoop::RunFrame(0.02f);
        const auto before = events.size();
        for (int frame = 0; frame < 4; ++frame) FrameLoop::RunFrame(0.02f);
        EXPECT_EQ(events.size(), before + 4);
        EXPECT_EQ(events.back().DragVec, latest.DragVec);
        EXPECT_GT(latest.DragVec.x, 0);
    }
    stick->OnPointerUp(*finger);
    FrameLoop::RunFrame(0.02f);
    EXPECT_EQ(events.back().DragVec, Vector2());
    EXPECT_EQ(TakeStates(), (States{Down, Drag, Up}));
    EXPECT_EQ(pad->DraggedVec(), Vector2());
}

TEST_F(Pad, WhoeverDisablesItTakesItFromTheFinger) {
    Press();
    Move(100);
    const auto first = pad->AutoReleaseDisable();
    auto second = pad->AutoReleaseDisable();
    EXPECT_EQ(events.back().TapPosition, finger->position);
    EXPECT_EQ(TakeStates(), (States{Down, Drag, Cancel}));
    EXPECT_GT(pad->DraggedVec().x, 0) << "the last way stays known";
    EXPECT_FALSE(pad->IsDragged() || pad->TappedPad());
    first->Dispose();
    player.Wait(0.1f);
    EXPECT_TRUE(events.empty());
    EXPECT_FALSE(player.Sees("Pad"));
    second = nullptr;
    EXPECT_TRUE(player.Sees("Pad"));

    Press();
    pad->Reset();
    EXPECT_EQ(TakeStates(), (States{Down, Cancel}));
    EXPECT_TRUE(player.Sees("Pad"));
    Press();
    Move(100);
    DestroyNow(stick->GetSceneObject());
    player.Wait(0.1f);
    EXPECT_EQ(events.back().State, Cancel);
}

}  // namespace
}  // namespace game::screens
