#pragma once
// What all animals do.
#include "modules/Wildmere/animals/BehaviourBase.h"

namespace Wildmere {

class AnimalIdleBehaviour : public BehaviourBase {
 public:
  using BehaviourBase::BehaviourBase;
  void Start() override;
  void Update() override;
};

class AnimalLookAroundBehaviour : public BehaviourBase {
 public:
  using BehaviourBase::BehaviourBase;
  void Start() override;
  void Update() override;

 protected:
  void LookAround(float fadeLength);
};

class AnimalMoveBehaviour : public BehaviourBase {
 public:
  using BehaviourBase::BehaviourBase;
  void Update() override;
};

// To the nearest edge of the map, and away.
class AnimalDieBehaviour : public BehaviourBase {
 public:
  using BehaviourBase::BehaviourBase;

 protected:
  void AwakenStart() override;
  void AwakenUpdate() override;
};

// To its new home; who doesn't find it leaves the map.
class AnimalEmigrateBehaviour : public BehaviourBase {
 public:
  using BehaviourBase::BehaviourBase;

 protected:
  void AwakenStart() override;
  void AwakenUpdate() override;
};

}  // namespace Wildmere
