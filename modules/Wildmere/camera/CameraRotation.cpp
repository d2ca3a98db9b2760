/*
 * Turns drags on a globe into a turning speed, and the speed into one map angle that the cameras
 * read through Direction(). OnDrag pushes the speed towards a limit; OnFrame lets it fall in
 * frames without a drag, then applies it to the angle and scrolls the globe's picture.
 */
#include "modules/Wildmere/camera/CameraRotation.h"

#include "engine/core/Time.h"
#include "engine/ui/RawImage.h"
#include "modules/Wildmere/land/NatureController.h"

using namespace engine;

namespace Wildmere {

void CameraRotation::Fields(FieldVisitor& f) {
  f("m_Globe", m_Globe), f("m_MaxRotationSpeed", m_MaxRotationSpeed), f("m_Response", m_Response),
      f("m_OnTouchFriction", m_OnTouchFriction);
  f("m_NoTouchFriction", m_NoTouchFriction);
}

Vector3 CameraRotation::Direction() {
  const float rotation = Instance() ? Instance()->rotation_ : kStart;
  return {std::sin(rotation), 0, std::cos(rotation)};
}

void CameraRotation::OnDrag(PointerEvent& event) {
  if (event.delta.x == 0) return;
  wasDragged_ = true;
  // With the default response of 0.02 a drag of 30 adds 0.6, so two of them reach the limit of 1.2
  // from rest.
  accel_ = MoveTowards(accel_, event.delta.x > 0 ? m_MaxRotationSpeed : -m_MaxRotationSpeed,
                       std::abs(event.delta.x) * m_Response);
}

// From above the near edge follows the finger, on the ground the view does.
void CameraRotation::OnFrame() {
  // With the defaults, full speed dies away in 1 s when let go and in 0.3 s under a resting
  // finger.
  if (!wasDragged_)
    accel_ = MoveTowards(accel_, 0, Time::DeltaTime() * (isHeld_ ? m_OnTouchFriction : m_NoTouchFriction));
  wasDragged_ = false;
  const bool isOverView = NatureController::Instance()->ViewMode() == NatureViewMode::OverView;
  rotation_ += accel_ * Time::DeltaTime() * (isOverView ? 1.0f : -1.0f);
  const Rect uv = m_Globe->UvRect();
  m_Globe->SetUvRect({uv.x - accel_ * Time::DeltaTime() * 0.16f, uv.y, uv.width, uv.height});
  if (std::abs(accel_) > 0.1f) AudioHub::Loop("GlobeRotation", turning_);
}

}  // namespace Wildmere
