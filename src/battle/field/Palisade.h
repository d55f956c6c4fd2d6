#pragma once

#include "framework/Platform.h"
#include "platform/scene/Component.h"

namespace game::battle {

// A row of stakes across a floor. Where a rock closes the way already none stands: its point would stick out.
class Palisade final : public Component {
protected:
    void OnEnabled() override { SetUpdating(true); }
    void OnUpdate() override;  // once: only now the row is where it belongs
};

}  // namespace game::battle
