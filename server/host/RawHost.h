#pragma once

#include <string>
#include <thread>

namespace server {

// Gives every connection the same bytes, whatever it asks, and closes it:
// answers that no proper server gives.
class RawHost {
public:
    explicit RawHost(std::string answer);
    ~RawHost();

    std::string Url(const std::string& path = "/") const;

private:
    void Serve();

    std::string _answer;
    int _socket;
    int _port;
    std::thread _thread;
};

}  // namespace server
