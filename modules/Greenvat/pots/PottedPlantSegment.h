#pragma once
// A piece of a plant in a pot. It stands on the one below, grows, trembles when it is poked, and leans
// towards who passes by.
#include "engine/core/Random.h"
#include "engine/scene/SceneObject.h"

namespace Greenvat {

class PottedPlantSegment {
 public:
  using Vector3 = engine::Vector3;
  PottedPlantSegment(engine::Ref<engine::SceneObject> object, float height, engine::RandomSource& random);
  ~PottedPlantSegment();
  PottedPlantSegment(const PottedPlantSegment&) = delete;

  void Tick(const Vector3& parentPivot, float seconds);
  Vector3 Pivot() const { return object_->TransformPoint({0, height_, 0}); }  // of the one above
  Vector3 Center() const { return object_->TransformPoint({0, height_ / 2, 0}); }
  engine::SceneObject& Object() const { return *object_; }

  void PrepareGrow() { clip_ = Clip::PrepareGrow, time_ = 0; }
  void PrepareGrowEnd() { PlayGrowReaction(0, 1.5f); }
  void Grow();
  bool IsGrowing() const { return clip_ == Clip::Grow; }
  void PlayGrowReaction(float wait, float speed) { Play(Clip::GrowReaction, wait, speed); }
  void AnimatePoke(float speed, float delay);
  void LookAtPos(const Vector3& position, float weight);
  float TakeMovement();  // how much it has moved lately
  void SetScale(float scale) { silhouette_ = scale; }

 private:
  enum class Clip { None, Grow, PrepareGrow, GrowReaction, Poke };
  void Play(Clip clip, float wait, float speed);
  void Pose(float& wide, float& high, float& tilt) const;
  engine::Ref<engine::SceneObject> object_;
  float height_;
  Clip clip_ = Clip::None, next_ = Clip::None;
  float time_ = 0, speed_ = 1, wait_ = -1, nextSpeed_ = 1, _movementRef = 0, silhouette_ = 1;
  float lean_ = 0, wantedLean_ = 0, startTurn_, _uniqueRandRotSpeed;
};

}  // namespace Greenvat
