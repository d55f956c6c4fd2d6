/*
 * Converts colours to and from the text kept in records, and reports lists of the wrong length;
 * text that is no colour throws a FormatException.
 */
#include "platform/math/Stored.h"

#include "platform/object/Exception.h"
#include "platform/record/Records.h"

namespace platform {

RECORDS(CurveKey)

void detail::ThrowWrongCount(size_t count, size_t expected) {
    throw FormatException("Expected " + std::to_string(expected) + " numbers, not " + std::to_string(count));
}

Color StoredAs<Color>::Read(const std::string& text) {
    const auto color = Color::FromHtml(text);
    if (!color) throw FormatException("'" + text + "' is no colour");
    return *color;
}

std::string StoredAs<Color>::Write(const Color& color) {
    // The text holds eight bits a channel, so finer shades are lost.
    const Color32 bytes = color;
    std::string text = "#";
    for (const uint8_t byte : {bytes.r, bytes.g, bytes.b, bytes.a}) {
        text += "0123456789abcdef"[byte >> 4];
        text += "0123456789abcdef"[byte & 15];
    }
    // Full alpha is left out: 255, 136, 0 gives "#ff8800", and with alpha 128 "#ff880080".
    return bytes.a == 255 ? text.substr(0, 7) : text;
}

}  // namespace platform
