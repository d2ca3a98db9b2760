/*
 * Accepts connections on a port that the system picks and serves each on a thread of its own. Run
 * accepts, and Serve reads one whole request, records it and passes it to the handler for its
 * path, or answers 404. A `raw` function takes the place of all that. Stop tokens run from the
 * server's thread to the connections', so a waiting handler ends with the server. The recorded
 * requests are shared between threads and guarded by a mutex.
 */
#pragma once
// A small web server on 127.0.0.1. The test says, for each path, what it does with the connection.
#include <arpa/inet.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

// Handlers run on the server's threads, so whatever they capture by reference has to be declared
// before the server and outlive it.
class HttpServer {
 public:
  // Owns its socket and closes it at the end of Serve. Handlers take it by reference, as a copy
  // would close the socket twice.
  class Connection {
   public:
    Connection(int socket, std::stop_token stop) : socket_(socket), stop_(stop) {}
    ~Connection() { close(socket_); }
    // False when the client is gone.
    bool Send(std::string_view bytes) {
      while (!bytes.empty()) {
        // May take fewer bytes than offered, hence the loop. Without MSG_NOSIGNAL, writing to a
        // client that has left would end the process with SIGPIPE.
        ssize_t sent = send(socket_, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        if (sent <= 0) return false;
        bytes.remove_prefix(static_cast<size_t>(sent));
      }
      return true;
    }
    // Each line in `headers` has to bring its own "\r\n", since the blank line follows directly.
    void Answer(const std::string& status, const std::string& body, const std::string& headers = "") {
      Send("HTTP/1.1 " + status + "\r\nContent-Length: " + std::to_string(body.size()) +
           "\r\nConnection: close\r\n" + headers + "\r\n" + body);
    }
    // Until the client leaves, or the test ends.
    bool WaitForLeave() {
      // A closed connection counts as readable. So do unread bytes, so the request has to be read
      // first.
      pollfd poller{socket_, POLLIN, 0};
      while (!stop_.stop_requested())
        if (poll(&poller, 1, 10) > 0) return true;
      return false;
    }
    std::string Receive() {
      std::string request(65536, '\0');
      ssize_t size = recv(socket_, request.data(), request.size(), 0);
      request.resize(size > 0 ? static_cast<size_t>(size) : 0);
      return request;
    }
    int Socket() const { return socket_; }

   private:
    int socket_;
    std::stop_token stop_;
  };
  using Handler = std::function<void(Connection&, const std::string& request)>;

  // `raw` gets connections before anything is read from them.
  explicit HttpServer(std::map<std::string, Handler> handlers = {}, std::function<void(Connection&)> raw = {})
      : handlers_(std::move(handlers)), raw_(std::move(raw)) {
    listener_ = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    bind(listener_, reinterpret_cast<sockaddr*>(&address), sizeof(address));
    socklen_t size = sizeof(address);
    // The port was left at 0, which lets the system choose; this asks which one it took.
    getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size);
    port_ = ntohs(address.sin_port);
    listen(listener_, 16);
    thread_ = std::jthread([this](std::stop_token stop) { Run(stop); });
  }
  ~HttpServer() {
    // Stops and joins the thread before its listener is closed. Run in turn joins its connections
    // on the way out.
    thread_ = {};
    close(listener_);
  }
  std::string Address(const std::string& path, const char* scheme = "http") const {
    return std::string(scheme) + "://127.0.0.1:" + std::to_string(port_) + path;
  }
  std::vector<std::string> Requests() const {
    std::lock_guard lock(access_);
    return requests_;
  }

 private:
  void Run(std::stop_token stop) {
    std::vector<std::jthread> connections;
    pollfd poller{listener_, POLLIN, 0};
    while (!stop.stop_requested())
      if (poll(&poller, 1, 10) > 0)
        connections.emplace_back([this, client = accept(listener_, nullptr, nullptr)](std::stop_token end) {
          Serve(client, end);
        });
  }
  void Serve(int client, std::stop_token stop) {
    Connection connection(client, stop);
    if (raw_) return raw_(connection);
    std::string request = connection.Receive();
    size_t end;
    // The first test sets `end` for the second. With the blank line at 100 and a body of 5, 109
    // bytes are needed.
    while ((end = request.find("\r\n\r\n")) == std::string::npos ||
           request.size() < end + 4 + BodySize(request)) {
      std::string more = connection.Receive();
      if (more.empty()) return;
      request += more;
    }
    {
      // Recorded before the handler answers, so a test that has its answer finds the request here.
      std::lock_guard lock(access_);
      requests_.push_back(request);
    }
    // From "GET /fine?key=1 HTTP/1.1" this takes "/fine", without the query.
    size_t from = request.find(' ') + 1;
    std::string path = request.substr(from, request.find_first_of(" ?", from) - from);
    auto handler = handlers_.find(path);
    if (handler == handlers_.end())
      connection.Answer("404 Not Found", "no " + path);
    else
      handler->second(connection, request);
  }
  static size_t BodySize(const std::string& request) {
    size_t at = request.find("Content-Length: ");
    return at == std::string::npos ? 0 : std::stoul(request.substr(at + 16));
  }

  std::map<std::string, Handler> handlers_;
  std::function<void(Connection&)> raw_;
  int listener_ = -1, port_ = 0;
  mutable std::mutex access_;
  std::vector<std::string> requests_;
  std::jthread thread_;
};
