/*
 * Declares the pet's container, with five animation lists set through Fields and one animator for
 * each, which stay null until OnStart. Its handlers are private and are reached through the bus,
 * the touch parser and the pose callbacks.
 */
#pragma once
// The pet: it isn't always impressed by a small shout, and likes what the ghost likes.
#include "modules/Hushwick/game/PosePlayer.h"
#include "modules/Hushwick/touch/TouchInputParser.h"

namespace engine {
class ParticleSystem;
}

namespace Hushwick {

class SnakeContainer : public Container {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnStart() override;

 private:
  using Slot = std::unique_ptr<AnimateQueued>;
  void Reset();
  void AnimateIdle();
  void OnRelease(VTouch* touch, bool inside);
  void React();
  void Eat();
  Animations reactionAnimations, reactionAnimations2, scareGhostAnimations, idleAnimations, intAnimations;
  Slot reactionAnimator_, reactionAnimator2_, scareGhostAnimator_, idleAnimator_, intAnimator_;
  engine::Ref<engine::ParticleSystem> intPart;
  engine::Ref<engine::SceneObject> postScareTransform;
  float scareDelay = 1;
  // Goes 0, 1, 2 and back to 0, and only while reactionAnimations2 has something to play. Reset
  // leaves it alone, so disabling and enabling don't restart the round.
  int timesScared_ = 0;
  engine::Ref<TouchInputParser> touch_;
  PosePlayer poses_{*this};
};

}  // namespace Hushwick
