#pragma once
// Texts from values, the same in every locale.
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct Color;

// Something to put into a text. Bools print as "True" and "False", floats in their shortest exact form.
class FormatValue {
 public:
  FormatValue(bool v) : text_(v ? "True" : "False") {}
  FormatValue(int v) : FormatValue(static_cast<long long>(v)) {}
  FormatValue(unsigned v) : FormatValue(static_cast<long long>(v)) {}
  FormatValue(long v) : FormatValue(static_cast<long long>(v)) {}
  FormatValue(unsigned long v) : FormatValue(static_cast<unsigned long long>(v)) {}
  FormatValue(long long v) : text_(std::to_string(v)), number_(static_cast<double>(v)), kind_(kInteger) {}
  FormatValue(unsigned long long v)
      : text_(std::to_string(v)), number_(static_cast<double>(v)), kind_(kInteger) {}
  FormatValue(float v);
  FormatValue(double v);
  FormatValue(const char* v) : text_(v ? v : "") {}
  FormatValue(std::string v) : text_(std::move(v)) {}
  FormatValue(std::string_view v) : text_(v) {}

  // Styles: "D4" (at least four digits), "F2" (two decimals), "N0" (thousands with commas), "X", "0.00",
  // "00".
  std::string ToText(std::string_view style = {}) const;

 private:
  enum Kind { kText, kInteger, kReal };
  std::string text_;
  double number_ = 0;
  Kind kind_ = kText;
};

// "{0}" stands for the first value, "{1:D4}" for the second in a style, "{{" for a brace. A number without a
// value, or an open brace, throws std::invalid_argument.
std::string Format(std::string_view pattern, std::initializer_list<FormatValue> values);
std::string Format(std::string_view pattern, const std::vector<FormatValue>& values);
template <class... V>
requires(sizeof...(V) > 0) std::string Format(std::string_view pattern, const V&... values) {
  return Format(pattern, {FormatValue(values)...});
}

std::vector<std::string> Split(std::string_view text, char separator);
std::string Join(const std::vector<std::string>& parts, std::string_view separator);
std::string Trim(std::string_view text);
std::string ToLower(std::string_view text);  // ASCII only
std::string Replace(std::string text, std::string_view from, std::string_view to);
bool ParseInt(std::string_view text, int64_t& value);  // the whole text, else false
bool ParseFloat(std::string_view text, double& value);
bool ParseColor(std::string_view text, Color& color);  // "#rgb", "#rgba", "#rrggbb" or "#rrggbbaa"

std::u32string Utf32(std::string_view utf8);  // broken bytes become U+FFFD
std::string Utf8(std::u32string_view text);

}  // namespace engine
