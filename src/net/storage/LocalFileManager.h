#pragma once

#include <memory>
#include <optional>
#include <unordered_map>

#include "net/storage/SecureFileStorage.h"
#include "platform/object/Object.h"

namespace game::net {

// Reads the record over what the target holds. False, with a warning, when the file is damaged or was written
// under another password; the target may then be half filled.
bool TryLoadRecord(const SecureFileStorage& storage, const ValueType& type, void* record);

// The view of one local record. Views of a record share its file. One of a record that was never registered
// has no file: it loads the default and saves nothing.
template <class T>
class LocalFileStorage {
public:
    LocalFileStorage() = default;
    explicit LocalFileStorage(std::shared_ptr<const SecureFileStorage> secureFileStorage)
        : _secureFileStorage(std::move(secureFileStorage)) {}

    // The stored record; the default when there is none, or none that can be read. Fields that the file lacks
    // have the values of a new record.
    T Load(T defaultValue = T()) const { return TryLoad().value_or(std::move(defaultValue)); }
    std::optional<T> TryLoad() const {
        if (!IsExist()) return std::nullopt;
        T record{};
        if (!TryLoadRecord(*_secureFileStorage, ValueTypeOf<T>(), &record)) return std::nullopt;
        return record;
    }
    void Save(const T& data) const {
        if (_secureFileStorage) _secureFileStorage->Put(data);
    }
    bool IsExist() const { return _secureFileStorage && _secureFileStorage->Exists(); }
    void Delete() const {
        if (_secureFileStorage) _secureFileStorage->Delete();
    }
    template <class TC>
    LocalFileStorage<TC> Cast() const {
        return LocalFileStorage<TC>(_secureFileStorage);
    }

private:
    std::shared_ptr<const SecureFileStorage> _secureFileStorage;
};

// The small records that the game keeps on this machine, each in a file named after its type. Set the
// environment first, register every record with its password, then get views.
class LocalFileManager final : public Object {
public:
    static std::string LocalFileDirectoryPath();  // of all environments
    std::string LocalFileDirectoryPathWithEnv() const;

    // For records that are registered afterwards; those of the environment before are no longer known.
    void SetEnv(const std::string& env);

    template <class T>
    void Register(const std::string& pass) {
        Register(TypeOf<T>(), pass);
    }
    template <class T>
    LocalFileStorage<T> Get() const {
        return LocalFileStorage<T>(Find(TypeOf<T>()));
    }
    // A record of another environment, registered or not.
    template <class T>
    static LocalFileStorage<T> GetDirect(const std::string& pass, const std::string& env) {
        return LocalFileStorage<T>(Open(TypeOf<T>(), pass, env));
    }

    // All records of all environments. The game starts anew afterwards.
    static void Delete();

private:
    void Register(const Type& type, const std::string& pass);
    std::shared_ptr<const SecureFileStorage> Find(const Type& type) const;
    static std::shared_ptr<const SecureFileStorage> Open(const Type& type, const std::string& pass,
                                                         const std::string& env);

    std::string _env = "Production";
    std::unordered_map<const Type*, std::shared_ptr<const SecureFileStorage>> _secureFileStorageDictionary;
};

}  // namespace game::net
