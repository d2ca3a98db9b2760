#pragma once
// On land like the others; in deep water it dives now and then, and stays at the bottom for a while.
#include "modules/Wildmere/animals/TerrestrialBehaviour.h"

namespace Wildmere {

class BeaverBehaviour final : public TerrestrialBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  bool IsDiving() const { return timeBellowWater_ > 0; }

 protected:
  void SwimUpdate() override;

 private:
  bool SwimVertically();  // true: it has come to where it wanted
  void TiltBody();
  void StayBelow(bool isThere);
  void StayAbove(bool isThere);
  void Dive();
  void SwimUp();
  float WaterDepth() const;
  engine::Routine WaitAndShoot(float time);

  Vector2 TimeBellowWaterInterval{2, 4}, TimeOverWaterInterval{4, 8};
  std::string DiveAnimation = "Dive";
  float DiveAnimationSpeed = 0.5f, SwimUpAnimationSpeed = 0.8f;  // seconds a unit of depth
  float swimFrom_ = 0, swimTo_ = 0, swimAnimationTime_ = 0, currentSwimDuration_ = 1;
  float timeOverWater_ = -1, timeBellowWater_ = -1, targetSwimDepth_ = 1, preDiveDuration_ = 0.5f,
        swimAngle_ = 0;
};

}  // namespace Wildmere
