/*
 * Puts random copies of a template on the ground in a rectangle around its owner, as soon as it
 * starts. If there are copies to place, the map must exist by then: GetDepth throws without one.
 */
#include "modules/Wildmere/land/Spawner.h"

#include "engine/core/Random.h"
#include "engine/scene/World.h"
#include "modules/Wildmere/land/NatureController.h"

using namespace engine;

namespace Wildmere {

void Spawner::Spawn() {
  const Vector3 middle = Owner().Position();
  for (int i = 0; i < Copies; ++i) {
    const float x = middle.x + Random::Range(-Size.x, Size.x);
    const Vector2 at =
        NatureController::Instance()->PosSafe2DWithScatter({x, middle.z + Random::Range(-Size.z, Size.z)}, 0);
    const Quaternion turn = Quaternion::Euler(0, static_cast<float>(Random::Range(0, 360)), 0);
    // The height is read at the scattered place, which may differ from the drawn one.
    InstantiateAt(Object.Get(), InWorld(at, WildmereLib::GetDepth(at)), turn, &Owner());
  }
}

}  // namespace Wildmere
