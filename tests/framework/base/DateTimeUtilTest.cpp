// Dates come back from their texts, and people read them in their own language.
#include <gtest/gtest.h>

#include "framework/base/values/DateTimeUtil.h"

using MirelUtils::DateTimeUtil;

namespace {

// In milliseconds since the start of 1970, UTC.
constexpr int64_t kDate = 1709647629123;  // 5 March 2024, 14:07:09.123

TEST(DateTimeUtilTest, DatesComeBackFromTheirTexts) {
  EXPECT_EQ(DateTimeUtil::ToString(kDate), "2024-03-05 14:07:09Z");
  EXPECT_EQ(DateTimeUtil::ToIso8601String(kDate), "2024-03-05T14:07:09.123Z");
  // One millisecond before 1970 belongs to the last second of 1969, so negative dates have to be
  // divided downwards, not towards zero.
  EXPECT_EQ(DateTimeUtil::ToIso8601String(-1), "1969-12-31T23:59:59.999Z");
  EXPECT_EQ(DateTimeUtil::ToString(DateTimeUtil::MinValue), "0001-01-01 00:00:00Z");
  const int64_t midnight = 1709596800000;
  struct Case {
    const char* text;
    int64_t date;
    bool iso = false;
  };
  // A text without a fraction loses the 123 milliseconds, and seven digits are cut to three. 14:07
  // is 50820 seconds after midnight. The strict ISO reader takes just the one form that
  // ToIso8601String writes.
  const Case cases[] = {{"2024-03-05 14:07:09Z", kDate - 123},
                        {"2024-03-05T14:07:09.123Z", kDate, true},
                        {"2024-03-05T14:07:09.1234567", kDate},
                        {"2024-03-05", midnight},
                        {"03/05/2024 00:00:00", midnight},
                        {"03/05/2024 14:07", midnight + 50820000},
                        {"0001-01-01 00:00:00Z", DateTimeUtil::MinValue}};
  for (const Case& c : cases) {
    EXPECT_EQ(DateTimeUtil::TryParse(c.text), c.date) << c.text;
    EXPECT_EQ(DateTimeUtil::TryParseIso8601StringToDateTime(c.text).has_value(), c.iso) << c.text;
  }
  // ToDateTime answers MinValue to what it can't read, such as 29 February in a year without one
  // or the hour 24, where the strict reader below throws.
  for (const char* text :
       {"", "2024", "2023-02-29", "2024-03-05 24:00:00Z", "2024-03-05 14:07:09Zx", "2024-3-5", "+024-03-05"})
    EXPECT_EQ(DateTimeUtil::ToDateTime(text), DateTimeUtil::MinValue) << text;
  EXPECT_THROW(DateTimeUtil::Iso8601StringToDateTime("2024-03-05 14:07:09Z"), std::invalid_argument);
}

TEST(DateTimeUtilTest, NumbersAreRoundedAndHaveAnEnd) {
  // Cutting off the fraction would give 1 and -1, and adding a half before rounding down would
  // turn -1.5 into -1.
  EXPECT_EQ(DateTimeUtil::ToUtcDateTime(1.5), 2);
  EXPECT_EQ(DateTimeUtil::ToUtcDateTime(-1.5), -2);
  // The first number would round up to the first millisecond of the year 10000.
  for (double number : {253402300799999.6, -1e18, std::numeric_limits<double>::quiet_NaN()})
    EXPECT_THROW(DateTimeUtil::ToUtcDateTime(number), std::out_of_range);
}

TEST(DateTimeUtilTest, PeopleReadDatesInTheirLanguage) {
  struct Case {
    const char *language, *format, *text;
    bool capital = false;
  };
  // Plain "pt" falls back to English while "pt-BR" is translated. Russian needs two forms of a
  // month: "марта" after a day, "март" on its own. The quotes keep the letters of 'at' from being
  // read as part of the format.
  const Case cases[] = {
      {"en", "dddd, MMM d yyyy 'at' h:mm tt", "Tuesday, Mar 5 2024 at 2:07 PM"},
      {"pt", "MMMM", "March"},
      {"pt-BR", "MMMM", "Março", true},
      {"de", "d. MMMM HH:mm:ss.fff", "5. März 14:07:09.123"},
      {"ru", "d MMMM", "5 марта"},
      {"ru", "MMMM yyyy", "Март 2024", true},
      {"zh-Hant", "dddd", "星期二"},
      {"fr", "", "", true},
  };
  for (const Case& c : cases)
    EXPECT_EQ(DateTimeUtil::ToLocalizedString(kDate, c.language, c.format, c.capital), c.text) << c.language;
}

}  // namespace
