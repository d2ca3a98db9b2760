#pragma once
// Plays an actor's poses one after the other. What is to come when a pose ends belongs to that pose: the next
// one replaces it.
#include "engine/core/Routine.h"
#include "modules/Hushwick/game/AnimateQueued.h"

namespace Hushwick {

class PosePlayer {
 public:
  explicit PosePlayer(engine::Component& owner) : owner_(owner) {}
  // From its first frame. A pose that has nothing to show ends in the next frame. Gives how long it takes.
  float Play(LightAnimationComponent* pose, engine::Action then = {}) {
    return PlayFor(pose, -1, std::move(then));
  }
  // For so many seconds, however long the pose is; below 0: its own length.
  float PlayFor(LightAnimationComponent* pose, float seconds, engine::Action then = {});
  // Something that is shown already; it doesn't keep the actor busy.
  void WaitFor(LightAnimationComponent* pose, float seconds, engine::Action then);
  void SetNext(engine::Action then) { next_ = std::move(then); }
  const engine::Action& Next() const { return next_; }
  // What was to come doesn't.
  void Stop();

  bool IsBusy() const { return busy_; }
  void SetBusy(bool busy) { busy_ = busy; }
  const LightAnimationComponent* Active() const { return active_; }  // the last one
  template <class P>
  bool IsActive(const P& pose) const {
    return pose && &*pose == active_;
  }
  template <class P>
  bool IsShowing(const P& pose) const {
    return busy_ && IsActive(pose);
  }

 private:
  engine::Routine Animating(float seconds);
  engine::Component& owner_;
  engine::Routine wait_;
  engine::Action next_;
  LightAnimationComponent* active_ = nullptr;
  bool busy_ = false;
};

}  // namespace Hushwick
