/*
 * Copies the local x scale of driver objects to blend shape weights in each frame: a scale of 0.25
 * gives 25.
 */
#include "modules/Creakhall/spare/BlendShapeDriver.h"

namespace Creakhall {

void BlendShapeDriver::OnFrame() {
  for (const Group& group : drivers_)
    for (size_t k = 0; k < group.blendShapeDrivers.size(); ++k)
      for (const engine::Ref<engine::SkinnedMeshRenderer>& renderer : group.renderers)
        renderer->SetBlendShapeWeight(static_cast<int>(k), 100 * group.blendShapeDrivers[k]->LocalScale().x);
}

}  // namespace Creakhall
