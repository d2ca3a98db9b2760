#pragma once
// Knocks when it hits something, louder the harder; never two knocks at once in the whole world.
#include "engine/physics3d/Contact3D.h"
#include "engine/scene/Component.h"

namespace Drivlo {

class CollissionAudio final : public engine::Component, public engine::IContact3DHandler {
 public:
  void OnCreate() override;
  void OnContactBegin(const engine::Contact3D& contact) override;
  static void CleanStaticObjects() { lastImpactTime = 0; }

 private:
  static inline double lastImpactTime = 0;
};

}  // namespace Drivlo
