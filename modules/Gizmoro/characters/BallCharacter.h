#pragma once
// A rider on a big ball that paints the ground.
#include "modules/Gizmoro/characters/Character.h"

namespace engine {
class Animator;
class AudioSource;
class ParticleSystem;
}  // namespace engine

namespace Gizmoro {

class BallCharacter : public Character {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void willDeactivateCharacter() override;
  void ToggleSwitch(bool active) override;
  bool SwitchValue() override { return isPainting_; }

 private:
  void Paint(float soundSpeed);
  void TurnRider();
  engine::Ref<engine::SceneObject> ball, character;
  engine::Ref<engine::Animation> furBall;  // the brush
  engine::Ref<engine::ParticleSystem> splatter;
  engine::Ref<engine::Animator> rider_;
  engine::Ref<engine::AudioSource> rolling;
  engine::Vector3 rubberBandPosition_;  // trails behind it; the rider looks away from it
  float speed_ = 0, bumpTimer_ = 0;
  int lastX_ = 1000, lastZ_ = 1000;
  bool isPainting_ = true;
};

}  // namespace Gizmoro
