#pragma once

#include <functional>
#include <map>
#include <string>

#include "platform/content/DataAsset.h"
#include "platform/draw/Sprite.h"
#include "platform/object/Event.h"

namespace platform {

// Sprites by name; its file gives the address of each: {"sprites": {"Gold": "Image/Items/Gold"}}.
struct SpriteAtlas final : DataAsset {
    std::map<std::string, Ref<Sprite>> Sprites;
    FIELDS(SpriteAtlas, Sprites)

    Ref<Sprite> Find(const std::string& name) const;  // none when it has no such sprite

    // An image shows "atlas[sprite]", and there is no such file: whoever listens loads the atlas by its name
    // and hands it on, now or later.
    using Receiver = std::function<void(Ptr<SpriteAtlas>)>;
    static Event<const std::string&, const Receiver&>& Requested();
};

}  // namespace platform
