#pragma once
// One finger while it is down. Records are used again for later fingers, so nobody keeps one beyond the frame
// in which it was lifted, unless he retains it.
#include "engine/core/Math.h"
#include "engine/core/Object.h"
#include "toolkit/pools/Reusable.h"

namespace engine {
class Camera;
}

namespace Toolkit {

enum class STTouchState : int32_t {
  Press = 0,  // its first frame
  Hold = 1,
  Release = 2,  // lifted, in its last frame; also withdrawn, where routers don't tell the two apart
  Cancel = 3,
};

class STTouch : public engine::Object, public Reusable {
 public:
  using Camera = engine::Camera;
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  static constexpr float timeForTap = 0.2f;

  int Index = 0;                                  // the finger's number
  Vector2 Position, PrevPosition, StartPosition;  // pixels from the bottom left
  Vector2 DeltaPosition;                          // since the frame before, as the device says
  float DeltaTime = 0;
  STTouchState State = STTouchState::Release;
  int FramesDown = 0;
  float StartTime = 0;
  bool Used = false;                     // somebody claimed it
  int HolderLayer = -1;                  // of the collider button that took it; -1: of none
  engine::Ref<engine::Object> UserData;  // for who claimed it

  bool Ended() const { return State == STTouchState::Release || State == STTouchState::Cancel; }

  float Age() const;  // seconds since it came down
  // Distances are in pixels of a screen with 160 dpi.
  Vector2 Way() const { return ComputeDIPos(Position - StartPosition); }
  bool Tapped() const { return IsInTapTime() && !IsOutsideTapMovementThreshold(); }
  bool Slided() const;
  bool VerticallySlided() const;
  bool HorizontallySlided() const;
  bool HorizontallyPanned() const;  // since the frame before
  bool IsInTapTime() const;
  bool IsOutsideTapMovementThreshold() const;
  static float DPIFactor();
  static Vector2 ComputeDIPos(Vector2 pixels) { return pixels * DPIFactor(); }
  Vector2 DIPos() const { return ComputeDIPos(Position); }

  // Where it is in the world. Without a camera: the touch router's.
  engine::Ray ToRay(const Camera* camera = nullptr) const { return ToRay(Vector2(), camera); }
  engine::Ray ToRay(Vector2 positionOffset, const Camera* camera = nullptr) const;
  Vector3 ScreenPositionAtDepth(float depth, const Camera* camera = nullptr) const;
  Vector3 ScreenPositionAtZ(float z, const Camera* camera = nullptr) const {
    return ScreenPositionAtZ(Position, z, camera);
  }
  static Vector3 ScreenPositionAtZ(Vector2 screen, float z, const Camera* camera = nullptr);
  // As far from the camera as `position` is.
  Vector3 ScreenPositionAtPosition(const Vector3& position, const Camera* camera = nullptr) const;
  // Also behind the camera; where the ray starts when it never meets the plane.
  Vector3 ScreenPositionOnPlane(const engine::Plane& plane, const Camera* camera = nullptr) const;
  // On the plane of everything that has this z.
  Vector3 ScreenPositionAtDepthOnPlane(float z, const Camera* camera = nullptr) const;
};

float DistanceToRay(const engine::Vector3& point, const engine::Ray& ray);
engine::Vector3 WhereRayMeets(const engine::Ray& ray, const engine::Plane& plane);

}  // namespace Toolkit
