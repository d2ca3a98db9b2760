/*
 * Splits a bird's life into a step for the air and one for the perch; both act on the same
 * FlyerBehaviour, which must outlive them.
 */
#pragma once
// What birds do.
#include "modules/Wildmere/animals/AnimalSteps.h"

namespace Wildmere {

class FlyerBehaviour;

class FlyerMoveBehaviour final : public AnimalMoveBehaviour {
 public:
  explicit FlyerMoveBehaviour(FlyerBehaviour& bird);
  void Start() override;
  void Update() override;
  void LateUpdate() override;

 private:
  void Fly();
  void FlyIn();
  void Land();
  bool IsHeadingForPerch() const;
  FlyerBehaviour& flyer_;
  float timeToGlide_ = 0;
  // Once set, it no longer circles to lose height; Fly and Land clear it.
  bool towardsTree_ = false;
};

// On its perch.
class FlyerIdleBehaviour final : public AnimalIdleBehaviour {
 public:
  explicit FlyerIdleBehaviour(FlyerBehaviour& bird);
  void Start() override;
  void Update() override;
  void LateUpdate() override;

 private:
  FlyerBehaviour& flyer_;
  float timeToPeck_ = 0;
};

}  // namespace Wildmere
