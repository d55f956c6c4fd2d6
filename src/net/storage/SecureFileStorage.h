#pragma once

#include <atomic>

#include "framework/Platform.h"
#include "platform/file/Bytes.h"
#include "platform/object/Exception.h"
#include "platform/record/ValueTypes.h"

namespace game::net {

enum class StorageStatusCodes { Unexpected = 0, Full = 1, HandlerFull = 2 };

// A record could not be written; the one on the disk is as it was.
class StorageException : public Exception {
public:
    StorageException(StorageStatusCodes statusCode, std::string message)
        : Exception(std::move(message)), _statusCode(statusCode) {}
    std::string_view TypeName() const override { return "StorageException"; }
    StorageStatusCodes StatusCode() const { return _statusCode; }

private:
    StorageStatusCodes _statusCode;
};

// Replaces a file in one step: the new content is written beside it and read back first. Whatever interrupts
// that, the file holds the old content or the new one.
class FileHandler {
public:
    explicit FileHandler(std::string path) : _path(std::move(path)) {}

    bool Exists() const;
    void Write(ByteView data) const;
    Bytes Read() const;
    void Delete() const;
    void SetAside() const;  // under another name, where somebody may still read it
    // Puts a file back that an interrupted replacement in two steps left under its companion's name.
    void Settle() const;

private:
    std::string TranPath() const { return _path + ".tran"; }  // the new content, until it is in place
    std::string SwapPath() const {
        return _path + ".swap";
    }  // the old content, while the new one was moved in

    std::string DamagedPath() const { return _path + ".damaged"; }

    std::string _path;
};

// One record in one encrypted file. One that couldn't be read is set aside before another replaces it.
class SecureFileStorage {
public:
    SecureFileStorage(std::string filePath, std::string password);

    bool Exists() const { return _fileHandler.Exists(); }
    void Delete() const { _fileHandler.Delete(); }

    void Put(const ValueType& type, const void* record) const;
    void Get(const ValueType& type, void* record) const;  // over what the record holds
    template <class T>
    void Put(const T& record) const {
        Put(ValueTypeOf<T>(), &record);
    }
    template <class T>
    T Get() const {
        T record{};
        Get(ValueTypeOf<T>(), &record);
        return record;
    }

private:
    std::string _password;
    FileHandler _fileHandler;
    mutable std::atomic<bool> _isUnreadable = false;
};

}  // namespace game::net
