/*
 * Holds a list of levels, the number of the chosen one and a working copy of its settings.
 * Choosing a level overwrites that copy, and with it whatever was changed through Current(); the
 * list stays as it was.
 */
#include "engine/device/Quality.h"

#include <algorithm>

namespace engine {

namespace {
const std::vector<Quality::Settings> kLevels = {{"Very Low", 0, 1, 0, 0.3f},  {"Low", 0, 2, 0, 0.4f},
                                                {"Medium", 0, 2, 1, 0.7f},    {"High", 2, 2, 1, 1},
                                                {"Very High", 4, 4, 1, 1.5f}, {"Ultra", 4, 4, 1, 2}};
std::vector<Quality::Settings> levels = kLevels;
int level = 4;
Quality::Settings current = levels[4];
}  // namespace

const std::vector<Quality::Settings>& Quality::Levels() { return levels; }

void Quality::SetLevels(std::vector<Settings> next) {
  // SetLevel() needs at least one level, or its upper bound would be -1.
  if (next.empty()) return;
  levels = std::move(next);
  // Keeps the number if it can: level 4 becomes 2 in a list of three.
  SetLevel(level);
}

int Quality::Level() { return level; }

void Quality::SetLevel(int next) {
  level = std::clamp(next, 0, static_cast<int>(levels.size()) - 1);
  current = levels[level];
}

bool Quality::SetLevel(std::string_view name) {
  for (size_t i = 0; i < levels.size(); ++i)
    if (levels[i].name == name) return SetLevel(static_cast<int>(i)), true;
  return false;
}

Quality::Settings& Quality::Current() { return current; }

void Quality::Reset() {
  levels = kLevels;
  SetLevel(4);
}

}  // namespace engine
