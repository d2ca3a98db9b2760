#pragma once
// The module's flip-books by name: "oldman_Idle" lies in MeshAnimations/oldman_Idle.asset.
#include <memory>
#include <string>

#include "modules/Hushwick/animation/MeshAnimationAsset.h"

namespace Hushwick {

class AnimateQueued;

class MeshAssetLoader {
 public:
  static engine::Ref<MeshAnimationAsset> LoadAnimationAsset(const std::string& animationString);  // or none
  // A player of that one; it belongs to the players, which lie above the flip-books.
  static std::unique_ptr<AnimateQueued> LoadAnimateQueued(const std::string& animationString,
                                                          engine::SceneObject* myTransform);
  static bool AnimationExists(const std::string& animationString);  // loads nothing
  static std::string PathOf(const std::string& animationString) {
    return "MeshAnimations/" + animationString + ".asset";
  }
};

}  // namespace Hushwick
