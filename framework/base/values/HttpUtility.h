#pragma once
// How texts travel in addresses and in scripts. All texts are UTF-8.
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace MirelUtils {

// Names and their values, in order. A name may occur several times; a value may have no name.
class NameValueCollection {
 public:
  struct Item {
    std::optional<std::string> name;
    std::string value;
  };
  void Add(std::optional<std::string> name, std::string value) {
    items_.push_back({std::move(name), std::move(value)});
  }
  const std::vector<Item>& Items() const { return items_; }
  // Names compare without regard to case. Without a name: the values that have none.
  std::vector<std::string> GetValues(const std::optional<std::string>& name) const;
  std::optional<std::string> Get(const std::optional<std::string>& name) const;  // all values, joined by ","
  std::string ToString() const;                                                  // as a query again

 private:
  std::vector<Item> items_;
};

class HttpUtility {
 public:
  static std::string UrlEncode(std::string_view text);  // "a b" gives "a+b"
  static std::string UrlDecode(std::string_view text);
  static std::string HtmlDecode(std::string_view text);  // the five names of XML, nbsp and numbers
  static std::string JavaScriptStringEncode(std::string_view text);  // without quotes around it
  static NameValueCollection ParseQueryString(std::string_view query);
};

}  // namespace MirelUtils
