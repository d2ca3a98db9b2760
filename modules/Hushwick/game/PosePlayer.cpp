/*
 * Runs one coroutine at a time that waits out a pose and then calls the action stored with it.
 * Starting another pose stops the old wait, so only the latest action gets called.
 */
#include "modules/Hushwick/game/PosePlayer.h"

#include <algorithm>

#include "engine/scene/Component.h"

using namespace engine;

namespace Hushwick {

float PosePlayer::PlayFor(LightAnimationComponent* pose, float seconds, Action then) {
  if (pose) pose->Animate(0);
  if (seconds < 0) seconds = pose && pose->HasAnimationToPlay() ? pose->AnimationToPlayDuration() : 0;
  WaitFor(pose, seconds, std::move(then));
  busy_ = true;
  return seconds;
}

void PosePlayer::WaitFor(LightAnimationComponent* pose, float seconds, Action then) {
  active_ = pose;
  next_ = std::move(then);
  wait_.Stop();
  if (owner_.Owner().IsActive()) wait_ = owner_.StartRoutine(Animating(seconds));
}

void PosePlayer::Stop() {
  wait_.Stop();
  next_ = {};
  busy_ = false;
}

Routine PosePlayer::Animating(float seconds) {
  // Zero seconds still waits one frame, so the action never runs inside the call that asked for
  // the pose.
  if (seconds > 0)
    co_await Seconds(seconds);
  else
    co_await NextFrame();
  busy_ = false;
  Action next = std::exchange(next_, {});  // it may ask for the next pose, and with it for another end
  next();
}

}  // namespace Hushwick
