#pragma once
// A seed from a bag: it grows out below, falls onto a rail, rolls along it and hops into the bottle, where
// its species appears.
#include <vector>

#include "engine/animation/Curve.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "modules/Greenvat/plants/PlantHub.h"
#include "toolkit/motion/Curves.h"

namespace Greenvat {

// Where seeds roll: from its high end to the bottle.
struct SeedRail {
  engine::Vector2 from, to;
  void Fields(engine::FieldVisitor& f);
  float DistanceTo(float x) const;
  float HeightAt(float x) const;
};

class CrossBreedSeed : public engine::Component {
 public:
  using Vector3 = engine::Vector3;
  enum class StateEnum { None, Appear, Hide, Fall };
  enum class Event { None, ReachesBottle, TapsBottle };
  static constexpr float LIFETIME = 2;
  void Fields(engine::FieldVisitor& f) override;

  void Appear(engine::SceneObject& pivot, int32_t type, SeedType look);
  void SetWeight(float appearWeight) { weight_ = appearWeight; }  // how far its bag is pulled
  void Pressed() { pressed_ = true; }  // its bag was only tapped: it is squeezed out
  void FallStart();                    // once it has come out
  void HideStart();
  Event Tick(float seconds, const std::vector<SeedRail>& rails, const Vector3& target);
  bool IsFree() const { return state_ == StateEnum::None; }
  int32_t plantType = 0;

 private:
  void Grow(float seconds);
  void Shrink(float seconds);
  void StartFalling();
  Event Fall(float seconds, const std::vector<SeedRail>& rails, const Vector3& target);
  void Drop(float seconds, const std::vector<SeedRail>& rails);
  bool Roll(float seconds, const Vector3& target);  // true when it is there
  void SetTargetPosition(const Vector3& target);
  Event Hop(float seconds, const Vector3& target);
  void ScaleTo(float scale, float share);
  void ReadyForRelease();

  // Below the bag, and how large: as it comes out, by how far the bag is pulled, and when that is tapped.
  engine::Curve onAppearOffsetCurve, pulledOffsetCurve, pressedOffsetCurve;
  Toolkit::Vector2AnimationCurve onAppearScaleCurve, pulledScaleCurve, pressedScaleCurve;

  StateEnum state_ = StateEnum::None;
  engine::Ref<engine::SceneObject> appearPivot_;
  const SeedRail* rail_ = nullptr;
  Vector3 velocity_, fallingVelocity_, angularVelocity_, hideLocalToPivotPosition_;
  float weight_ = 0, appearWeight_ = 0, appearTime_ = 0, lifeTimer_ = 0, goingInsideBottleTime_ = -1;
  bool fallAfterAppear_ = false, pressed_ = false, hasPlayedBottleTapAnimation_ = false;
};

}  // namespace Greenvat
