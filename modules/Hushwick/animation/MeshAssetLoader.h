#pragma once
// The module's flip-books by name: "oldman_Idle" lies in MeshAnimations/oldman_Idle.asset.
#include <string>

#include "modules/Hushwick/animation/MeshAnimationAsset.h"

namespace Hushwick {

class MeshAssetLoader {
 public:
  static engine::Ref<MeshAnimationAsset> LoadAnimationAsset(const std::string& animationString);  // or none
  static bool AnimationExists(const std::string& animationString);  // loads nothing
  static std::string PathOf(const std::string& animationString) {
    return "MeshAnimations/" + animationString + ".asset";
  }
};

}  // namespace Hushwick
