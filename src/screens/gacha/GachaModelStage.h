#pragma once

#include "framework/Platform.h"
#include "framework/settings/GameEnums.h"
#include "platform/scene/SceneObject.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::ui {
struct IDioramaResourceSource;
struct IRTCameraProvider;
}  // namespace game::ui

namespace game::screens {

// Models of those who were drawn, seen in the screens' texture as long as the stage is there.
class GachaModelStage {
public:
    GachaModelStage();
    ~GachaModelStage();
    GachaModelStage(const GachaModelStage&) = delete;

    Task<Ptr<SceneObject>> Add(std::string modelName, EnumElementType element, DioramaPlacementType type,
                               Ptr<ui::IDioramaResourceSource> source, CancellationToken token) const;

private:
    Ptr<SceneObject> _models;  // with the camera that sees them
    Ptr<ui::IRTCameraProvider> _camera;
};

}  // namespace game::screens
