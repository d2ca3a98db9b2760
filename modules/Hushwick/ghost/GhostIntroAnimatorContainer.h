#pragma once
// The ghost of the title, which the people's director lets fly in and shout.
#include <memory>

#include "modules/Hushwick/game/AnimateQueued.h"
#include "modules/Hushwick/game/Container.h"

namespace Hushwick {

class GhostIntroAnimatorContainer : public Container {
 public:
  void OnStart() override;
  engine::Routine AnimateIntroRoutine();  // as long as the entrance takes
  void AnimateGaspo() { Play(gaspoAnimator_); }
  void AnimateGaspo2() { Play(gaspoAnimator2_); }
  // These end whatever it was doing.
  void AnimateLeft(int frame) { Fly(flyLeftAnimator_, frame); }
  void AnimateRight(int frame) { Fly(flyRightAnimator_, frame); }
  void AnimateLeftReversed();

 private:
  using Slot = std::unique_ptr<AnimateQueued>;
  static float Play(const Slot& pose);
  void Fly(const Slot& pose, int frame);
  Slot introAnimator_, gaspoAnimator_, flyLeftAnimator_, flyRightAnimator_, gaspoAnimator2_;
};

// Beats while somebody is nervous.
class HeartBeatContainer : public Container {
 public:
  void OnEnable() override;

 private:
  void StartHeartBeat();
  void StopHeartBeat();
};

}  // namespace Hushwick
