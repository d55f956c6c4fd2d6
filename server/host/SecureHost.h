#pragma once

#include <httplib.h>

#include <functional>
#include <memory>
#include <string>
#include <thread>

namespace server {

// An HTTPS server on this machine whose certificate nobody knows; it names this machine or another host.
class SecureHost {
public:
    explicit SecureHost(const std::function<void(httplib::Server&)>& setUp,
                        const std::string& name = "127.0.0.1");
    ~SecureHost();

    std::string Url(const std::string& path = "/") const;
    const std::string& Thumbprint() const { return _thumbprint; }  // SHA-1 in capitals

private:
    std::unique_ptr<httplib::SSLServer> _server;
    std::string _thumbprint;
    int _port;
    std::thread _thread;
};

}  // namespace server
