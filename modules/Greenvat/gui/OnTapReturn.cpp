#include "modules/Greenvat/gui/OnTapReturn.h"

#include "modules/Greenvat/evolution/EvolutionManager.h"
#include "modules/Greenvat/game/SceneController.h"

namespace Greenvat {

// Who taps a seed that hovers before it means the seed. Later a veil hides it.
bool OnTapReturn::ShouldReceiveTouch(const Toolkit::STTouch& touch) {
  if (EvolutionManager::Instance() && EvolutionManager::Instance()->HasSpawnedSeed()) return false;
  return radius <= 0 || Toolkit::DistanceToRay(Owner().Position(), touch.ToRay()) < radius;
}

void OnTapReturn::ReceiveTouch(Toolkit::STTouch&) {
  const std::string& before = Game().previousLoadedSceneName;
  Sounds().PlayEffect("backButton", Owner().Position());
  SceneController::Instance()->LoadScene(before.empty() ? "Lab" : before);
}

}  // namespace Greenvat
