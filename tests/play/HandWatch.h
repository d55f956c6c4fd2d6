#pragma once

#include <gtest/gtest.h>

#include "framework/Platform.h"
#include "platform/camera/Camera.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
#include "platform/ui/Canvas.h"
#include "ui/tutorial/UILayoutCmnGuide.h"

namespace game::play {

// Whatever a test is about: a lesson's hand that rests points at what is to be touched.
class HandWatch {
public:
    HandWatch() : _step(FrameLoop::AddStep(LoopTiming::EndOfFrame, 0, [this] { Look(); })) {}
    ~HandWatch() { FrameLoop::RemoveStep(_step); }
    HandWatch(const HandWatch&) = delete;
    HandWatch& operator=(const HandWatch&) = delete;

private:
    static Ptr<Camera> CameraOf(const Rectangle& part) {
        const auto canvas = part.GetCanvas();
        return canvas ? canvas->GetCamera() : nullptr;
    }
    static bool IsBeside(const ui::UILayoutCmnGuide& guide) {
        const auto target = guide.Target();
        const bool isOnMap = target && target->GetComponent<Canvas>();
        if (!target || isOnMap) return false;  // what lies on the map may be out of sight
        const auto hand = RectangleOf(guide);
        const auto middle = hand->Area().Center();
        const Vector3 place = hand->TransformPoint({middle.x, middle.y, 0});
        const auto camera = CameraOf(*hand);
        const Vector3 tip = camera ? camera->WorldToScreenPoint(place) : place;
        return !target->ContainsScreenPoint({tip.x, tip.y}, CameraOf(*target));
    }

    void Look() {
        constexpr int c_framesBetween = 20, c_patience = 10;
        if (++_frame % c_framesBetween) return;
        for (const auto& guide : FindAll<ui::UILayoutCmnGuide>()) {
            if (!IsBeside(*guide)) continue;
            if (guide != std::exchange(_last, guide)) _times = 0;
            if (++_times == c_patience)
                ADD_FAILURE() << "a hand points beside " << guide->Target()->GetSceneObject()->Name();
            return;
        }
        _last = nullptr;
    }

    int _frame = 0, _times = 0;
    Ptr<ui::UILayoutCmnGuide> _last;
    const int _step;
};

}  // namespace game::play
