#pragma once

#include "framework/async/Cancellation.h"
#include "platform/math/Vector2.h"
#include "platform/math/Vector3.h"
#include "platform/task/Task.h"
#include "platform/template/Serialized.h"

namespace platform {
class Camera;
class CanvasGroup;
class Label;
class Timeline;
}  // namespace platform

namespace game::screens {

// A speech balloon that points at a place of the training ground.
class UIPartsGuideBalloon final : public CancellationComponent {
public:
    bool IsHided() const;
    bool IsPlaying() const;
    Task<> PlayShow(CancellationToken token);  // nothing when it is there already
    Task<> PlayHide(CancellationToken token);
    void ToScreenPoint(const Ptr<Camera>& sceneCamera, const Vector3& worldPosition);
    void SetMessage(const std::string& message);

private:
    Serialized<Timeline> _appear{"appear"}, _disappear{"disappear"};
    Serialized<CanvasGroup> _canvasGroup{"canvasGroup"};
    Serialized<Label> _message{"message"};
    Serialized<Vector2> _offset{"offset"};  // from the place
};

}  // namespace game::screens
