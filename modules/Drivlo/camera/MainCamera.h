#pragma once
// Follows the car from above and behind, farther away and farther ahead the faster it drives. In the editor
// it looks almost straight down, as high as the child has pinched it and where it was pulled. It always stays
// over the world. There is a second view for driving, close behind the car, in which whatever stands between
// vanishes.
#include <vector>

#include "engine/core/Fields.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class MeshRenderer;
}

namespace Drivlo {

struct QVCameraSettings {
  float fieldOfView, velocityZoomMultiplier, maximumZoomLevel, velocityShiftOffsetMultiplier, pitch;
  engine::Vector3 offset;
  float maximumVelocityShiftMagnitude;
};

class QVMainCamera final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnLateFrame() override;

  void EnterEditMode();
  void SwitchToDrivingCamera(int which);  // 1 from above, 2 from behind
  int chosenPOV = 1;
  void AddToPanOffset(const engine::Vector3& way);
  void Pinch(float pixels);
  void ignoreCarY() { useCarY = false; }
  void followCarY() { useCarY = true; }
  float pinchLevel = 0.7f;

 private:
  void UpdateEasing();
  engine::Vector3 Clamped(engine::Vector3 place) const;
  engine::Vector3 Target() const;
  void FollowFromAbove();
  void Chase();
  void HideWhatBlocks();

  const QVCameraSettings* currentCameraSettings;
  engine::Ref<engine::SceneObject> leftEdgeMarker, rightEdgeMarker;
  engine::Vector3 panOffset, oldCameraDirection, switchedAt_;
  engine::Quaternion switchedFrom_;
  std::vector<engine::Ref<engine::MeshRenderer>> invisibles;
  float minimumZoomLevel = 1, insetX = 8, insetTop = 34, insetBottom = -26;
  float smoothing = 8, t = 1, switched_ = 1;  // 1: the way into the other view is done
  bool useCarY = true, isEditing_ = false, firstFrame = true;
};

}  // namespace Drivlo
