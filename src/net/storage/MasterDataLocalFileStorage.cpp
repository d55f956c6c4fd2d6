/*
 * Passes reads, writes and the write test for master files on to the platform's file functions.
 */
#include "net/storage/MasterDataLocalFileStorage.h"

#include "platform/file/Directory.h"
#include "platform/file/File.h"

namespace game::net {

// The parameters are taken by value because the coroutine may outlive the caller's arguments. A
// missing file and an empty one give the same result.
Task<Bytes> MasterDataLocalFileStorage::ReadLocalFileBytes(std::string path,
                                                           CancellationToken cancellationToken) {
    if (!File::Exists(path)) co_return Bytes();
    co_return co_await File::ReadAllBytesAsync(std::move(path), std::move(cancellationToken));
}

void MasterDataLocalFileStorage::WriteFile(const std::string& path, ByteView content) {
    File::WriteAllBytes(path, content);
}

bool MasterDataLocalFileStorage::WriteTest(const std::string& path, std::exception_ptr& exception,
                                           size_t size) {
    // A null pointer means success, so whatever the caller's exception held before is overwritten.
    exception = Directory::TestWrite(path, size);
    return !exception;
}

}  // namespace game::net
