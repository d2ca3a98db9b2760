/*
 * Formats byte counts, compares texts line by line and masks secrets. Masking takes two passes:
 * the first hides values that follow known words such as "token", the second hides mail addresses
 * in what the first returns. Both walk forward, copy the untouched text in pieces and go on behind
 * each masked part.
 */
#include "framework/debug/overlay/DebugUtils.h"

#include <algorithm>
#include <cctype>
#include <cmath>
#include <cstring>

#include "engine/core/Text.h"

using namespace engine;

namespace MirelDebug {

std::string DebugUtils::ByteFormat(int64_t numBytes) {
  static constexpr const char* units[] = {"B", "KB", "MB", "GB", "TB", "PB", "EB"};
  if (numBytes == 0) return "0 B";
  // Converted before abs, because the lowest int64_t has no positive counterpart.
  double size = std::abs(static_cast<double>(numBytes));
  // The whole power of 1024 picks the unit: 1536 gives 1.06, so unit 1 and 1536 / 1024 = "1.5 KB".
  // The largest int64_t stays below 1024 EB, so the index fits the table.
  int unit = static_cast<int>(std::log(size) / std::log(1024.0));
  double value = std::nearbyint(size / std::pow(1024.0, unit) * 10) / 10;
  return FormatValue(std::copysign(value, static_cast<double>(numBytes))).ToText("0.##") + " " + units[unit];
}

std::string DebugUtils::LineBasedDiff(const std::string& left, const std::string& right) {
  const std::vector<std::string> lefts = Split(left, '\n'), rights = Split(right, '\n');
  std::string diff;
  for (size_t i = 0; i < std::min(lefts.size(), rights.size()); ++i) {
    if (lefts[i] == rights[i]) continue;
    for (const auto& [name, lines] : {std::pair("left:\n", &lefts), {"right:\n", &rights}})
      diff += name + (i > 0 ? (*lines)[i - 1] : "") + "\n" + (*lines)[i] + "\n";
  }
  return diff;
}

namespace {

// What comes before a secret, followed by ":" or "=" in JSON ("access_token": "abc"), in an address
// (token=abc&page=2) or in a header (Authorization: Bearer abc).
struct Mark {
  std::string_view name;
  std::string_view ends = " '&,;}\n";  // of a value without quotation marks
};
// Names are in lower case, as they are compared with lowered text. The ends for "authorization"
// lack the space, so that "Bearer abc" is masked whole.
constexpr Mark kMarks[] = {
    {"token"},    {"password"},  {"passcode"}, {"secret"}, {"authorization", "',}\n"},
    {"\"code\""}, {"\"code\\\""}};  // others than these are no secret: "response code = 200"

struct Span {
  size_t begin = 0, end = 0;
};

// JSON inside of a text has a backslash before each quotation mark.
Span QuotedValue(const std::string& text, size_t at) {
  const bool isNested = text[at] == '\\';
  const size_t begin = at + (isNested ? 2 : 1);
  size_t end = text.find('"', begin);
  while (!isNested && end != std::string::npos && text[end - 1] == '\\') end = text.find('"', end + 1);
  // Without a closing mark, as in a text cut short, all the rest counts as the value.
  if (end == std::string::npos) return {begin, text.size()};
  // The backslash before a nested closing mark stays outside; max stops the span from ending
  // before it begins.
  return {begin, std::max(begin, end - isNested)};
}

// Empty when the word is one like any other.
Span ValueAfter(const Mark& mark, const std::string& text, size_t at) {
  // Steps over the key's closing mark: in "token": "abc" this finds the colon, and the span
  // becomes abc.
  size_t sign = text.find_first_not_of(" \"'\\", at);
  if (sign == std::string::npos || (text[sign] != ':' && text[sign] != '=')) return {};
  size_t value = text.find_first_not_of(' ', sign + 1);
  if (value == std::string::npos) return {};
  if (text[value] == '"' || text.compare(value, 2, "\\\"") == 0) return QuotedValue(text, value);
  // When no end is found, npos is the larger number and min gives the end of the text.
  return {value, std::min(text.size(), text.find_first_of(mark.ends, value))};
}

bool IsIn(char c, const char* signs) {
  // strchr also finds the string's closing zero, so a zero character is ruled out first.
  return std::isalnum(static_cast<unsigned char>(c)) || (c && std::strchr(signs, c));
}

// "dad@example.com"; in addresses the sign is written as %40.
std::string WithoutMailAddresses(const std::string& text) {
  std::string safe;
  size_t copied = 0, name = 0;  // where what may be a name begins
  for (size_t at = 0; at < text.size(); ++at) {
    const size_t sign = text[at] == '@' ? 1 : text.compare(at, 3, "%40") == 0 ? 3 : 0;
    if (sign == 0) {
      if (!IsIn(text[at], "._%+-")) name = at + 1;
      continue;
    }
    size_t end = at + sign;
    while (end < text.size() && IsIn(text[end], ".-")) ++end;
    const std::string_view host = std::string_view(text).substr(at + sign, end - at - sign);
    if (name < at && host.find('.') != std::string_view::npos) {
      safe.append(text, copied, name - copied) += "****";
      copied = name = end;
      at = end - 1;
    } else if (sign == 1) {
      // A name can't contain a plain @, so the next one begins behind it. The characters of %40
      // can all be in a name.
      name = at + 1;
    }
  }
  return safe.append(text, copied);
}

}  // namespace

std::string DebugUtils::WithoutSecrets(const std::string& text) {
  // Positions found here are used in the original text, so both must have the same length.
  const std::string lower = ToLower(text);
  std::string safe;
  size_t copied = 0;
  for (size_t at = 0; at < text.size(); ++at)
    for (const Mark& mark : kMarks) {
      if (lower.compare(at, mark.name.size(), mark.name) != 0) continue;
      Span value = ValueAfter(mark, text, at + mark.name.size());
      if (value.begin == value.end) continue;
      safe += text.substr(copied, value.begin - copied) + "****";
      copied = value.end;
      // The loop adds one and goes on right behind the value: "token=abc&page=2" becomes
      // "token=****&page=2".
      at = value.end - 1;
      break;
    }
  return WithoutMailAddresses(safe + text.substr(copied));
}

}  // namespace MirelDebug
