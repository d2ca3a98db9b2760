#pragma once
// What animals of the ground do: the inner steps while they move, and what holds them together.
#include "modules/Wildmere/animals/AnimalSteps.h"

namespace Wildmere {

class TerrestrialBehaviour;

class TerrestrialBaseBehaviour : public BehaviourBase {
 public:
  explicit TerrestrialBaseBehaviour(TerrestrialBehaviour& animal);

 protected:
  TerrestrialBehaviour& terrestrial;
};

class TerrestrialIdleBehaviour final : public TerrestrialBaseBehaviour {
 public:
  using TerrestrialBaseBehaviour::TerrestrialBaseBehaviour;
  void Update() override;
};
class TerrestrialWalkBehaviour final : public TerrestrialBaseBehaviour {
 public:
  using TerrestrialBaseBehaviour::TerrestrialBaseBehaviour;
  void Start() override;
  void Update() override;
};
class TerrestrialRunBehaviour final : public TerrestrialBaseBehaviour {
 public:
  using TerrestrialBaseBehaviour::TerrestrialBaseBehaviour;
  void Start() override;
  void Update() override;
};

class TerrestrialLookAroundBehaviour final : public AnimalLookAroundBehaviour {
 public:
  explicit TerrestrialLookAroundBehaviour(TerrestrialBehaviour& animal);
  void Start() override { LookAround(0.5f); }
  void Update() override;
  bool End() override;

 private:
  TerrestrialBehaviour& terrestrial_;
};

// Whom it hunts, flees from and follows, how tired it is, and when a group plays.
class TerrestrialMoveBehaviour final : public AnimalMoveBehaviour {
 public:
  explicit TerrestrialMoveBehaviour(TerrestrialBehaviour& animal);
  void Start() override;
  void Update() override;
  bool WantsToChase();  // asked in each frame

 private:
  void ComputePlayTimes();
  void ComputeMovingTimes(bool kid);
  void ComputeChaseTimes(bool kid);
  void WatchOthers();
  void ChaseUpdate();
  void FollowUpdate();
  void LeaderUpdate();
  void Tire();
  TerrestrialBehaviour& terrestrial_;
  float playTime_ = 0, playPeriodRange_ = 0, playDuration_ = 0;
  float movementPeriod_ = 0, movementDuration_ = 1, movingTime_ = 0;
  float chaseDuration_ = 1, chaseTime_ = 0, chasePeriod_ = 0;
};

}  // namespace Wildmere
