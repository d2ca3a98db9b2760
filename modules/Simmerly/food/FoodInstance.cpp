#include "modules/Simmerly/food/FoodInstance.h"

using namespace engine;

namespace Simmerly {

const Ref<Material>& FoodBlueprint::GetMaterial() {
  if (!material_) {
    material_ = MakeAsset<Material>("Flat");
    material_->SetMainTexture(Texture->texture);
  }
  return material_;
}

void FoodInstance::Fry(float amount) {
  Fryed = Clamp01(Fryed + amount);
  Heat = 1;
}

}  // namespace Simmerly
