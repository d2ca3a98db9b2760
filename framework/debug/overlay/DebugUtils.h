#pragma once
// Small texts for developers.
#include <cstdint>
#include <string>

namespace MirelDebug {

class DebugUtils {
 public:
  static std::string ByteFormat(int64_t numBytes);  // "1.5 KB"
  // The lines that differ, each after the one before it, of both texts: line by line as far as both go.
  static std::string LineBasedDiff(const std::string& left, const std::string& right);
  // Passwords, codes, tokens and e-mail addresses read "****". Everything that is shown or sent passes here.
  static std::string WithoutSecrets(const std::string& text);
};

}  // namespace MirelDebug
