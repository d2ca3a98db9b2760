#pragma once
// What all kinds of legs can be asked; plants without legs have these.
#include "modules/Greenvat/figure/CharacterSubcomponent.h"

namespace Greenvat {

class CharacterLegs : public CharacterSubcomponent {
 public:
  virtual bool WantsToUpdatePosition() const { return false; }
  virtual void OnScaleChange() {}
  virtual void FixAnimatedLegLength(float /*animationWeight*/) {}
  virtual bool IsDoingFootstep() const { return false; }
  virtual void ForceStep() {}
  virtual engine::Vector3 TakeStep() { return {}; }  // how far those got it that move it themselves
  virtual int TakeFootsteps() { return 0; }          // feet that came down since it was asked last

  float legLength = 0, legLengthMultiplier = 1;
};

class CharacterEmptyLegs final : public CharacterLegs {};

}  // namespace Greenvat
