#pragma once

#include <string>

#include "platform/object/Object.h"

namespace platform {

class Camera;
class RenderTarget;

// When a feature works on a camera's picture.
enum class RenderMoment {
    AfterOpaques = 400,  // and the sky
    AfterTransparents = 500,
    BeforePostProcessing = 550,
    AfterPostProcessing = 600,
};

// Something that is done to a camera's picture besides drawing what the camera sees. It belongs to the
// camera's data.
class RenderFeature : public Object {
public:
    RenderFeature(std::string name, RenderMoment moment) : name(std::move(name)), moment(moment) {}

    virtual void Draw(const Camera& camera, RenderTarget& target) = 0;

    std::string name;
    RenderMoment moment;
    bool isOn = true;
};

}  // namespace platform
