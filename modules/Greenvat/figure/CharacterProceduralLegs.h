#pragma once
// Decides which leg steps when: the one whose foot is farthest from where it belongs, and never all at once.
#include <memory>
#include <vector>

#include "modules/Greenvat/figure/CharacterLeg.h"
#include "modules/Greenvat/figure/CharacterLegs.h"

namespace Greenvat {

class CharacterProceduralLegs final : public CharacterLegs {
 public:
  void AddLeg(engine::Ref<engine::SceneObject> hip);
  bool IsWhole() const;  // every leg has a foot
  void Setup() override;
  void Tick() override;
  void OnJumpStart() override;
  void OnJumpEnd() override;
  void OnFlyStart() override;
  void OnFlyEnd() override;
  void OnScaleChange() override;
  bool IsDoingFootstep() const override { return !_footSteppingLegs.empty(); }
  void ForceStep() override;
  int TakeFootsteps() override { return std::exchange(landed_, 0); }

  bool IsDominantLeg(const CharacterLeg& leg) const;
  void OnFootstep() { ++landed_; }
  float maxLegDeformation = 0;

 private:
  float ComputeLegLength() const;
  int FindLegToStepToBalance() const;
  void StartFootstepOnLeg(int leg);
  void FinishSteps();
  void StartSteps();
  void RescueStretchedLeg();

  std::vector<std::unique_ptr<CharacterLeg>> legs;
  std::vector<int> _footSteppingLegs;
  int _footSteppingLeg = -1, _lastFootStepLeg = -1, _maxFootstepingLegs = 0, _footstepCountWhileStopped = 0;
  float _lastFootStepTime = 0, _stoppedMovingTime = 0;
  int landed_ = 0;
};

}  // namespace Greenvat
