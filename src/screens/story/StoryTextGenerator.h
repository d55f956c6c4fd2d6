#pragma once

#include "platform/draw/TextShaper.h"
#include "platform/ui/MeshGraphic.h"
#include "script/story/MessageMarkup.h"

namespace game::screens {

ENUM(TextAnchor, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft,
     LowerCenter, LowerRight);

// How a story's text is set. Factors count from a run's letter size.
struct StoryTextSetting {
    Vector2 Extents, Pivot;  // of the rectangle around it
    Ptr<platform::Font> Font;
    int FontSize = 12;
    Color FontColor;
    TextAnchor Alignment = TextAnchor::UpperLeft;
    float LineSpacing = 1;
    float LineSpacingForMesh = 1.2f;  // on a line's own height
    float SubTextScale = .5f;         // how large ruby and marks are
    float SubLineSpacing = 1;         // how high they stand
    float SubCharacterSpacing = .5f;  // how much of the room beside the narrower of both lies in its gaps
};

// Places the letters of a story's text, with ruby over words and marks over letters. Accents come with their
// letter. Lines end only where the text says so.
class StoryTextGenerator {
public:
    // Four corners for each glyph, with its letter's number and the corner's: what stands above letters has
    // theirs.
    // Empty, with a warning, when the font can't hold all letters.
    const std::vector<MeshVertex>& Populate(const script::MessageChunks& chunks,
                                            const StoryTextSetting& settings);
    Vector2 Size() const { return _size; }

    // The same text with the ends of lines that the width needs. Words with ruby stay together.
    static script::MessageChunks Wrap(const script::MessageChunks& chunks, const StoryTextSetting& settings);

private:
    struct CharacterRect {
        std::vector<CharacterInfo> glyphs;
        int index;
        Rect rect;
    };
    struct ShapedChunk {
        ShapedText text, above;
    };
    struct ChunkRect {
        std::vector<CharacterRect> characters;
        Rect rect;
        Color32 color;
        int fontSize = 0;
    };
    struct LineRect {
        std::vector<ChunkRect> chunks;
        Rect rect;
        int maxFontSize = 0;
    };
    using Characters = std::vector<CharacterRect>;

    static int SizeOf(const script::MessageChunk& chunk, const StoryTextSetting& settings);
    int SubSizeOf(const script::MessageChunk& chunk) const;
    std::vector<ShapedChunk> Shape(const script::MessageChunks& chunks) const;
    void DrawGlyphs(const script::MessageChunks& chunks, const std::vector<ShapedChunk>& shaped) const;
    void Build(const script::MessageChunks& chunks, const std::vector<ShapedChunk>& shaped);
    Characters PlaceInRow(const ShapedText& text, int size, FontStyle style, float y) const;
    ChunkRect ProcessChunk(const script::MessageChunk& chunk, const ShapedChunk& shaped);
    void SetRuby(Characters& base, Characters& ruby) const;
    static Characters Marks(const Characters& base, const CharacterRect& mark);
    void LayoutLines();
    void ApplyAlignment();
    void BuildVerts();
    void AddCorners(const CharacterInfo& glyph, Vector2 pen, Color32 color, int index);

    StoryTextSetting _settings;
    int _characterIndex = 0;
    std::vector<LineRect> _lines;
    Rect _text;
    Vector2 _size;
    std::vector<MeshVertex> _verts;
};

}  // namespace game::screens
