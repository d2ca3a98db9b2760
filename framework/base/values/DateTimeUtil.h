#pragma once
// Dates as texts. A date-time is the milliseconds since 1970 of what a clock shows; whether that clock stands
// in Greenwich or here is the caller's business: nothing converts between time zones.
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace MirelUtils {

class DateTimeUtil {
 public:
  static constexpr int64_t MinValue = -62135596800000;  // the first day of the year 1
  static int64_t Now();                                 // here
  static int64_t UtcNow();

  // "2024-03-05 14:07:09Z", whatever the zone: how dates are stored.
  static std::string ToString(int64_t value);
  // That form, and others that begin with a whole date: "2024-03-05", "03/05/2024 14:07",
  // "2024-03-05T14:07:09.123Z".
  static std::optional<int64_t> TryParse(std::string_view value);
  static int64_t ToDateTime(std::string_view value) { return TryParse(value).value_or(MinValue); }

  // "2024-03-05T14:07:09.123Z" and nothing else.
  static std::string ToIso8601String(int64_t value);
  static std::optional<int64_t> TryParseIso8601StringToDateTime(std::string_view value);
  static int64_t Iso8601StringToDateTime(std::string_view value);  // throws std::invalid_argument

  // As scripts and services count; halves are rounded away from zero. Throws std::out_of_range after the year
  // 9999.
  static int64_t ToUtcDateTime(double millisecondsSinceEpoch);
  static double ToUtcMillisecondsSinceEpoch(int64_t dateTime) { return static_cast<double>(dateTime); }
  static double UtcNowMillisecondsSinceEpoch() { return ToUtcMillisecondsSinceEpoch(UtcNow()); }

  // For people. The format has d, dd (day), ddd, dddd (its name), M, MM, MMM, MMMM (month), yy, yyyy, H, HH,
  // h, hh, mm, ss, f (parts of a second), tt (am or pm), and 'texts'. Languages that the app lacks read
  // English.
  static std::string ToLocalizedString(int64_t dateTime, std::string_view activeLanguageIdentifier,
                                       std::string_view dateTimeFormat, bool capitalizeFirstLetter = false);
};

}  // namespace MirelUtils
