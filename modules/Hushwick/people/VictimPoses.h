#pragma once
// Everything that one of the people can do, by name: "Idle", "Sit", "ScaredLarge", with its variants and the
// pictures for light and face. What he may need is loaded in the background; what he does needs it at once,
// and so it never waits: a flip-book holds only who moves and how.
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "modules/Hushwick/game/AnimateQueued.h"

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
  // One in a frame: what was asked for last, then what he does everywhere, then what belongs to the room.
  // Runs on the owner; one at a time.
  engine::Routine LoadAssetBundleAsync();
  void InjectAnimationToLoadAsync(const std::vector<std::string>& names);  // while that runs
  void UnloadRoomSpecificAnims();                                          // before he leaves the room

 private:
  struct Layers {
    Animations body, light, face, faceNervous;
  };
  Layers& Load(const std::string& animation);
  bool Add(Layers& layers, const std::string& name) const;
  std::string victim_;
  engine::SceneObject& body_;
  bool isAsyncLoadingAnims_ = false;
  std::vector<std::string> animsToLoadNextOverride_;
  std::map<std::string, Layers> layers_;
  std::map<std::pair<std::string, bool>, std::unique_ptr<AnimateQueued>> poses_;
};

}  // namespace Hushwick
