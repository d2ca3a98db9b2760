#pragma once
// Walks along a path at an even speed, or stays where it is put.
#include "modules/Rollmira/customers/CharacterSubComponent.h"
#include "modules/Rollmira/customers/PathManager.h"

namespace Rollmira {

class CharacterLocoMotion final : public CharacterSubComponent {
 public:
  using Place = engine::Ref<engine::SceneObject>;
  void Fields(engine::FieldVisitor& f) override { f("walkingSpeed", walkingSpeed); }
  void Tick() override;
  void StartWalking(const engine::Ref<CharacterPath>& path, float startTime);
  void SetPosition(const Place& position);
  void StopWalking();
  bool IsWalking() const { return isWalking_; }
  bool IsWalkCompleted() const { return isWalkingComplete_; }  // in this frame
  float GetWalkTime() const { return walkTime_; }

 private:
  void SetPositionOfPath();
  void Turn(const engine::Quaternion& rotation);
  float walkingSpeed = 2, walkTime_ = -1;
  Place currentPosition_;
  engine::Ref<CharacterPath> currentPath_;
  bool isWalking_ = false, isWalkingComplete_ = false;
};

}  // namespace Rollmira
