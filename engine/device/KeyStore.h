#pragma once
// Protects secrets that are stored in ordinary places. Only the user can read the file that holds the key.
#include <optional>
#include <string>

namespace engine {

class KeyStore {
 public:
  // A text that can be stored anywhere.
  static std::string Protect(const std::string& secret);
  // None when it wasn't made by Protect() on this installation, or was changed since.
  static std::optional<std::string> Reveal(const std::string& stored);
  static bool IsProtected(const std::string& stored);
};

}  // namespace engine
