#pragma once
// The light of somebody's torch: a ghost in it is seen.
#include "modules/Hushwick/game/Container.h"

namespace Hushwick {

class VictimLightAnimatorContainer : public Container {
 public:
  void OnFrame() override;
  void Activate();
  void Inactivate();
  void InactivateForSeconds(float seconds);

 private:
  engine::Routine ActivateAfterSeconds(float seconds);
  bool activeTrigger_ = true;
};

}  // namespace Hushwick
