#pragma once
// The little globe that turns the map: it goes on for a while when the finger lets go.
#include "engine/ui/PointerEvent.h"
#include "modules/Wildmere/effects/AudioHub.h"

namespace engine {
class RawImage;
}

namespace Wildmere {

class CameraRotation final : public Toolkit::SingleBehaviour<CameraRotation>,
                             public engine::IPointerDownHandler,
                             public engine::IPointerUpHandler,
                             public engine::IDragHandler {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void OnPointerDown(engine::PointerEvent&) override { isHeld_ = true; }
  void OnPointerUp(engine::PointerEvent&) override { isHeld_ = false; }
  void OnDrag(engine::PointerEvent& event) override;
  // From what a camera looks at to the camera, on the map.
  static engine::Vector3 Direction();

 private:
  engine::Ref<engine::RawImage> m_Globe;
  float m_MaxRotationSpeed = 1.2f, m_Response = 0.02f, m_OnTouchFriction = 4, m_NoTouchFriction = 1.2f;
  float rotation_ = kStart, accel_ = 0;
  static constexpr float kStart = 3.4f;
  bool isHeld_ = false, wasDragged_ = false;
  AudioHub::Source turning_;
};

}  // namespace Wildmere
