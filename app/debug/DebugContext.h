#pragma once
// Whose lines the bundle's own are in the developers' console: the group "Vornalet".
#include "engine/scene/SceneObject.h"

namespace VornaletBundle {

class DebugContext {
 public:
  static engine::Object* Vornalet();  // none once the app quits
  static void AddStartup();
};

}  // namespace VornaletBundle
