#pragma once

#include "data/records/UserFormation.h"
#include "framework/Platform.h"
#include "platform/math/Vector3.h"
#include "platform/task/Task.h"

namespace platform {
class SceneObject;
}

namespace game::screens {

// Builds a team on its leader's diorama, far from everything else, for a photo. Each owner has a place of his
// own. None comes back for a team without a leader, and when the diorama was deleted meanwhile.
struct IHomeDioramaController {
    virtual ~IHomeDioramaController() = default;
    virtual void Setup() = 0;  // before the first diorama
    virtual void DeleteDiorama() = 0;
    virtual Task<Ptr<SceneObject>> CreateFriendDiorama(data::UserFriendFormation formation) = 0;
    virtual Task<Ptr<SceneObject>> CreateDiorama(data::UserFormation formation) = 0;
    virtual Vector3 GetLotPosition() const = 0;
};

}  // namespace game::screens
