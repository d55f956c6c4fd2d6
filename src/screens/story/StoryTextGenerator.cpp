/*
 * Turns chunks of text into textured quads, four corners for each glyph. Populate shapes the
 * chunks, has the font draw their glyphs, and lets Build gather letters into chunks and chunks
 * into lines. LayoutLines then stacks the lines, ApplyAlignment sets the block into its rectangle
 * and BuildVerts writes the corners. Positions are nested: a letter's counts from its chunk, a
 * chunk's from its line, a line's from the text block and the block's from the pivot. Wrap is a
 * step before all this, which returns new chunks with breaks put in.
 */
#include "screens/story/StoryTextGenerator.h"

#include <cmath>
#include <set>

#include "platform/draw/Texture.h"
#include "platform/log/Log.h"
#include "platform/text/Unicode.h"

namespace game::screens {

using script::MessageChunk;
using script::MessageChunks;
using script::MessageChunkSubDataType;

// From the lower left.
static Rect Around(const Rect& a, const Rect& b) {
    return Rect::FromMinMax(Vector2::Min(a.Position(), b.Position()), Vector2::Max(a.Max(), b.Max()));
}

int StoryTextGenerator::SizeOf(const MessageChunk& chunk, const StoryTextSetting& settings) {
    return chunk.fontData.isSizeOverride ? chunk.fontData.size : settings.FontSize;
}
int StoryTextGenerator::SubSizeOf(const MessageChunk& chunk) const {
    // The fraction is cut off: half of 25 gives 12.
    return static_cast<int>(_settings.SubTextScale * SizeOf(chunk, _settings));
}

const std::vector<MeshVertex>& StoryTextGenerator::Populate(const MessageChunks& chunks,
                                                            const StoryTextSetting& settings) {
    constexpr int attempts = 3;  // the font may make room for new letters meanwhile
    _settings = settings;
    _verts.clear();
    _size = {};
    // Shaped once for all attempts, since only the places on the texture can change between them.
    const auto shaped = Shape(chunks);
    for (int i = 0; i < attempts; ++i) {
        DrawGlyphs(chunks, shaped);
        const auto version = _settings.Font->Version();
        Build(chunks, shaped);
        // A new version means that the texture changed during Build, so the places read before may
        // be wrong. _verts is still empty here and is filled only by an attempt that held.
        if (version != _settings.Font->Version()) continue;
        LayoutLines();
        ApplyAlignment();
        BuildVerts();
        return _verts;
    }
    Log::Warning("StoryText generation failed.");
    return _verts;
}

auto StoryTextGenerator::Shape(const MessageChunks& chunks) const -> std::vector<ShapedChunk> {
    std::vector<ShapedChunk> shaped(chunks.size());
    for (size_t i = 0; i < chunks.size(); ++i) {
        const auto shape = [&](std::string_view text, int size, ShapedText& result) {
            const auto letters = ReadPlainText(text, static_cast<float>(size), chunks[i].fontData.Style());
            result.Shape(letters, *_settings.Font);
        };
        shape(chunks[i].text, SizeOf(chunks[i], _settings), shaped[i].text);
        shape(chunks[i].subData.value, SubSizeOf(chunks[i]), shaped[i].above);
    }
    return shaped;
}

// The results are dropped: this pass only gets every glyph onto the texture before Build reads
// their places.
void StoryTextGenerator::DrawGlyphs(const MessageChunks& chunks,
                                    const std::vector<ShapedChunk>& shaped) const {
    for (size_t i = 0; i < chunks.size(); ++i) {
        const auto style = chunks[i].fontData.Style();
        for (const auto& placed : shaped[i].text.glyphs)
            _settings.Font->Draw({placed.glyph, SizeOf(chunks[i], _settings), style});
        for (const auto& placed : shaped[i].above.glyphs)
            _settings.Font->Draw({placed.glyph, SubSizeOf(chunks[i]), style});
    }
}

void StoryTextGenerator::Build(const MessageChunks& chunks, const std::vector<ShapedChunk>& shaped) {
    _characterIndex = 0;
    // There is at least one line even without chunks, so front() and back() can be used later.
    _lines.assign(1, {});
    for (size_t i = 0; i < chunks.size(); ++i) {
        if (chunks[i].IsBreak()) {
            _lines.emplace_back();
            continue;
        }
        ChunkRect placed = ProcessChunk(chunks[i], shaped[i]);
        auto& line = _lines.back();
        // A chunk begins where the line ends so far: after 40 of width its x is 40.
        placed.rect.x += line.rect.width;
        line.rect = Around(line.rect, placed.rect);
        line.maxFontSize = std::max(line.maxFontSize, placed.fontSize);
        line.chunks.push_back(std::move(placed));
    }
}

// A glyph's picture on the font's texture, so far from the pen.
static CharacterInfo InfoOf(Font& font, const Font::Drawn& glyph, Vector2 offset) {
    // Drawn before the texture's size is read, since making room for the glyph may change that
    // size.
    const auto image = font.Draw(glyph);
    const auto width = static_cast<float>(font.GetTexture()->Width());
    const auto height = static_cast<float>(font.GetTexture()->Height());
    const float left = image.left / width, right = (image.left + image.width) / width;
    const float top = image.top / height, bottom = (image.top + image.height) / height;
    // The image's y counts downwards: with -10 and no offset the top edge lies 10 above the pen.
    CharacterInfo info{.minX = offset.x + image.x, .maxY = offset.y - image.y};
    info.maxX = info.minX + image.width;
    info.minY = info.maxY - image.height;
    info.uvBottomLeft = {left, bottom};
    info.uvBottomRight = {right, bottom};
    info.uvTopRight = {right, top};
    info.uvTopLeft = {left, top};
    return info;
}

// Letters beside each other, each as high as it reaches; their numbers begin with 0.
auto StoryTextGenerator::PlaceInRow(const ShapedText& text, int size, FontStyle style, float y) const
    -> Characters {
    Characters row;
    float x = 0;
    for (size_t i = 0; i < text.advance.size(); ++i) {
        const auto shapedGlyphs = text.GlyphsOf(i);
        if (shapedGlyphs.empty()) continue;  // what joins the letter before comes with it
        const float advance = text.advance[i] * size;
        // The number is the place in the text, so a skipped accent leaves a gap, as in 0, 2, 3.
        CharacterRect letter{{}, static_cast<int>(i), {x, y, advance, 0}};
        for (const auto& [glyph, right, up] : shapedGlyphs) {
            letter.glyphs.push_back(
                InfoOf(*_settings.Font, {glyph, size, style}, Vector2{right, up} * static_cast<float>(size)));
            letter.rect.height = std::max(letter.rect.height, letter.glyphs.back().maxY);
        }
        row.push_back(std::move(letter));
        x += advance;
    }
    return row;
}

// Sets a chunk's letters and what stands above them in one list, with positions from the chunk's
// own start. The rectangle takes in both rows, so ruby makes its line higher.
auto StoryTextGenerator::ProcessChunk(const MessageChunk& chunk, const ShapedChunk& shaped) -> ChunkRect {
    const auto style = chunk.fontData.Style();
    ChunkRect result;
    result.fontSize = SizeOf(chunk, _settings);
    result.color = chunk.fontData.isColorOverride ? chunk.fontData.color : _settings.FontColor;
    auto& base = result.characters;
    base = PlaceInRow(shaped.text, result.fontSize, style, 0);
    for (auto& letter : base) letter.index += _characterIndex;
    // Counts the characters without glyphs too, so that the numbers keep step with the text.
    _characterIndex += static_cast<int>(shaped.text.advance.size());

    // The upper row stands on a height taken from the lower letters' size: a factor of 1 at size
    // 24 puts it 24 up.
    auto above =
        PlaceInRow(shaped.above, SubSizeOf(chunk), style, _settings.SubLineSpacing * result.fontSize);
    // Without letters below, the upper row is dropped. The check also guards the front() and
    // back() calls that follow.
    if (!above.empty() && !base.empty()) {
        if (chunk.subData.type == MessageChunkSubDataType::Ruby) SetRuby(base, above);
        // Only the first letter of the value serves as the mark.
        if (chunk.subData.type == MessageChunkSubDataType::Emphasize) above = Marks(base, above.front());
        base.insert(base.end(), above.begin(), above.end());
    }
    for (const auto& character : base) result.rect = Around(result.rect, character.rect);
    return result;
}

void StoryTextGenerator::SetRuby(Characters& base, Characters& ruby) const {
    // They appear one after the other while the letters below them do.
    const int first = base.front().index, last = base.back().index;
    for (size_t k = 0; k < ruby.size(); ++k) {
        // Five ruby letters over letters 4 to 6 get the numbers 4, 4, 5, 6, 6, as halves go to the
        // even number. A single one comes with the first letter.
        const float share = ruby.size() > 1 ? static_cast<float>(k) / (ruby.size() - 1) : 0;
        ruby[k].index = first + static_cast<int>(std::nearbyint(share * (last - first)));
    }
    // The narrower row is spread over the other's width.
    const float rubyWidth = ruby.back().rect.Max().x, baseWidth = base.back().rect.Max().x;
    auto& narrower = rubyWidth < baseWidth ? ruby : base;
    float room = std::abs(rubyWidth - baseWidth), gap = 0;
    if (narrower.size() > 1) {
        // Three letters 20 wide beside a row of 40 have 20 of room. With a spacing of 0.5 each gap
        // grows by 5 and 10 remain for both ends, so the letters move by 5, 10 and 15. A single
        // letter is just centred.
        gap = room * _settings.SubCharacterSpacing / (narrower.size() - 1);
        room *= 1 - _settings.SubCharacterSpacing;
    }
    for (size_t k = 0; k < narrower.size(); ++k) narrower[k].rect.x += room / 2 + gap * k;
}

auto StoryTextGenerator::Marks(const Characters& base, const CharacterRect& mark) -> Characters {
    Characters marks;
    for (const auto& letter : base) {
        marks.push_back(mark);
        marks.back().index = letter.index;
        // A mark 12 wide over a letter 24 wide moves in by 6.
        marks.back().rect.x = letter.rect.x + (letter.rect.width - mark.rect.width) / 2;
    }
    return marks;
}

void StoryTextGenerator::LayoutLines() {
    constexpr float lineHeight = 1.48f, bottomMargin = .2f;  // of the letters' size
    float y = 0;
    _text = {};
    for (auto& line : _lines) {
        const auto size = static_cast<float>(line.maxFontSize);
        const bool isFirst = &line == &_lines.front();
        // Lines go down from 0. The first takes its own height or its letter size, without
        // spacing. A later one at size 20 and height 30 takes the larger of 20 * 1.48 = 29.6 and
        // 30 * 1.2 = 36, so ruby pushes lines apart.
        y -= isFirst ? std::max(line.rect.height, size)
                     : std::max(_settings.LineSpacing * size * lineHeight,
                                line.rect.height * _settings.LineSpacingForMesh);
        line.rect.x = 0;
        line.rect.y = y;
        _text = Around(_text, line.rect);
    }
    if (_lines.size() > 1) {
        const float margin = bottomMargin * _lines.back().maxFontSize;
        _text.y -= margin;
        _text.height += margin;
    }
    // Until now y was negative, with 0 at the top; from here it counts from the block's lower
    // edge. Lines at -24 and -60 with a margin of 4 make a block 64 high and come to lie at 40 and
    // 4.
    for (auto& line : _lines) line.rect.y += _text.height;
    _text.y += _text.height;
    _size = _text.Size();
}

void StoryTextGenerator::ApplyAlignment() {
    const int anchor = static_cast<int>(_settings.Alignment);
    // The anchors go row by row from the upper left, so the remainder is the column and the
    // quotient the row. MiddleRight is 5, which gives ax 1 and ay 0.5.
    const float ax = (anchor % 3) / 2.f, ay = 1 - (anchor / 3) / 2.f;
    const auto [width, height] = _settings.Extents;
    _text.x += ax * (width - _text.width) - width * _settings.Pivot.x;
    // From the rectangle's top edge down by the text's height and a share of the free room. A text
    // 40 high in the middle of 100, with the pivot at 0.5, begins at 50 - 40 - 30 = -20.
    _text.y += height * (1 - _settings.Pivot.y) - _text.height - (1 - ay) * (height - _text.height);
    for (auto& line : _lines) line.rect.x = ax * (_text.width - line.rect.width);
}

void StoryTextGenerator::BuildVerts() {
    for (const auto& line : _lines) {
        for (const auto& chunk : line.chunks) {
            const Vector2 origin = _text.Position() + line.rect.Position() + chunk.rect.Position();
            for (const auto& letter : chunk.characters) {
                for (const auto& glyph : letter.glyphs)
                    AddCorners(glyph, origin + letter.rect.Position(), chunk.color, letter.index);
            }
        }
    }
}

void StoryTextGenerator::AddCorners(const CharacterInfo& glyph, Vector2 pen, Color32 color, int index) {
    // The corners are numbered 0 to 3 from the lower left, counterclockwise. StoryText's shader
    // reads the letter's number from the first of the extra values.
    auto add = [&, number = 0.f](float x, float y, Vector2 uv) mutable {
        _verts.push_back({pen + Vector2{x, y}, uv, color, {static_cast<float>(index), number++, 0, 0}});
    };
    add(glyph.minX, glyph.minY, glyph.uvBottomLeft);
    add(glyph.maxX, glyph.minY, glyph.uvBottomRight);
    add(glyph.maxX, glyph.maxY, glyph.uvTopRight);
    add(glyph.minX, glyph.maxY, glyph.uvTopLeft);
}

// Joins the letters of successive chunks up to a break, as a line's width runs across chunks.
// endLine measures them together, and chunkOf then leads each letter back to its chunk.
MessageChunks StoryTextGenerator::Wrap(const MessageChunks& chunks, const StoryTextSetting& settings) {
    MessageChunks wrapped;
    std::vector<Letter> line;
    std::vector<size_t> chunkOf;  // of each letter
    const auto endLine = [&] {
        ShapedText shaped;
        shaped.Shape(line, *settings.Font);
        const auto mayBegin = [&](size_t i) {
            // Within a ruby chunk only the first letter may begin a line.
            const bool isInRuby = i > 0 && chunkOf[i] == chunkOf[i - 1] &&
                                  chunks[chunkOf[i]].subData.type == MessageChunkSubDataType::Ruby;
            return shaped.mayBreak[i] && !isInRuby;
        };
        size_t first = 0, lastBreak = 0;
        std::set<size_t> begins;
        float x = 0;
        for (size_t i = 0; i < line.size(); ++i) {
            if (mayBegin(i)) lastBreak = i;
            x += shaped.advance[i] * line[i].size;
            // Blanks may hang over the edge, and a line's first letter stays even if it is too
            // wide alone.
            if (x <= settings.Extents.x || i == first || IsBlank(line[i].character)) continue;
            // At a width of 50 and letters of 20, letter 2 is too much. If letter 1 was the last
            // that may begin a line, the line starts there; with no such place it starts at letter
            // 2, even within a word.
            first = lastBreak > first ? lastBreak : i;
            begins.insert(first);
            x = 0;
            // The new line already holds the letters from its start up to this one.
            for (size_t k = first; k <= i; ++k) x += shaped.advance[k] * line[k].size;
        }
        for (size_t i = 0; i < line.size(); ++i) {
            if (begins.contains(i)) wrapped.push_back({.type = script::MessageChunkType::Break});
            if (begins.contains(i) || i == 0 || chunkOf[i] != chunkOf[i - 1]) {
                // The copy keeps the style and what stands above; its text is filled again letter
                // by letter.
                wrapped.push_back(chunks[chunkOf[i]]);
                wrapped.back().text.clear();
            }
            wrapped.back().text += ToUtf8(line[i].character);
        }
        line.clear();
        chunkOf.clear();
    };
    for (size_t i = 0; i < chunks.size(); ++i) {
        const auto size = static_cast<float>(SizeOf(chunks[i], settings));
        const auto letters = ReadPlainText(chunks[i].text, size, chunks[i].fontData.Style());
        line.insert(line.end(), letters.begin(), letters.end());
        // Only the letters just added get this chunk's number; earlier entries stay.
        chunkOf.resize(line.size(), i);
        if (!chunks[i].IsBreak()) continue;
        endLine();
        wrapped.push_back(chunks[i]);
    }
    endLine();
    return wrapped;
}

}  // namespace game::screens
