/*
 * Listens to the particle system on its own object and answers each hit through the kitchen's two
 * shared systems: one mark that sticks to what was hit, and a few loose drops. Either system may
 * be unset and is then skipped.
 */
#include "modules/Creakhall/kitchen/StickyOnShurikenCollision.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "modules/Creakhall/kitchen/Kitchen.h"

using namespace engine;

namespace Creakhall {

void StickyOnShurikenCollision::OnStart() {
  Get<ParticleSystem>()->hit.Add(this, &StickyOnShurikenCollision::OnHit);
}

void StickyOnShurikenCollision::OnHit(const ParticleHit& hit) {
  const Ref<Kitchen> kitchen = Kitchen::Instance();
  if (!kitchen || !hit.collider) return;
  const Vector3 place = hit.point + hit.normal * normalOffset;
  if (kitchen->stickyParticles) kitchen->stickyParticles->Emit(place, hit.normal, hit.collider->Owner());
  if (!kitchen->slimeSplatParticles) return;
  for (int left = Random::Range(4, 6); left > 0; --left) {
    EmitParams drop;
    drop.position = place + Vector3(Random::Range(-0.1f, 0.1f), Random::Range(-0.1f, 0.1f), 0);
    // The rebound grows with the square of the impact speed and stops at 6: a speed of 10 gives 3,
    // and from about 14 on it grows no more.
    drop.velocity = Vector3(Random::Range(-1.0f, 1.0f), Random::Range(-1.0f, 1.0f), 0) +
                    hit.normal * std::min(hit.velocity.SqrLength() * 0.03f, 6.0f);
    kitchen->slimeSplatParticles->Emit(drop);
  }
}

}  // namespace Creakhall
