#pragma once
// The app's A/B tests.
#include <string>
#include <vector>

namespace VornaletBundle {

struct VornaletAbTestNames {
  static constexpr const char* MenuGameReordering = "MenuGameReordering";
  static constexpr const char* MenuGameReorderingApplied =
      "MenuGameReorderingApplied";  // a stored preference
  static std::vector<std::string> TestNames() { return {MenuGameReordering}; }
};

}  // namespace VornaletBundle
