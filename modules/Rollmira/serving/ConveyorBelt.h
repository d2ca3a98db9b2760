#pragma once
// Takes the turntable to the customer, where it throws the plate off, and back.
#include "engine/render/Renderer.h"
#include "modules/Rollmira/serving/Meal.h"
#include "toolkit/sound/SASource.h"

namespace Rollmira {

class ConveyorBelt final : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void LateTick() override;
  bool IsMoving() const { return (turntableTime_ >= 0 && !isMovingBack_) || plateTime_ >= 0; }

 private:
  void OnStationSelect();
  void StartTurntable(const char* curve, const char* rotationCurve, float end);
  void TickTurntable();
  void TryToDeliver();
  void TickPlate();
  void ScrollSlats(float way);
  engine::Ref<engine::SceneObject> turntableTransform, tiltPivot, slats;
  engine::Vector3 platingEnd, servingEnd, plateEnd;  // in the world
  engine::Ref<Meal> meal;
  engine::Ref<PresentationPlate> plate_;
  engine::Ref<Toolkit::SASource> humming_;
  const char *curve_ = "toServingStationCurve", *rotationCurve_ = "toServingStationRotationCurve";
  float place_ = 1, start_ = 1, end_ = 1;  // 0: before the customer; 1: at the plating station
  float turntableTime_ = -1, plateTime_ = -1, tiltTime_ = -1;
  engine::Vector3 plateStart_;
  engine::Quaternion rotationOnTurntable_;
  float scrolled_ = 0;
  bool mayDeliver_ = false, isMovingBack_ = false;
};

}  // namespace Rollmira
