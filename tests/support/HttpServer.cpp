/*
 * Answers HTTP requests on a loopback port from one background thread. serve() takes connections
 * one after another; answer() reads a request up to the blank line, notes its path under the lock
 * and sends what the test has put into answers. That map is read without the lock, so it has to be
 * filled before requests come.
 */
#include "tests/support/HttpServer.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

HttpServer::HttpServer()
    : listener(socket(AF_INET, SOCK_STREAM, 0))
{
    sockaddr_in address {};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t length = sizeof(address);
    // The port is still 0 here, so the system picks a free one; getsockname() tells which.
    bind(listener, reinterpret_cast<sockaddr*>(&address), length);
    listen(listener, 8);
    getsockname(listener, reinterpret_cast<sockaddr*>(&address), &length);
    port = ntohs(address.sin_port);
    thread = std::thread(&HttpServer::serve, this);
}

HttpServer::~HttpServer()
{
    // Makes the waiting accept() fail, which ends serve() and lets join() return. The listener is
    // closed only when the thread no longer uses it.
    shutdown(listener, SHUT_RDWR);
    thread.join();
    close(listener);
}

std::string HttpServer::url() const { return "http://127.0.0.1:" + std::to_string(port) + "/"; }

std::vector<std::string> HttpServer::asked()
{
    const std::lock_guard guard(lock);
    return paths;
}

void HttpServer::serve()
{
    for (int connection = 0; (connection = accept(listener, nullptr, nullptr)) >= 0; close(connection))
        answer(connection);
}

void HttpServer::answer(int connection)
{
    std::string request;
    char buffer[4096];
    while (request.find("\r\n\r\n") == std::string::npos) {
        const ssize_t part = recv(connection, buffer, sizeof(buffer), 0);
        if (part <= 0)
            return;
        request.append(buffer, size_t(part));
    }
    // "GET /a/b.png HTTP/1.1" gives "a/b.png".
    const size_t start = request.find('/') + 1;
    const std::string path = request.substr(start, request.find(' ', start) - start);
    {
        const std::lock_guard guard(lock);
        paths.push_back(path);
    }
    const auto found = answers.find(path);
    const Answer answer = found == answers.end() ? Answer { "<html>not found</html>", 404 } : found->second;
    std::string reply = "HTTP/1.1 " + std::to_string(answer.status)
        + " x\r\nConnection: close\r\nContent-Length: " + std::to_string(answer.body.size()) + "\r\n\r\n";
    // Content-Length still names the whole body: with 10 bytes and sent at 4, the client is
    // promised 10 and gets 4.
    reply += answer.body.substr(0, answer.sent);
    for (size_t sent = 0; sent < reply.size();) {
        const ssize_t part = send(connection, reply.data() + sent, reply.size() - sent, MSG_NOSIGNAL);
        if (part <= 0)
            return;
        sent += size_t(part);
    }
    // Holds the connection open until the client closes it; meanwhile serve() accepts no other.
    while (answer.fallsSilent && recv(connection, buffer, sizeof(buffer), 0) > 0) { }
}
