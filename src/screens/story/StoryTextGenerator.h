#pragma once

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

// Places the letters of a story's text, with ruby over words and marks over letters. Lines end only where the
// text says so.
class StoryTextGenerator {
public:
    // Four corners for each letter, with its number and the corner's: what stands above letters has theirs.
    // Empty, with a warning, when the font can't hold all letters.
    const std::vector<MeshVertex>& Populate(const script::MessageChunks& chunks,
                                            const StoryTextSetting& settings);
    Vector2 Size() const { return _size; }

    // The same text with the ends of lines that the width needs. Words with ruby stay together.
    static script::MessageChunks Wrap(const script::MessageChunks& chunks, const StoryTextSetting& settings);

private:
    struct CharacterRect {
        CharacterInfo info;
        int index;
        Rect rect;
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
    void RequestCharacters(const script::MessageChunks& chunks) const;
    bool Build(const script::MessageChunks& chunks);
    bool ProcessChunk(const script::MessageChunk& chunk, ChunkRect& result);
    bool ProcessRuby(const script::MessageChunk& chunk, Characters& base, Characters& ruby) const;
    bool ProcessEmphasize(const script::MessageChunk& chunk, const Characters& base, Characters& marks) const;
    void LayoutLines();
    void ApplyAlignment();
    void BuildVerts();

    StoryTextSetting _settings;
    int _characterIndex = 0;
    std::vector<LineRect> _lines;
    Rect _text;
    Vector2 _size;
    std::vector<MeshVertex> _verts;
};

}  // namespace game::screens
