#pragma once
// Paints a band across the picture of whatever a finger points at: a test for painting on things.
#include "engine/core/Math.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/scene/Component.h"

namespace Drivlo {

class LinePaint final : public engine::Component {
 public:
  void OnFrame() override;

 private:
  void ReadFinger();
  static void Paint(const engine::RaycastHit3D& hit);

  bool isDragging_ = false, isTapping_ = false;
  engine::Vector2 fingerPosition_;
};

}  // namespace Drivlo
