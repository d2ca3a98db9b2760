#pragma once
// Somebody who has been chased too often: he runs out of the house as the next room is seen.
#include <memory>

#include "modules/Hushwick/game/AnimateQueued.h"
#include "modules/Hushwick/game/Container.h"

namespace Hushwick {

class DoorContainer;
class VictimPoses;

class RunOutOfDoorAnimatorContainer : public Container {
 public:
  RunOutOfDoorAnimatorContainer();
  ~RunOutOfDoorAnimatorContainer() override;
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override { Listen(Events::FadeToClear, this, &RunOutOfDoorAnimatorContainer::RunOut); }
  void Initialize(const DoorContainer& door, float speed, const std::string& animation,
                  const std::string& victim);

 private:
  void RunOut(float) { StartRoutine(Run()); }
  engine::Routine Run();
  std::unique_ptr<VictimPoses> can_;
  float moveSpeed_ = 0, doorOffset = 3, defaultY = -1.651726f, defaultZ = -1.912931f;
};

}  // namespace Hushwick
