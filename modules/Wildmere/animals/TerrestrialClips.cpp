// How an animal of the ground looks while it moves: standing, walking, running and swimming are blended.
#include "engine/core/Time.h"
#include "modules/Wildmere/animals/TerrestrialBehaviour.h"

using namespace engine;

namespace Wildmere {

// In at its beginning and out at its end.
void TerrestrialBehaviour::BlendWaitingAnimation() {
  if (!waitForAnimation || !HasActiveAnimation()) {
    // Without a waiting clip its weight falls by 10 a second, so a full one is gone in a tenth of
    // a second.
    currentAnimationBlend = MoveTowards(currentAnimationBlend, 0, 10 * Time::DeltaTime());
    return;
  }
  // The lower bound on the fade prevents a division by zero. With a fade of 0.2 and a length of 2
  // seconds, the weight is 0.5 both at 0.1 and at 1.9.
  const float t = ActiveTime(), fade = std::max(0.01f, fadeAnimationTime), end = animationDuration;
  currentAnimationBlend = t < fade         ? Clamp01(t / fade)
                          : t > end - fade ? 1 - Clamp01((t - (end - fade)) / fade)
                                           : 1;
  if (t >= end) StopAnimation(0.1f);
}

void TerrestrialBehaviour::BlendMotion() {
  const Movement& mover = Mover();
  const float seconds = Time::DeltaTime(), turning = std::abs(mover.RotationVelocity);
  // An animal turning on the spot gets a made-up speed of up to 0.5, which is just enough to
  // replace standing by walking.
  if (mover.RealVelocityMagnitude != 0)
    speed_ = mover.RealVelocityMagnitude;
  else
    speed_ = MoveTowards(speed_, turning > 1 ? std::min(turning / 5, 1.0f) * 0.5f : 0, 10 * seconds);
  swimingBlend = (1 - currentAnimationBlend) * Clamp01(mover.swimingBlend);
  const float rest = 1 - currentAnimationBlend - swimingBlend, stands = Clamp01(1 - 2 * speed_),
              walk = 1.2f * mover.walkSpeed;
  idleBlend = rest * stands;
  // Walking has full weight up to 1.2 times the walking speed, then gives way to running over 30%
  // of the remaining span. With speeds of 1 and 4.2, it is halved at 1.65 and gone at 2.1.
  walkBlend = Clamp01(1 - (speed_ - walk) / ((mover.runSpeed - walk) * 0.3f)) * (rest - idleBlend);
  runBlend = rest - idleBlend - walkBlend;
  float swims = swimingBlend;
  if (!IdleSwimingAnimation.empty()) {
    SetAnimationBlend(IdleSwimingAnimation, swims * stands);
    swims -= swims * stands;
  }
  SetAnimationBlend(SwimAnimation, swims);
  SetAnimationBlend(IdleName(), idleBlend);
  SetAnimationBlend(walkAnimationName, walkBlend);
  SetAnimationBlend(runAnimationName, runBlend);
  if (IdleName() != OriginalIdleName()) SetAnimationBlend(OriginalIdleName(), 0);
  SetAnimationSpeed(walkAnimationName, Clamp01(speed_ / walk) * 0.3f + 0.7f);
  SetAnimationSpeed(runAnimationName, Clamp01(speed_ / mover.runSpeed) * (RunAnimationSpeed - 0.7f) + 0.7f);
}

// The waiting clip's weight must be settled first, because BlendMotion shares out what it leaves.
void TerrestrialBehaviour::AnimationUpdate() {
  BlendWaitingAnimation();
  BlendMotion();
  ClearActiveWhenOver();
}

}  // namespace Wildmere
