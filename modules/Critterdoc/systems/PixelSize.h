#pragma once
#include "engine/core/Fields.h"

namespace Critterdoc {

// How large a pixel of the reference screen is for its camera.
struct PixelSize {
  float baseOrthoSize = 5, baseTargetScreenHeight = 1136, customScale = 1;
  void Fields(engine::FieldVisitor& f) {
    f("baseOrthoSize", baseOrthoSize), f("baseTargetScreenHeight", baseTargetScreenHeight),
        f("customScale", customScale);
  }
  float Scale() const { return customScale * baseOrthoSize * 2 / baseTargetScreenHeight; }
};

}  // namespace Critterdoc
