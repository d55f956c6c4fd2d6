#pragma once

#include "platform/math/Matrix4x4.h"

namespace platform {

class Camera;

// How a window's pictures follow a perspective camera: not in steps that nobody sees, so that what stands
// still needn't be drawn anew while the camera comes to rest.
class FollowingView {
public:
    void Follow(const Camera& camera, float pictureHeight);  // for each picture

    const Matrix4x4& WorldToCamera() const { return _drawn; }
    // Whether what is seen glides over the picture, so that nobody makes out its finest lines. A shake or a
    // leap doesn't count.
    bool IsGliding() const { return _steps > c_steadySteps; }

private:
    static constexpr int c_steadySteps = 4;

    const Camera* _camera = nullptr;  // only compared
    Matrix4x4 _last, _drawn;
    int _steps = 0;
};

}  // namespace platform
