#pragma once

#include <exception>

#include "framework/Platform.h"
#include "platform/file/Bytes.h"
#include "platform/object/Implements.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::net {

// The files of master data as they are, for whoever downloads them.
struct IMasterDataLocalFileStorage {
    virtual ~IMasterDataLocalFileStorage() = default;
    // Empty when missing.
    virtual Task<Bytes> ReadLocalFileBytes(std::string path, CancellationToken cancellationToken) = 0;
    virtual void WriteFile(const std::string& path, ByteView content) = 0;
    // Whether so many bytes can be written into the folder now; else why not.
    virtual bool WriteTest(const std::string& path, std::exception_ptr& exception, size_t size) = 0;
};

class MasterDataLocalFileStorage final : public Object, public Implements<IMasterDataLocalFileStorage> {
public:
    Task<Bytes> ReadLocalFileBytes(std::string path, CancellationToken cancellationToken) override;
    void WriteFile(const std::string& path, ByteView content) override;
    bool WriteTest(const std::string& path, std::exception_ptr& exception, size_t size) override;
};

}  // namespace game::net
