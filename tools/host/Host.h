#pragma once
// A web server on 127.0.0.1 that stands in for the services that the app speaks with. Each service has a file
// of its own in services/, whose function adds what it answers.
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace httplib {
struct Request;
struct Response;
}  // namespace httplib

namespace host {

// What goes wrong with the answers whose address holds a text.
struct Fault {
  std::string address;
  int status = 0;      // this instead of an answer
  int cutAt = 0;       // per cent: then the connection breaks
  float seconds = 0;   // that it takes
  bool wrong = false;  // not the bytes that were asked for
  bool held = false;   // nothing comes until the choice "go=50" lets so many per cent of it through
  int times = -1;      // so often; -1: always

  // "hushwick=503", "hushwick=cut70", "hushwick=slow4", "hushwick=hold" or "hushwick=wrong";
  // "hushwick=503x2" happens twice.
  // Throws std::invalid_argument.
  static Fault Parse(const std::string& text);
};

class Host {
 public:
  // Port 0: any that is free. Throws std::runtime_error when it is taken. A secure one speaks HTTPS, with a
  // certificate of its own, which nobody trusts who doesn't know it.
  explicit Host(int port = 0, bool secure = false);
  ~Host();
  const std::string& Address() const { return address_; }  // "http://127.0.0.1:8000"
  const std::string& Certificate() const;                  // as PEM; empty without HTTPS

  using Answer = std::function<void(const httplib::Request&, httplib::Response&)>;
  void Get(const std::string& pattern, Answer answer);  // a regular expression for the path
  void Post(const std::string& pattern, Answer answer);
  // Something that the host's options and play scripts can choose: "update=9.0.0".
  using Choice = std::function<void(const std::string& value)>;
  void Offer(const std::string& name, Choice choice);
  // Throws std::invalid_argument. What is no offer is a fault: "config=503".
  void Choose(const std::string& text);
  void Start();  // once everything is added

  void Add(Fault fault);
  void ClearFaults();
  std::vector<std::string> TakeRequests();  // the paths since the last time, with what follows a "?"

 private:
  struct State;
  Fault FaultOf(const std::string& address);
  Answer WithFaults(Answer answer);
  std::unique_ptr<State> state_;
  std::string address_;
};

}  // namespace host
