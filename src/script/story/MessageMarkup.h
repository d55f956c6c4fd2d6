#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "framework/Platform.h"
#include "platform/draw/Font.h"
#include "platform/math/Color.h"

namespace game::script {

struct MessageChunkFontData {
    bool isBold = false, isItalic = false;
    bool isColorOverride = false;  // else the text's own colour
    bool isSizeOverride = false;   // else the text's own size
    Color color;
    int size = 0;

    FontStyle Style() const { return FontStyle((isBold ? 1 : 0) | (isItalic ? 2 : 0)); }
    bool operator==(const MessageChunkFontData&) const = default;
};

enum class MessageChunkSubDataType { None, Emphasize, Ruby };

// What stands small above the letters: a text over all of them, or a mark over each.
struct MessageChunkSubData {
    MessageChunkSubDataType type = MessageChunkSubDataType::None;
    std::string value;
    bool operator==(const MessageChunkSubData&) const = default;
};

enum class MessageChunkType { Text, Break };

// A run of letters that look alike, or the end of a line.
struct MessageChunk {
    MessageChunkType type = MessageChunkType::Text;
    std::string text;
    MessageChunkFontData fontData;
    MessageChunkSubData subData;

    bool IsBreak() const { return type == MessageChunkType::Break; }
    bool operator==(const MessageChunk&) const = default;
};
using MessageChunks = std::vector<MessageChunk>;

std::string TextOf(const MessageChunks& chunks);  // without its looks

// Reads <b>, <i>, <size=30>, <color=red>, <ruby=text> and <em=dot> with their ends; other tags vanish. What a
// text leaves open holds for the next one.
class MessageMarkupParser {
public:
    // Holds for what no tag decides, in texts that are read from now on.
    void SetDefaultOverride(const MessageChunkFontData& font) { _defaultFontOverride = font; }
    void ResetDefaultOverride() { _defaultFontOverride = {}; }

    // A size that is no number, or no mark, throws FormatException.
    MessageChunks Parse(std::string_view text);

private:
    struct Tag;
    static std::optional<Tag> FindTag(std::string_view line, size_t from);
    void ParseOneLine(std::string_view line, MessageChunks& chunks);
    void Apply(const Tag& tag);
    MessageChunk BuildChunk(std::string_view text) const;

    std::vector<int> _sizeStack;
    std::vector<std::optional<Color>> _colorStack;  // none for what is no colour
    bool _isBold = false, _isItalic = false;
    MessageChunkSubData _subData;
    MessageChunkFontData _defaultFontOverride;
};

}  // namespace game::script
