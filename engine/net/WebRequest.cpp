/*
 * Builds a request, hands it to the web thread and reads the answer. The setters fill a Transfer
 * that is shared with that thread; Send passes it on, after which it must not be changed. The
 * state decides what may be read: status, text, error and headers count once it is done, while
 * Received and Progress use atomics that can be read at any time.
 */
#include "engine/net/WebRequest.h"

#include <strings.h>

#include <stdexcept>

#include "engine/net/Transfer.h"
#include "engine/net/WebThread.h"
#include "engine/scene/Frame.h"

namespace engine {

using State = Transfer::State;

static std::string standIn;

void WebRequest::SetStandIn(const std::string& address) {
  // Trailing slashes go, since the path that AtStandIn appends brings its own.
  standIn = address.substr(0, address.find_last_not_of('/') + 1);
}

// The stand-in is on this device.
bool WebRequest::IsSecure(const std::string& address) {
  return !standIn.empty() || strncasecmp(address.c_str(), "https://", 8) == 0;
}

static std::string AtStandIn(const std::string& address) {
  size_t server = address.find("://");
  size_t path = server == std::string::npos ? server : address.find_first_of("/?", server + 3);
  return path == std::string::npos ? standIn : standIn + address.substr(path);
}

WebRequest::WebRequest(const std::string& address, const std::string& method)
    : transfer_(std::make_shared<Transfer>()) {
  if (method != "GET" && method != "POST")
    throw std::invalid_argument("There are GET and POST, not " + method + ".");
  transfer_->address = standIn.empty() ? address : AtStandIn(address);
  transfer_->method = method;
}

WebRequest::~WebRequest() {
  if (!IsRunning()) return;
  // Set before the wake-up, so that the thread finds it when it looks. The Transfer itself lives
  // on as long as the thread shares it.
  transfer_->givenUp = true;
  WebThread::Wake();
}

void WebRequest::AddHeader(const std::string& name, const std::string& value) {
  // A line break inside would begin another header.
  if ((name + value).find_first_of("\r\n") != std::string::npos)
    throw std::invalid_argument("A header has one line.");
  // libcurl's way to send a header without a value is "Name;", as "Name:" would remove it.
  transfer_->headers.push_back(value.empty() ? name + ";" : name + ": " + value);
}
void WebRequest::SetBody(std::string bytes) { transfer_->body = std::move(bytes); }
void WebRequest::SetBodyFile(const std::string& path) { transfer_->bodyFile = path; }
void WebRequest::AddPart(const std::string& name, std::string value) {
  transfer_->parts.push_back({name, std::move(value), {}, {}});
}
void WebRequest::AddFilePart(const std::string& name, const std::string& fileName,
                             const std::string& contentType, std::string bytes) {
  transfer_->parts.push_back({name, std::move(bytes), fileName, contentType});
}
void WebRequest::SaveTo(const std::string& path) { transfer_->saveFile = path; }
void WebRequest::ExpectChecksum(uint32_t crc) { transfer_->checksum = crc; }
void WebRequest::ExpectFile(int64_t size, const std::string& sha256) {
  transfer_->most = size;
  transfer_->sha256 = sha256;
}
void WebRequest::SetTimeout(float seconds) { transfer_->timeout = seconds; }

void WebRequest::Send() {
  if (transfer_->state != State::kNew) throw std::logic_error("A request is sent once.");
  // Set before the thread gets the transfer; afterwards it could overwrite a kDone that came
  // quickly.
  transfer_->state = State::kRunning;
  WebThread::Add(transfer_);
}

bool WebRequest::IsRunning() const { return transfer_->state == State::kRunning; }
bool WebRequest::IsDone() const { return transfer_->state == State::kDone; }
int64_t WebRequest::Received() const { return transfer_->received; }
float WebRequest::Progress() const {
  if (IsDone()) return Succeeded() ? 1 : 0;
  int64_t expected = transfer_->expected;
  return expected > 0 ? static_cast<float>(static_cast<double>(Received()) / static_cast<double>(expected))
                      : 0;
}

bool WebRequest::ConnectionFailed() const { return IsDone() && !transfer_->error.empty(); }
int64_t WebRequest::Status() const { return IsDone() ? transfer_->status : 0; }
bool WebRequest::Succeeded() const {
  // A 404 is neither a success nor a failed connection, and Error then names the status.
  return IsDone() && !ConnectionFailed() && Status() >= 200 && Status() < 300;
}

std::string WebRequest::Error() const {
  if (!IsDone() || Succeeded()) return {};
  return ConnectionFailed() ? transfer_->error
                            : "The server answered with status " + std::to_string(Status()) + ".";
}

const std::string& WebRequest::Text() const {
  static const std::string none;
  // Until it is done the thread may still append to the text, so an empty one is given instead.
  return IsDone() ? transfer_->text : none;
}

std::string WebRequest::Header(std::string_view name) const {
  if (!IsDone()) return {};
  for (const std::string& line : transfer_->answerHeaders) {
    // The length is tested first so that the colon's place exists. For "age", the line "Age: 5"
    // has its colon at 3 and gives "5"; the first match wins.
    if (line.size() <= name.size() || line[name.size()] != ':' ||
        strncasecmp(line.data(), name.data(), name.size()) != 0)
      continue;
    size_t from = line.find_first_not_of(" \t", name.size() + 1);
    return from == std::string::npos ? std::string() : line.substr(from);
  }
  return {};
}

static float frameWait = 0;

void WebRequest::SetFrameWait(float seconds) {
  frameWait = seconds;
  Frame::Add(Phase::kInput, [] {
    // Reads the variable anew in the frame, so setting it to 0 later ends the waiting.
    if (frameWait > 0) WebThread::WaitForOne(frameWait);
  });
}

}  // namespace engine
