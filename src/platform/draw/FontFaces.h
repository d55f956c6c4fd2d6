#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <unordered_map>
#include <vector>

#include "platform/draw/Font.h"

struct FT_FaceRec_;
struct FT_LibraryRec_;
struct hb_font_t;

namespace platform {

// The font files of this machine, opened once.
class FontFaces {
public:
    static FontFaces& Instance();

    // The number of a typeface by its name, as "Noto Serif"; one that isn't installed is the usual one, 0.
    int Family(const std::string& name);
    Font::Found Find(int family, char32_t character, FontStyle style);
    bool Has(uint8_t face, char32_t character) const;

    hb_font_t* ShapingFont(uint8_t face) const { return _faces[face].shaping; }
    int UnitsPerSize(uint8_t face) const;

    // The picture of a letter: how opaque each pixel is, from 0 to 255.
    struct Image {
        int x = 0, y = 0, width = 0, height = 0;  // from the pen, y down
        std::vector<uint8_t> opacity;
    };
    Image Draw(const Font::Drawn& glyph);

private:
    struct Face {
        FT_FaceRec_* face;
        hb_font_t* shaping;
    };
    // Faces in the order in which they are asked for a character.
    struct Typeface {
        std::vector<uint8_t> regular, bold;
    };

    FontFaces();
    ~FontFaces();
    void Open(const std::string& path, std::vector<uint8_t>& faces);
    void OpenScript(char32_t character, Typeface& typeface);

    FT_LibraryRec_* _library = nullptr;
    std::vector<Face> _faces;
    std::vector<Typeface> _families;
    std::map<std::string, int> _familyNames;
    std::vector<int> _knownScripts;
    std::unordered_map<uint64_t, Font::Found> _found;
};

}  // namespace platform
