/*
 * Counts the worms at the start, takes one off for each callback, and at zero shuts off input and
 * leaves for the feeding, after the delay from the last callback plus three seconds.
 */
#include "modules/Critterdoc/heal/Heal_Snigel.h"

using namespace engine;

namespace Critterdoc {

void Heal_Snigel::OnStart() {
  std::vector<Ref<Snailworm>> worms = World::FindAll<Snailworm>();
  for (const Ref<Snailworm>& worm : worms) worm->CorrectCallback.Add(this, &Heal_Snigel::WormsCorrect);
  snailworms_ = static_cast<int>(worms.size());
}

void Heal_Snigel::WormsCorrect(float waitDelay) {
  if (--snailworms_ == 0) StartRoutine(FinishSnail(waitDelay));
}

// The last one has time to crawl off.
Routine Heal_Snigel::FinishSnail(float waitTime) {
  BlockInput();
  BeGlad();
  co_await Seconds(waitTime + 3);
  GoToFeeding();
}

}  // namespace Critterdoc
