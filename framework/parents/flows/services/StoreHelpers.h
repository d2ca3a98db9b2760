#pragma once
// What may be typed into the forms.
#include <string_view>

namespace MirelStore {

class StoreHelpers {
 public:
  static bool IsValidEmailAddress(std::string_view text);
  static bool IsValidPassword(std::string_view text);  // 6 characters or more
};

}  // namespace MirelStore
