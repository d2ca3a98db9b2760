#pragma once
// Goes to the foot of a tree, lies down there, and sleeps until its time is over.
#include "modules/Wildmere/animals/BehaviourBase.h"

namespace Wildmere {

class SleepingBehaviour final : public BehaviourBase {
 public:
  using BehaviourBase::BehaviourBase;
  bool End() override;
  bool EndUpdate() override;
  bool IsAsleep() const { return state_ == State::GOING_TO_SLEEP || state_ == State::SLEEPING; }
  void Breathe();  // in or out

 protected:
  void AwakenStart() override;
  void AwakenUpdate() override;

 private:
  enum class State { WALKING, WALKING_TO_SLEEP_SPOT, GOING_TO_SLEEP, SLEEPING, WAKING_UP };
  void GoToSleepSpot();
  void FallAsleep();
  void WakeUp(float fadeLength);
  void Lie();
  State state_ = State::GOING_TO_SLEEP;
  float wakeCheckTimer_ = 0, timeOutsideWater_ = 0;
  Vector3 sleepSpot_;
  bool showsSleep_ = false;  // with a sign at each breath
};

}  // namespace Wildmere
