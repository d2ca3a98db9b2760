#pragma once
// Numbers that stand for names and bytes in saved files, so they never change.
#include <cstdint>
#include <string_view>

namespace Jiggum {

class HashCode {
 public:
  // Robert Sedgwick's.
  static int32_t StringToHash(std::string_view text) {
    uint32_t hash = 0, factor = 63689;
    for (const char c : text) {
      hash = hash * factor + static_cast<uint8_t>(c);
      factor *= 378551;
    }
    return static_cast<int32_t>(hash);
  }
  static int32_t ByteArrayToHash(std::string_view bytes, size_t count) {
    return StringToHash(bytes.substr(0, count));
  }
};

}  // namespace Jiggum
