/*
 * Sets up what a list needs to be touched: a canvas, an event system with pointer input, and
 * virtual time in place of the real clock. Tests add a plate, put a list on it and then use Frames
 * to let the game run and Tap to touch it. Managers, input and scene outlive a single test, so the
 * destructor takes them down before the next one.
 */
#pragma once

#include <gtest/gtest.h>

#include "platform/event/EventSystem.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
#include "platform/template/Serialized.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/window/Input.h"
#include "ui/viewkit/GameUIManager.h"

namespace game::ui {

// A screen to put lists on, and a finger.
class ListStage : public testing::Test {
protected:
    ListStage() : canvas(Canvas::Create("Canvas")) {
        Time::UseVirtualTime(true);
        GameUIManager::SetCreator<GameUIManager>();
        const auto system = SceneObject::Create("EventSystem");
        system->AddComponent<EventSystem>();
        system->AddComponent<PointerInput>();
        Frames(6);  // taps of the first frames don't count
    }
    ~ListStage() override {
        Input::ReleaseAll();
        GameUIManager::Destroy();
        UIManager::Destroy();
        Frames(3);
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
    }

    static void Frames(int count) { FrameLoop::RunFrames(count); }

    Ptr<SceneObject> AddPlate(Vector2 size) {
        const auto object = SceneObject::Create("List", canvas->GetSceneObject());
        object->AddComponent<Image>();
        RectangleOf(*object)->SetSizeDelta(size);
        return object;
    }
    // From the middle of the screen.
    static void Tap(Vector2 place) {
        // The middle of a screen of 1280 x 720, with y growing upwards. The frame between down and
        // up lets the touch be noticed before it ends.
        const Vector2 point = Vector2(640, 360) + place;
        Input::TouchDown(0, point);
        Frames(1);
        Input::TouchUp(0, point);
        Frames(1);
    }
    static void SetField(const Component& component, std::string_view name, const Ptr<Object>& value) {
        for (auto* member = component.FirstMember(); member; member = member->Next()) {
            // The cast below holds only for members of this kind.
            if (member->Kind() != MemberKind::Serialized) continue;
            auto& field = static_cast<SerializedField&>(*member);
            if (field.Name() == name) field.SetReferences({value});
        }
    }

    Ptr<Canvas> canvas;
};

}  // namespace game::ui
