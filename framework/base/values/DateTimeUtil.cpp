#include "framework/base/values/DateTimeUtil.h"

#include <unicode/smpdtfmt.h>

#include <chrono>
#include <cmath>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/device/Device.h"

using namespace engine;
using namespace std::chrono;

namespace MirelUtils {

int64_t DateTimeUtil::UtcNow() { return Clock::UtcMilliseconds(); }
int64_t DateTimeUtil::Now() {
  int64_t now = UtcNow();
  return now + Clock::UtcOffsetMinutes(now) * 60000LL;
}

// --- Writing

static std::string Write(int64_t value, const char* pattern) {
  sys_time<milliseconds> time{milliseconds(value)};
  sys_days midnight = floor<days>(time);
  year_month_day date(midnight);
  hh_mm_ss clock(time - midnight);
  return Format(pattern, static_cast<int>(date.year()), static_cast<unsigned>(date.month()),
                static_cast<unsigned>(date.day()), clock.hours().count(), clock.minutes().count(),
                clock.seconds().count(), clock.subseconds().count());
}

std::string DateTimeUtil::ToString(int64_t value) {
  return Write(value, "{0:D4}-{1:D2}-{2:D2} {3:D2}:{4:D2}:{5:D2}Z");
}
std::string DateTimeUtil::ToIso8601String(int64_t value) {
  return Write(value, "{0:D4}-{1:D2}-{2:D2}T{3:D2}:{4:D2}:{5:D2}.{6:D3}Z");
}

// --- Reading

namespace {

class DateReader {
 public:
  explicit DateReader(std::string_view text) : rest_(text) {}
  // So many digits; the next ones stay.
  bool Digits(size_t count, int& value) {
    value = 0;
    if (rest_.size() < count) return false;
    for (char c : rest_.substr(0, count)) {
      if (c < '0' || c > '9') return false;
      value = value * 10 + (c - '0');
    }
    rest_.remove_prefix(count);
    return true;
  }
  bool Skip(std::string_view any) {
    if (rest_.empty() || any.find(rest_[0]) == std::string_view::npos) return false;
    rest_.remove_prefix(1);
    return true;
  }
  bool AtEnd() const { return rest_.empty(); }

 private:
  std::string_view rest_;
};

bool ReadDate(DateReader& in, year_month_day& date) {
  int y = 0, m = 0, d = 0;
  DateReader start = in;
  if (!(in.Digits(4, y) && in.Skip("-/") && in.Digits(2, m) && in.Skip("-/") && in.Digits(2, d))) {
    in = start;
    if (!(in.Digits(2, m) && in.Skip("/") && in.Digits(2, d) && in.Skip("/") && in.Digits(4, y)))
      return false;
  }
  date = year(y) / m / d;
  return date.ok() && y > 0;
}

bool ReadTime(DateReader& in, milliseconds& time) {
  int h = 0, m = 0, s = 0, fraction = 0;
  if (!(in.Digits(2, h) && in.Skip(":") && in.Digits(2, m)) || h > 23 || m > 59) return false;
  if (in.Skip(":") && (!in.Digits(2, s) || s > 59)) return false;
  time = hours(h) + minutes(m) + seconds(s);
  if (in.Skip("."))
    for (int unit = 100, digits = 0; in.Digits(1, fraction); unit /= 10, ++digits)
      time += milliseconds(fraction * unit);
  in.Skip("Z");
  return true;
}

}  // namespace

std::optional<int64_t> DateTimeUtil::TryParse(std::string_view value) {
  DateReader in(value);
  year_month_day date;
  milliseconds time{0};
  if (!ReadDate(in, date)) return {};
  if (in.Skip(" T") && !ReadTime(in, time)) return {};
  if (!in.AtEnd()) return {};
  return (sys_days(date).time_since_epoch() + time).count();
}

std::optional<int64_t> DateTimeUtil::TryParseIso8601StringToDateTime(std::string_view value) {
  std::optional<int64_t> read = TryParse(value);
  return read && ToIso8601String(*read) == value ? read : std::nullopt;
}

int64_t DateTimeUtil::Iso8601StringToDateTime(std::string_view value) {
  std::optional<int64_t> read = TryParseIso8601StringToDateTime(value);
  if (!read) throw std::invalid_argument("No ISO 8601 date: \"" + std::string(value) + "\"");
  return *read;
}

int64_t DateTimeUtil::ToUtcDateTime(double millisecondsSinceEpoch) {
  constexpr double end = 253402300800000;  // the year 10000
  double whole = std::round(millisecondsSinceEpoch);
  if (!(whole >= static_cast<double>(MinValue) && whole < end))
    throw std::out_of_range("No date has this number.");
  return static_cast<int64_t>(whole);
}

// --- For people

static std::string CultureOf(std::string_view language) {
  static constexpr std::pair<std::string_view, const char*> cultures[] = {
      {"zh-Hant", "zh-Hant-HK"}, {"zh-Hans", "zh-Hans-CN"}, {"es", "es-ES"},    {"ru", "ru-RU"},
      {"fr", "fr-FR"},           {"de", "de-DE"},           {"pt-BR", "pt-BR"}, {"ja", "ja-JP"}};
  for (auto [known, culture] : cultures)
    if (language == known) return culture;
  return "en-US";
}

static bool HasDayNumber(std::string_view format) {
  for (size_t i = 0; (i = format.find('d', i)) != std::string_view::npos;) {
    size_t end = std::min(format.find_first_not_of('d', i), format.size());
    if (end - i < 3) return true;
    i = end;
  }
  return false;
}

// Into the formatter's letters. Where no day stands beside it, a month has another form in some languages.
static std::string ToPattern(std::string_view format) {
  std::string pattern;
  char month = HasDayNumber(format) ? 'M' : 'L';
  for (size_t i = 0, next; i < format.size(); i = next) {
    char c = format[i];
    next = std::min(format.find_first_not_of(c, i), format.size());
    size_t count = next - i;
    if (c == '\'') {
      next = std::min(format.find(c, i + 1), format.size() - 1) + 1;
      pattern += format.substr(i, next - i);
    } else if (c == 'd') {
      pattern.append(count, count < 3 ? 'd' : 'E');
    } else if (c == 'M') {
      pattern.append(count, month);
    } else if (c == 'f') {
      pattern.append(count, 'S');
    } else if (c == 't') {
      pattern += 'a';
    } else {
      pattern.append(count, c);  // the same in both
    }
  }
  return pattern;
}

static icu::UnicodeString FormatIn(const std::string& culture, int64_t dateTime, std::string_view format,
                                   UErrorCode& status) {
  icu::SimpleDateFormat formatter(icu::UnicodeString::fromUTF8(ToPattern(format)),
                                  icu::Locale::forLanguageTag(culture, status), status);
  icu::UnicodeString text;
  if (U_FAILURE(status)) return text;
  formatter.adoptTimeZone(icu::TimeZone::getGMT()->clone());
  return formatter.format(static_cast<UDate>(dateTime), text);
}

std::string DateTimeUtil::ToLocalizedString(int64_t dateTime, std::string_view activeLanguageIdentifier,
                                            std::string_view dateTimeFormat, bool capitalizeFirstLetter) {
  UErrorCode status = U_ZERO_ERROR;
  icu::UnicodeString text = FormatIn(CultureOf(activeLanguageIdentifier), dateTime, dateTimeFormat, status);
  if (U_FAILURE(status)) {
    Log::Error(std::string("A date can't be written: ") + u_errorName(status));
    status = U_ZERO_ERROR;
    text = FormatIn(Device::Locale().identifier, dateTime, dateTimeFormat, status);
  }
  if (capitalizeFirstLetter) text.replace(0, 1, icu::UnicodeString(text, 0, 1).toUpper());
  std::string utf8;
  return text.toUTF8String(utf8);
}

}  // namespace MirelUtils
