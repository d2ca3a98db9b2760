#pragma once
// Chooses the sea around the island.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Gizmoro {

// Of several seas, the one that shines.
class WaterPlaneSelection : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

 private:
  engine::Ref<engine::SceneObject> reflectiveBumpWater, reflectiveWater, simpleWater;
};

}  // namespace Gizmoro
