#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "platform/math/Vector2.h"
#include "platform/object/Event.h"

namespace platform {

class CardImage;
class Texture;

enum class FontStyle : uint8_t { Normal = 0, Bold = 1, Italic = 2, BoldAndItalic = 3 };

// A character's picture on the font's texture, for texts that are built by hand. In pixels from the pen on
// the baseline, y up; the corners run from 0 to 1 from the texture's top left.
struct CharacterInfo {
    float advance = 0;
    float minX = 0, maxX = 0, minY = 0, maxY = 0;
    Vector2 uvBottomLeft, uvBottomRight, uvTopRight, uvTopLeft;
};

// A letter's shape in one of the font files; without a file it is the box that stands for what no font has.
struct GlyphId {
    static constexpr uint8_t c_noFace = 255;
    uint8_t face = c_noFace;
    uint16_t index = 0;
};

// Where a glyph lies on the texture, and where it is drawn from the pen, y down. In pixels.
struct GlyphImage {
    int left = 0, top = 0, width = 0, height = 0;
    int x = 0, y = 0;
    uint32_t number = 0;  // of those that the font holds
};

// Letters of one installed typeface, drawn when they are first needed onto one texture. Characters that the
// typeface lacks come from others, and a box stands for what no installed font has.
class Font final : public Object {
public:
    explicit Font(std::string name, FontStyle style = FontStyle::Normal);
    ~Font() override;
    static Ptr<Font> Default();
    static Ptr<Font> Named(const std::string& name);  // one for all who ask for the typeface

    const std::string& Name() const { return _name; }
    Ptr<Texture> GetTexture() const;

    // Shares of the size. A line reaches from the ascent above its baseline to the descent below.
    static constexpr float c_ascent = 1.0f;
    static constexpr float c_descent = 0.24f;
    static constexpr float c_lineHeight = 1.45f;
    struct Found {
        GlyphId glyph;
        float advance = 0.7f;  // share of the size
    };
    Found Find(char32_t character, FontStyle style) const;

    // A character must be requested before its information can be read; later requests may remove it again.
    void RequestCharacters(std::string_view text, int size, FontStyle style = FontStyle::Normal);
    std::optional<CharacterInfo> GetCharacter(char32_t character, int size,
                                              FontStyle style = FontStyle::Normal) const;
    bool HasCharacter(char32_t character) const;

    // Forgets all letters but keeps the texture's size.
    void ClearCharacters();
    void AddCharacters(std::string_view text);

    // The letters have moved on a font's texture, or are gone.
    static Event<Font&>& TextureRebuilt();

    // For drawing: the quarter is the part of a pixel by which the letter stands further right. Valid until
    // the version changes.
    struct Drawn {
        GlyphId glyph;
        int size;
        FontStyle style;
        int quarter = 0;
        int outline = 0;  // pixels around the letter, drawn as one area
    };
    GlyphImage Draw(const Drawn& glyph);
    CardImage* OnCard(const GlyphImage& image);  // none for one that is no longer valid
    uint32_t Version() const { return _version; }

private:
    struct Atlas;

    std::string _name;
    FontStyle _style;
    int _family;  // of the font files
    uint32_t _version = 1;
    std::unique_ptr<Atlas> _atlas;
};

}  // namespace platform
