/*
 * Registers the atlas as a kind of data asset and looks its sprites up by name.
 */
#include "platform/content/SpriteAtlas.h"

#include "platform/record/Records.h"

namespace platform {

RECORDS(SpriteAtlas)

static const DataAssetKind<SpriteAtlas> s_spriteAtlas;

Ref<Sprite> SpriteAtlas::Find(const std::string& name) const {
    const auto found = Sprites.find(name);
    return found == Sprites.end() ? nullptr : found->second;
}

// Created at the first call, so listeners can already subscribe during static initialisation.
Event<const std::string&, const SpriteAtlas::Receiver&>& SpriteAtlas::Requested() {
    static Event<const std::string&, const Receiver&> requested;
    return requested;
}

}  // namespace platform
