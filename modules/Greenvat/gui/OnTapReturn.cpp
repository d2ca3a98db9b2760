#include "modules/Greenvat/gui/OnTapReturn.h"

#include "modules/Greenvat/game/SceneController.h"

namespace Greenvat {

bool OnTapReturn::ShouldReceiveTouch(const Toolkit::STTouch& touch) {
  return radius <= 0 || Toolkit::DistanceToRay(Owner().Position(), touch.ToRay()) < radius;
}

void OnTapReturn::ReceiveTouch(Toolkit::STTouch&) {
  const std::string& before = Game().previousLoadedSceneName;
  Sounds().PlayEffect("backButton", Owner().Position());
  SceneController::Instance()->LoadScene(before.empty() ? "Lab" : before);
}

}  // namespace Greenvat
