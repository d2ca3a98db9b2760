#pragma once
// A world as a file, with a picture beside it; and the worlds that come with the module.
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Math.h"

namespace Gizmoro {

struct WrittenWorld;

class WorldFile {
 public:
  // "1700000000-2026-3-5-9-7-3VERSION3.json": who it is and when it was saved. A world that was opened keeps
  // its id.
  static std::string NewPath(const std::string& openedFrom);
  // Takes the world as it is now. What is returned writes it, on any thread, in place of the file that it was
  // opened from, which becomes its backup; it gives false when the disk refuses.
  static std::function<bool()> PrepareSave(const std::string& path, const std::string& openedFrom,
                                           bool withPicture);
  static bool Write(const std::string& path, const WrittenWorld& world);
  // For a world that the disk refuses when it is left. `openedFrom` is empty for a new one.
  static void KeepForLater(const std::string& openedFrom);
  // Reads a world's picture, on any thread.
  static std::function<std::optional<std::string>()> PrepareToReadPicture(const std::string& path);
  // Both log what is wrong with a damaged one, and leave the world as it is.
  static void LoadWorld(const std::string& path);
  static void LoadNewWorld(const std::string& levelName);
  // The saved ones, the newest first. Puts in order what a save that was cut short can leave: of several with
  // one id all but the newest go.
  static std::vector<std::string> List();
  static bool Delete(const std::string& path);  // with its picture

 private:
  static void Apply(std::string_view text);  // throws std::runtime_error when it is damaged
};

}  // namespace Gizmoro
