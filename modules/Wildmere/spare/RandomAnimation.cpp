/*
 * Crossfades to a random clip of its object's Animation every few seconds, from a list read once
 * in OnStart.
 */
#include "modules/Wildmere/spare/RandomAnimation.h"

#include "engine/core/Random.h"

using namespace engine;

namespace Wildmere {

void RandomAnimation::OnStart() {
  animations_ = Get<Animation>()->States();
  StartRoutine(Animate());
}

Routine RandomAnimation::Animate() {
  // Without clips the routine ends at once; otherwise it goes on, and may pick the same clip twice
  // running.
  while (!animations_.empty()) {
    co_await Seconds(Random::Range(2.0f, 5.0f));
    const Ref<AnimationState>& next =
        animations_[static_cast<size_t>(Random::Range(0, static_cast<int>(animations_.size())))];
    next->speed = Random::Range(0.8f, 1.5f);
    Get<Animation>()->CrossFade(next->Name(), 0.1f);
  }
}

}  // namespace Wildmere
