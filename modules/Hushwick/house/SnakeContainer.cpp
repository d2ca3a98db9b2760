/*
 * Plays the pet's poses in answer to events. OnStart builds one animator for each list of
 * animations and goes to idle through Reset. React and Eat each play a single pose and hand over
 * Reset as the callback, so both lead back to idle. A touch does not play a pose itself: it marks
 * the touch as busy and broadcasts, and Reset clears the mark.
 */
#include "modules/Hushwick/house/SnakeContainer.h"

#include "engine/core/Fields.h"
#include "engine/particles/ParticleSystem.h"

using namespace engine;

namespace Hushwick {

void SnakeContainer::Fields(FieldVisitor& f) {
  f("reactionAnimations", reactionAnimations), f("reactionAnimations2", reactionAnimations2);
  f("scareGhostAnimations", scareGhostAnimations), f("idleAnimations", idleAnimations),
      f("intAnimations", intAnimations);
  f("intPart", intPart), f("postScareTransform", postScareTransform), f("scareDelay", scareDelay);
}

void SnakeContainer::OnEnable() {
  Listen(Events::SmallGaspoFinished, this, &SnakeContainer::React);
  Listen(Events::DogTreat, this, &SnakeContainer::Eat);
  // The first enabling comes before OnStart has built the animators, and OnStart does its own
  // Reset; a later enabling has to return to idle from here.
  if (idleAnimator_) Reset();
}

void SnakeContainer::OnStart() {
  auto make = [this](const Animations& animations) {
    return std::make_unique<AnimateQueued>(animations, &Owner());
  };
  reactionAnimator_ = make(reactionAnimations);
  reactionAnimator2_ = make(reactionAnimations2);
  scareGhostAnimator_ = make(scareGhostAnimations);
  idleAnimator_ = make(idleAnimations);
  intAnimator_ = make(intAnimations);
  touch_ = Get<TouchInputParser>();
  if (touch_) touch_->OnRelease = {this, &SnakeContainer::OnRelease};
  Reset();
}

void SnakeContainer::Reset() {
  if (intPart) {
    intPart->Stop();
    intPart->Owner().SetActive(false);
  }
  if (touch_) touch_->touchBusy = false;
  AnimateIdle();
}
void SnakeContainer::AnimateIdle() { poses_.Play(idleAnimator_.get(), {this, &SnakeContainer::AnimateIdle}); }

void SnakeContainer::OnRelease(VTouch*, bool) {
  // No null check is needed, because this handler is installed only on an existing touch_.
  touch_->touchBusy = true;
  Bus::Broadcast(Events::GaspoButtonPressed, false);
}

// The first shout of three is answered: the ghost flees.
void SnakeContainer::React() {
  // Both flags are read before the counter moves on. With reactionAnimations2 filled, counts 0, 1
  // and 2 give the scare, the second reaction and the ordinary one, then it starts over. Without
  // postScareTransform, count 0 gives the ordinary reaction but still uses up its turn. With
  // reactionAnimations2 empty, the ordinary reaction is the only one.
  bool answers = reactionAnimator2_->HasAnimations() && timesScared_ == 0 && postScareTransform;
  bool second = reactionAnimator2_->HasAnimations() && timesScared_ == 1;
  if (reactionAnimator2_->HasAnimations()) timesScared_ = (timesScared_ + 1) % 3;
  if (answers)
    Bus::Broadcast(Events::SnakeScare, postScareTransform->Position(), scareDelay);
  else
    Bus::Broadcast(Events::NormalSnakeReaction);
  AnimateQueued* pose = answers  ? scareGhostAnimator_.get()
                        : second ? reactionAnimator2_.get()
                                 : reactionAnimator_.get();
  poses_.Play(pose, {this, &SnakeContainer::Reset});
}

void SnakeContainer::Eat() {
  if (intPart) {
    intPart->Owner().SetActive(true);
    intPart->Play();
  }
  if (touch_) touch_->touchBusy = true;
  poses_.Play(intAnimator_.get(), {this, &SnakeContainer::Reset});
}

}  // namespace Hushwick
