#pragma once

#include <memory>

#include "framework/Platform.h"
#include "platform/file/File.h"
#include "platform/file/Stream.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::assets {

class FileLoaderHelper {
public:
    // A whole file in memory, with the position at its end; none when it is missing or empty.
    static Task<std::shared_ptr<MemoryStream>> LoadFileAsync(std::string path, CancellationToken token) {
        if (!File::Exists(path)) co_return nullptr;
        const auto stream = std::make_shared<MemoryStream>(co_await File::ReadAllBytesAsync(path, token));
        if (stream->Length() == 0) co_return nullptr;
        stream->Seek(0, SeekOrigin::End);
        co_return stream;
    }
};

}  // namespace game::assets
