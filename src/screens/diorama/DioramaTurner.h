#pragma once

#include "framework/Platform.h"
#include "platform/camera/Camera.h"

namespace game::ui {
struct IGameInputService;
}

namespace game::screens {

class DioramaCameraController;

// Turns the camera around a diorama as fingers circle the middle of it.
class DioramaTurner final {
public:
    DioramaTurner(const Ptr<Camera>& camera, const Vector3& center);

    void Press(const ui::IGameInputService& input) const;    // while the finger is down
    void Release(const ui::IGameInputService& input) const;  // it turns on by itself
    void Reset() const;
    Ptr<DioramaCameraController> CameraController() const { return _controller; }

private:
    float Velocity(const ui::IGameInputService& input) const;

    Ptr<Camera> _camera;
    Vector3 _center;
    Ptr<DioramaCameraController> _controller;
};

}  // namespace game::screens
