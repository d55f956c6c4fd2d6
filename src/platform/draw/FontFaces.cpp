#include "platform/draw/FontFaces.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include <hb-ft.h>
#include <hb.h>
#include <unicode/uscript.h>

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

// All font files whose names begin so.
std::vector<std::string> FontFiles(const std::string& start = {}) {
    std::error_code error;
    std::vector<std::string> files;
    for (std::filesystem::recursive_directory_iterator file(c_fontFolder, error), end; !error && file != end;
         file.increment(error)) {
        const auto ending = file->path().extension();
        const bool isFont = ending == ".ttf" || ending == ".otf" || ending == ".ttc";
        if (isFont && file->path().filename().string().starts_with(start))
            files.push_back(file->path().string());
    }
    std::ranges::sort(files);
    return files;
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

FontFaces::FontFaces() : _families(1) {
    if (FT_Init_FreeType(&_library) != 0) _library = nullptr;
    for (const auto* path : c_regularFonts) Open(path, _families[0].regular);
    for (const auto* path : c_boldFonts) Open(path, _families[0].bold);
    if (!_families[0].regular.empty()) return;

    Log::Warning(
        "The usual fonts are not installed (fonts-noto-cjk, fonts-noto-core); texts may lack characters.");
    const auto files = FontFiles();
    if (_families[0].bold.empty() && !files.empty()) Open(files.front(), _families[0].regular);
}

FontFaces::~FontFaces() {
    for (const auto& [face, shaping] : _faces) {
        hb_font_destroy(shaping);
        FT_Done_Face(face);
    }
    if (_library) FT_Done_FreeType(_library);
}

void FontFaces::Open(const std::string& path, std::vector<uint8_t>& faces) {
    FT_Face face = nullptr;
    if (!_library || path.empty() || _faces.size() == GlyphId::c_noFace ||
        FT_New_Face(_library, path.c_str(), 0, &face) != 0)
        return;
    if (!FT_IS_SCALABLE(face)) {
        FT_Done_Face(face);
        return;
    }
    hb_face_t* tables = hb_ft_face_create_referenced(face);
    faces.push_back(uint8_t(_faces.size()));
    _faces.push_back({face, hb_font_create(tables)});
    hb_face_destroy(tables);
}

int FontFaces::Family(const std::string& name) {
    const auto [place, isNew] = _familyNames.try_emplace(name, 0);
    if (!isNew) return place->second;
    std::string start = name + "-";
    std::erase(start, ' ');
    Typeface family;
    for (const auto& file : FontFiles(start)) {
        if (file.find("-Regular.") != file.npos) Open(file, family.regular);
        if (file.find("-Bold.") != file.npos) Open(file, family.bold);
    }
    if (family.regular.empty() && family.bold.empty()) return 0;
    _families.push_back(std::move(family));
    return place->second = int(_families.size()) - 1;
}

// The font of a writing system that the usual fonts lack, as Thai.
void FontFaces::OpenScript(char32_t character, Typeface& typeface) {
    UErrorCode error = U_ZERO_ERROR;
    const auto script = uscript_getScript(UChar32(character), &error);
    if (error > U_ZERO_ERROR || script <= USCRIPT_INHERITED || std::ranges::count(_knownScripts, script))
        return;
    _knownScripts.push_back(script);
    std::string name = uscript_getName(script);
    std::erase(name, '_');
    const std::string path = std::string(c_fontFolder) + "/truetype/noto/NotoSans" + name;
    Open(path + "-Regular.ttf", typeface.regular);
    Open(path + "-Bold.ttf", typeface.bold);
}

bool FontFaces::Has(uint8_t face, char32_t character) const {
    return FT_Get_Char_Index(_faces[face].face, character) != 0;
}
int FontFaces::UnitsPerSize(uint8_t face) const { return _faces[face].face->units_per_EM; }

Font::Found FontFaces::Find(int family, char32_t character, FontStyle style) {
    const uint64_t key = uint64_t(character) << 1 | IsBold(style) | uint64_t(family) << 32;
    const auto [place, isNew] = _found.try_emplace(key);
    if (!isNew) return place->second;

    Font::Found& found = place->second;
    const auto search = [&](const std::vector<uint8_t>& faces) {
        for (const uint8_t number : faces) {
            const auto face = _faces[number].face;
            const auto glyph = FT_Get_Char_Index(face, character);
            if (glyph == 0 || FT_Load_Glyph(face, glyph, FT_LOAD_NO_SCALE) != 0) continue;
            found = {{number, uint16_t(glyph)},
                     float(face->glyph->metrics.horiAdvance) / float(face->units_per_EM)};
            return true;
        }
        return false;
    };
    const auto searchIn = [&](const Typeface& typeface) {
        return IsBold(style) ? search(typeface.bold) || search(typeface.regular)
                             : search(typeface.regular) || search(typeface.bold);
    };
    if ((family > 0 && searchIn(_families[size_t(family)])) || searchIn(_families[0])) return found;
    OpenScript(character, _families[0]);
    searchIn(_families[0]);
    return found;
}

FontFaces::Image FontFaces::Draw(const Font::Drawn& drawn) {
    if (drawn.glyph.face == GlyphId::c_noFace) return Box(drawn.size);
    const auto face = _faces[drawn.glyph.face].face;
    if (FT_Set_Pixel_Sizes(face, 0, drawn.size) != 0) return {};
    // Letters stand on whole pixels vertically; sideways they keep their shape and distance.
    if (FT_Load_Glyph(face, drawn.glyph.index, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT) != 0) return {};

    FT_GlyphSlot slot = face->glyph;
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
