/*
 * Finds flip-books by name and falls back from a light copy to the plain one. Loading and the test
 * for existence both go through Known, so they agree on which names can be served.
 */
#include "modules/Hushwick/animation/MeshAssetLoader.h"

#include "modules/Hushwick/game/ModuleAssets.h"

using namespace engine;

namespace Hushwick {

// Small devices ask for lighter copies. What needs no memory to speak of has none.
static std::string Known(const std::string& animation) {
  static const std::string kLight = "_LowMem";
  auto exists = [](const std::string& name) {
    return VornaletApp::ScopedAssetMap::GetResourceReference(MeshAssetLoader::PathOf(name)).Alive();
  };
  if (exists(animation)) return animation;
  // Only a marker at the very end is cut off: "oldman_Idle_LowMem" becomes "oldman_Idle". Other
  // names leave this empty, and the result is then empty too.
  std::string plain =
      animation.ends_with(kLight) ? animation.substr(0, animation.size() - kLight.size()) : "";
  return !plain.empty() && exists(plain) ? plain : "";
}

Ref<MeshAnimationAsset> MeshAssetLoader::LoadAnimationAsset(const std::string& animationString) {
  std::string known = Known(animationString);
  // A name that isn't known is still passed on as it was asked for.
  return ModuleAssets::Load<MeshAnimationAsset>(PathOf(known.empty() ? animationString : known));
}

bool MeshAssetLoader::AnimationExists(const std::string& animationString) {
  return !Known(animationString).empty();
}

}  // namespace Hushwick
