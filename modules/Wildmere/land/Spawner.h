#pragma once
// Scatters copies of an object over the ground around it.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Wildmere {

class Spawner final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("Object", Object), f("Copies", Copies), f("Size", Size); }
  void OnStart() override { Spawn(); }

 private:
  void Spawn();
  engine::Ref<engine::SceneObject> Object;  // template
  int Copies = 0;
  engine::Vector3 Size;  // half of it; only x and z
};

}  // namespace Wildmere
