#pragma once

#include <httplib.h>

#include <chrono>
#include <condition_variable>
#include <functional>
#include <mutex>
#include <string>
#include <thread>

namespace server {

// An HTTP server on this machine only, running from its construction to its destruction.
class HttpHost {
public:
    // Port 0 takes a free one.
    explicit HttpHost(const std::function<void(httplib::Server&)>& setUp, int port = 0);
    ~HttpHost();

    int Port() const { return _port; }
    std::string Url(const std::string& path = "/") const;

    // For handlers that answer late; false when the server is stopping.
    bool Pause(std::chrono::milliseconds time);

private:
    struct Server final : httplib::Server {
        void WidenQueue();
    };

    Server _server;
    int _port;
    std::thread _thread;
    std::mutex _lock;
    std::condition_variable _stopped;
    bool _isStopping = false;
};

}  // namespace server
