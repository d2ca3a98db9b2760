#pragma once
// Shows a food while it is on the tray: as large as food is there, on its plate, under a finger, or on its
// way.
#include <optional>

#include "engine/render/Renderer.h"
#include "modules/Rollmira/food/FoodInstance.h"
#include "modules/Rollmira/stations/StationType.h"

namespace Toolkit {
struct Vector3AnimationCurve;
}

namespace Rollmira {

class FoodDragger;
class SceneFood;
class TrayPlate;

class TrayFood final : public engine::Component {
 public:
  template <class T>
  using Ref = engine::Ref<T>;
  using Vector3 = engine::Vector3;
  using Quaternion = engine::Quaternion;
  void Fields(engine::FieldVisitor& f) override { f("meshRenderer", meshRenderer); }
  void OnLateFrame() override;

  void SetFoodInstance(const Ref<FoodInstance>& food);
  void OnFoodGrab();
  void SetTrayPlate(TrayPlate& plate);
  void GrabFromTrayPlate(const TrayPlate& plate);
  void SetTransitionScaleToTrayScale();  // it comes from the station
  // It flies to the food that shows it there, and is gone then.
  void LerpIntoScene(const Ref<SceneFood>& food, float transitionDuration, bool disableMakingKinematic);
  void StopLerpIntoSceneAndTransitionToTray();
  void TeleportTo(const Vector3& position);
  const Quaternion& GetOriginalTrayRotation() const { return originalTrayRotation_; }

  // The way onto a plate: begins as soon as nobody holds it.
  struct Jump {
    float time = -1, delay = 0, speed = 1, bounceTime = 0, factor = 1;
    Vector3 start;
    Quaternion startRotation;
  } jump;
  void ResetJump();
  bool IsJumping() const { return jump.time >= 0; }

  Ref<FoodInstance> foodInstance;
  Ref<engine::MeshRenderer> meshRenderer;
  Ref<FoodDragger> dragger;
  Ref<TrayPlate> trayPlate, lastTrayPlate;
  float trayPlateStartTime = 0;
  float rescaleFactor = 1;
  Quaternion originalRotation, lerpedRotation;
  Vector3 originalScale{1, 1, 1}, trayFoodCountTargetScale{1, 1, 1}, pileOffset;
  float shadow = 0, shadowBefore = 0;  // of what lies on it
  // Where it lay before the child went elsewhere.
  StationType originalStation = StationType::None;
  Vector3 originalStationPosition, originalStationScale;
  Quaternion originalStationRotation;

 private:
  void FetchRotation();
  void AnimateScale(const char* curve, float factor);
  Vector3 FlightTarget() const;
  bool StepFlight();  // false once it is over
  Vector3 StepScale();
  Quaternion originalTrayRotation_;
  bool isOverTray_ = true;
  const Toolkit::Vector3AnimationCurve* scaleCurve_ = nullptr;
  float scaleTime_ = -1;
  Vector3 scaleOffset_, scaleOffsetStart_, scaleOffsetEnd_, startScale_;
  Ref<SceneFood> target_;
  bool flies_ = false;
  float flightTime_ = 0, flightDuration_ = 1;
  Vector3 flightStart_, flightStartScale_;
  Quaternion flightStartRotation_;
  uint32_t seenLook_ = 0;
};

}  // namespace Rollmira
