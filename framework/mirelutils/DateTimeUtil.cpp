/*
 * Converts between stored date texts and milliseconds since 1970 in UTC. What ToText writes,
 * TryParse reads back, down to whole seconds.
 */
#include "framework/mirelutils/DateTimeUtil.h"

#include <chrono>
#include <cstdio>

using namespace std::chrono;

namespace MirelUtils {

std::optional<int64_t> DateTimeUtil::TryParse(std::string_view text) {
  // sscanf needs a terminating zero, which a string_view doesn't promise.
  std::string copy(text);
  int y = 0, month = 0, d = 0, h = 0, min = 0, s = 0, used = 0;
  char separator = 0;
  if (std::sscanf(copy.c_str(), "%4d-%2d-%2d%n", &y, &month, &d, &used) != 3) return {};
  // %n gives the number of characters read and isn't counted in the result of sscanf. After
  // "2024-06-01" it is 10, and any text beyond that has to be a time.
  size_t end = static_cast<size_t>(used);
  if (end < copy.size()) {
    int more = 0;
    if (std::sscanf(copy.c_str() + end, "%c%2d:%2d:%2d%n", &separator, &h, &min, &s, &more) != 4) return {};
    if (separator != ' ' && separator != 'T') return {};
    end += static_cast<size_t>(more);
    if (end < copy.size() && copy[end] == 'Z') ++end;
  }
  year_month_day date{year(y), std::chrono::month(static_cast<unsigned>(month)), day(static_cast<unsigned>(d))};
  // Characters left over make the text invalid, as do dates that don't exist, such as 2023-02-29.
  bool valid = end == copy.size() && date.ok() && h >= 0 && h < 24 && min >= 0 && min < 60 && s >= 0 && s < 60;
  if (!valid) return {};
  return duration_cast<milliseconds>(sys_days(date).time_since_epoch() + hours(h) + minutes(min) + seconds(s)).count();
}

std::string DateTimeUtil::ToText(int64_t utcMilliseconds) {
  sys_time<milliseconds> time{milliseconds(utcMilliseconds)};
  // Rounds down, not towards zero, so times before 1970 work: -1 gives 1969-12-31 23:59:59Z.
  auto midnight = floor<days>(time);
  year_month_day date(midnight);
  hh_mm_ss clock(floor<seconds>(time - midnight));
  char text[40];
  std::snprintf(text, sizeof(text), "%04d-%02u-%02u %02d:%02d:%02dZ", int(date.year()), unsigned(date.month()),
                unsigned(date.day()), int(clock.hours().count()), int(clock.minutes().count()), int(clock.seconds().count()));
  return text;
}

}  // namespace MirelUtils
