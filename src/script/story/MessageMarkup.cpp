/*
 * Turns marked-up text into chunks, and chunks back into plain letters. Parse splits the text at
 * line ends, and ParseOneLine goes from tag to tag: the letters before a tag become a chunk with
 * the looks in force, and only then does Apply change them. The looks live in the parser, so they
 * carry over from line to line and from one Parse to the next. A throw halfway leaves the changes
 * made so far in place.
 */
#include "script/story/MessageMarkup.h"

#include <algorithm>

#include "platform/text/Number.h"
#include "platform/text/Text.h"

namespace game::script {

std::string TextOf(const MessageChunks& chunks) {
    std::string text;
    for (const auto& chunk : chunks) text += chunk.IsBreak() ? "\n" : chunk.text;
    return text;
}

// "< /name = value >"
struct MessageMarkupParser::Tag {
    size_t start, end;
    std::string_view name, value;
    bool isClosing = false;
};

std::optional<MessageMarkupParser::Tag> MessageMarkupParser::FindTag(std::string_view line, size_t from) {
    for (size_t start = line.find('<', from); start < line.size(); start = line.find('<', start + 1)) {
        const size_t end = line.find_first_of("<>", start + 1);
        if (end == std::string_view::npos) return {};
        // A second '<' before any '>' makes the first one plain text: in 1<2<b> only b is a tag.
        if (line[end] == '<') continue;
        const auto inside = line.substr(start + 1, end - start - 1);
        auto rest = TrimStart(inside, " ");
        Tag tag{start, end + 1};
        tag.isClosing = rest.starts_with('/');
        if (tag.isClosing) rest.remove_prefix(1);
        const size_t nameEnd = std::min(rest.find_first_of("/="), rest.size());
        const bool isBlank = !tag.isClosing && inside.starts_with(' ');  // a name of nothing but blanks
        // Without a name, as in <> or <=3>, the brackets stay letters; < > counts as a tag and
        // vanishes.
        if (nameEnd == 0 && !isBlank) continue;
        tag.name = Trim(rest.substr(0, nameEnd), " ");
        tag.value = rest.substr(nameEnd);
        if (tag.value.starts_with('=')) tag.value.remove_prefix(1);
        tag.value = Trim(tag.value, " \"");
        return tag;
    }
    return {};
}

MessageChunks MessageMarkupParser::Parse(std::string_view text) {
    MessageChunks chunks;
    bool isFirst = true;
    for (const auto line : Split(text, "\n")) {
        if (!isFirst) chunks.push_back({.type = MessageChunkType::Break});
        isFirst = false;
        ParseOneLine(line, chunks);
    }
    return chunks;
}

void MessageMarkupParser::ParseOneLine(std::string_view line, MessageChunks& chunks) {
    size_t position = 0;
    while (position < line.size()) {
        const auto tag = FindTag(line, position);
        const size_t textEnd = tag ? tag->start : line.size();
        if (textEnd > position) chunks.push_back(BuildChunk(line.substr(position, textEnd - position)));
        if (tag) Apply(*tag);
        position = tag ? tag->end : line.size();
    }
}

static std::string MarkOf(std::string_view name) {
    static constexpr std::pair<std::string_view, const char*> marks[] = {
        {"dot", "•"},           {"circle", "●"},      {"double-circle", "◉"}, {"triangle", "▲"},
        {"sesame", "﹅"},       {"open-dot", "◦"},    {"open-circle", "○"},   {"open-double-circle", "◎"},
        {"open-triangle", "△"}, {"open-sesame", "﹆"}};
    for (const auto& [known, mark] : marks) {
        if (known == name) return mark;
    }
    if (name.empty()) throw FormatException("An emphasis names no mark");
    // Any other value is itself the mark, cut to its first character.
    auto rest = name;
    return ToUtf8(NextCharacter(rest));
}

void MessageMarkupParser::Apply(const Tag& tag) {
    const auto& [start, end, name, value, isClosing] = tag;
    const auto close = [](auto& stack) {
        if (!stack.empty()) stack.pop_back();
    };
    // Bold and italic are plain flags, so one end closes however many beginnings. Sizes and
    // colours are stacks: after size 30, size 50 and one end, 30 holds again.
    if (name == "b") _isBold = !isClosing;
    if (name == "i") _isItalic = !isClosing;
    if (name == "size") isClosing ? close(_sizeStack) : _sizeStack.push_back(platform::Parse<int>(value));
    // What is no colour is pushed as well, so that its end takes away itself and not the colour
    // around it.
    if (name == "color") isClosing ? close(_colorStack) : _colorStack.push_back(Color::FromHtml(value));
    if (name != "ruby" && name != "em") return;
    // Ruby and emphasis share one place: either end clears it, and a new beginning replaces the
    // old one.
    _subData = {};
    if (isClosing) return;
    _subData = name == "ruby" ? MessageChunkSubData{MessageChunkSubDataType::Ruby, std::string(value)}
                              : MessageChunkSubData{MessageChunkSubDataType::Emphasize, MarkOf(value)};
}

MessageChunk MessageMarkupParser::BuildChunk(std::string_view text) const {
    MessageChunk chunk{.text = std::string(text), .fontData = _defaultFontOverride, .subData = _subData};
    auto& font = chunk.fontData;
    // Tags can only add to a bold or italic default; an end tag doesn't take it away.
    font.isBold |= _isBold;
    font.isItalic |= _isItalic;
    if (!_sizeStack.empty()) {
        font.isSizeOverride = true;
        font.size = _sizeStack.back();
    }
    // An unreadable colour on top falls back to the default, not to the colour beneath.
    if (!_colorStack.empty() && _colorStack.back()) {
        font.isColorOverride = true;
        font.color = *_colorStack.back();
    }
    return chunk;
}

}  // namespace game::script
