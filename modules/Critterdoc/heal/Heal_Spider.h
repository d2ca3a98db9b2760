#pragma once
// Many sore eyes, and a dropper. They all look at it.
#include "modules/Critterdoc/heal/HealingGame.h"
#include "modules/Critterdoc/tools/Eye.h"
#include "modules/Critterdoc/tools/FlaskNew.h"

namespace Critterdoc {

class Heal_Spider : public engine::Component {
 public:
  int eyesAmount = 0;  // sore ones
  void OnStart() override;
  void Finish(float waitTime);  // the dropper leaves, and takes so long

 private:
  void GrabbedFlask(bool isGrabbed);
  bool EyesCorrect();
  engine::Routine FinishIE(float waitTime);
  engine::Ref<FlaskNew> MyFlask;
  std::vector<engine::Ref<Eye>> eyes_;
  engine::Ref<engine::SceneObject> animal_;
};

}  // namespace Critterdoc
