/*
 * Fades a figure by swapping its renderers' materials for cached copies while alpha is below 1 and
 * giving the originals back at 1.
 */
#include "modules/Creakhall/topfloor/AlphaLook.h"

using namespace engine;

namespace Creakhall {

void AlphaLook::SetUp(SceneObject& figure) {
  for (const Ref<Renderer>& renderer : figure.GetAllBelow<Renderer>(Inactive::kInclude)) {
    parts_.push_back({renderer, renderer->SharedMaterials()});
    for (const Ref<Material>& material : parts_.back().own)
      if (Ref<Material> copy = clear_.Get(material)) copy->SetShader(Shader::Find("Room Glass"));
  }
}

void AlphaLook::SetAlpha(float alpha) {
  const bool clear = alpha < 1;
  // The swap happens on crossing 1; going from 0.8 to 0.5 changes the copies' alpha alone.
  if (std::exchange(isClear_, clear) != clear)
    for (const Part& part : parts_) {
      std::vector<Ref<Material>> materials = part.own;
      if (clear)
        for (Ref<Material>& material : materials) {
          const Ref<Material> own = material;
          material = clear_.Get(own);
          material->CopyPropertiesFrom(*own);
        }
      part.renderer->SetSharedMaterials(materials);
    }
  // Has to follow the copying above, which would overwrite the alpha.
  if (clear)
    clear_.ForEach([=](Material& copy) { copy.SetMainColor(copy.MainColor().WithAlpha(Clamp01(alpha))); });
}

}  // namespace Creakhall
