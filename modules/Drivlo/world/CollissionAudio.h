#pragma once
// Knocks where it is hit, louder the harder; never two knocks at once in the whole world.
#include "engine/core/Fields.h"
#include "engine/physics3d/Contact3D.h"
#include "engine/scene/Component.h"
#include "toolkit/visit/Visit.h"

namespace Drivlo {

class CollissionAudio final : public engine::Component, public engine::IContact3DHandler {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnContactBegin(const engine::Contact3D& contact) override;

 private:
  static constexpr double minImpactInterval_ = 0.05;
  static inline Toolkit::PerVisit<double> lastImpactTime_;
  float impactMin = 2, impactMid = 9, impactMax = 40;
  float impactMinPitch = 0.6f, impactMaxPitch = 1.2f, impactRandomPitch = 0.1f;
  float impactMinVolume = 0.1f, impactMaxVolume = 0.45f, impactRandomVolume = 0.15f;
};

}  // namespace Drivlo
