#pragma once
// Makes and finds objects inside the scene that is shown now, so that they go when it goes.
#include <string>

#include "engine/scene/World.h"

namespace MirelNavigation {

class SceneObjectUtil {
 public:
  // The current controller's object; none when no scene of the navigator is shown.
  static engine::SceneObject* RootTransform();
  // The object of the first controller on the object or above it, inactive ones included.
  static engine::SceneObject* GetRootTransform(const engine::SceneObject* object);

  // Copies become children of the current controller's object, else (with a warning) root objects.
  template <class T>
  static engine::Ref<T> Instantiate(const engine::Ref<T>& original) {
    return engine::Instantiate(original, ParentFor("Instantiate", "the copy", original->Name()));
  }
  static engine::Ref<engine::SceneObject> Instantiate(const engine::Ref<engine::SceneObject>& original,
                                                      const engine::Vector3& position,
                                                      const engine::Quaternion& rotation);
  static engine::Ref<engine::SceneObject> CreateGameObject(const std::string& name);
  // An active object directly under the controller, by name or path.
  static engine::Ref<engine::SceneObject> Find(const std::string& name);

 private:
  static engine::SceneObject* ParentFor(const char* operation, const char* what, const std::string& name);
};

}  // namespace MirelNavigation
