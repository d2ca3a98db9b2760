#pragma once
// Objects of the classes that content names, to ask them for their fields.
#include "engine/core/Object.h"
#include "engine/core/Type.h"
#include "engine/scene/SceneObject.h"

namespace author {

// One object of each class, to ask what a reference takes and which operations there are.
class Probes {
 public:
  static engine::Object& Of(const engine::Type* type);  // none: a scene object
  static bool Is(const engine::Type* type, const engine::Type& wanted) { return wanted.cast(&Of(type)); }
};

// A component with an object of its own, for a while.
class LiveComponent {
 public:
  explicit LiveComponent(const engine::Type& type);
  ~LiveComponent();
  engine::Object& operator*() const { return *component_; }

 private:
  engine::SceneObject* owner_;
  engine::Object* component_;
};

}  // namespace author
