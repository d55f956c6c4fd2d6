#pragma once

#include <string>

#include "platform/card/CardQuads.h"
#include "platform/card/CardSolids.h"

namespace platform {

struct Color;
struct PlaneArea;
class RenderTexture;

// The graphics card, while it draws. It does so for the pictures that stay with it: a window's and the
// textures that cameras draw into.
class Card {
public:
    static Card* Current() { return s_current; }  // none while everything is drawn in memory

    // With the context that is current. What the card can't do is told as an exception.
    static void Start(void* (*findFunction)(const char* name));
    static void Stop();

    void Finish();  // hands over what was collected
    void Clear(const CardPlane& plane, int left, int top, int width, int height, Pixel color);
    CardPlace Show(CardImage& image, const Bitmap& picture, bool isRepeated, bool isSmaller);
    bool HasFailed() const;  // the context is lost, or there is no memory left
    // Something can't be drawn here, so somebody else should draw from the next frame on.
    void Refuse(const std::string& why) {
        if (_refusal.empty()) _refusal = why;
    }
    const std::string& Refusal() const { return _refusal; }

    // Stretches a picture over its place in the window, and ends the frame.
    void ShowInWindow(RenderTexture& picture, int width, int height, const PlaneArea& place,
                      const Color& beside);

    const std::string& Name() const { return _name; }
    bool IsSoftware() const;                       // one that the processor only plays
    unsigned Context() const { return _context; }  // another number when all has to be made anew
    unsigned NoArrays() const { return _noArrays; }

    CardQuads quads;
    CardSolids solids;
    int drawCount = 0;  // in this frame

private:
    Card() = default;
    void AddSmaller(CardPlane& plane);  // copies of what is in it, for where it is shown smaller
    static Card* s_current;

    std::string _name;
    unsigned _context = 0, _noArrays = 0;
    std::string _refusal;
};

// Of shaders in the language of OpenGL ES 3, without their first lines.
unsigned MakeProgram(const char* corner, const char* pixel);
void SetCardBlend(BlendMode blend);

}  // namespace platform
