/*
 * Picks a texture size for each group of pictures, loads them and hands them to the shared land
 * materials, along with the heights where sand and snow begin or end. Init does all of this in one
 * go and reads the levels from the NatureController, so these must be set before. The skies are
 * kept here instead, for the LightController to fetch by index while it blends.
 */
#include "modules/Wildmere/land/TextureController.h"

#include "modules/Wildmere/land/NatureController.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Wildmere {

void TextureController::Fields(FieldVisitor& f) {
  f("HighResTextureLock", HighResTextureLock), f("HighResSkyboxTextureLock", HighResSkyboxTextureLock),
      f("SuperHighResTextureLock", SuperHighResTextureLock);
  f("TreeMaterial", TreeMaterial), f("FadeTreeMaterial", FadeTreeMaterial), f("EdgeMaterial", EdgeMaterial),
      f("SubFoilageMaterial", SubFoilageMaterial);
  f("GroundMaterial", GroundMaterial), f("GroundSand", GroundSand), f("GroundSnow", GroundSnow),
      f("GroundSnowSand", GroundSnowSand), f("SkyboxTextures", SkyboxTextures);
}

Ref<Texture> TextureController::Load(const std::string& name, const std::string& suffix) {
  // For example "Textures/" + "Nature/grassTexture01" + "_2048" + ".svg".
  return Toolkit::Visit::Load<Texture>(BASE_PATH + name + suffix + ".svg");
}
// The index follows the order of SkyboxTextures. One out of range throws, and so does a negative
// one, which turns into a huge size_t.
Ref<Texture> TextureController::GetSkyBoxTexture(int i) const { return skies_.at(static_cast<size_t>(i)); }

void TextureController::Init(NatureController& nc) {
  // A filter that is not set counts as not passed, so the smaller size is the fallback.
  const std::string ground = Passes(HighResTextureLock) ? "_2048" : "_1024",
                    plants = Passes(SuperHighResTextureLock) ? "_4096" : "_2048",
                    sky = Passes(HighResSkyboxTextureLock) ? "_4096" : "_2048";
  const TextureRef grass = Load("Nature/grassTexture01", ground), sand = Load("Nature/sandTexture01", ground),
                   snow = Load("Nature/snowTexture01", ground),
                   border = Load("Nature/borderTexture01", ground),
                   tree = Load("Nature/treeTexture01", plants),
                   undergrowth = Load("Nature/subFoliageTexture01", plants);
  for (const std::string& name : SkyboxTextures) skies_.push_back(Load("Skybox/" + name, sky));
  for (const MaterialRef& material : {GroundMaterial, GroundSand, GroundSnow, GroundSnowSand})
    material->SetMainTexture(grass);
  for (const MaterialRef& material : {GroundSand, GroundSnowSand}) material->SetTexture("_SandTex", sand);
  for (const MaterialRef& material : {GroundSnow, GroundSnowSand}) {
    material->SetTexture("_SnowTex", snow);
    material->SetFloat("_EdgeLevel", nc.MountainLevel);
  }
  EdgeMaterial->SetMainTexture(border);
  for (const MaterialRef& material : {TreeMaterial, FadeTreeMaterial}) material->SetMainTexture(tree);
  SubFoilageMaterial->SetMainTexture(undergrowth);
  const float beach = nc.BeachOffset + nc.WaterLevel;
  GroundSand->SetFloat("_EdgeLevel", beach);
  // This material has both borders, and _EdgeLevel already holds its snow line, so the beach goes
  // into the second slot.
  GroundSnowSand->SetFloat("_EdgeLevel2", beach);
}

}  // namespace Wildmere
