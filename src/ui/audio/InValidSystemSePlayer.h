#pragma once

#include "platform/object/Implements.h"
#include "ui/audio/SystemSePlayer.h"

namespace game::ui {

// For places without sound.
class InValidSystemSePlayer final : public Object, public Implements<ISystemSePlayer> {
public:
    void PlaySe(const std::string&, SystemSePlayOption) override {}
};

}  // namespace game::ui
