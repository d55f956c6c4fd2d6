#pragma once

#include <cstdint>
#include <string>
#include <unordered_map>
#include <vector>

#include "platform/draw/Font.h"

struct FT_FaceRec_;
struct FT_LibraryRec_;

namespace platform {

// The font files of this machine, opened once.
class FontFaces {
public:
    static FontFaces& Instance();

    struct Found {
        FT_FaceRec_* face = nullptr;  // none when no font has the character
        uint32_t glyph = 0;
        float advance = 0;  // share of the size
    };
    const Found& Find(char32_t character, FontStyle style);

    // The picture of a letter: how opaque each pixel is, from 0 to 255.
    struct Image {
        int x = 0, y = 0, width = 0, height = 0;  // from the pen, y down
        std::vector<uint8_t> opacity;
    };
    Image Draw(const Font::Drawn& glyph);

private:
    FontFaces();
    ~FontFaces();
    void Open(const std::string& path, std::vector<FT_FaceRec_*>& faces);

    FT_LibraryRec_* _library = nullptr;
    std::vector<FT_FaceRec_*> _regular;
    std::vector<FT_FaceRec_*> _bold;
    std::unordered_map<uint32_t, Found> _found;
};

}  // namespace platform
