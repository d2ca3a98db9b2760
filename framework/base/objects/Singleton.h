#pragma once
// A component that lives on a scene object of its own name for the whole run, made on first use. Once the app
// quits no new one is made, and callers must accept none.
#include "engine/scene/World.h"

namespace MirelCore {

template <class T>
class Singleton : public engine::Component {
 public:
  static engine::Ref<T> Instance() {
    if (!instance_ && !engine::World::Quitting()) {
      engine::Ref<engine::SceneObject> object = engine::SceneObject::Create(T::kObjectName);
      engine::World::KeepForever(*object);
      // The component's creation hook may already ask for the instance.
      instance_ = object->Add<T>();
    }
    return instance_;
  }
  static bool Exists() { return instance_.Alive(); }

 protected:
  static inline engine::Ref<T> instance_;
};

}  // namespace MirelCore
