/*
 * Keeps a single JPEG on disk and sends it on request with an HTTP PUT. The two public methods
 * meet only at ImagePath, so an upload reads whatever was cached last.
 */
#include "world/map/DungeonImageUploader.h"

#include "net/storage/LocalFileManager.h"
#include "platform/draw/Texture.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/log/Log.h"
#include "platform/web/WebRequest.h"

namespace game::world {

std::string DungeonImageUploader::ImagePath() const {
    return _localFileManager->LocalFileDirectoryPathWithEnv() + "/Dungeon.jpg";
}

void DungeonImageUploader::CacheDungeonImage(const Texture& cacheDungeonTexture2D) {
    Directory::Create(_localFileManager->LocalFileDirectoryPathWithEnv());
    File::WriteSafely(ImagePath(), cacheDungeonTexture2D.Picture().ToJpeg());
}

// The URL is taken by value so that it lives in the coroutine frame across the waits.
Task<> DungeonImageUploader::UploadCachedImage(std::string signedUrl, CancellationToken token) {
    const auto picture = co_await File::ReadAllBytesAsync(ImagePath(), token);
    const auto request = New<WebRequest>(signedUrl, "PUT");
    request->SetBody(ByteView(picture));
    co_await request->Send(token);
    // Cancellation leaves by exception before the result is read, so it isn't logged as a failed
    // upload.
    token.ThrowIfCancellationRequested();
    if (request->Result() == WebResult::Success) {
        Log::Info("Upload completed!");
    } else {
        Log::Warning(request->Error());
    }
}

}  // namespace game::world
