/*
 * Listens on a free loopback port and gives each client one fixed answer from a single background
 * thread, one client after another. The socket is already listening when the constructor returns,
 * so connections wait in the queue until the thread accepts them.
 */
#include "server/host/RawHost.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <stdexcept>

namespace server {

RawHost::RawHost(std::string answer)
    : _answer(std::move(answer)), _socket(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof(address);
    auto* plain = reinterpret_cast<sockaddr*>(&address);
    if (bind(_socket, plain, size) != 0 || listen(_socket, 16) != 0 ||
        getsockname(_socket, plain, &size) != 0) {
        throw std::runtime_error("No socket to listen on.");
    }
    _port = ntohs(address.sin_port);
    _thread = std::thread([this] { Serve(); });
}

RawHost::~RawHost() {
    // Shutting down the socket wakes the blocked accept, which ends Serve and lets join return.
    // Closing comes last, so the thread never uses a descriptor number that was given away again.
    shutdown(_socket, SHUT_RDWR);
    _thread.join();
    close(_socket);
}

std::string RawHost::Url(const std::string& path) const {
    return "http://127.0.0.1:" + std::to_string(_port) + path;
}

void RawHost::Serve() {
    for (int client; (client = accept(_socket, nullptr, nullptr)) >= 0; close(client)) {
        char request[4096];
        if (recv(client, request, sizeof(request), 0) <= 0) continue;
        send(client, _answer.data(), _answer.size(), MSG_NOSIGNAL);
    }
}

}  // namespace server
