#pragma once

#include "platform/object/Event.h"
#include "platform/scene/Component.h"

namespace platform {

// Tells others that its scene object was deactivated or destroyed:
//   object->GetOrAddComponent<DisableNotifier>()->Disabled.Subscribe(this, [this] { ... });
class DisableNotifier final : public Component {
public:
    Event<> Disabled;

protected:
    void OnDisabled() override { Disabled.Raise(); }
};

}  // namespace platform
