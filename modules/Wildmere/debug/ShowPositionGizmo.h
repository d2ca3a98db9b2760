#pragma once
// Marks its object's place with a ball, for who arranges a scene: seen while the overlay shows lines.
#include "engine/core/Fields.h"
#include "engine/scene/SceneObject.h"
#include "modules/Wildmere/debug/HostDebug.h"

namespace Wildmere {

class ShowPositionGizmo final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("radius", radius); }
  void OnFrame() override {
    if (HostDebug::IsShown()) HostDebug::DrawBall(Owner().Position(), radius, 0, 9);
  }

 private:
  float radius = 0.2f;
};

}  // namespace Wildmere
