/*
 * Works on UTF-8 text one character at a time. The code leans on NextCharacter, which hands back
 * the next character and moves the view it is given past it, so a copy of that view taken before
 * the call marks where the character began. Cutting counts letters as seen, while the heads and
 * InsertAllBetween go by single characters.
 */
#include "framework/text/StringExtension.h"

#include <algorithm>
#include <iterator>

#include "platform/object/Exception.h"
#include "platform/text/Unicode.h"

namespace game {

namespace {

// Marks that are drawn on the letter before them, and what joins letters into one picture.
bool BelongsToLetterBefore(char32_t c) {
    static constexpr std::pair<char32_t, char32_t> c_marks[] = {
        {0x0300, 0x036F}, {0x0483, 0x0489}, {0x0591, 0x05BD}, {0x0610, 0x061A},   {0x064B, 0x065F},
        {0x093A, 0x093C}, {0x093E, 0x094F}, {0x0E31, 0x0E31}, {0x0E34, 0x0E3A},   {0x0E47, 0x0E4E},
        {0x1AB0, 0x1AFF}, {0x1DC0, 0x1DFF}, {0x200D, 0x200D}, {0x20D0, 0x20FF},   {0x302A, 0x302F},
        {0x3099, 0x309A}, {0xFE00, 0xFE0F}, {0xFE20, 0xFE2F}, {0x1F3FB, 0x1F3FF}, {0xE0100, 0xE01EF},
    };
    return std::any_of(std::begin(c_marks), std::end(c_marks),
                       [c](const auto& range) { return range.first <= c && c <= range.second; });
}

template <class Change>
std::string WithHead(std::string_view self, Change change) {
    // NextCharacter needs a character to read, so empty text leaves here.
    if (self.empty()) return {};
    auto rest = self;
    const auto head = change(NextCharacter(rest));
    return ToUtf8(head) + std::string(rest);
}

}  // namespace

std::string TrancationString(std::string_view self, int remainSize, std::string_view suffix) {
    if (remainSize < 0) throw ArgumentOutOfRangeException("A text can't be cut to less than nothing");
    auto rest = self;
    for (int letters = 0; !rest.empty();) {
        const auto before = rest;
        // NextCharacter stands first so that it moves rest on in each round. A mark at the very
        // start has no letter before it and counts as one itself.
        const bool isNew = !BelongsToLetterBefore(NextCharacter(rest)) || before.size() == self.size();
        // With remainSize 1, "e", a combining accent and "a" count 1, 1 and 2, so the cut falls
        // before "a" and the accent stays. With 0, text that isn't empty leaves only the suffix.
        if (isNew && ++letters > remainSize) {
            return std::string(self.substr(0, self.size() - before.size())) + std::string(suffix);
        }
    }
    return std::string(self);
}

std::string InsertAllBetween(std::string_view self, std::string_view insert) {
    std::string text;
    while (!self.empty()) {
        if (!text.empty()) text += insert;
        text += ToUtf8(NextCharacter(self));
    }
    return text;
}

std::string ReplaceFirst(std::string_view self, std::string_view search, std::string_view replace) {
    std::string text(self);
    // An empty search is found at 0, which puts the replacement in front.
    const auto at = text.find(search);
    return at == std::string::npos ? text : text.replace(at, search.size(), replace);
}

std::string LowerHead(std::string_view self) {
    return WithHead(self, [](char32_t c) { return ToLower(c); });
}
std::string UpperHead(std::string_view self) {
    return WithHead(self, [](char32_t c) { return ToUpper(c); });
}

}  // namespace game
