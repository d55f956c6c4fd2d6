#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/draw/Font.h"
#include "platform/math/Color.h"

namespace platform {

class Sprite;

std::u32string Characters(std::string_view text);  // what is no UTF-8 becomes U+FFFD

// A character with its looks, or a picture between the characters.
struct Letter {
    char32_t character = 0;
    float size = 0;
    FontStyle style = FontStyle::Normal;
    bool isStruck = false;
    bool hasColor = false;  // of its own, else the text's
    Color32 color;
    Ref<Sprite> sprite;
    bool isPicture = false;  // also without a sprite of that name
};

// Reads <b>, <i>, <s>, <color=red>, <color=#RRGGBB>, <size=30> with their ends, and <sprite name=X>. Tags may
// lie in each other; what is no tag stays text. A list that is given away lends its memory.
std::vector<Letter> ReadRichText(std::string_view text, float size, FontStyle style,
                                 std::vector<Letter> letters = {});
std::vector<Letter> ReadPlainText(std::string_view text, float size, FontStyle style,
                                  std::vector<Letter> letters = {});

// Finds the pictures for sprite tags; none for unknown names.
using TextSpriteFinder = std::function<Ref<Sprite>(std::string_view name)>;
void SetTextSpriteFinder(TextSpriteFinder finder);

}  // namespace platform
