/*
 * Turns sixteen bytes into hexadecimal text and back, with the default value of zero bytes
 * doubling as the sign of failed parsing, which Empty() tests.
 */
#pragma once
// A 128-bit hash, written as 32 hexadecimal digits.
#include <array>
#include <cstdint>
#include <cstdio>
#include <string>
#include <string_view>

namespace engine {

struct Hash128 {
  std::array<uint8_t, 16> bytes{};

  bool Empty() const { return *this == Hash128(); }
  auto operator<=>(const Hash128&) const = default;
  std::string ToText() const {
    std::string text(32, '0');
    // Size 3 leaves room for a terminator, which the next pair overwrites; the last one falls on
    // the string's own.
    for (int i = 0; i < 16; ++i) std::snprintf(text.data() + 2 * i, 3, "%02x", bytes[i]);
    return text;
  }
  // The empty hash when it isn't one.
  static Hash128 Parse(std::string_view text) {
    Hash128 hash;
    if (text.size() != 32) return {};
    for (int i = 0; i < 32; ++i) {
      char c = text[i];
      int digit = c >= '0' && c <= '9'   ? c - '0'
                  : c >= 'a' && c <= 'f' ? c - 'a' + 10
                  : c >= 'A' && c <= 'F' ? c - 'A' + 10
                                         : -1;
      if (digit < 0) return {};
      // The first digit moves up as the second arrives: "a7" gives 0x0a, then 0xa7.
      hash.bytes[i / 2] = static_cast<uint8_t>(hash.bytes[i / 2] << 4 | digit);
    }
    return hash;
  }
};

}  // namespace engine
