#pragma once
// At the cloning machine: the plant watches the wheel and its little ones, and is glad when all are there.
#include "modules/Greenvat/character/CharacterSceneController.h"
#include "modules/Greenvat/stations/cloning/CloningMachineController.h"

namespace Greenvat {

class CharacterCloningMachineController final : public CharacterSceneController {
 public:
  enum class CloningState { Idle, LookingAtWheel, LookingAtSeedling, AllSeedlingsOut, ExitingScene };
  void Tick(float seconds) override;
  CloningState GetState() const { return state_; }

 private:
  void Setup() override { station_ = &CloningMachineController::Station(); }
  bool IsInterestedInBeingActive(CloningState state) const;
  void Start(CloningState state);
  void End(bool endedDueToHigherPrioState);
  void WatchWheel();
  void WatchAll();
  float SinceLastSeedling() const { return now_ - lastSeedling_; }

  const CloningMachineController* station_ = nullptr;
  CloningState state_ = CloningState::Idle;
  float now_ = 0, startTime_ = 0, lastSeedling_ = -42, seenInteraction_ = -42, lastTouchTime_ = -1,
        touchStartTime_ = -42;
  bool happy_ = false;
};

}  // namespace Greenvat
