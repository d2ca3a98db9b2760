#pragma once
// Keeps the monster where the camera looks. It leaves its old place by that one's curve, and comes to the new
// one by its own.
#include "modules/Creakhall/laboratory/AppearLocations.h"
#include "modules/Creakhall/monsters/Monster.h"

namespace Creakhall {

class LabMonster;

class LabMonsterMover : public MonsterSubComponent<LabMonster> {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override { f("moverEnabled", moverEnabled); }
  void LateSetup() override { hasItsLook_ = true; }
  void Tick() override;
  bool IsInLocation(AppearLocations::AppearLocationEnum location) const {
    return targetLocation_ && targetLocation_->appearLocation == location;
  }

 private:
  using AppearLocation = AppearLocations::AppearLocation;
  enum class AppearAnimationState { None, Disappearing, Appearing };
  static LaboratoryLocation IndexToLabEnum(int index) {
    return index == 0 ? LaboratoryLocation::Table : LaboratoryLocation::BalloonThrowing;
  }
  static AppearLocation* Choose(int cameraTarget);
  void FollowCamera(int cameraTarget);
  void CancelAppearing(int cameraTarget);
  void ComeBack(int cameraTarget);
  float NearestTime(const AppearLocation& location, const engine::Curve& curve) const;
  void ComputePosition();
  static float HeightOfTableAt(const Vector3& place);
  float PlaceAtTarget();  // where its top comes to, in the world
  void StartMoving();
  void Move();

  bool moverEnabled = true, hasItsLook_ = false;  // its size depends on the last potion
  int cameraTarget_ = -1;                         // that it has been placed for
  AppearLocation *previousLocation_ = nullptr, *targetLocation_ = nullptr;
  AppearAnimationState appearAnimationState_ = AppearAnimationState::None;
  float animationTime_ = -1;  // below 0: it stands
};

}  // namespace Creakhall
