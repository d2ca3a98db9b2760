#pragma once
// Loads the land's pictures in the size that suits the device, and gives them to its materials.
#include <string>

#include "engine/render/Material.h"
#include "toolkit/device/DeviceLockFilter.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Wildmere {

class NatureController;

// Devices pass a test only when there is one.
inline bool Passes(const engine::Ref<Toolkit::DeviceLockFilter>& filter) {
  return filter && filter->Passed();
}

class TextureController final : public Toolkit::SingleBehaviour<TextureController> {
 public:
  using MaterialRef = engine::Ref<engine::Material>;
  using TextureRef = engine::Ref<engine::Texture>;
  void Fields(engine::FieldVisitor& f) override;
  void Init(NatureController& nc);
  TextureRef GetSkyBoxTexture(int i) const;

  MaterialRef TreeMaterial, FadeTreeMaterial, EdgeMaterial, SubFoilageMaterial, GroundMaterial, GroundSand,
      GroundSnow, GroundSnowSand;

 private:
  using Filter = engine::Ref<Toolkit::DeviceLockFilter>;
  static constexpr const char* BASE_PATH = "Textures/";
  static TextureRef Load(const std::string& name, const std::string& suffix);
  Filter HighResTextureLock, HighResSkyboxTextureLock, SuperHighResTextureLock;
  std::vector<std::string> SkyboxTextures;
  std::vector<TextureRef> skies_;
};

}  // namespace Wildmere
