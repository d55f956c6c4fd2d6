#include "server/host/HttpHost.h"

#include <cerrno>
#include <system_error>

namespace server {

static bool IsOwnName(std::string_view host) {
    const auto name =
        host.starts_with('[') ? host.substr(0, host.find(']') + 1) : host.substr(0, host.find(':'));
    return name == "127.0.0.1" || name == "localhost" || name == "[::1]";
}

// Bursts of connections would wait a second each for a place.
void HttpHost::Server::WidenQueue() { ::listen(svr_sock_, 512); }

HttpHost::HttpHost(const std::function<void(httplib::Server&)>& setUp, int port) {
    setUp(_server);
    // A page in a browser could otherwise reach it: under a name of its own, or from where it is.
    _server.set_pre_routing_handler([](const httplib::Request& request, httplib::Response& response) {
        const bool isOwnName = IsOwnName(request.get_header_value("Host"));
        if (isOwnName && !request.has_header("Origin")) return httplib::Server::HandlerResponse::Unhandled;
        response.status = isOwnName ? 403 : 421;
        return httplib::Server::HandlerResponse::Handled;
    });
    _server.set_tcp_nodelay(true);
    _server.set_socket_options([](int socket) {  // the usual ones let two servers share a port
        const int yes = 1;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof(yes));
    });
    // An idle connection would hold a worker, and the server's end as well.
    _server.set_keep_alive_max_count(1);
    _port = port == 0                                 ? _server.bind_to_any_port("127.0.0.1")
            : _server.bind_to_port("127.0.0.1", port) ? port
                                                      : -1;
    if (_port <= 0)
        throw std::system_error(errno, std::generic_category(),
                                "Can't listen at port " + std::to_string(port));
    _server.WidenQueue();
    _thread = std::thread([this] { _server.listen_after_bind(); });
    while (!_server.is_running()) std::this_thread::yield();
}

HttpHost::~HttpHost() {
    {
        std::lock_guard hold(_lock);
        _isStopping = true;
    }
    _stopped.notify_all();
    _server.stop();
    _thread.join();
}

std::string HttpHost::Url(const std::string& path) const {
    return "http://127.0.0.1:" + std::to_string(_port) + path;
}

bool HttpHost::Pause(std::chrono::milliseconds time) {
    std::unique_lock hold(_lock);
    return !_stopped.wait_for(hold, time, [this] { return _isStopping; });
}

}  // namespace server
