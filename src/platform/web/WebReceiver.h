#pragma once

#include <memory>
#include <string>

#include "platform/file/Bytes.h"

namespace platform {

// Takes the body of a response as it arrives. Every call comes on the network thread, one after another; one
// that throws ends the request, and the message becomes the request's error.
class WebReceiver {
public:
    virtual ~WebReceiver() = default;

    virtual void Begin(int responseCode, int64_t length) {}  // the announced length, -1 when there is none
    virtual void Receive(ByteView block) = 0;
    virtual void Complete() {}  // the whole body has arrived
    virtual void Cancel() {}    // it never will
};

// Writes the body of a successful response to a file. The file appears, or changes, only when all of it has
// arrived.
class FileReceiver final : public WebReceiver {
public:
    explicit FileReceiver(std::string path) : _path(std::move(path)) {}
    ~FileReceiver() override { Cancel(); }

    void Begin(int responseCode, int64_t length) override;
    void Receive(ByteView block) override;
    void Complete() override;
    void Cancel() override;

private:
    std::string PartPath() const { return _path + ".part"; }

    std::string _path;
    int _file = -1;
};

}  // namespace platform
