#pragma once

#include "framework/Platform.h"
#include "platform/scene/Component.h"
#include "platform/scene/SceneObject.h"

namespace game::screens {

// Whether a part of a screen is seen; parts that a template leaves out may be missing.
inline void SetShown(const Ptr<SceneObject>& part, bool isShown) {
    if (part) part->SetActive(isShown);
}
inline void SetShown(const Ptr<Component>& part, bool isShown) {
    if (part) part->GetSceneObject()->SetActive(isShown);
}

}  // namespace game::screens
