#pragma once

#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "platform/card/CardImage.h"
#include "platform/draw/Bitmap.h"
#include "platform/math/Rect.h"
#include "platform/object/Object.h"

namespace platform {

struct CardPlane;

enum class TextureWrap { Clamp, Repeat };

// A picture that can be drawn.
class Texture : public Object {
public:
    explicit Texture(Bitmap bitmap, std::string name = {});
    ~Texture() override;

    // PNG or JPEG. What can't be read gives a warning and a picture that shows it.
    static Ref<Texture> FromFile(const std::string& path);
    static Ref<Texture> FromBytes(std::span<const uint8_t> file, std::string name);
    // Of the project's own files, SVG among them, which are drawn anew for the size at which they are shown.
    // Large ones are read on another thread.
    static Ref<Texture> FromContent(std::span<const uint8_t> file, std::string name);

    int Width() const;
    int Height() const;
    bool IsPlaceholder() const { return Picture(), _isPlaceholder; }

    const Bitmap& Picture() const;  // waits for one that is being read
    void SetPicture(Bitmap bitmap);

    // A window leaves out what is still being read, instead of waiting for it.
    bool IsReady();
    static void SetWaiting(bool waits);

    // The pixels of a part, from a smaller copy when it is drawn at less than half its size; the part is
    // adapted. What is shown again and again in one size in pixels has a copy of that size.
    struct Shown {
        const Bitmap& picture;  // not up to date when the card's own is newer
        CardImage& onCard;
        int halvings = 0;  // that the card still has to choose, of what was drawn there
    };
    Shown Choose(Rect& part, float texelsPerPixel, int width = 0, int height = 0);
    PixelSource Source(Rect& part, float texelsPerPixel, int width = 0, int height = 0);
    uint64_t Version() const { return _version; }  // another one for each content that any texture has had
    void ReadLater();                              // drawings that wait read what was chosen

    std::string name;
    TextureWrap wrap = TextureWrap::Clamp;

protected:
    Bitmap& Changed();           // to draw into: smaller copies are made anew when needed
    Bitmap& Extended();          // to add to, where nobody has read yet
    CardPlane* ChangedOnCard();  // as Changed, on the graphics card; none while everything is drawn in memory

private:
    struct Reading;
    struct Copy;
    struct Level {
        Bitmap picture;
        CardImage onCard;
        std::optional<bool> isOpaque;
    };

    void Take(Reading& reading);
    void GiveAway(bool isOver);  // pixels that waiting drawings read
    bool GiveCopiesAway();       // false when nobody reads
    Bitmap& Renewed();
    Level& Smaller(int level);
    Copy* Fitting(const Rect& part, int width, int height);
    bool IsOpaque(const Bitmap& picture);  // one of its own

    Level _whole;
    std::vector<Level> _smaller;  // each half the size of the one before
    std::vector<Copy> _copies;
    std::shared_ptr<Reading> _reading;  // while another thread reads the file
    std::shared_ptr<const std::vector<uint8_t>> _vectorFile;
    uint64_t _version = 0;
    uint32_t _readBy = 0;   // a queue of drawings
    bool _isStill = false;  // from a file: it won't change
    bool _isPlaceholder = false;
};

// A picture that is drawn into. Without a size it holds no memory.
class RenderTexture final : public Texture {
public:
    explicit RenderTexture(int width = 0, int height = 0, std::string name = {});

    bool IsCreated() const { return Width() > 0 && Height() > 0; }
    void Resize(int width, int height);  // transparent afterwards, unless it has this size
    void Release() { Resize(0, 0); }
    Ref<RenderTexture> Copy(int width, int height) const;

    Bitmap& Canvas() { return Changed(); }
    CardPlane* CanvasOnCard() { return ChangedOnCard(); }
};

}  // namespace platform
