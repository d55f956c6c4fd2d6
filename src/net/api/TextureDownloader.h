#pragma once

#include "framework/Platform.h"
#include "platform/draw/Texture.h"
#include "platform/task/Task.h"

namespace game::net {

struct TextureDownloader {
    // None when there is no such picture.
    static Task<Ref<Texture>> StartDownload(std::string uri);
};

}  // namespace game::net
