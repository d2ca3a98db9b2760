#pragma once
// A world as a file, with a picture beside it; and the worlds that come with the module.
#include <string>
#include <vector>

#include "engine/core/Math.h"

namespace Gizmoro {

class WorldFile {
 public:
  // "1700000000-2026-3-5-9-7-3VERSION3.json": who it is and when it was saved. A world that was opened keeps
  // its id.
  static std::string NewPath(const std::string& openedFrom);
  static void SaveWorld(const std::string& path);  // throws std::runtime_error when it can't be written
  // Both log what is wrong with a damaged one, and leave the world as it is.
  static void LoadWorld(const std::string& path);
  static void LoadNewWorld(const std::string& levelName);
  static std::vector<std::string> List();       // the saved ones, the newest first
  static bool Delete(const std::string& path);  // with its picture

 private:
  static bool Apply(const std::string& text);
};

}  // namespace Gizmoro
