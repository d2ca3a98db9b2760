#pragma once
// Makes one closed skin of a mesh: corners that lie at one place become one, so that it is round for the
// light.
#include "engine/scene/Component.h"

namespace Periodo {

class ShadowVolume : public engine::Component {
 public:
  void OnStart() override;
};

}  // namespace Periodo
