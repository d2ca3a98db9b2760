#pragma once
// A plant that lives in a room. It stands, walks where it is sent, hangs from a finger, and flies and bounces
// when it is thrown.
#include <optional>

#include "modules/Greenvat/flat/character/CharacterReactor.h"
#include "modules/Greenvat/flat/lab/CollisionManager.h"
#include "modules/Greenvat/flat/view/Particles.h"

namespace Greenvat::Flat {

struct Surroundings {
  const PlantHub& species;
  const AudioHub& sounds;
  CollisionManager& room;
  Particles& particles;
};

class CharacterPlant {
 public:
  enum class State { Idle, Walking, Jumping, Flying, Swimming };
  CharacterPlant(const Surroundings& around, const PlantSaveData& data, engine::Vector2 at,
                 bool isSeedling = false);
  CharacterPlant(const CharacterPlant&) = delete;

  PlantView view;
  CharacterVoice voice;
  CharacterReactor reactor;
  engine::Vector2 position, velocity;  // of its feet
  float size = 1.08f;                  // where the floor is nearest
  NurtureEffectType effect = NurtureEffectType::None;
  float leansTo = 0, swollen = 0;  // degrees, to what it basks in; how much larger it is than dry
  bool smashesCeiling = false;     // on this jump
  engine::Delegate<void(engine::Vector2)> onFootstep;
  engine::Delegate<void()> onCeilingSmashed;

  void SetTarget(engine::Vector2 target, bool hurries = false);  // it walks there, also off its shelf
  void StandStill() { target_.reset(); }
  bool IsFollowing() const { return target_.has_value(); }
  void Jump(engine::Vector2 start);
  void OnObjectImpact(engine::Vector2 push);  // somebody or something has hit it

  void OnTouchStart(engine::Vector2 finger);
  void OnTouchUpdate(engine::Vector2 finger) { finger_ = finger; }
  void OnTouchEnd(bool tapped);
  bool HasTouch() const { return finger_.has_value(); }

  void Tick(float seconds);
  void Paint(PlantPainter& painter) const;
  State GetState() const { return state_; }
  bool IsInAirState() const { return state_ == State::Jumping || state_ == State::Flying; }
  bool IsSwimming() const { return state_ == State::Swimming; }
  bool IsOnShelf() const { return shelf_ != nullptr; }
  float GroundY() const;  // where it stands, or would land
  float NormalizedWeight() const;

 private:
  void UpdateTouch();
  void UpdateIdle(float seconds);
  void UpdateWalking(float seconds);
  void WalkOffLedge();
  void UpdateJump(float seconds);
  void UpdateFlying(float seconds);
  void Dive();
  void UpdateSwimming(float seconds);
  float FloatingHeight() const;  // where its feet are when the water carries it
  void Bounce(engine::Vector2 wanted);
  void Land(LabShelf* shelf);
  void ShowEffect(float seconds);
  float MaxSpeed() const;

  const Surroundings around_;
  State state_ = State::Idle;
  std::optional<engine::Vector2> target_, finger_;
  engine::Vector2 grip_;  // from its feet to the finger
  bool hurries_ = false;
  LabShelf* shelf_ = nullptr;
  float floorY_;  // its place on the floor, from near to far
  float fallTime_ = 0, sinceImpact_ = 0, nextIdleCall_, sinceTap_ = 10, sinceLanding_ = 0, drip_ = 0;
  int taps_ = 0;
};

}  // namespace Greenvat::Flat
