#pragma once

#include "net/api/APIRequest.h"
#include "net/http/ServerApi.h"
#include "platform/container/Inject.h"

namespace game::remote {

// The way to the host of the news, which knows no players. The host is the one of the first request.
class InformationRequester final : public Object {
public:
    template <class T>
    Task<T> Request(std::string path, CancellationToken cancellationToken, net::APIRequestFlag flags) {
        const auto request = New<net::APIRequest>(0, net::APIRequestType::Get, path, std::nullopt,
                                                  std::nullopt, flags, nullptr, cancellationToken);
        co_return co_await ServerApi().Request<T>(cancellationToken, path, net::HTTPMethods::Get, {}, {},
                                                  request);
    }

private:
    net::ServerApi& ServerApi();  // speaks the current language

    Inject<net::IHTTPRequestFactory> _httpRequestFactory;
    Inject<net::IServerErrorDelegate> _serverErrorDelegate;
    Inject<net::ITimeOutDelegate> _timeOutDelegate;
    Ref<net::ServerApi> _serverApi;
};

}  // namespace game::remote
