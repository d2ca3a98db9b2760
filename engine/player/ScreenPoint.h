#pragma once
// Where things are on the screen, for those who point at them by name.
#include <optional>
#include <string_view>

#include "engine/core/Math.h"

namespace engine {

class SceneObject;

// The middle of the object in pixels from the bottom left; none when neither a canvas nor a camera shows it.
std::optional<Vector2> ScreenPointOf(SceneObject& object);
// Of the first active object with that name or path ("Door", "Room/Door") that is on the screen. Says whether
// there is any such object.
std::optional<Vector2> ScreenPointOf(std::string_view name, bool& exists);

}  // namespace engine
