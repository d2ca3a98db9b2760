#pragma once
// Where things are on the screen, for those who point at them by name.
#include <optional>

#include "engine/core/Math.h"

namespace engine {

class SceneObject;

// The middle of the object in pixels from the bottom left; none when neither a canvas nor a camera shows it.
std::optional<Vector2> ScreenPointOf(SceneObject& object);

}  // namespace engine
