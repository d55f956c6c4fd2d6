#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "platform/draw/Texture.h"

namespace platform {

// Widths of a sprite's edges, which keep their size when it is stretched.
struct SpriteBorder {
    float left = 0, top = 0, right = 0, bottom = 0;
    bool IsEmpty() const { return left <= 0 && top <= 0 && right <= 0 && bottom <= 0; }
};

// A part of a texture, shown as one picture.
class Sprite final : public Object {
public:
    explicit Sprite(Ref<Texture> texture, std::string name = {});  // all of it
    // In texels from the top.
    Sprite(Ref<Texture> texture, std::string name, Rect part, SpriteBorder border = {});

    const Ref<Texture>& GetTexture() const { return _texture; }
    const Rect& Part() const { return _part; }
    const SpriteBorder& Border() const { return _border; }
    Vector2 Size() const { return _part.Size(); }

    std::string name;

private:
    Ref<Texture> _texture;
    Rect _part;
    SpriteBorder _border;
};

// Named sprites on one texture.
class SpriteSheet final : public Object {
public:
    explicit SpriteSheet(Ref<Texture> texture) : _texture(std::move(texture)) {}

    void Add(const std::string& name, Rect part, SpriteBorder border = {});
    Ref<Sprite> Find(std::string_view name) const;  // none when it has no such sprite
    const std::map<std::string, Ref<Sprite>, std::less<>>& Sprites() const { return _sprites; }

private:
    Ref<Texture> _texture;
    std::map<std::string, Ref<Sprite>, std::less<>> _sprites;
};

// "folder/sheet[name]": one sprite of a sheet.
struct SpriteAddress {
    std::string_view sheet;
    std::string_view sprite;

    // None for an address without a sprite.
    static std::optional<SpriteAddress> Parse(std::string_view address);
};

}  // namespace platform
