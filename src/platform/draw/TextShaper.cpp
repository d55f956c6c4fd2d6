#include "platform/draw/TextShaper.h"

#include <hb.h>
#include <unicode/uchar.h>

#include <algorithm>

#include "platform/collection/Sort.h"
#include "platform/draw/FontFaces.h"
#include "platform/locale/Locales.h"
#include "platform/text/TextBreaks.h"

namespace platform {

namespace {

constexpr char32_t c_objectCharacter = 0xFFFC;  // stands for a picture

bool IsMark(char32_t c) {
    return c >= 0x300 && ((U_GET_GC_MASK(UChar32(c)) & U_GC_M_MASK) || c == 0x200D || c == 0x200C);
}

// Letters that are shaped together.
struct Run {
    size_t first, last;
    uint8_t face;  // none for pictures, ends of lines and what no font has
};

std::vector<Run> RunsOf(std::span<const Letter> letters, const Font& font) {
    std::vector<Run> runs;
    FontStyle style = FontStyle::Normal;
    for (size_t i = 0; i < letters.size(); ++i) {
        const Letter& letter = letters[i];
        const bool isDrawn = !letter.isPicture && letter.character != '\n';
        const uint8_t before = runs.empty() ? GlyphId::c_noFace : runs.back().face;
        // An accent comes from the font of its letter, if that has it.
        const bool stays = isDrawn && before != GlyphId::c_noFace && letter.style == style &&
                           IsMark(letter.character) && FontFaces::Instance().Has(before, letter.character);
        const uint8_t face = !isDrawn ? GlyphId::c_noFace
                             : stays  ? before
                                      : font.Find(letter.character, letter.style).glyph.face;
        if (runs.empty() || face == GlyphId::c_noFace || face != before || letter.style != style) {
            runs.push_back({i, i + 1, face});
        } else {
            runs.back().last = i + 1;
        }
        style = letter.style;
    }
    return runs;
}

class ShapeBuffer {
public:
    static hb_buffer_t* Cleared() {
        static thread_local const ShapeBuffer own;
        hb_buffer_clear_contents(own._buffer);
        return own._buffer;
    }

private:
    ShapeBuffer() : _buffer(hb_buffer_create()) {}
    ~ShapeBuffer() { hb_buffer_destroy(_buffer); }
    hb_buffer_t* _buffer;
};

// For each letter whether its language lets a line begin with it.
std::vector<bool> BreaksBefore(std::span<const Letter> letters) {
    std::u16string units;
    std::vector<size_t> places;  // of each letter in the units
    for (const Letter& letter : letters) {
        const char32_t c = letter.isPicture ? c_objectCharacter : letter.character;
        places.push_back(units.size());
        if (c >= 0x10000) {
            units += {char16_t(0xD800 + ((c - 0x10000) >> 10)), char16_t(0xDC00 + (c & 0x3FF))};
        } else {
            units += char16_t(c);
        }
    }
    const auto breaks = LineBreaks(units);
    std::vector<bool> found;
    for (const size_t place : places) found.push_back(breaks[place]);
    return found;
}

hb_buffer_t* GlyphsOf(const Run& run, std::span<const Letter> letters) {
    hb_buffer_t* buffer = ShapeBuffer::Cleared();
    for (size_t i = run.first; i < run.last; ++i) hb_buffer_add(buffer, letters[i].character, uint32_t(i));
    hb_buffer_set_content_type(buffer, HB_BUFFER_CONTENT_TYPE_UNICODE);
    hb_buffer_guess_segment_properties(buffer);
    // A full stop alone still stands where its readers expect it: in the middle in Taiwan.
    if (hb_buffer_get_script(buffer) == HB_SCRIPT_INVALID) hb_buffer_set_script(buffer, HB_SCRIPT_HAN);
    hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
    hb_buffer_set_language(buffer, hb_language_from_string(Locales::Selected().Code.c_str(), -1));
    hb_shape(FontFaces::Instance().ShapingFont(run.face), buffer, nullptr, 0);
    return buffer;
}

using LetterGlyph = std::pair<size_t, ShapedGlyph>;

void AddRun(const Run& run, std::span<const Letter> letters, std::vector<LetterGlyph>& glyphs,
            std::vector<float>& advance) {
    if (run.face == GlyphId::c_noFace) {
        const Letter& letter = letters[run.first];
        if (letter.isPicture || letter.character == '\n') return;
        advance[run.first] = Font::Found().advance;
        glyphs.push_back({run.first, {}});
        return;
    }
    hb_buffer_t* buffer = GlyphsOf(run, letters);
    uint32_t count = 0;
    const auto* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const auto* positions = hb_buffer_get_glyph_positions(buffer, &count);
    const float unit = 1.0f / FontFaces::Instance().UnitsPerSize(run.face);
    for (uint32_t i = 0; i < count; ++i) {
        const size_t letter = infos[i].cluster;
        const GlyphId glyph{run.face, uint16_t(infos[i].codepoint)};
        glyphs.push_back({letter,
                          {glyph, advance[letter] + float(positions[i].x_offset) * unit,
                           float(positions[i].y_offset) * unit}});
        advance[letter] += float(positions[i].x_advance) * unit;
    }
}

}  // namespace

void ShapedText::CutAt(size_t letter, const ShapedText& end) {
    glyphs.resize(firstGlyph[letter]);
    firstGlyph.resize(letter + 1);
    advance.resize(letter);
    mayBreak.resize(letter);
    glyphs.insert(glyphs.end(), end.glyphs.begin(), end.glyphs.end());
    firstGlyph.push_back(uint32_t(glyphs.size()));
    advance.push_back(end.advance[0]);
    mayBreak.push_back(false);
}

void ShapedText::Shape(std::span<const Letter> letters, const Font& font) {
    glyphs.clear();
    firstGlyph.assign(letters.size() + 1, 0);
    advance.assign(letters.size(), 0);

    std::vector<LetterGlyph> shaped;
    for (const Run& run : RunsOf(letters, font)) AddRun(run, letters, shaped, advance);
    StableSort(shaped, By(&LetterGlyph::first));
    for (const auto& [letter, glyph] : shaped) {
        glyphs.push_back(glyph);
        ++firstGlyph[letter + 1];
    }

    mayBreak = BreaksBefore(letters);
    for (size_t i = 0; i < letters.size(); ++i) {
        const bool isJoined = firstGlyph[i + 1] == 0 && !letters[i].isPicture && letters[i].character != '\n';
        if (isJoined) mayBreak[i] = false;
        firstGlyph[i + 1] += firstGlyph[i];
    }
}

}  // namespace platform
