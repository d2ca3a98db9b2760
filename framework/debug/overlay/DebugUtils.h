#pragma once
// Small texts for developers.
#include <cstdint>
#include <string>

namespace MirelDebug {

class DebugUtils {
 public:
  static std::string ByteFormat(int64_t numBytes);  // "1.5 KB"
  // Passwords, codes, tokens and e-mail addresses read "****". Everything that is shown or sent passes here.
  static std::string WithoutSecrets(const std::string& text);
};

}  // namespace MirelDebug
