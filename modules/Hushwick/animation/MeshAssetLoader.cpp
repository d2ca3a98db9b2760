#include "modules/Hushwick/animation/MeshAssetLoader.h"

#include "modules/Hushwick/system/ModuleAssets.h"

using namespace engine;

namespace Hushwick {

Ref<MeshAnimationAsset> MeshAssetLoader::LoadAnimationAsset(const std::string& animationString) {
  return ModuleAssets::Load<MeshAnimationAsset>(PathOf(animationString));
}

bool MeshAssetLoader::AnimationExists(const std::string& animationString) {
  return VornaletApp::ScopedAssetMap::GetResourceReference(PathOf(animationString)).Alive();
}

}  // namespace Hushwick
