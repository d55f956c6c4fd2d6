#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/draw/TextShaper.h"
#include "platform/math/Rect.h"

namespace platform {

enum class HorizontalAlignment : uint8_t { Left, Center, Right };
enum class VerticalAlignment : uint8_t { Top, Middle, Bottom };

struct TextFormat {
    Ptr<Font> font;  // the default one when none
    float size = 24;
    FontStyle style = FontStyle::Normal;
    HorizontalAlignment horizontal = HorizontalAlignment::Left;
    VerticalAlignment vertical = VerticalAlignment::Top;
    float lineSpacing = 1;
    bool isRich = true;
    bool isWrapping = true;
    bool isShortened = false;      // what has no room gives way to "…"
    bool isSizeAutomatic = false;  // as large as fits, from minSize to size
    float minSize = 10;
    float fat = 0;  // makes letters thicker and rounder
    float outline = 0;
    float drop = 0;  // how far below the letters their shadow lies, in the outline's colour
    Color outlineColor = Color::Black;

    bool operator==(const TextFormat&) const = default;
};

// A text with every letter at its place. Keep it: it is laid out again only when something differs.
class TextBlock {
public:
    // In a box from 0, 0 at its top left; a side of 0 has no limit.
    void Set(std::string_view text, const TextFormat& format, Vector2 box);

    Vector2 Size() const { return _size; }
    int LineCount() const { return int(_lines.size()); }
    float UsedSize() const { return _format.size * _shrink; }  // with automatic size
    // Where a character stands, for cursors; the one behind the last is the text's end.
    Rect CharacterArea(size_t index) const;
    size_t CharacterCount() const { return _letters.size(); }

    static Vector2 Measure(std::string_view text, const TextFormat& format, float width = 0);

private:
    friend class Painter;

    struct Line {
        size_t first, last;  // letters, the last one excluded
        float width, height, ascent;
        float x = 0, baseline = 0;
    };
    struct DrawnGlyph {
        GlyphImage image;
        int x, y;  // pixels from the text's origin
        int letter;
    };

    void BreakLines(float shrink);
    void Shorten();
    void Arrange();
    float AdvanceOf(size_t letter) const;
    float FatOf(const Letter& letter) const;
    Font& UsedFont() const;
    void DrawGlyphs(float scale);

    std::string _text;
    TextFormat _format;
    Vector2 _box;
    std::vector<Letter> _letters;
    ShapedText _shaped;
    std::vector<float> _x;  // of each letter, from its line's start
    std::vector<Line> _lines;
    Vector2 _size;
    float _shrink = 1;
    bool _isSet = false;
    bool _isPlain = true;  // no letter has looks that only show when it is drawn

    std::vector<DrawnGlyph> _glyphs;  // as last drawn
    std::vector<DrawnGlyph> _outlines;
    float _drawnScale = 0;
    uint32_t _drawnVersion = 0;
};

}  // namespace platform
