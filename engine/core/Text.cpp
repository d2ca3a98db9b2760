/*
 * Turns values into text and text into values. Format cuts a pattern at its braces and asks each
 * FormatValue for its text, which is either the one made at construction or a new one built from
 * the stored number. The parsers report bad input by returning false, while Format throws. Utf32
 * and Utf8 go between bytes and code points. Nothing is kept between calls.
 */
#include "engine/core/Text.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdio>
#include <stdexcept>

#include "engine/core/Math.h"

namespace engine {

// Works in the argument's own type, because the shortest digits depend on it: 0.1f gives "0.1",
// but widened to double first it would give "0.10000000149011612".
template <class T>
static std::string Shortest(T v) {
  if (std::isnan(v)) return "NaN";
  if (std::isinf(v)) return v > 0 ? "Infinity" : "-Infinity";
  char buffer[64];
  auto end = std::to_chars(buffer, buffer + sizeof(buffer), v).ptr;
  return std::string(buffer, end);
}

FormatValue::FormatValue(float v) : text_(Shortest(v)), number_(v), kind_(kReal) {}
FormatValue::FormatValue(double v) : text_(Shortest(v)), number_(v), kind_(kReal) {}

static std::string Decimals(double number, int decimals) {
  // Holds the 309 digits that the largest double has before its point; snprintf cuts off what
  // doesn't fit.
  char buffer[400];
  std::snprintf(buffer, sizeof(buffer), "%.*f", decimals, number);
  return buffer;
}

static std::string WithThousands(std::string digits) {
  size_t end = digits.find('.');
  if (end == std::string::npos) end = digits.size();
  size_t first = digits[0] == '-' ? 1 : 0;
  // Goes from the point to the left, so a new comma never shifts a place still to come:
  // "-1234567.50" gets commas at 5, then at 2, and becomes "-1,234,567.50".
  for (size_t i = end; i > first + 3;) digits.insert(i -= 3, ",");
  return digits;
}

// Zeros go between the sign and the digits, and the sign isn't counted: "-7" with a count of 3
// becomes "-007". Longer texts stay whole.
static std::string Padded(std::string digits, size_t count) {
  size_t sign = !digits.empty() && digits[0] == '-' ? 1 : 0;
  size_t length = digits.size() - sign;
  return length >= count ? digits
                         : digits.substr(0, sign) + std::string(count - length, '0') + digits.substr(sign);
}

std::string FormatValue::ToText(std::string_view style) const {
  // NaN and the infinities have no digits to style, so they keep their ready text, as texts and
  // bools do.
  if (style.empty() || kind_ == kText || !std::isfinite(number_)) return text_;
  int count = 0;
  bool given = style.size() > 1 &&
               std::from_chars(style.data() + 1, style.data() + style.size(), count).ec == std::errc();
  switch (style[0]) {
    case 'D':
    case 'd':
      return Padded(text_, given ? count : 0);
    case 'F':
    case 'f':
      return Decimals(number_, given ? count : 2);
    case 'N':
    case 'n':
      return WithThousands(Decimals(number_, given ? count : 2));
    case 'X':
    case 'x': {
      char buffer[32];
      std::snprintf(buffer, sizeof(buffer), style[0] == 'X' ? "%llX" : "%llx",
                    static_cast<unsigned long long>(static_cast<long long>(number_)));
      return Padded(buffer, given ? count : 0);
    }
    case '0':
    case '#': {
      // The places after the point are the most decimals shown, and every '#' there lets one
      // trailing zero go. "#.##" gives most 2 and least 0, so 2.5 goes from "2.50" to "2.5", and 3
      // ends as "3". Without a point, dot is the length of the style and most is 0.
      size_t dot = std::min(style.find('.'), style.size());
      size_t most = style.size() - std::min(style.size(), dot + 1);
      size_t least = most - static_cast<size_t>(std::count(style.begin() + dot, style.end(), '#'));
      std::string digits = Decimals(number_, static_cast<int>(most));
      for (; most > least && digits.back() == '0'; --most) digits.pop_back();
      if (digits.back() == '.') digits.pop_back();
      // The point counts in the width: "00.00" asks for 2 + 3 = 5 characters, so 3.14159 becomes
      // "03.14".
      return Padded(digits, style[0] == '0' ? dot + (most > 0 ? most + 1 : 0) : 0);
    }
    default:
      return text_;
  }
}

std::string Format(std::string_view pattern, const std::vector<FormatValue>& values) {
  std::string out;
  for (size_t i = 0; i < pattern.size(); ++i) {
    char c = pattern[i];
    // Doubled braces are tested first, or "{{" would open a placeholder. A single closing brace is
    // copied as it is.
    if ((c == '{' || c == '}') && i + 1 < pattern.size() && pattern[i + 1] == c) {
      out += c;
      ++i;
    } else if (c == '{') {
      size_t end = pattern.find('}', i);
      if (end == std::string_view::npos)
        throw std::invalid_argument("An open brace in the text: " + std::string(pattern));
      std::string_view inside = pattern.substr(i + 1, end - i - 1);
      size_t colon = inside.find(':');
      int64_t index = -1;
      // Without a colon the whole inside is the index; "1:D4" gives index 1 and style "D4".
      if (!ParseInt(inside.substr(0, colon), index) || index < 0 ||
          index >= static_cast<int64_t>(values.size()))
        throw std::invalid_argument("No value for {" + std::string(inside) +
                                    "} in the text: " + std::string(pattern));
      out += values[index].ToText(colon == std::string_view::npos ? "" : inside.substr(colon + 1));
      i = end;
    } else {
      out += c;
    }
  }
  return out;
}

std::string Format(std::string_view pattern, std::initializer_list<FormatValue> values) {
  return Format(pattern, std::vector<FormatValue>(values));
}

std::vector<std::string> Split(std::string_view text, char separator) {
  std::vector<std::string> parts;
  size_t start = 0;
  // Neighbouring separators leave empty parts, and an empty text gives one empty part: "a,,b"
  // becomes "a", "" and "b".
  for (size_t end; (end = text.find(separator, start)) != std::string_view::npos; start = end + 1)
    parts.emplace_back(text.substr(start, end - start));
  parts.emplace_back(text.substr(start));
  return parts;
}

std::string Join(const std::vector<std::string>& parts, std::string_view separator) {
  std::string out;
  for (size_t i = 0; i < parts.size(); ++i) out.append(i ? separator : "").append(parts[i]);
  return out;
}

std::string Trim(std::string_view text) {
  size_t first = text.find_first_not_of(" \t\r\n");
  if (first == std::string_view::npos) return {};
  return std::string(text.substr(first, text.find_last_not_of(" \t\r\n") - first + 1));
}

std::string ToLower(std::string_view text) {
  std::string out(text);
  for (char& c : out)
    if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
  return out;
}

std::string Replace(std::string text, std::string_view from, std::string_view to) {
  // An empty text is found everywhere, so the loop would never end.
  if (from.empty()) return text;
  // The search goes on behind the inserted text, so replacing "a" by "aa" comes to an end.
  for (size_t at = 0; (at = text.find(from, at)) != std::string::npos; at += to.size())
    text.replace(at, from.size(), to);
  return text;
}

template <class T>
static bool ParseWhole(std::string_view text, T& value) {
  // from_chars accepts no leading plus.
  if (!text.empty() && text[0] == '+') text.remove_prefix(1);
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  // Leftover characters fail, but value may be set by then: "12x" returns false and leaves 12.
  return error == std::errc() && end == text.data() + text.size() && !text.empty();
}
bool ParseInt(std::string_view text, int64_t& value) { return ParseWhole(text, value); }
bool ParseFloat(std::string_view text, double& value) { return ParseWhole(text, value); }

bool ParseColor(std::string_view text, Color& color) {
  if (text.empty() || text[0] != '#') return false;
  text.remove_prefix(1);
  // Up to four digits mean one for each part, more mean two. "#f80" gives 15/15, 8/15 and 0, and
  // alpha stays 1. The caller's color is written only after every part was read.
  size_t digits = text.size() <= 4 ? 1 : 2, count = text.size() / digits;
  if (text.size() != count * digits || (count != 3 && count != 4)) return false;
  float parts[4] = {0, 0, 0, 1};
  for (size_t i = 0; i < count; ++i) {
    unsigned value = 0;
    std::string_view part = text.substr(i * digits, digits);
    if (std::from_chars(part.data(), part.data() + digits, value, 16).ptr != part.data() + digits)
      return false;
    parts[i] = static_cast<float>(value) / (digits == 1 ? 15.0f : 255.0f);
  }
  color = {parts[0], parts[1], parts[2], parts[3]};
  return true;
}

std::u32string Utf32(std::string_view s) {
  std::u32string out;
  for (size_t i = 0; i < s.size();) {
    uint8_t lead = s[i];
    // 0xc0 and 0xc1 could only start overlong forms of ASCII, and 0xf5 and above would pass
    // U+10FFFF, so none of them may lead.
    int extra = lead < 0x80                   ? 0
                : lead >= 0xc2 && lead < 0xe0 ? 1
                : (lead & 0xf0) == 0xe0       ? 2
                : lead >= 0xf0 && lead < 0xf5 ? 3
                                              : -1;
    // The mask keeps the lead's 5, 4 or 3 data bits. For 0xc3 0xa9 that is 3, and then 3 << 6 |
    // 0x29 = 0xe9.
    char32_t code = extra < 0 ? 0xfffd : extra == 0 ? lead : lead & (0x3f >> extra);
    size_t used = 1;
    for (int k = 0; k < extra; ++k, ++used) {
      // The byte that breaks a sequence isn't used up: the next round reads it as a lead.
      if (i + used >= s.size() || (s[i + used] & 0xc0) != 0x80) {
        code = 0xfffd;
        break;
      }
      code = code << 6 | (s[i + used] & 0x3f);
    }
    bool tooShort = (extra == 2 && code < 0x800) || (extra == 3 && code < 0x10000);
    if (tooShort || code > 0x10ffff || (code >= 0xd800 && code < 0xe000)) code = 0xfffd;
    out += code;
    i += used;
  }
  return out;
}

std::string Utf8(std::u32string_view text) {
  std::string out;
  for (char32_t c : text) {
    // The reverse of Utf32, with shifts binding tighter than |: 0xe9 becomes 0xc0 | 3 and 0x80 |
    // 0x29, the bytes c3 a9.
    if (c < 0x80)
      out += static_cast<char>(c);
    else if (c < 0x800)
      out += {static_cast<char>(0xc0 | c >> 6), static_cast<char>(0x80 | (c & 0x3f))};
    else if (c < 0x10000)
      out += {static_cast<char>(0xe0 | c >> 12), static_cast<char>(0x80 | (c >> 6 & 0x3f)),
              static_cast<char>(0x80 | (c & 0x3f))};
    else
      out += {static_cast<char>(0xf0 | c >> 18), static_cast<char>(0x80 | (c >> 12 & 0x3f)),
              static_cast<char>(0x80 | (c >> 6 & 0x3f)), static_cast<char>(0x80 | (c & 0x3f))};
  }
  return out;
}

}  // namespace engine
