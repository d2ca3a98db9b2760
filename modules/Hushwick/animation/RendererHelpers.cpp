/*
 * Fades a material between two colours and switches groups of renderers off and on. The fade picks
 * its material once, in the constructor, and each later call writes to that one.
 */
#include "modules/Hushwick/animation/RendererHelpers.h"

#include "engine/core/Time.h"

using namespace engine;

namespace Hushwick {

LerpMaterialColor::LerpMaterialColor(SceneObject* transform, bool useSharedMaterial, const Color& start,
                                     const Color& end, SceneObject* lerpTransform)
    : LightComponentBase(transform), startColor(start), endColor(end) {
  Ref<Renderer> renderer =
      lerpTransform ? lerpTransform->Get<Renderer>() : transform->GetBelow<Renderer>(Inactive::kInclude);
  // The shared material is used only when no separate object is given. A fade on it shows on
  // everything that uses the material.
  if (!lerpTransform && useSharedMaterial) {
    material = renderer->SharedMaterial();
  } else {
    // Called for its effect: afterwards SharedMaterial returns the renderer's own material, so the
    // fade leaves others alone.
    renderer->OwnMaterial();
    material = renderer->SharedMaterial();
  }
  ResetColor(false);
}

Routine LerpMaterialColor::DoTheFading(float lerpTime, bool backwards) {
  for (float passed = 0; passed < 1;) {
    // Counts in shares of the whole time. A fade of 2 seconds at 0.5 seconds a frame goes 0.25,
    // 0.5, 0.75, 1. A time of 0 or less jumps to the end in one step.
    passed += lerpTime > 0 ? Time::DeltaTime() / lerpTime : 1;
    float share = Clamp01(passed);
    // The share is clamped, so the last step lands exactly on the target colour; backwards that is
    // the start colour.
    material->SetMainColor(Lerp(startColor, endColor, backwards ? 1 - share : share));
    co_await NextFrame();
  }
}

void LerpMaterialColor::ResetColor(bool toEndColor) {
  material->SetMainColor(toEndColor ? endColor : startColor);
}

void DisableRenderers::Hide(const Renderers& renderers) const {
  for (const Ref<Renderer>& renderer : renderers)
    if (ignoreTag_.empty() || !renderer->Owner().HasTag(ignoreTag_)) renderer->SetEnabled(false);
}

bool EnableRenderers::Show(const Renderers& renderers) const {
  bool wasHidden = false;
  for (const Ref<Renderer>& renderer : renderers) {
    // Read before the renderer is enabled, or the answer would be lost. One hidden renderer is
    // enough for true, and the loop still goes on to enable the rest.
    wasHidden |= !renderer->Enabled();
    renderer->SetEnabled(true);
  }
  return wasHidden;
}

}  // namespace Hushwick
