#pragma once

#include "framework/Platform.h"
#include "platform/text/Unicode.h"

namespace game::ui {

// For text that the player types: names go to the server and to other players' screens.
struct EmojiUtility {
    static std::string ConvertEmoji(std::string_view text) { return RemoveEmoji(text); }
};

}  // namespace game::ui
