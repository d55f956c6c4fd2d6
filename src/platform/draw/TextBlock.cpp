#include "platform/draw/TextBlock.h"

#include <algorithm>
#include <cmath>

#include "platform/draw/Sprite.h"
#include "platform/text/TextBreaks.h"

namespace platform {

namespace {

constexpr float c_rounding = 0.01f;  // a box made from a measured size holds the text

}  // namespace

Font& TextBlock::UsedFont() const {
    static Font& usual = *Font::Default();
    return _format.font ? *_format.font : usual;
}

void TextBlock::Set(std::string_view text, const TextFormat& format, Vector2 box) {
    if (_isSet && _text == text && _format == format && _box.Equals(box)) return;
    _isSet = true;
    _text = text;
    _format = format;
    _box = box;
    _letters =
        (format.isRich ? ReadRichText : ReadPlainText)(text, format.size, format.style, std::move(_letters));
    std::erase_if(_letters, [](const Letter& letter) { return letter.character == '\r'; });
    _isPlain = std::ranges::none_of(_letters, [](const Letter& letter) {
        return letter.hasColor || letter.isPicture || letter.isStruck;
    });
    _shaped.Shape(_letters, UsedFont());

    const auto isFitting = [&] {
        return (_box.x <= 0 || _size.x <= _box.x + c_rounding) &&
               (_box.y <= 0 || _size.y <= _box.y + c_rounding);
    };
    const auto cutsWord = [&] {
        for (size_t i = 1; i < _lines.size(); ++i) {
            const size_t first = _lines[i].first;
            if (first == _lines[i - 1].last && !_shaped.mayBreak[first]) return true;
        }
        return false;
    };
    // Thai, Chinese and Japanese have nothing between their words. Where that takes no further line, each
    // line ends with a phrase.
    const auto keepPhrases = [&] {
        const size_t count = _lines.size();
        const auto words = _shaped.mayBreak;
        for (size_t i = 1; i < _letters.size(); ++i) {
            if (IsWithinPhrase(_letters[i - 1].character, _letters[i].character)) _shaped.mayBreak[i] = false;
        }
        if (_shaped.mayBreak == words) return;
        BreakLines(_shrink);
        if (_lines.size() <= count && isFitting() && !cutsWord()) return;
        _shaped.mayBreak = words;
        BreakLines(_shrink);
    };
    // Centred lines are about equally long, and no word stands alone in the last one.
    const auto balance = [&] {
        if (_lines.size() < 2) return;
        keepPhrases();
        const size_t count = _lines.size();
        const bool hadCutWord = cutsWord();
        float tooNarrow = _size.x / 2, fits = _size.x;
        while (fits - tooNarrow > 1) {
            _box.x = (tooNarrow + fits) / 2;
            BreakLines(_shrink);
            (_lines.size() > count || (cutsWord() && !hadCutWord) ? tooNarrow : fits) = _box.x;
        }
        _box.x = fits;
        BreakLines(_shrink);
        _box = box;
    };
    BreakLines(1);
    if (format.isSizeAutomatic && (!isFitting() || cutsWord())) {
        float fits = std::min(format.minSize, format.size), tooLarge = format.size;
        while (tooLarge - fits > 0.5f) {
            const float middle = (fits + tooLarge) / 2;
            BreakLines(middle / format.size);
            (isFitting() && !cutsWord() ? fits : tooLarge) = middle;
        }
        BreakLines(fits / format.size);
    }
    if (format.isShortened && !isFitting()) {
        Shorten();
    } else if (format.horizontal == HorizontalAlignment::Center && format.isWrapping && box.x > 0) {
        balance();
    }
    Arrange();
    _drawnScale = 0;
}

Vector2 TextBlock::Measure(std::string_view text, const TextFormat& format, float width) {
    TextBlock block;
    block.Set(text, format, {width, 0});
    return block.Size();
}

// What is written with many strokes would close up: small kana, and ideographs of any size.
float TextBlock::FatOf(const Letter& letter) const {
    constexpr char32_t firstKana = 0x2E80, firstIdeograph = 0x3400;
    constexpr float largeSize = 60, ofAnIdeograph = 0.012f;
    if (letter.character < firstKana) return _format.fat * _shrink;
    if (letter.size < largeSize) return 0;
    const bool isIdeograph = letter.character >= firstIdeograph;
    return (isIdeograph ? std::min(_format.fat, letter.size * ofAnIdeograph) : _format.fat) * _shrink;
}

float TextBlock::AdvanceOf(size_t index) const {
    const Letter& letter = _letters[index];
    const float size = letter.size * _shrink, advance = _shaped.advance[index];
    if (!letter.isPicture) return advance > 0 ? advance * size + 1.6f * FatOf(letter) : 0;
    if (!letter.sprite) return size;
    const Vector2 picture = letter.sprite->Size();
    return size * Font::c_ascent * picture.x / std::max(picture.y, 1.0f);
}

void TextBlock::BreakLines(float shrink) {
    _shrink = shrink;
    _lines.clear();
    _x.assign(_letters.size(), 0);
    const float limit = _format.isWrapping && _box.x > 0 ? _box.x + c_rounding : Maths::Infinity;

    size_t first = 0;
    const auto endLine = [&](size_t last) {
        Line line{first, last, 0, 0, 0};
        float size = last == first ? _format.size * shrink : 0;
        if (last == first && first < _letters.size()) size = _letters[first].size * shrink;
        for (size_t i = first; i < last; ++i) size = std::max(size, _letters[i].size * shrink);
        line.ascent = size * Font::c_ascent;
        line.height = size * Font::c_lineHeight * _format.lineSpacing;
        size_t seen = last;  // blanks at the end don't count
        while (seen > first && _letters[seen - 1].character == ' ') --seen;
        if (seen > first) line.width = _x[seen - 1] + AdvanceOf(seen - 1);
        _lines.push_back(line);
        first = last;
    };

    float x = 0;
    size_t lastBreak = 0;
    for (size_t i = 0; i < _letters.size(); ++i) {
        if (_letters[i].character == '\n') {
            endLine(i);
            first = i + 1;
            x = 0;
            continue;
        }
        if (i > first && _shaped.mayBreak[i]) lastBreak = i;
        const float advance = AdvanceOf(i);
        if (x + advance > limit && i > first && _letters[i].character != ' ') {
            endLine(lastBreak > first ? lastBreak : i);
            x = 0;
            for (size_t k = first; k < i; ++k) {  // what moves down with it
                _x[k] = x;
                x += AdvanceOf(k);
            }
        }
        _x[i] = x;
        x += advance;
    }
    endLine(_letters.size());

    _size = {};
    for (size_t i = 0; i < _lines.size(); ++i) {
        const Line& line = _lines[i];
        const bool isLast = i + 1 == _lines.size();
        const float descent = line.ascent * (Font::c_descent / Font::c_ascent);
        _size.x = std::max(_size.x, line.width);
        _size.y += isLast ? line.ascent + descent : line.height;
    }
}

// Cuts what lies below the box or beside it, and ends with an ellipsis.
void TextBlock::Shorten() {
    while (_lines.size() > 1 && _box.y > 0 && _size.y > _box.y + c_rounding) {
        _size.y -= _lines[_lines.size() - 2].height;
        _lines.pop_back();
    }
    Line& line = _lines.back();
    const float size = line.last > line.first ? _letters[line.last - 1].size : _format.size;
    std::vector<Letter> dots = ReadPlainText("…", size, _format.style);
    ShapedText shapedDots;
    shapedDots.Shape(dots, UsedFont());
    const float width = shapedDots.advance[0] * size * _shrink + 1.6f * FatOf(dots[0]);
    size_t last = line.last;
    while (last > line.first && _box.x > 0 &&
           _x[last - 1] + AdvanceOf(last - 1) + width > _box.x + c_rounding) {
        --last;
    }
    if (last > line.first) {
        dots[0].hasColor = _letters[last - 1].hasColor;
        dots[0].color = _letters[last - 1].color;
    }
    _x.resize(last);
    _x.push_back(last > line.first ? _x[last - 1] + AdvanceOf(last - 1) : 0);
    line.width = _x.back() + width;
    line.last = last + 1;
    _letters.resize(last);
    _letters.push_back(std::move(dots[0]));
    _shaped.CutAt(last, shapedDots);
    _size.x = 0;
    for (const Line& each : _lines) _size.x = std::max(_size.x, each.width);
}

void TextBlock::Arrange() {
    const float width = _box.x > 0 ? _box.x : _size.x;
    const float room = _box.y > 0 ? _box.y - _size.y : 0;
    float y = _format.vertical == VerticalAlignment::Top      ? 0
              : _format.vertical == VerticalAlignment::Middle ? room / 2
                                                              : room;
    for (Line& line : _lines) {
        const float rest = width - line.width;
        line.x = _format.horizontal == HorizontalAlignment::Left     ? 0
                 : _format.horizontal == HorizontalAlignment::Center ? rest / 2
                                                                     : rest;
        line.baseline = y + line.ascent;
        y += line.height;
    }
}

Rect TextBlock::CharacterArea(size_t index) const {
    for (const Line& line : _lines) {
        if (index > line.last) continue;
        const bool isEnd = index == line.last;
        const float x = isEnd ? (index > line.first ? _x[index - 1] + AdvanceOf(index - 1) : 0) : _x[index];
        const float height = line.ascent * (1 + Font::c_descent / Font::c_ascent);
        return {line.x + x, line.baseline - line.ascent, isEnd ? 0 : AdvanceOf(index), height};
    }
    return {};
}

// Finds or draws the letters' pictures for a scale. A font's texture may be cleared for want of room while
// that happens; then all are asked for once more.
void TextBlock::DrawGlyphs(float scale) {
    Font& font = UsedFont();
    if (_drawnScale == scale && _drawnVersion == font.Version()) return;
    const int outline =
        _format.outline > 0 ? std::max(Maths::RoundToInt(_format.outline * _shrink * scale), 1) : 0;
    for (int attempt = 0; attempt < 2; ++attempt) {
        _drawnVersion = font.Version();
        _glyphs.clear();
        _outlines.clear();
        for (const Line& line : _lines) {
            const int y = Maths::RoundToInt(line.baseline * scale);
            for (size_t i = line.first; i < line.last; ++i) {
                const Letter& letter = _letters[i];
                if (letter.isPicture || letter.character == ' ' || letter.character == U'　') continue;
                const float thicker = FatOf(letter) * scale;
                const int fat = thicker > 0 ? std::max(Maths::RoundToInt(thicker), 1) : 0;
                const float size = letter.size * _shrink * scale;
                for (const auto& [glyph, left, up] : _shaped.GlyphsOf(i)) {
                    const int quarters = Maths::RoundToInt(((line.x + _x[i]) * scale + left * size) * 4);
                    Font::Drawn drawn{glyph, Maths::RoundToInt(size), letter.style, quarters & 3, fat};
                    const int x = quarters >> 2, baseline = y - Maths::RoundToInt(up * size);
                    const GlyphImage image = font.Draw(drawn);
                    _glyphs.push_back({image, x + image.x, baseline + image.y, int(i)});
                    if (outline == 0) continue;
                    drawn.outline = outline + fat;
                    const GlyphImage around = font.Draw(drawn);
                    _outlines.push_back({around, x + around.x, baseline + around.y, int(i)});
                }
            }
        }
        if (_drawnVersion == font.Version()) break;
    }
    _drawnScale = scale;
}

}  // namespace platform
