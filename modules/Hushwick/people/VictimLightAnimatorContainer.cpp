/*
 * While its flag is on, tests in each frame whether its collider overlaps the ghost's, and has the
 * ghost check whether it is seen.
 */
#include "modules/Hushwick/people/VictimLightAnimatorContainer.h"

#include "engine/physics2d/Collider2D.h"
#include "modules/Hushwick/ghost/GhostContainer.h"

using namespace engine;

namespace Hushwick {

void VictimLightAnimatorContainer::OnFrame() {
  if (!activeTrigger_ || !GhostContainer::instance) return;
  Ref<Collider2D> cone = Get<Collider2D>(), ghost = GhostContainer::instance->Get<Collider2D>();
  if (cone && ghost && cone->Overlaps(*ghost)) GhostContainer::instance->CheckVisibleWhenSpotted();
}

void VictimLightAnimatorContainer::Activate() {
  StopRoutine("ActivateAfterSeconds");
  activeTrigger_ = true;
}
void VictimLightAnimatorContainer::Inactivate() {
  // A wait begun earlier would otherwise switch the flag on again after this call.
  StopRoutine("ActivateAfterSeconds");
  activeTrigger_ = false;
}
void VictimLightAnimatorContainer::InactivateForSeconds(float seconds) {
  // This also ends the previous wait, so the last call counts.
  Inactivate();
  StartRoutine(ActivateAfterSeconds(seconds), "ActivateAfterSeconds");
}
Routine VictimLightAnimatorContainer::ActivateAfterSeconds(float seconds) {
  co_await Seconds(seconds);
  activeTrigger_ = true;
}

}  // namespace Hushwick
