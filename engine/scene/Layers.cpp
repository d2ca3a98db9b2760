/*
 * Builds the 32 layer names once, on first use, and answers lookups by number, by name and as a
 * bit mask.
 */
#include "engine/scene/Layers.h"

#include <array>

namespace engine {

static const std::array<std::string, 32>& Names() {
  static const auto names = [] {
    std::array<std::string, 32> made;
    for (int i = 0; i < 32; ++i) made[i] = i == 0 ? "Default" : i == 5 ? "UI" : "Mirel" + std::to_string(i);
    return made;
  }();
  return names;
}

// at() throws std::out_of_range for a number outside 0..31.
const std::string& Layers::Name(int layer) { return Names().at(layer); }

int Layers::Find(std::string_view name) {
  for (int i = 0; i < 32; ++i)
    if (Names()[i] == name) return i;
  return -1;
}

// Layer n sets bit n: "Default" and "UI" give 1 | 32 = 33.
uint32_t Layers::Mask(std::initializer_list<std::string_view> names) {
  uint32_t mask = 0;
  for (std::string_view name : names)
    if (int layer = Find(name); layer >= 0) mask |= 1u << layer;
  return mask;
}

}  // namespace engine
