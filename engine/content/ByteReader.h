#pragma once
// Reads little-endian values from bytes that may be damaged: it never reads beyond their end.
#include <cstdint>
#include <cstring>
#include <string_view>

#include "engine/content/ContentError.h"

namespace engine {

class ByteReader {
 public:
  ByteReader() = default;
  explicit ByteReader(std::string_view bytes) : at_(bytes.data()), end_(bytes.data() + bytes.size()) {}

  size_t Left() const { return static_cast<size_t>(end_ - at_); }
  uint8_t Byte() {
    Need(1);
    return static_cast<uint8_t>(*at_++);
  }
  // Seven bits a byte, the lowest first.
  uint64_t Number() {
    uint64_t value = 0;
    for (int shift = 0; shift < 64; shift += 7) {
      uint8_t byte = Byte();
      value |= static_cast<uint64_t>(byte & 0x7f) << shift;
      if (byte < 0x80) return value;
    }
    Damaged();
  }
  int64_t Signed() {
    uint64_t value = Number();
    return static_cast<int64_t>(value >> 1) ^ -static_cast<int64_t>(value & 1);
  }
  // How many things follow; each takes at least so many bytes.
  size_t Count(size_t leastSize = 1) {
    uint64_t count = Number();
    if (count > Left() / leastSize) Damaged();
    return static_cast<size_t>(count);
  }
  template <class T>
  T Raw() {
    T value;
    Need(sizeof(T));
    std::memcpy(&value, at_, sizeof(T));
    at_ += sizeof(T);
    return value;
  }
  std::string_view Bytes(uint64_t count) {
    Need(count);
    std::string_view bytes(at_, static_cast<size_t>(count));
    at_ += count;
    return bytes;
  }
  std::string_view Text() { return Bytes(Number()); }

  [[noreturn]] static void Damaged() { throw ContentError("the content is damaged"); }

 private:
  void Need(uint64_t count) const {
    if (count > Left()) Damaged();
  }
  const char* at_ = nullptr;
  const char* end_ = nullptr;
};

}  // namespace engine
