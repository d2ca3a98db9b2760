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
  if (idleAnimator) Reset();
}

void SnakeContainer::OnStart() {
  auto make = [this](const Animations& animations) {
    return std::make_unique<AnimateQueued>(animations, &Owner());
  };
  reactionAnimator = make(reactionAnimations);
  reactionAnimator2 = make(reactionAnimations2);
  scareGhostAnimator = make(scareGhostAnimations);
  idleAnimator = make(idleAnimations);
  intAnimator = make(intAnimations);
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
void SnakeContainer::AnimateIdle() { poses_.Play(idleAnimator.get(), {this, &SnakeContainer::AnimateIdle}); }

void SnakeContainer::OnRelease(VTouch*, bool) {
  touch_->touchBusy = true;
  Bus::Broadcast(Events::GaspoButtonPressed, false);
}

// The first shout of three is answered: the ghost flees.
void SnakeContainer::React() {
  bool answers = reactionAnimator2->HasAnimations() && timesScared == 0 && postScareTransform;
  bool second = reactionAnimator2->HasAnimations() && timesScared == 1;
  if (reactionAnimator2->HasAnimations()) timesScared = (timesScared + 1) % 3;
  if (answers)
    Bus::Broadcast(Events::SnakeScare, postScareTransform->Position(), scareDelay);
  else
    Bus::Broadcast(Events::NormalSnakeReaction);
  AnimateQueued* pose = answers  ? scareGhostAnimator.get()
                        : second ? reactionAnimator2.get()
                                 : reactionAnimator.get();
  poses_.Play(pose, {this, &SnakeContainer::Reset});
}

void SnakeContainer::Eat() {
  if (intPart) {
    intPart->Owner().SetActive(true);
    intPart->Play();
  }
  if (touch_) touch_->touchBusy = true;
  poses_.Play(intAnimator.get(), {this, &SnakeContainer::Reset});
}

}  // namespace Hushwick
