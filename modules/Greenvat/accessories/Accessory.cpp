/*
 * Grows an accessory by instantiating its blueprint's prefab under a place, then drives blend
 * shapes and colours through the skin found on it. Without a prefab both references stay empty,
 * and a shape looked up is -1, which SetShape ignores. The blueprint is held by reference, so it
 * must outlive the accessory.
 */
#include "modules/Greenvat/accessories/Accessory.h"

#include <algorithm>

#include "engine/scene/World.h"
#include "modules/Greenvat/figure/FigureColors.h"

using namespace engine;

namespace Greenvat {

int ShapeNamed(const SkinnedMeshRenderer* skin, std::string_view name) {
  if (!skin) return -1;
  const std::vector<BlendShape>& shapes = skin->SharedMesh()->blendShapes;
  const auto found = std::ranges::find(shapes, name, &BlendShape::name);
  return found == shapes.end() ? -1 : static_cast<int>(found - shapes.begin());
}

Accessory::Accessory(const AccessoryBlueprint& what, SceneObject& place) : blueprint(what) {
  if (!blueprint.basePrefab) return;
  object_ = Instantiate(&*blueprint.basePrefab, &place);
  skin_ = object_->Get<SkinnedMeshRenderer>();
}

int Accessory::ShapeNamed(std::string_view name) const { return Greenvat::ShapeNamed(skin_.Get(), name); }

void Accessory::SetShape(int shape, float weight) const {
  if (shape >= 0) skin_->SetBlendShapeWeight(shape, weight * 100);
}

void Accessory::SwapColors(const ColorSet& own, const ColorSet& wanted) const {
  // Compared by address: the very same set means that nothing needs recolouring.
  if (skin_ && &own != &wanted) skin_->SetSharedMesh(InColors(*skin_->SharedMesh(), own, wanted, false));
}

}  // namespace Greenvat
