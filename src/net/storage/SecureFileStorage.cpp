/*
 * Stores a record as encrypted JSON and replaces its file by way of a ".tran" companion. Put
 * serialises, encrypts and lets FileHandler write, read back and rename; Get goes the other way. A
 * failed Get leaves a flag that makes the next Put move the unreadable file aside first. Settle
 * clears up after an interrupted write when the storage is opened.
 */
#include "net/storage/SecureFileStorage.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>

#include "net/http/AesEncryption.h"
#include "platform/file/File.h"
#include "platform/file/FileError.h"
#include "platform/file/FileHandle.h"
#include "platform/file/Path.h"
#include "platform/record/Json.h"

namespace game::net {
namespace {

void Replace(const std::string& from, const std::string& to) {
    if (std::rename(from.c_str(), to.c_str()) != 0) ThrowFileError(errno, to);
    // The rename itself lives in the folder, so the folder is synced too; otherwise a power cut
    // could undo it.
    FileHandle(std::string(Path::Folder(to)), O_RDONLY | O_DIRECTORY).Sync();
}

[[noreturn]] void ThrowStorageException(const IOException& error) {
    auto status = StorageStatusCodes::Unexpected;
    if (const auto* full = dynamic_cast<const DiskFullException*>(&error)) {
        status = full->Code() == DiskFullException::StorageFull ? StorageStatusCodes::Full
                                                                : StorageStatusCodes::HandlerFull;
    }
    throw StorageException(status, error.Message());
}

}  // namespace

bool FileHandler::Exists() const { return File::Exists(_path); }

void FileHandler::Write(ByteView data) const {
    try {
        FileHandle file(TranPath(), O_WRONLY | O_CREAT | O_TRUNC, 0600);
        file.Write(data);
        // The bytes must be on the disk before the rename, or the final name could end up on
        // incomplete content.
        file.Sync();
        file.Close();
    } catch (const IOException& error) {
        // Its result is ignored so that the caller learns of the original error.
        unlink(TranPath().c_str());
        ThrowStorageException(error);
    }
    // On a mismatch _path is still untouched. The leftover companion is truncated by the next
    // Write or removed by Settle.
    const auto written = File::ReadAllBytes(TranPath());
    if (!std::equal(written.begin(), written.end(), data.begin(), data.end())) {
        throw IOException("writing file is failed.");
    }
    Replace(TranPath(), _path);
}

Bytes FileHandler::Read() const {
    if (!Exists()) throw FileNotFoundException("not found : " + _path);
    return File::ReadAllBytes(_path);
}

void FileHandler::Delete() const {
    for (const auto& path : {_path, TranPath(), SwapPath(), DamagedPath()}) File::Delete(path);
}

void FileHandler::SetAside() const {
    if (Exists()) Replace(_path, DamagedPath());
}

void FileHandler::Settle() const {
    // Must come first: with the file itself missing, the swap companion holds the only complete
    // content. If the file exists, the companion is outdated and is deleted below.
    if (!Exists() && File::Exists(SwapPath())) Replace(SwapPath(), _path);
    if (File::Exists(TranPath())) File::Delete(TranPath());
    if (File::Exists(SwapPath())) File::Delete(SwapPath());
}

// filePath is copied into the handler, not moved, because the check below still needs it.
SecureFileStorage::SecureFileStorage(std::string filePath, std::string password)
    : _password(std::move(password)), _fileHandler(filePath) {
    if (filePath.empty()) throw ArgumentException("filePath is invalid.");
    if (_password.empty()) throw ArgumentException("passsword is invalid.");
    _fileHandler.Settle();
}

void SecureFileStorage::Put(const ValueType& type, const void* record) const {
    // exchange reads and clears the flag in one step, so one failed Get sets the file aside only
    // once.
    if (_isUnreadable.exchange(false)) _fileHandler.SetAside();
    const auto json = WriteJson(type, record, {});
    _fileHandler.Write(AesEncryption::EncryptSaltInManaged(BytesOf(json), _password));
}

void SecureFileStorage::Get(const ValueType& type, void* record) const {
    const auto stored = _fileHandler.Read();
    // Raised after the file was read and lowered only at the end, so an exception from decrypting
    // or parsing leaves it set, while a missing file doesn't set it.
    _isUnreadable = true;
    const auto json = AesEncryption::DecryptSaltInManaged(stored, _password);
    ReadJson(type, record, TextOf(json), {});
    _isUnreadable = false;
}

}  // namespace game::net
