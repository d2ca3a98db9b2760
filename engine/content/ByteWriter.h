/*
 * Appends values to `bytes`, small numbers in fewer bytes than large ones.
 */
#pragma once
// Writes what ByteReader reads.
#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

class ByteWriter {
 public:
  std::string bytes;

  void Byte(uint8_t value) { bytes.push_back(static_cast<char>(value)); }
  void Number(uint64_t value) {
    // The top bit says that more follows: 300 becomes 0xAC, 0x02.
    for (; value >= 0x80; value >>= 7) Byte(static_cast<uint8_t>(value | 0x80));
    Byte(static_cast<uint8_t>(value));
  }
  void Signed(int64_t value) {
    // Moves the sign to the lowest bit, so that small negative numbers stay short: 3 becomes 6, -3
    // becomes 5.
    Number(static_cast<uint64_t>(value) << 1 ^ static_cast<uint64_t>(value >> 63));
  }
  template <class T>
  void Raw(const T& value) {
    bytes.append(reinterpret_cast<const char*>(&value), sizeof(T));
  }
  void Text(std::string_view text) {
    Number(text.size());
    bytes += text;
  }
};

}  // namespace engine
