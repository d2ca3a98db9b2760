#pragma once
// Finds what is under a finger. The event system asks all enabled ones and takes the topmost answer.
#include <limits>
#include <vector>

#include "engine/ui/PointerEvent.h"
#include "engine/ui/UiComponent.h"

namespace engine {

class Raycaster : public UiComponent {
 public:
  void OnEnable() override;
  void OnDisable() override;

  virtual void Raycast(const PointerEvent& event, std::vector<RaycastResult>& results) = 0;
  virtual Camera* EventCamera() const = 0;  // none: above all cameras
  // Higher ones win before anything else is compared.
  virtual int SortOrderPriority() const { return std::numeric_limits<int>::min(); }
  virtual int RenderOrderPriority() const { return std::numeric_limits<int>::min(); }

  static const std::vector<Raycaster*>& All();
};

// Makes the graphics of the canvas on the same object feel fingers.
class CanvasRaycaster : public Raycaster {
 public:
  void Raycast(const PointerEvent& event, std::vector<RaycastResult>& results) override;
  Camera* EventCamera() const override;
  int SortOrderPriority() const override;
  int RenderOrderPriority() const override;
};

}  // namespace engine
