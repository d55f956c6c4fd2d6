#include "platform/draw/Font.h"

#include <algorithm>

#include "platform/draw/FontFaces.h"
#include "platform/draw/RichText.h"
#include "platform/draw/Texture.h"

namespace platform {

namespace {

constexpr int c_atlasWidth = 2048;
constexpr int c_firstAtlasHeight = 256;
constexpr int c_maxAtlasHeight = 4096;
constexpr int c_glyphGap = 1;  // so that letters that are drawn larger don't touch
constexpr int c_addedSize = 32;

uint64_t KeyOf(const Font::Drawn& g) {
    return uint64_t(g.character) | uint64_t(g.size) << 21 | uint64_t(g.style) << 37 |
           uint64_t(g.quarter) << 39 | uint64_t(g.outline) << 41;
}

}  // namespace

// Letters lie in rows; each goes into the lowest row that it fits without much waste.
struct Font::Atlas {
    struct Shelf {
        int top, height, used;
    };
    class Page final : public Texture {
    public:
        Page() : Texture(Bitmap(c_atlasWidth, c_firstAtlasHeight), "Font Texture") {}
        Bitmap& Canvas() { return Changed(); }
    };

    Ref<Page> page = New<Page>();
    std::vector<Shelf> shelves;
    std::unordered_map<uint64_t, GlyphImage> glyphs;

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
        int needed = page->Height();
        while (needed < top + height) needed *= 2;
        if (needed > c_maxAtlasHeight || width > c_atlasWidth) return false;
        if (needed > page->Height()) {
            page->Canvas().Extend(needed);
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
    page->Canvas().Fill(Color::Clear);
}

Font::Font(std::string name, FontStyle style)
    : _name(std::move(name)), _style(style), _atlas(std::make_unique<Atlas>()) {}
Font::~Font() = default;

Ptr<Font> Font::Default() {
    static const Ref<Font> font = New<Font>("Noto Sans CJK JP");
    return font;
}

Ptr<Texture> Font::GetTexture() const { return _atlas->page; }

float Font::Advance(char32_t character, FontStyle style) const {
    return FontFaces::Instance().Find(character, FontStyle(int(style) | int(_style))).advance;
}

bool Font::HasCharacter(char32_t character) const {
    return FontFaces::Instance().Find(character, _style).face != nullptr;
}

GlyphImage Font::Draw(const Drawn& wanted) {
    const Drawn glyph{wanted.character, std::clamp(wanted.size, 1, 1000),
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
    _atlas->glyphs[key] = image;
    if (isRebuilt) TextureRebuilt().Raise(*this);
    return image;
}

void Font::RequestCharacters(std::string_view text, int size, FontStyle style) {
    for (const char32_t character : Characters(text)) Draw({character, size, style});
}

std::optional<CharacterInfo> Font::GetCharacter(char32_t character, int size, FontStyle style) const {
    const Drawn glyph{character, std::clamp(size, 1, 1000), FontStyle(int(style) | int(_style))};
    const auto found = _atlas->glyphs.find(KeyOf(glyph));
    if (found == _atlas->glyphs.end()) return {};

    const GlyphImage& image = found->second;
    const float width = float(_atlas->page->Width()), height = float(_atlas->page->Height());
    const float left = image.left / width, right = (image.left + image.width) / width;
    const float top = image.top / height, bottom = (image.top + image.height) / height;
    return CharacterInfo{Advance(character, style) * size,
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
