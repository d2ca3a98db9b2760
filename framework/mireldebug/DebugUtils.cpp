#include "framework/mireldebug/DebugUtils.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Text.h"

using namespace engine;

namespace MirelDebug {

std::string DebugUtils::ByteFormat(int64_t numBytes) {
  static constexpr const char* units[] = {"B", "KB", "MB", "GB", "TB", "PB", "EB"};
  if (numBytes == 0) return "0 B";
  double size = std::abs(static_cast<double>(numBytes));
  int unit = static_cast<int>(std::log(size) / std::log(1024.0));
  double value = std::nearbyint(size / std::pow(1024.0, unit) * 10) / 10;
  return FormatValue(std::copysign(value, static_cast<double>(numBytes))).ToText("0.##") + " " + units[unit];
}

namespace {

// What comes before a secret. The value may follow in JSON ("access_token": "abc"), in an address
// (token=abc&) or in a header (Authorization: Bearer abc).
struct Mark {
  std::string_view name;
  bool needsSign = true;  // ":" or "=", or else it is a word like any other
  std::string_view ends = " \"'\\&,;}\n";
};
constexpr Mark kMarks[] = {
    {"token"},         {"password"}, {"passcode"}, {"secret"}, {"authorization", true, "\"',}\n"},
    {"bearer ", false}};

// Where the value begins; npos: there is none.
size_t ValueAfter(const Mark& mark, const std::string& text, size_t at) {
  size_t sign = text.find_first_not_of(" \"'\\", at);
  if (sign == std::string::npos) return sign;
  if (mark.needsSign && text[sign] != ':' && text[sign] != '=') return std::string::npos;
  return text.find_first_not_of(" \"'\\:=", at);
}

}  // namespace

std::string DebugUtils::WithoutSecrets(const std::string& text) {
  const std::string lower = ToLower(text);
  std::string safe;
  size_t copied = 0;
  for (size_t at = 0; at < text.size(); ++at)
    for (const Mark& mark : kMarks) {
      if (lower.compare(at, mark.name.size(), mark.name) != 0) continue;
      size_t value = ValueAfter(mark, text, at + mark.name.size());
      if (value == std::string::npos) continue;
      size_t end = std::min(text.size(), text.find_first_of(mark.ends, value));
      safe += text.substr(copied, value - copied) + "****";
      at = copied = end;
      break;
    }
  return safe + text.substr(copied);
}

}  // namespace MirelDebug
