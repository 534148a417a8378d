/*
 * Serves HTTP on the loopback address from a thread of its own, so that tests need no outside
 * network. The constructor opens the socket and starts Serve, which answers one client after the
 * other until the destructor shuts the socket down.
 */
#pragma once

#include <arpa/inet.h>
#include <unistd.h>

// Answers each request with its own text, or as the path asks.
class EchoServer {
 public:
  EchoServer() {
    _socket = socket(AF_INET, SOCK_STREAM, 0);
    // No port is named, so the system picks a free one, which getsockname then reads back for Url.
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof(address);
    if (bind(_socket, reinterpret_cast<sockaddr*>(&address), size) != 0 || listen(_socket, 8) != 0 ||
        getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size) != 0)
      throw std::runtime_error("no server");
    Url = fmt::format("http://127.0.0.1:{}", ntohs(address.sin_port));
    _thread = std::thread([this] { Serve(); });
  }
  ~EchoServer() {
    // Wakes accept with an error, which ends Serve; only after the join is the socket closed.
    shutdown(_socket, SHUT_RDWR);
    _thread.join();
    close(_socket);
  }
  std::string Url;

 private:
  void Serve() {
    for (int client; (client = accept(_socket, nullptr, nullptr)) >= 0; close(client)) {
      char buffer[4096];
      std::string request(buffer, std::max<ssize_t>(recv(client, buffer, sizeof(buffer), 0), 0));
      // Holds the reply until the client sends more or hangs up.
      if (request.find(" /silent ") != std::string::npos) recv(client, buffer, sizeof(buffer), 0);
      auto reply = fmt::format("HTTP/1.1 {}\r\nContent-Length: {}\r\nConnection: close\r\n\r\n{}", HeadFor(request),
                               request.size(), request);
      // MSG_NOSIGNAL keeps a client that has gone from ending the process with SIGPIPE.
      send(client, reply.data(), reply.size(), MSG_NOSIGNAL);
    }
  }
  std::string HeadFor(const std::string& request) const {
    // Leads to the same server under another host name, with the port cut from Url.
    if (request.find(" /away ") != std::string::npos)
      return "302 Found\r\nLocation: http://localhost" + Url.substr(Url.rfind(':')) + "/new";
    if (request.find(" /missing ") != std::string::npos) return "404 Not Found";
    if (request.find(" /moved ") != std::string::npos) return "302 Found\r\nLocation: /new";
    if (request.find(" /trap ") != std::string::npos) return "302 Found\r\nLocation: file:///etc/hostname";
    return "200 OK";
  }
  int _socket;
  std::thread _thread;
};
