#pragma once
// Where things are on the screen, for those who point at them by name.
#include <optional>

#include "engine/core/Math.h"

namespace engine {

class SceneObject;

class ScreenPoint {
 public:
  // The middle of the object in pixels from the bottom left; none when no camera shows it.
  static std::optional<Vector2> Of(SceneObject& object);

  // Who draws in ways of their own, like canvases, says where. Those added last are asked first.
  using Finder = std::optional<Vector2> (*)(SceneObject& object);
  static void AddFinder(Finder finder);
};

}  // namespace engine
