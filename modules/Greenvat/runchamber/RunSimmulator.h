#pragma once
// A copy of the plant at hand runs laps along a loop of waypoints: the children of the object that has both
// of these.
#include "engine/scene/Component.h"
#include "modules/Greenvat/character/CharacterPlant.h"

namespace Greenvat {

class Lane : public engine::Component {
 public:
  // Where the runner goes next; it has passed a waypoint once it is near.
  engine::SceneObject& Play(const engine::Vector3& header);

 private:
  int child_ = 0;
};

class RunSimmulator : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("maxSpeed", maxSpeed), f("isOutside", isOutside); }
  void OnStart() override { StartRoutine(Run()); }

 private:
  engine::Routine Run();
  float maxSpeed = 5;
  bool isOutside = false;  // beyond the walls, where it isn't heard
  engine::Vector3 target_;
  engine::Ref<CharacterPlant> plant_;
};

}  // namespace Greenvat
