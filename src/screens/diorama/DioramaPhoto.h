#pragma once

#include "framework/Platform.h"
#include "platform/draw/Texture.h"
#include "platform/math/Vector3.h"

namespace game::ui {
class RTCameraProvider;
}

namespace game::screens {

// Shows the team that stands at a place of the diorama module in a texture, frame by frame, until it ends.
class DioramaPhoto {
public:
    DioramaPhoto() = default;
    DioramaPhoto(const DioramaPhoto&) = delete;
    ~DioramaPhoto() { Hide(); }

    void Show(Ptr<RenderTexture> texture, const Vector3& lotPosition);
    void Hide();

private:
    Ptr<ui::RTCameraProvider> _camera;
};

}  // namespace game::screens
