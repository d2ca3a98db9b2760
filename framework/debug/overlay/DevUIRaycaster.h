#pragma once
// Keeps canvases from feeling the fingers that come down on the developers' overlay.
#include "engine/ui/Raycaster.h"

namespace MirelDebug {

class DevUIRaycaster : public engine::Raycaster {
 public:
  void Raycast(const engine::PointerEvent& event, std::vector<engine::RaycastResult>& results) override;
  engine::Camera* EventCamera() const override { return engine::Camera::Main().Get(); }
  int SortOrderPriority() const override { return 10000000; }
};

}  // namespace MirelDebug
