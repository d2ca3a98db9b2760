#pragma once
// One request to a web server. It runs beside the frames; a routine waits for it:
//   auto request = std::make_shared<WebRequest>(address);
//   request->Send();
//   co_await request;
//   if (request->Succeeded()) Read(request->Text());
// Certificates are always checked. A redirection leads to web addresses only, and never from https back to
// http.
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "engine/core/Routine.h"

namespace engine {

struct Transfer;

class WebRequest : public Waitable {
 public:
  explicit WebRequest(const std::string& address, const std::string& method = "GET");
  ~WebRequest() override;  // gives up one that is still running
  WebRequest(const WebRequest&) = delete;
  WebRequest& operator=(const WebRequest&) = delete;

  // --- Before it is sent
  void AddHeader(const std::string& name, const std::string& value);  // sent in this order
  void SetBody(std::string bytes);
  void SetBodyFile(const std::string& path);  // read while it is sent
  // Parts of a form ("multipart/form-data") instead of a body.
  void AddPart(const std::string& name, std::string value);
  void AddFilePart(const std::string& name, const std::string& fileName, const std::string& contentType,
                   std::string bytes);
  // The answer goes into a file, which appears when it is complete; Text() stays empty. What a server says
  // beside an error is no such answer.
  void SaveTo(const std::string& path);
  void ExpectChecksum(uint32_t crc);  // CRC-32 of the file; another one isn't kept
  // Only the file that is meant is kept, whoever has sent another one. It ends with an error as soon as it is
  // larger. (Texts may have 2 MB.)
  void ExpectFile(int64_t size, const std::string& sha256);
  void SetTimeout(float seconds);  // for all of it; 0: as long as something comes
  void Send();

  // --- Afterwards
  bool KeepWaiting() override { return IsRunning(); }
  bool IsRunning() const;
  bool IsDone() const;
  float Progress() const;                           // of the answer, 0 to 1; 0 while its length isn't known
  int64_t Received() const;                         // bytes
  bool Succeeded() const;                           // complete, with a status of 2xx
  bool ConnectionFailed() const;                    // no answer, or not all of it
  int64_t Status() const;                           // 404; 0 when no answer came
  std::string Error() const;                        // what went wrong, in words; empty after a success
  const std::string& Text() const;                  // the body of the answer
  std::string Header(std::string_view name) const;  // of the answer; empty when it has none

  // Whether nobody on the way can read or change what comes from there.
  static bool IsSecure(const std::string& address);

  // All requests go to this server instead of their own, with their paths. Empty: they don't.
  static void SetStandIn(const std::string& address);

  // Without a screen, frames pass much faster than servers answer. Then each frame waits up to so many
  // seconds for a request to end, as long as there is one.
  static void SetFrameWait(float seconds);

 private:
  std::shared_ptr<Transfer> transfer_;
};

}  // namespace engine
