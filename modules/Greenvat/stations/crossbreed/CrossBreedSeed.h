#pragma once
// A seed from a bag: it grows out below, falls onto a rail, rolls to the funnel and hops into the bottle,
// where its species appears.
#include <vector>

#include "engine/animation/Curve.h"
#include "engine/scene/SceneObject.h"
#include "modules/Greenvat/plants/PlantHub.h"

namespace Greenvat {

// Where seeds roll: from its high end to the funnel.
struct SeedRail {
  engine::Vector2 from, to;
  void Fields(engine::FieldVisitor& f);
  bool Covers(float x) const;
  float HeightAt(float x) const;
};

class CrossBreedSeed {
 public:
  using Vector3 = engine::Vector3;
  enum class StateEnum { None, Appear, Hide, Fall };
  static constexpr float LIFETIME = 2;
  explicit CrossBreedSeed(engine::Ref<engine::SceneObject> look) : object_(std::move(look)) {}
  ~CrossBreedSeed();
  CrossBreedSeed(const CrossBreedSeed&) = delete;

  void Appear(engine::SceneObject& pivot, int32_t type, SeedType look);
  // How far its bag is pulled.
  void SetWeight(float appearWeight) { weight_ = engine::Clamp01(appearWeight); }
  void Pressed() { pressed_ = true; }  // its bag was only tapped: it is squeezed out
  void FallStart();                    // once it has come out
  void HideStart();
  // True in the frame in which it gets into the funnel.
  bool Tick(float seconds, const std::vector<SeedRail>& rails, const Vector3& funnel);
  bool IsFree() const { return state == StateEnum::None; }
  int32_t plantType = 0;

 private:
  void Grow(float seconds);
  bool Fall(float seconds, const std::vector<SeedRail>& rails, const Vector3& funnel);
  void Roll(float seconds, const SeedRail& rail);
  void Hop(float seconds, const Vector3& funnel);
  void ReadyForRelease();

  engine::Ref<engine::SceneObject> object_, pivot_;
  StateEnum state = StateEnum::None;
  Vector3 position_, velocity_;
  const SeedRail* rail_ = nullptr;
  float weight_ = 0, shownWeight_ = 0, time_ = 0, scale_ = 0, life_ = 0, turn_ = 0;
  bool fallAfterAppear_ = false, isHopping_ = false, pressed_ = false;
};

}  // namespace Greenvat
