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
  bool IsDoingFootstep() const override { return !footSteppingLegs_.empty(); }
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

  std::vector<std::unique_ptr<CharacterLeg>> legs_;
  std::vector<int> footSteppingLegs_;
  int footSteppingLeg_ = -1, lastFootStepLeg_ = -1, maxFootstepingLegs_ = 0, footstepCountWhileStopped_ = 0;
  float lastFootStepTime_ = 0, stoppedMovingTime_ = 0;
  int landed_ = 0;
};

}  // namespace Greenvat
