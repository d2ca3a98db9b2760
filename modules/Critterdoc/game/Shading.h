#pragma once
// Day and night. Every shader can read these three values; the waiting rooms take their light from them.
#include "engine/render/Material.h"

namespace Critterdoc {

struct Shading {
  engine::Color tint{1, 1, 1};
  float shadow = 0.5f, sky = 1;

  static Shading Now() {
    const engine::PropertyBlock& all = engine::GlobalProperties();
    return {all.GetColor(TintIndex()), all.GetFloat(ShadowIndex()), all.GetFloat(SkyIndex())};
  }
  void Apply() const {
    engine::PropertyBlock& all = engine::GlobalProperties();
    all.SetColor(TintIndex(), tint);
    all.SetFloat(ShadowIndex(), shadow);
    all.SetFloat(SkyIndex(), sky);
  }
  static void Forget() {
    for (engine::PropertyId id : {TintIndex(), ShadowIndex(), SkyIndex()})
      engine::GlobalProperties().Remove(id);
  }

 private:
  static engine::PropertyId TintIndex() { return engine::PropertyOf("_GlobalColorTint"); }
  static engine::PropertyId ShadowIndex() { return engine::PropertyOf("_GlobalShadowAlpha"); }
  static engine::PropertyId SkyIndex() { return engine::PropertyOf("_GlobalSkyAlpha"); }
};

}  // namespace Critterdoc
