#include "tests/support/loopback_server.h"
#include <arpa/inet.h>
#include <cctype>
#include <poll.h>
#include <stdexcept>
#include <sys/socket.h>
#include <unistd.h>

namespace Korvastel::Test {

LoopbackServer::LoopbackServer(Handler handler) : _handler(std::move(handler)) {
    _listening = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK); // port 0: any free one
    if (bind(_listening, reinterpret_cast<sockaddr*>(&address), sizeof address) != 0 || listen(_listening, 64) != 0)
        throw std::runtime_error("no free port on the loopback address");
    _accepting = std::thread([this] { Accept(); });
}

LoopbackServer::~LoopbackServer() {
    shutdown(_listening, SHUT_RDWR); // wakes whoever waits for a connection
    _accepting.join();
    {
        std::lock_guard lock(_mutex);
        for (int open : _open) shutdown(open, SHUT_RDWR);
    }
    for (auto& thread : _threads) thread.join();
    close(_listening);
}

std::string LoopbackServer::url() const {
    sockaddr_in address{};
    socklen_t size = sizeof address;
    getsockname(_listening, reinterpret_cast<sockaddr*>(&address), &size);
    return "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/";
}

std::vector<LoopbackServer::Request> LoopbackServer::requests() {
    std::lock_guard lock(_mutex);
    return _requests;
}

void LoopbackServer::Accept() {
    for (int socket; (socket = accept4(_listening, nullptr, nullptr, SOCK_CLOEXEC)) >= 0;) {
        std::lock_guard lock(_mutex);
        _open.insert(socket);
        _threads.emplace_back([this, socket] { Serve(socket); });
    }
}

void LoopbackServer::Serve(int socket) {
    Request request;
    if (Read(socket, request)) {
        {
            std::lock_guard lock(_mutex);
            _requests.push_back(request);
        }
        Connection connection(socket);
        _handler(request, connection);
    }
    std::lock_guard lock(_mutex);
    _open.erase(socket);
    close(socket);
}

bool LoopbackServer::Read(int socket, Request& request) {
    std::string text;
    auto more = [&] {
        char bytes[4096];
        ssize_t count = recv(socket, bytes, sizeof bytes, 0);
        if (count > 0) text.append(bytes, static_cast<size_t>(count));
        return count > 0;
    };
    size_t end;
    while ((end = text.find("\r\n\r\n")) == std::string::npos)
        if (!more()) return false;
    size_t line = text.find("\r\n"), space = text.find(' ');
    request.method = text.substr(0, space);
    request.path = text.substr(space + 1, text.find(' ', space + 1) - space - 1);
    request.headers = text.substr(line + 2, end - line);

    static constexpr std::string_view lengthName = "\r\nContent-Length: ";
    size_t at = text.find(lengthName), length = at < end ? std::stoul(text.substr(at + lengthName.size())) : 0;
    while (text.size() < end + 4 + length)
        if (!more()) return false;
    request.body = text.substr(end + 4, length);
    return true;
}

void LoopbackServer::Connection::Reply(int status, const std::string& body, const std::string& headers) {
    Send("HTTP/1.1 " + std::to_string(status) + " Answer\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) + "\r\n" + headers + "\r\n" + body);
}

bool LoopbackServer::Connection::Send(const std::string& bytes) {
    for (size_t sent = 0; sent < bytes.size();) {
        ssize_t count = send(_socket, bytes.data() + sent, bytes.size() - sent, MSG_NOSIGNAL);
        if (count <= 0) return false;
        sent += static_cast<size_t>(count);
    }
    return true;
}

void LoopbackServer::Connection::Wait(double seconds) {
    pollfd gone{_socket, POLLRDHUP, 0};
    poll(&gone, 1, static_cast<int>(seconds * 1000));
}

} // namespace Korvastel::Test
