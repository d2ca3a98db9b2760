#pragma once
// What the start-up scenes and links hand over to the menu: the module to focus.
#include <string>

namespace VornaletBundle {

struct MenuHelperUtility {
  static inline bool ForceNavigateTo = false;
  static inline std::string ContentIdentifier;
  static void Request(const std::string& identifier) {
    ForceNavigateTo = true;
    ContentIdentifier = identifier;
  }
};

}  // namespace VornaletBundle
