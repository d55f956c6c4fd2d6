#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "platform/draw/Span.h"

namespace platform {

class Bitmap;
class CardImage;

// A picture on the card that is drawn into. Its first row is the top one, and colours lie in it as a Pixel
// lies in memory.
struct CardPlane {
    unsigned texture = 0, framebuffer = 0;
    unsigned depth = 0;     // a texture too, once shapes stand in it
    int left = 0, top = 0;  // its place in the whole
    int width = 0, height = 0;
    bool hasSmaller = false;  // copies for where it is shown smaller
    uint32_t lastFrame = 0;   // in which it was borrowed
};

// Where a picture lies: in a texture of its own, or in the atlas, which is number 0.
struct CardPlace {
    unsigned texture = 0;
    int left = 0, top = 0;
};

// The pictures on the card. Letters and small ones share one atlas, so that what shows them is drawn
// together; it grows as long as it may, and is cleaned when it is full.
class CardPictures {
public:
    static CardPictures& Instance();  // outlives the card and every picture

    CardPlace Show(CardImage& image, const Pixel* pixels, int pitch, int width, int height,
                   bool isAlone = false) {
        Entry& entry = _entries[NumberOf(image)];
        entry.lastShown = _frame;
        return entry.isThere ? entry.place : Upload(image, pixels, pitch, width, height, isAlone);
    }
    CardPlace Show(CardImage& image, const Bitmap& picture, bool isAlone);

    // To draw into, with what is in memory unless the card's own is newer. What was drawn gets back there
    // when it is asked for, and otherwise after a moment without drawings: nobody would draw it again after a
    // lost context.
    CardPlane& Open(CardImage& image, Bitmap& picture);
    void AddDepth(CardPlane& plane);
    CardPlane* PlaneOf(const CardImage& image);  // none for what is only shown
    void Read(const CardImage& image);           // back into memory
    void ReadAll();

    // For a while: with this size, or larger. What is in it is unknown.
    CardPlane& Borrow(int width, int height);
    void Return(CardPlane& plane);

    unsigned AtlasTexture() const { return _atlas; }
    int AtlasSize() const { return _atlasSize; }

    void BeginContext();  // nothing is on the card yet
    void EndContext();
    void EndFrame();  // what nobody needs any more goes

private:
    friend class CardImage;
    struct Entry {
        CardPlace place;
        std::unique_ptr<CardPlane> plane;  // when it is drawn into
        bool isThere = false;
        bool isNewer = false;
        Bitmap* inMemory = nullptr;  // of what is drawn into
        uint32_t lastDrawn = 0;      // the frame
        int pixels = 0;
        uint32_t lastShown = 0;  // the frame
    };
    struct Shelf {
        int top, height, used;
    };

    CardPictures() : _entries(1) {}
    uint32_t NumberOf(CardImage& image);
    CardPlace Upload(CardImage& image, const Pixel* pixels, int pitch, int width, int height, bool isAlone);
    bool PlaceInAtlas(int width, int height, CardPlace& place);
    bool IsAtlasNeeded() const;
    void MakeAtlas(int size);
    void Free(uint32_t number);
    void Drop(Entry& entry);
    void Read(Entry& entry);
    void ReadWhatRests();

    std::vector<Entry> _entries;  // the first one stands for none
    std::vector<uint32_t> _free;
    std::vector<uint32_t> _drawn;                          // those that may be newer than in memory
    std::vector<unsigned> _oldTextures, _oldFramebuffers;  // still needed until the frame ends
    std::vector<std::unique_ptr<CardPlane>> _spare;        // planes to be borrowed

    uint32_t _frame = 0;
    unsigned _atlas = 0;
    int _atlasSize = 0, _largestSize = 0;
    std::vector<Shelf> _shelves;
};

}  // namespace platform
