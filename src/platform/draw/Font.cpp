#include "platform/draw/Font.h"

#include <algorithm>
#include <map>

#include "platform/card/CardImage.h"
#include "platform/draw/FontFaces.h"
#include "platform/draw/PaintQueue.h"
#include "platform/draw/RichText.h"
#include "platform/draw/Texture.h"

namespace platform {

namespace {

constexpr int c_atlasWidth = 2048;
constexpr int c_atlasStep = 256;  // rows: a frame may wait for so many
constexpr int c_maxAtlasHeight = 4096;
constexpr int c_glyphGap = 1;  // so that letters that are drawn larger don't touch
constexpr int c_addedSize = 32;

// Its rows stay where they are when it grows, since letters that wait to be drawn are read there.
Bitmap EmptyPage(int height) {
    Bitmap page(c_atlasWidth, height);
    page.MakeRoom(c_maxAtlasHeight);
    return page;
}

uint64_t KeyOf(const Font::Drawn& g) {
    const bool isItalic = int(g.style) & int(FontStyle::Italic);
    return uint64_t(g.glyph.index) | uint64_t(g.glyph.face) << 16 | uint64_t(g.size) << 24 |
           uint64_t(isItalic) << 36 | uint64_t(g.quarter) << 37 | uint64_t(g.outline) << 39;
}

}  // namespace

// Letters lie in rows; each goes into the lowest row that it fits without much waste.
struct Font::Atlas {
    struct Shelf {
        int top, height, used;
    };
    class Page final : public Texture {
    public:
        Page() : Texture(EmptyPage(c_atlasStep), "Font Texture") {}
        Bitmap& Canvas() { return Extended(); }
    };

    Ref<Page> page = New<Page>();
    std::vector<Shelf> shelves;
    std::unordered_map<uint64_t, GlyphImage> glyphs;
    std::vector<CardImage> onCard;  // of each glyph, by its number

    bool Place(GlyphImage& image, bool& hasGrown);
    void Clear();
};

bool Font::Atlas::Place(GlyphImage& image, bool& hasGrown) {
    const int width = image.width + c_glyphGap, height = image.height + c_glyphGap;
    Shelf* best = nullptr;
    for (auto& shelf : shelves) {
        const bool isFitting = shelf.height >= height && shelf.height <= height + height / 4 + 2;
        if (isFitting && shelf.used + width <= c_atlasWidth && (!best || shelf.height < best->height))
            best = &shelf;
    }
    if (!best) {
        const int top = shelves.empty() ? 0 : shelves.back().top + shelves.back().height;
        if (top + height > c_maxAtlasHeight || width > c_atlasWidth) return false;
        while (page->Height() < top + height) {
            page->Canvas().AddRows(c_atlasStep);
            hasGrown = true;
        }
        best = &shelves.emplace_back(top, height, 0);
    }
    image.left = best->used;
    image.top = best->top;
    best->used += width;
    return true;
}

void Font::Atlas::Clear() {
    shelves.clear();
    glyphs.clear();
    onCard.clear();
    PaintQueue::Keep(std::exchange(page->Canvas(), EmptyPage(page->Height())));
}

Font::Font(std::string name, FontStyle style)
    : _name(std::move(name)),
      _style(style),
      _family(FontFaces::Instance().Family(_name)),
      _atlas(std::make_unique<Atlas>()) {}
Font::~Font() = default;

Ptr<Font> Font::Default() {
    static const auto font = Named("Noto Sans CJK JP");
    return font;
}

Ptr<Font> Font::Named(const std::string& name) {
    static std::map<std::string, Ref<Font>> fonts;
    auto& font = fonts[name];
    if (!font) font = New<Font>(name);
    return font;
}

Ptr<Texture> Font::GetTexture() const { return _atlas->page; }

Font::Found Font::Find(char32_t character, FontStyle style) const {
    return FontFaces::Instance().Find(_family, character, FontStyle(int(style) | int(_style)));
}

bool Font::HasCharacter(char32_t character) const {
    return Find(character, _style).glyph.face != GlyphId::c_noFace;
}

GlyphImage Font::Draw(const Drawn& wanted) {
    const Drawn glyph{wanted.glyph, std::clamp(wanted.size, 1, 1000),
                      FontStyle(int(wanted.style) | int(_style)), wanted.quarter, wanted.outline};
    const auto key = KeyOf(glyph);
    if (const auto found = _atlas->glyphs.find(key); found != _atlas->glyphs.end()) return found->second;

    const auto drawn = FontFaces::Instance().Draw(glyph);
    GlyphImage image{0, 0, drawn.width, drawn.height, drawn.x, drawn.y};
    bool isRebuilt = false;
    if (drawn.width > 0 && !_atlas->Place(image, isRebuilt)) {
        ClearCharacters();
        if (!_atlas->Place(image, isRebuilt)) image = {};
    }
    Bitmap& page = _atlas->page->Canvas();
    for (int y = 0; y < image.height; ++y) {
        const uint8_t* from = drawn.opacity.data() + size_t(y) * drawn.width;
        std::transform(from, from + image.width, page.Row(image.top + y) + image.left,
                       [](uint8_t opacity) { return opacity * 0x01010101u; });
    }
    image.number = uint32_t(_atlas->onCard.size());
    _atlas->onCard.emplace_back();
    _atlas->glyphs[key] = image;
    if (isRebuilt) TextureRebuilt().Raise(*this);
    return image;
}

CardImage* Font::OnCard(const GlyphImage& image) {
    return image.number < _atlas->onCard.size() ? &_atlas->onCard[image.number] : nullptr;
}

void Font::RequestCharacters(std::string_view text, int size, FontStyle style) {
    for (const char32_t character : Characters(text)) Draw({Find(character, style).glyph, size, style});
}

std::optional<CharacterInfo> Font::GetCharacter(char32_t character, int size, FontStyle style) const {
    const auto known = Find(character, style);
    const Drawn glyph{known.glyph, std::clamp(size, 1, 1000), FontStyle(int(style) | int(_style))};
    const auto found = _atlas->glyphs.find(KeyOf(glyph));
    if (found == _atlas->glyphs.end()) return {};

    const GlyphImage& image = found->second;
    const float width = float(_atlas->page->Width()), height = float(_atlas->page->Height());
    const float left = image.left / width, right = (image.left + image.width) / width;
    const float top = image.top / height, bottom = (image.top + image.height) / height;
    return CharacterInfo{known.advance * size,
                         float(image.x),
                         float(image.x + image.width),
                         float(-image.y - image.height),
                         float(-image.y),
                         {left, bottom},
                         {right, bottom},
                         {right, top},
                         {left, top}};
}

void Font::ClearCharacters() {
    _atlas->Clear();
    ++_version;
    TextureRebuilt().Raise(*this);
}

void Font::AddCharacters(std::string_view text) { RequestCharacters(text, c_addedSize); }

Event<Font&>& Font::TextureRebuilt() {
    static Event<Font&> rebuilt;
    return rebuilt;
}

}  // namespace platform
