/*
 * Retries the kept worlds until they are written. A try removes the entries for which
 * WorldFile::Write returns true and leaves the rest for the next one. OnFrame spaces its tries 30
 * unscaled seconds apart, while pausing and quitting try at once.
 */
#include "modules/Gizmoro/map/RefusedWorlds.h"

#include "engine/core/Time.h"
#include "modules/Gizmoro/saves/WorldFile.h"

using namespace engine;

namespace Gizmoro {

void RefusedWorlds::OnFrame() {
  constexpr double kBetweenTries = 30;
  if (worlds_.empty() || Time::UnscaledNow() < nextTry_) return;
  nextTry_ = Time::UnscaledNow() + kBetweenTries;
  TryAgain();
}

void RefusedWorlds::TryAgain() {
  std::erase_if(worlds_, [](const auto& entry) { return WorldFile::Write(entry.first, entry.second); });
}

// The pointer leads into the map: it dangles once Forget or a successful try erases the entry.
const WrittenWorld* RefusedWorlds::Find(const std::string& file) const {
  auto found = worlds_.find(file);
  return found == worlds_.end() ? nullptr : &found->second;
}

std::vector<std::string> RefusedWorlds::Files() const {
  std::vector<std::string> files;
  for (const auto& [file, world] : worlds_) files.push_back(file);
  return files;
}

}  // namespace Gizmoro
