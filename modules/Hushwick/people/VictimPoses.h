#pragma once
// Everything that one of the people can do, by name: "Idle", "Sit", "ScaredLarge". A flip-book is loaded when
// it is first asked for, with its variants and the pictures for light and face.
#include <map>
#include <memory>
#include <string>

#include "modules/Hushwick/players/AnimateQueued.h"

namespace Hushwick {

class VictimPoses {
 public:
  VictimPoses(std::string victim, engine::SceneObject& body) : victim_(std::move(victim)), body_(body) {}
  const std::string& Victim() const { return victim_; }
  bool Has(const std::string& animation) { return !Load(animation).body.empty(); }
  // None when he can't do it. One object for a name and for whether it loops, as long as it isn't
  // forgotten.
  AnimateQueued* Get(const std::string& animation, bool loop = false);
  // Away, towards, right and left.
  std::unique_ptr<AnimateDependingOnDirection> GetDirections(const std::string& gait, bool nervous);
  std::unique_ptr<AnimateRelativeToTransform> GetDiscovery(engine::SceneObject* left,
                                                           engine::SceneObject* right);
  engine::Ref<MeshAnimationAsset> First(const std::string& animation) {
    return Load(animation).body.empty() ? nullptr : Load(animation).body[0];
  }
  // Those of the room that he leaves.
  void ForgetRoom();

 private:
  struct Layers {
    Animations body, light, face, faceNervous;
  };
  Layers& Load(const std::string& animation);
  bool Add(Layers& layers, const std::string& name) const;
  std::string victim_;
  engine::SceneObject& body_;
  std::map<std::string, Layers> layers_;
  std::map<std::pair<std::string, bool>, std::unique_ptr<AnimateQueued>> poses_;
};

}  // namespace Hushwick
