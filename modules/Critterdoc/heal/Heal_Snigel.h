#pragma once
// A snail with worms in its house.
#include "modules/Critterdoc/heal/HealingGame.h"
#include "modules/Critterdoc/tools/Snailworm.h"

namespace Critterdoc {

class Heal_Snigel : public engine::Component {
 public:
  void OnStart() override;

 private:
  void WormsCorrect(float waitDelay);
  engine::Routine FinishSnail(float waitTime);
  int snailworms_ = 0;
};

}  // namespace Critterdoc
