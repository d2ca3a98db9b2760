#pragma once
// Pictures in sizes that suit the device, for events of a scene to load before they are shown.
#include "engine/core/Fields.h"
#include "toolkit/registry/SingleBehaviour.h"
#include "toolkit/spare/ProxyTexture.h"

namespace Simmerly {

class TextureController : public Toolkit::SingleBehaviour<TextureController> {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("Textures", Textures);
    f.Operation("Load", this, &TextureController::Load);
  }
  void Load() {
    for (const engine::Ref<Toolkit::ProxyTexture>& texture : Textures) texture->GetTexture();
  }

 private:
  std::vector<engine::Ref<Toolkit::ProxyTexture>> Textures;
};

}  // namespace Simmerly
