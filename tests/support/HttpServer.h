#pragma once

#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

/// A web server on a free port of this machine, for as long as it lives.
class HttpServer {
public:
    struct Answer {
        std::string body;
        int status = 200;
        size_t sent = std::string::npos; // the connection breaks after so many bytes
        bool fallsSilent = false; // instead of breaking
    };

    HttpServer();
    ~HttpServer();

    std::string url() const; // ends with "/"
    /// Before the first request.
    std::map<std::string, Answer> answers; // by path without the leading "/"; others are 404
    std::vector<std::string> asked();

private:
    void serve();
    void answer(int connection);

    int listener;
    int port = 0;
    std::mutex lock;
    std::vector<std::string> paths;
    std::thread thread;
};
