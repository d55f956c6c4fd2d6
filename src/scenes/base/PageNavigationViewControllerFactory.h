#pragma once

#include "ui/viewkit/PageNavigationController.h"

namespace game::scenes {

struct PageNavigationViewControllerFactory {
    // An empty stack of pages below the parent, whose view owns it.
    static Ptr<ui::PageNavigationController> Create(const Ptr<SceneObject>& parent);
};

}  // namespace game::scenes
