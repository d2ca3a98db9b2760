/*
 * Drives one skinned mesh by shape name: set-up indexes the mesh's blend shapes, and later calls
 * look the names up there.
 */
#include "modules/Creakhall/topfloor/MorphingBody.h"

using namespace engine;

namespace Creakhall {

void MorphingBody::SetUp(const Ref<SkinnedMeshRenderer>& renderer) {
  renderer_ = renderer;
  material_ = &renderer_->OwnMaterial();  // before anybody takes note of it
  const std::vector<BlendShape>& shapes = renderer_->SharedMesh()->blendShapes;
  for (size_t i = 0; i < shapes.size(); ++i) shapes_[shapes[i].name] = static_cast<int>(i);
}

void MorphingBody::SetWeight(const std::string& blendShape, float weight) {
  // Unknown names are ignored. The renderer counts in percent, so 0.25 becomes 25.
  if (const auto shape = shapes_.find(blendShape); shape != shapes_.end())
    renderer_->SetBlendShapeWeight(shape->second, 100 * weight);
}

}  // namespace Creakhall
