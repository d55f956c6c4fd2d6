#pragma once

#include <span>
#include <vector>

#include "platform/draw/RichText.h"

namespace platform {

// A glyph of a letter. Places are shares of the letter's size, from its start on the baseline, y up.
struct ShapedGlyph {
    GlyphId glyph;
    float x = 0, y = 0;
};

// How letters look beside each other: accents stand over their letters, and some letters change or join. What
// is written as one has its glyphs and its width at the first of its characters.
struct ShapedText {
    std::vector<ShapedGlyph> glyphs;
    std::vector<uint32_t> firstGlyph;  // of each letter, and one more for the end
    std::vector<float> advance;  // of each letter, as a share of its size; 0 for what joins the one before
    std::vector<bool> mayBreak;  // a line may begin with the letter

    void Shape(std::span<const Letter> letters, const Font& font);
    void CutAt(size_t letter, const ShapedText& end);  // another text of one letter goes on there
    std::span<const ShapedGlyph> GlyphsOf(size_t letter) const {
        return std::span(glyphs).subspan(firstGlyph[letter], firstGlyph[letter + 1] - firstGlyph[letter]);
    }
};

}  // namespace platform
