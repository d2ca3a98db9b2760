#pragma once
// Who the app is, and which version of it.
#include <compare>
#include <optional>
#include <string>
#include <string_view>

namespace MirelStore {

struct Version {
  int major = 0, minor = 0, build = 0;
  auto operator<=>(const Version&) const = default;
  std::string ToString() const;  // "2.7.315"
  // "2.7" or "2.7.315"; none when it is no version.
  static std::optional<Version> TryParse(std::string_view text);
};

class AppInfoUtil {
 public:
  static std::string Identifier();
  // Major and minor from the product's version, and its build number.
  static MirelStore::Version Version();
  static std::string VersionString() { return Version().ToString(); }
};

}  // namespace MirelStore
