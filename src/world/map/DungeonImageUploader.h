#pragma once

#include <string>

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace platform {
class Texture;
}
namespace game::net {
class LocalFileManager;
}

namespace game::world {

// Keeps the picture of the dungeon that the player enters, and uploads it when the server wants it.
class DungeonImageUploader final : public Object {
public:
    void CacheDungeonImage(const Texture& cacheDungeonTexture2D);  // in place of the last one
    // To an address that the server gave. A refusal is only logged.
    Task<> UploadCachedImage(std::string signedUrl, CancellationToken token);

private:
    std::string ImagePath() const;

    Inject<net::LocalFileManager> _localFileManager;
};

}  // namespace game::world
