#include "platform/draw/Sprite.h"

namespace platform {

Sprite::Sprite(Ref<Texture> texture, std::string name)
    : name(std::move(name)),
      _texture(std::move(texture)),
      _part{0, 0, float(_texture->Width()), float(_texture->Height())} {}

Sprite::Sprite(Ref<Texture> texture, std::string name, Rect part, SpriteBorder border)
    : name(std::move(name)), _texture(std::move(texture)), _part(part), _border(border) {}

void SpriteSheet::Add(const std::string& name, Rect part, SpriteBorder border) {
    _sprites[name] = New<Sprite>(_texture, name, part, border);
}

Ref<Sprite> SpriteSheet::Find(std::string_view name) const {
    const auto found = _sprites.find(name);
    return found == _sprites.end() ? nullptr : found->second;
}

std::optional<SpriteAddress> SpriteAddress::Parse(std::string_view address) {
    const auto open = address.rfind('[');
    const auto close = address.rfind(']');
    if (open == std::string_view::npos || close == std::string_view::npos || open == 0 || close <= open + 1)
        return {};
    return SpriteAddress{address.substr(0, open), address.substr(open + 1, close - open - 1)};
}

}  // namespace platform
