#pragma once
// Reads what the stations did to the blob when a scene begins, and shows it by one effect.
#include "engine/scene/Component.h"

namespace Periodo {

class BlobEffectLoader : public engine::Component {
 public:
  void OnStart() override;

 private:
  engine::Routine FrezzBlobNextFrame();
};

// A glow around radioactive blobs, as large as they are.
class RadiationSizeController : public engine::Component {
 public:
  void OnCreate() override;
};

}  // namespace Periodo
