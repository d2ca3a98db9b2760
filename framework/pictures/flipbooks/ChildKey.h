#pragma once
// Names an object by its way down from another: "Banner.In".
#include <string>

namespace engine {
class SceneObject;
}

namespace MirelMesh {

// Empty for the object itself and for what isn't below it.
std::string ChildKey(const engine::SceneObject& root, const engine::SceneObject& object, char separator);

}  // namespace MirelMesh
