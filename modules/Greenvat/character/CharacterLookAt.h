#pragma once
// What a plant's head and eyes are turned to: a place, a thing or somebody. It looks there until it is told
// something else, or for so many seconds.
#include <optional>

#include "engine/scene/SceneObject.h"

namespace Greenvat {

class CharacterPlant;

class CharacterLookAt {
 public:
  using Vector3 = engine::Vector3;
  enum class State { None, Collider, Position, Transform };
  static constexpr float kNever = -1;

  void LookAtPosition(const Vector3& position, float weight, float autoStopLookingAfterXSeconds = kNever);
  void LookAtTransform(engine::Ref<engine::SceneObject> transform, const Vector3& offset, float weight,
                       float autoStopLookingAfterXSeconds = kNever);
  void LookAtCollider(engine::Ref<engine::SceneObject> collider, float weight,
                      float autoStopLookingAfterXSeconds = kNever);
  // It looks at the last place for a while.
  void Stop(float timeToContinueLookAtAfterStop = 1);
  std::optional<Vector3> GetLookAtPosition() const;
  void Tick(float seconds);

  State GetState() const { return state_; }
  float Weight() const { return weight_; }  // how far it has turned there; 0 to 1
  const Vector3& LastLookAtPosition() const { return lastLookAtPosition_; }
  bool DoingLookAt() const { return doingLookAt_; }

 private:
  void Begin(State next, float weight, float autoStop);
  State state_ = State::None;
  Vector3 positionToLookAt_, offset_, lastLookAtPosition_;
  engine::Ref<engine::SceneObject> watched_;
  float now_ = 0, setLookAtTime_ = 0, lastLookAtTime_ = -100, lookAtWeight_ = 1, weight_ = 0,
        autoStopLookingAfterXSeconds_ = kNever, timeToContinueLookAtAfterStop_ = 1;
  bool doingLookAt_ = false;
};

}  // namespace Greenvat
