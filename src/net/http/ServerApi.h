#pragma once

#include "net/http/RequestTaskManager.h"

namespace game::net {

// The way to one server: set up its members, then send requests. Everything happens on the main thread.
class ServerApi final : public Object, public ServerApiContext {
public:
    ServerApi();

    // The path is a reference from HostUri; one to another server is refused. T is a record, Bytes for the
    // body itself, or HeadOK for no body; an aborted request gives T's default. The optional data comes back
    // with every question to the hooks.
    template <class T>
    Task<T> Request(CancellationToken cancellationToken, std::string path, HTTPMethods method,
                    RequestContent param = {}, ProgressReporter progressReporter = {},
                    Ptr<Object> optionalData = {}) {
        T result{};
        co_await Request(ResponseTarget(result), std::move(cancellationToken), std::move(path), method,
                         std::move(param), std::move(progressReporter), std::move(optionalData));
        co_return result;
    }
    // The target stays in place until the task has ended.
    Task<> Request(ResponseTarget result, CancellationToken cancellationToken, std::string path,
                   HTTPMethods method, RequestContent param = {}, ProgressReporter progressReporter = {},
                   Ptr<Object> optionalData = {});

    int RequestTaskCount() const { return _requestTaskManager->RequestTaskCount(); }

private:
    Ref<RequestTaskManager> _requestTaskManager;
};

// 32 lower-case hexadecimal digits of a random id.
class RequestIdFactory final : public Object, public Implements<IRequestIdFactory> {
public:
    std::string Create() override;
};

// For what both sides know the identifier of beforehand: bodies are encrypted under it.
class FixedRequestIdFactory final : public Object, public Implements<IRequestIdFactory> {
public:
    explicit FixedRequestIdFactory(std::string salt) : _salt(std::move(salt)) {}
    std::string Create() override { return _salt; }

private:
    const std::string _salt;
};

}  // namespace game::net
