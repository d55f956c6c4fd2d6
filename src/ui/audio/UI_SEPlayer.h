#pragma once

#include <optional>

#include "platform/scene/Component.h"
#include "platform/template/Serialized.h"
#include "platform/text/Guid.h"
#include "ui/audio/SystemSePlayer.h"

namespace game::ui {

// A sound that a screen's events can play.
class UI_SEPlayer final : public Component {
public:
    void PlaySe() const;
    void CreateGuid();  // once

private:
    Serialized<SystemSeCue> SeCue{"SeCue", SystemSeCue::sys_tap_01};
    std::optional<Guid> _guid;
};

}  // namespace game::ui
