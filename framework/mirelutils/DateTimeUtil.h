#pragma once
// Dates as they are stored: "2024-06-01 08:00:00Z".
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace MirelUtils {

class DateTimeUtil {
 public:
  // Milliseconds since 1970, UTC. Takes "T" for the blank, and a date alone; none for anything else.
  static std::optional<int64_t> TryParse(std::string_view text);
  static std::string ToText(int64_t utcMilliseconds);
};

}  // namespace MirelUtils
