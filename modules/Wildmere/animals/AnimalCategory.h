#pragma once
#include <span>
#include <vector>

#include "engine/core/Fields.h"

namespace Wildmere {

enum class AnimalCategory { Bird, Hare, Bear, Fox, Deer, Beaver, Wolf };
inline std::span<const engine::EnumName> EnumNames(AnimalCategory) {
  static constexpr engine::EnumName names[] = {{"Bird", 0}, {"Hare", 1},   {"Bear", 2}, {"Fox", 3},
                                               {"Deer", 4}, {"Beaver", 5}, {"Wolf", 6}};
  return names;
}

// Several values of a kind, as content lists them.
template <class T>
bool IsAmong(const std::vector<T>& all, T one) {
  for (T other : all)
    if (other == one) return true;
  return false;
}

}  // namespace Wildmere
