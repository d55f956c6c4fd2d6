#include "platform/draw/FontFaces.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include <algorithm>
#include <cmath>
#include <filesystem>

#include "platform/log/Log.h"

namespace platform {

namespace {

// In the order in which they are asked for a character.
constexpr const char* c_regularFonts[] = {
    "/usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc",
    "/usr/share/fonts/truetype/noto/NotoSans-Regular.ttf",
    "/usr/share/fonts/truetype/noto/NotoSansSymbols-Regular.ttf",
    "/usr/share/fonts/truetype/noto/NotoSansSymbols2-Regular.ttf",
    "/usr/share/fonts/truetype/noto/NotoSansMath-Regular.ttf",
};
constexpr const char* c_boldFonts[] = {
    "/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc",
    "/usr/share/fonts/truetype/noto/NotoSans-Bold.ttf",
    "/usr/share/fonts/truetype/noto/NotoSansSymbols-Bold.ttf",
};
constexpr const char* c_fontFolder = "/usr/share/fonts";

bool IsBold(FontStyle style) { return int(style) & int(FontStyle::Bold); }
bool IsItalic(FontStyle style) { return int(style) & int(FontStyle::Italic); }

std::string AnyFontFile() {
    std::error_code error;
    std::vector<std::string> files;
    for (std::filesystem::recursive_directory_iterator file(c_fontFolder, error), end; !error && file != end;
         file.increment(error)) {
        const auto ending = file->path().extension();
        if (ending == ".ttf" || ending == ".otf" || ending == ".ttc") files.push_back(file->path().string());
    }
    return files.empty() ? std::string() : *std::ranges::min_element(files);
}

FontFaces::Image CopyImage(const FT_Bitmap& bitmap, int x, int y) {
    FontFaces::Image image{x, y, int(bitmap.width), int(bitmap.rows), {}};
    image.opacity.reserve(size_t(image.width) * image.height);
    for (int row = 0; row < image.height; ++row) {
        const uint8_t* from = bitmap.buffer + ptrdiff_t(row) * bitmap.pitch;
        image.opacity.insert(image.opacity.end(), from, from + image.width);
    }
    return image;
}

// What is shown for a character that no font has.
FontFaces::Image Box(int size) {
    const int width = std::max(size * 3 / 5, 3), height = std::max(size * 3 / 4, 3),
              line = std::max(size / 16, 1);
    FontFaces::Image image{line, -height, width, height, {}};
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            const bool isFrame = std::min({x, y, width - 1 - x, height - 1 - y}) < line;
            image.opacity.push_back(isFrame ? 255 : 0);
        }
    }
    return image;
}

}  // namespace

FontFaces& FontFaces::Instance() {
    static FontFaces faces;
    return faces;
}

FontFaces::FontFaces() {
    if (FT_Init_FreeType(&_library) != 0) _library = nullptr;
    for (const auto* path : c_regularFonts) Open(path, _regular);
    for (const auto* path : c_boldFonts) Open(path, _bold);
    if (!_regular.empty()) return;

    Log::Warning(
        "The usual fonts are not installed (fonts-noto-cjk, fonts-noto-core); texts may lack characters.");
    if (_bold.empty()) Open(AnyFontFile(), _regular);
}

FontFaces::~FontFaces() {
    for (const auto face : _regular) FT_Done_Face(face);
    for (const auto face : _bold) FT_Done_Face(face);
    if (_library) FT_Done_FreeType(_library);
}

void FontFaces::Open(const std::string& path, std::vector<FT_FaceRec_*>& faces) {
    FT_Face face = nullptr;
    if (!_library || path.empty() || FT_New_Face(_library, path.c_str(), 0, &face) != 0) return;
    if (FT_IS_SCALABLE(face)) {
        faces.push_back(face);
    } else {
        FT_Done_Face(face);
    }
}

const FontFaces::Found& FontFaces::Find(char32_t character, FontStyle style) {
    const auto [place, isNew] = _found.try_emplace(uint32_t(character) << 1 | IsBold(style));
    Found& found = place->second;
    if (!isNew) return found;

    found.advance = 0.7f;
    const auto search = [&](const std::vector<FT_Face>& faces) {
        for (const auto face : faces) {
            const auto glyph = FT_Get_Char_Index(face, character);
            if (glyph == 0) continue;
            if (FT_Load_Glyph(face, glyph, FT_LOAD_NO_SCALE) != 0) continue;
            found = {face, glyph, float(face->glyph->metrics.horiAdvance) / float(face->units_per_EM)};
            return true;
        }
        return false;
    };
    const auto& first = IsBold(style) ? _bold : _regular;
    const auto& second = IsBold(style) ? _regular : _bold;
    if (!search(first)) search(second);
    return found;
}

FontFaces::Image FontFaces::Draw(const Font::Drawn& drawn) {
    const Found& found = Find(drawn.character, drawn.style);
    if (!found.face) return Box(drawn.size);
    if (FT_Set_Pixel_Sizes(found.face, 0, drawn.size) != 0) return {};
    // Letters stand on whole pixels vertically; sideways they keep their shape and distance.
    if (FT_Load_Glyph(found.face, found.glyph, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT) != 0) return {};

    FT_GlyphSlot slot = found.face->glyph;
    if (slot->format != FT_GLYPH_FORMAT_OUTLINE) return {};
    if (IsItalic(drawn.style)) {
        const FT_Matrix slant{0x10000, 0x3300, 0, 0x10000};
        FT_Outline_Transform(&slot->outline, &slant);
    }
    FT_Outline_Translate(&slot->outline, drawn.quarter * 16, 0);

    FT_Glyph glyph = nullptr;
    if (FT_Get_Glyph(slot, &glyph) != 0) return {};
    if (drawn.outline > 0) {
        FT_Stroker stroker = nullptr;
        FT_Stroker_New(_library, &stroker);
        FT_Stroker_Set(stroker, drawn.outline * 64, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
        FT_Stroker_Done(stroker);
    }
    Image image;
    if (FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true) == 0) {
        const auto* bitmap = reinterpret_cast<FT_BitmapGlyph>(glyph);
        image = CopyImage(bitmap->bitmap, bitmap->left, -bitmap->top);
    }
    FT_Done_Glyph(glyph);
    return image;
}

}  // namespace platform
