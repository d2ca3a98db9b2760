#pragma once
// What a request and the thread that carries it out share.
#include <atomic>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace engine {

struct Transfer {
  struct Part {
    std::string name, value, fileName, contentType;
  };

  // Asked for; not changed once it is sent.
  std::string address, method;
  std::vector<std::string> headers;
  std::string body, bodyFile;
  std::vector<Part> parts;
  std::string saveFile;
  std::optional<uint32_t> checksum;
  std::string sha256;        // empty: whatever comes
  int64_t most = INT64_MAX;  // bytes of the file
  float timeout = 0;

  // While it runs.
  std::atomic<int64_t> received{0}, expected{0};
  std::atomic<bool> givenUp{false};

  // The answer; complete once it is done.
  int64_t status = 0;
  std::string text, error;
  std::vector<std::string> answerHeaders;
  enum class State { kNew, kRunning, kDone };
  std::atomic<State> state{State::kNew};
};

}  // namespace engine
