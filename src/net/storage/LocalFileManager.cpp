/*
 * Maps record types to encrypted files under LocalData/<environment>/<type name>. SetEnv picks the
 * folder and forgets earlier registrations, Register opens a storage for a type, and Find hands it
 * to the views. The map is keyed by the address of the Type.
 */
#include "net/storage/LocalFileManager.h"

#include "net/storage/EnvironmentName.h"
#include "platform/file/Directory.h"
#include "platform/file/Path.h"
#include "platform/log/Log.h"

namespace game::net {
namespace {

std::string FolderOf(const std::string& env) {
    return LocalFileManager::LocalFileDirectoryPath() + "/" + CheckedEnvironmentName(env);
}

}  // namespace

// Only failed decryption and malformed content count as missing; other exceptions go on to the
// caller.
bool TryLoadRecord(const SecureFileStorage& storage, const ValueType& type, void* record) {
    std::exception_ptr error;
    try {
        storage.Get(type, record);
        return true;
    } catch (const CryptographicException&) {
        error = std::current_exception();
    } catch (const FormatException&) {
        error = std::current_exception();
    }
    Log::Warning("A local record can't be read and counts as missing: " + MessageOf(error));
    return false;
}

std::string LocalFileManager::LocalFileDirectoryPath() { return Folders::PersistentData() + "/LocalData"; }

std::string LocalFileManager::LocalFileDirectoryPathWithEnv() const { return FolderOf(_env); }

void LocalFileManager::SetEnv(const std::string& env) {
    // Checked before anything changes: a bad name throws and leaves the old environment and its
    // registrations in place.
    _env = CheckedEnvironmentName(env);
    // Views handed out earlier share ownership of their storage, so they go on using the old
    // environment's file.
    _secureFileStorageDictionary.clear();
    Directory::Create(LocalFileDirectoryPathWithEnv());
}

void LocalFileManager::Register(const Type& type, const std::string& pass) {
    // The first registration wins; a different password in a second call is ignored.
    if (_secureFileStorageDictionary.contains(&type)) {
        return Log::Warning("LocalFileManager: " + std::string(type.Name()) + " is already registered.");
    }
    _secureFileStorageDictionary.emplace(&type, Open(type, pass, _env));
}

std::shared_ptr<const SecureFileStorage> LocalFileManager::Find(const Type& type) const {
    const auto found = _secureFileStorageDictionary.find(&type);
    if (found != _secureFileStorageDictionary.end()) return found->second;
    Log::Warning("LocalFileManager: " + std::string(type.Name()) +
                 " is not registered. write Register method.");
    return nullptr;
}

std::shared_ptr<const SecureFileStorage> LocalFileManager::Open(const Type& type, const std::string& pass,
                                                                const std::string& env) {
    // Opening already touches the disk, because the storage's constructor settles leftovers of an
    // interrupted write. It throws when the password is empty.
    return std::make_shared<SecureFileStorage>(Path::Combine(FolderOf(env), type.Name()), pass);
}

void LocalFileManager::Delete() {
    if (Directory::Exists(LocalFileDirectoryPath())) Directory::Delete(LocalFileDirectoryPath());
}

}  // namespace game::net
