/*
 * Gives the movement tests a character that walks and a clock they control. AddMover places an
 * object and sets up its controller; Run then steps frames, and in each one the controller plans
 * before the move module moves the transform. Virtual time and the game time function are static
 * state, so the destructor puts back what the constructor changed.
 */
#pragma once

#include "framework/core/TimeEx.h"
#include "tests/platform/navigation/NavMeshFixture.h"
#include "world/movement/MoveCharacterModule.h"
#include "world/movement/NavMeshController.h"

namespace game::world {

// Walks as the game's characters do: its owner updates the controller and the move module once a frame.
class Mover final : public Component {
public:
    Ptr<NavMeshController> controller;
    Ref<MoveNavMeshCharacterModule> module;

    int Start(const Vector3& target, NavMeshController::StopEvent onStop = nullptr) {
        return static_cast<int>(
            controller->SetTargetPositionAndStart(target, NavMeshMoveType::Normal, false, onStop));
    }
    Vector3 Position() const { return GetTransform()->Position(); }

protected:
    void OnCreated() override {
        controller = GetSceneObject()->AddComponent<NavMeshController>();
        module = New<MoveNavMeshCharacterModule>(GetTransform(), [this] { return controller; });
        controller->SetInterface(module);
    }
    void OnUpdate() override {
        controller->UpdateScene();
        module->UpdateMove();
    }
};

class MoverFixture : public platform::test::NavMeshFixture {
protected:
    MoverFixture() {
        Time::UseVirtualTime(true);
        TimeEx::SetGameTimeFunc([] { return false; });
    }
    ~MoverFixture() override {
        TimeEx::SetGameTimeFunc();
        Time::UseVirtualTime(false);
    }

    static Ptr<Mover> AddMover(const Vector3& position,
                               const NavMeshAgentInfo& info = NavMeshAgentInfo::Create_Index(0, 5, 0.5f)) {
        const auto object = SceneObject::Create("Mover");
        object->GetTransform()->SetPosition(position);
        const auto mover = object->AddComponent<Mover>();
        // Adding the Mover has already run OnCreated, which makes the controller that is
        // initialized here.
        mover->controller->Initialize(info);
        return mover;
    }
    // Adding 0.5 rounds to the nearest whole frame: 0.1 s gives 3.5, so 3 frames, and 1/30 s gives
    // exactly one.
    static void Run(float seconds) { FrameLoop::RunFrames(static_cast<int>(seconds * 30 + 0.5f), 1.0f / 30); }
    static float Apart(const Vector3& a, const Vector3& b) { return (a - b).XZ().Magnitude(); }
};

}  // namespace game::world
