#pragma once
// On land like the others; in deep water it dives now and then, and stays at the bottom for a while.
#include "modules/Wildmere/animals/TerrestrialBehaviour.h"

namespace Wildmere {

class BeaverBehaviour final : public TerrestrialBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

 protected:
  void SwimUpdate() override;

 private:
  void Dive();
  void SwimUp();
  void Rise();  // or sink, on the way
  engine::Vector2 m_TimeBellowWaterInterval{2, 4}, m_TimeOverWaterInterval{4, 8};
  float m_DiveAnimationSpeed = 0.5f, m_SwimUpAnimationSpeed = 0.8f;  // seconds a unit of depth
  float timeOverWater_ = 3, timeBellowWater_ = -1;
  float from_ = 0, to_ = 0, way_ = 1, duration_ = 1;  // of the vertical move
};

}  // namespace Wildmere
