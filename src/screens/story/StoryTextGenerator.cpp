#include "screens/story/StoryTextGenerator.h"

#include <cmath>

#include "platform/log/Log.h"
#include "platform/text/TextBreaks.h"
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
    return static_cast<int>(_settings.SubTextScale * SizeOf(chunk, _settings));
}

const std::vector<MeshVertex>& StoryTextGenerator::Populate(const MessageChunks& chunks,
                                                            const StoryTextSetting& settings) {
    constexpr int attempts = 3;  // the font may make room for new letters meanwhile
    _settings = settings;
    _verts.clear();
    _size = {};
    for (int i = 0; i < attempts; ++i) {
        RequestCharacters(chunks);
        if (!Build(chunks)) continue;
        LayoutLines();
        ApplyAlignment();
        BuildVerts();
        return _verts;
    }
    Log::Warning("StoryText generation failed.");
    return _verts;
}

void StoryTextGenerator::RequestCharacters(const MessageChunks& chunks) const {
    for (const auto& chunk : chunks) {
        const auto style = chunk.fontData.Style();
        _settings.Font->RequestCharacters(chunk.text, SizeOf(chunk, _settings), style);
        _settings.Font->RequestCharacters(chunk.subData.value, SubSizeOf(chunk), style);
    }
}

bool StoryTextGenerator::Build(const MessageChunks& chunks) {
    _characterIndex = 0;
    _lines.assign(1, {});
    for (const auto& chunk : chunks) {
        if (chunk.IsBreak()) {
            _lines.emplace_back();
            continue;
        }
        ChunkRect placed;
        if (!ProcessChunk(chunk, placed)) return false;
        auto& line = _lines.back();
        placed.rect.x += line.rect.width;
        line.rect = Around(line.rect, placed.rect);
        line.maxFontSize = std::max(line.maxFontSize, placed.fontSize);
        line.chunks.push_back(std::move(placed));
    }
    return true;
}

// Letters beside each other, each as high as it reaches.
static std::optional<float> PlaceInRow(std::string_view text, const Font& font, int size, FontStyle style,
                                       float y, const std::function<void(CharacterInfo, Rect)>& add) {
    float x = 0;
    while (!text.empty()) {
        const auto info = font.GetCharacter(NextCharacter(text), size, style);
        if (!info) return {};
        add(*info, {x, y, info->advance, info->maxY});
        x += info->advance;
    }
    return x;
}

bool StoryTextGenerator::ProcessChunk(const MessageChunk& chunk, ChunkRect& result) {
    result.fontSize = SizeOf(chunk, _settings);
    result.color = chunk.fontData.isColorOverride ? chunk.fontData.color : _settings.FontColor;
    auto& base = result.characters;
    if (!PlaceInRow(chunk.text, *_settings.Font, result.fontSize, chunk.fontData.Style(), 0,
                    [&](const CharacterInfo& info, const Rect& rect) {
                        base.push_back({info, _characterIndex++, rect});
                    }))
        return false;

    Characters above;
    const auto& [type, value] = chunk.subData;
    if (!value.empty() && !base.empty()) {
        if (type == MessageChunkSubDataType::Ruby && !ProcessRuby(chunk, base, above)) return false;
        if (type == MessageChunkSubDataType::Emphasize && !ProcessEmphasize(chunk, base, above)) return false;
    }
    base.insert(base.end(), above.begin(), above.end());
    for (const auto& character : base) result.rect = Around(result.rect, character.rect);
    return true;
}

bool StoryTextGenerator::ProcessRuby(const MessageChunk& chunk, Characters& base, Characters& ruby) const {
    const float y = _settings.SubLineSpacing * SizeOf(chunk, _settings);
    const auto rubyWidth =
        PlaceInRow(chunk.subData.value, *_settings.Font, SubSizeOf(chunk), chunk.fontData.Style(), y,
                   [&](const CharacterInfo& info, const Rect& rect) {
                       ruby.push_back({info, base.front().index, rect});
                   });
    if (!rubyWidth) return false;
    // They appear one after the other while the letters below them do.
    for (size_t k = 0; ruby.size() > 1 && k < ruby.size(); ++k) {
        const float share = static_cast<float>(k) / (ruby.size() - 1);
        ruby[k].index += static_cast<int>(std::nearbyint(share * (base.size() - 1)));
    }
    // The narrower row is spread over the other's width.
    const float baseWidth = base.back().rect.x + base.back().rect.width;
    auto& narrower = *rubyWidth < baseWidth ? ruby : base;
    float room = std::abs(*rubyWidth - baseWidth), gap = 0;
    if (narrower.size() > 1) {
        gap = room * _settings.SubCharacterSpacing / (narrower.size() - 1);
        room *= 1 - _settings.SubCharacterSpacing;
    }
    for (size_t k = 0; k < narrower.size(); ++k) narrower[k].rect.x += room / 2 + gap * k;
    return true;
}

bool StoryTextGenerator::ProcessEmphasize(const MessageChunk& chunk, const Characters& base,
                                          Characters& marks) const {
    std::string_view value = chunk.subData.value;
    const auto mark =
        _settings.Font->GetCharacter(NextCharacter(value), SubSizeOf(chunk), chunk.fontData.Style());
    if (!mark) return false;
    for (const auto& [info, index, rect] : base) {
        const float y = rect.y + _settings.SubLineSpacing * SizeOf(chunk, _settings);
        marks.push_back(
            {*mark, index, {rect.x + (rect.width - mark->advance) / 2, y, mark->advance, mark->maxY}});
    }
    return true;
}

void StoryTextGenerator::LayoutLines() {
    constexpr float lineHeight = 1.48f, bottomMargin = .2f;  // of the letters' size
    float y = 0;
    _text = {};
    for (auto& line : _lines) {
        const auto size = static_cast<float>(line.maxFontSize);
        const bool isFirst = &line == &_lines.front();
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
    for (auto& line : _lines) line.rect.y += _text.height;
    _text.y += _text.height;
    _size = _text.Size();
}

void StoryTextGenerator::ApplyAlignment() {
    const int anchor = static_cast<int>(_settings.Alignment);
    const float ax = (anchor % 3) / 2.f, ay = 1 - (anchor / 3) / 2.f;
    const auto [width, height] = _settings.Extents;
    _text.x += ax * (width - _text.width) - width * _settings.Pivot.x;
    _text.y += height * (1 - _settings.Pivot.y) - _text.height - (1 - ay) * (height - _text.height);
    for (auto& line : _lines) line.rect.x = ax * (_text.width - line.rect.width);
}

void StoryTextGenerator::BuildVerts() {
    for (const auto& line : _lines) {
        for (const auto& chunk : line.chunks) {
            const Vector2 origin = _text.Position() + line.rect.Position() + chunk.rect.Position();
            for (const auto& [info, index, rect] : chunk.characters) {
                const auto [x, y] = origin + rect.Position();
                auto add = [&, number = 0.f](float cornerX, float cornerY, Vector2 uv) mutable {
                    _verts.push_back({{x + cornerX, y + cornerY},
                                      uv,
                                      chunk.color,
                                      {static_cast<float>(index), number++, 0, 0}});
                };
                add(info.minX, info.minY, info.uvBottomLeft);
                add(info.maxX, info.minY, info.uvBottomRight);
                add(info.maxX, info.maxY, info.uvTopRight);
                add(info.minX, info.maxY, info.uvTopLeft);
            }
        }
    }
}

MessageChunks StoryTextGenerator::Wrap(const MessageChunks& chunks, const StoryTextSetting& settings) {
    struct Letter {
        size_t chunk;
        char32_t character;
        float advance;
        bool mayBeginLine = false;
    };
    MessageChunks wrapped;
    std::vector<Letter> line;
    const auto endLine = [&] {
        std::u16string text;
        for (const auto& letter : line)
            text += letter.character <= 0xFFFF ? char16_t(letter.character) : u'\uFFFD';
        const auto breaks = text.empty() ? std::vector<bool>() : LineBreaks(text);
        for (size_t i = 1; i < line.size(); ++i) {
            const bool isInRuby = line[i].chunk == line[i - 1].chunk &&
                                  chunks[line[i].chunk].subData.type == MessageChunkSubDataType::Ruby;
            line[i].mayBeginLine = breaks[i] && !isInRuby;
        }
        size_t first = 0, lastBreak = 0;
        std::vector<size_t> begins;
        float x = 0;
        for (size_t i = 0; i < line.size(); ++i) {
            if (line[i].mayBeginLine) lastBreak = i;
            x += line[i].advance;
            if (x <= settings.Extents.x || i == first || IsBlank(line[i].character)) continue;
            first = lastBreak > first ? lastBreak : i;
            begins.push_back(first);
            x = 0;
            for (size_t k = first; k <= i; ++k) x += line[k].advance;
        }
        for (size_t i = 0; i < line.size(); ++i) {
            const bool isNewLine = std::ranges::find(begins, i) != begins.end();
            if (isNewLine) wrapped.push_back({.type = script::MessageChunkType::Break});
            if (isNewLine || i == 0 || line[i].chunk != line[i - 1].chunk) {
                wrapped.push_back(chunks[line[i].chunk]);
                wrapped.back().text.clear();
            }
            wrapped.back().text += ToUtf8(line[i].character);
        }
        line.clear();
    };
    for (size_t i = 0; i < chunks.size(); ++i) {
        const auto size = static_cast<float>(SizeOf(chunks[i], settings));
        for (std::string_view text = chunks[i].text; !text.empty();) {
            const char32_t character = NextCharacter(text);
            line.push_back(
                {i, character, settings.Font->Find(character, chunks[i].fontData.Style()).advance * size});
        }
        if (!chunks[i].IsBreak()) continue;
        endLine();
        wrapped.push_back(chunks[i]);
    }
    endLine();
    return wrapped;
}

}  // namespace game::screens
