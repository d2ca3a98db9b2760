#pragma once
// Where things are on the screen, for those who point at them by name.
#include <optional>
#include <string_view>

#include "engine/core/Math.h"

namespace engine {

class SceneObject;

// The middle of the object in pixels from the bottom left, on the screen or beside it; none when neither a
// canvas nor a camera could show it.
std::optional<Vector2> PlaceOf(SceneObject& object);
// None also when it isn't on the screen.
std::optional<Vector2> ScreenPointOf(SceneObject& object);

// Objects are named by name or path: "Door", "Room/Door". A copy is found by its template's name, too.
struct FoundObject {
  SceneObject* object = nullptr;  // the first active one that is on the screen; else the first active one
  std::optional<Vector2> point;   // where it is on the screen
};
FoundObject FindOnScreen(std::string_view name);

}  // namespace engine
