#pragma once
#include <vector>

namespace Wildmere {

enum class AnimalCategory { Bird, Hare, Bear, Fox, Deer, Beaver, Wolf };

// Several values of a kind, as content lists them.
template <class T>
bool IsAmong(const std::vector<T>& all, T one) {
  for (T other : all)
    if (other == one) return true;
  return false;
}

}  // namespace Wildmere
