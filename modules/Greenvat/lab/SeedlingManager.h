#pragma once
// The seedlings from the cloning machine follow their parent in a line, and fly into a pot when the child
// chooses one.
#include "modules/Greenvat/character/CutSceneLocomotion.h"
#include "modules/Greenvat/lab/PlantsTouchProxy.h"

namespace Greenvat {

class SeedlingManager : public ITouchReceiver {
 public:
  using Vector3 = engine::Vector3;
  ~SeedlingManager() override;
  void Init(CharacterPlant& parentPlant, engine::SceneObject& root);
  void Tick(float seconds);
  bool IsActive() const { return shouldUpdate_ && !seedlings_.empty(); }
  const PlantsTouchProxy::Plants& GetSeedlings() const { return seedlings_; }
  bool IsPlantFollowing(const CharacterPlant& plant) const;
  CharacterPlant* GetClosestSeedlingTo(const Vector3& position, float minDist) const;
  // They fly there one after the other; `potted` is called when the last one has landed. Gives how many
  // seconds that takes.
  float MoveSeedlingsToPot(engine::SceneObject& pot, const engine::Action& potted);

  // While they fly, nobody else is touched.
  bool ShouldReceiveTouch(const Toolkit::STTouch&) override { return lockInput_; }
  void ReceiveTouch(Toolkit::STTouch&) override {}
  int GetTouchPriority() const override { return 6; }

 private:
  struct SeedlingInfo {
    engine::Ref<CharacterPlant> seedling;
    bool isFollowing = true, justJoined = false;
    float waits = 0;
  };
  void LineUp();
  void UpdateSeedling(SeedlingInfo& info, float seconds);
  bool ShouldFollow(const CharacterPlant& seedling) const;
  void Follow(SeedlingInfo& info, const CharacterPlant& leader, int place);
  void KeepApart(CharacterPlant& plant) const;
  void TakeAfterParent(const CharacterPlant& seedling, int place, float seconds) const;
  void MoveSeedlingToPot(CharacterPlant& seedling, engine::SceneObject& pot, float delay, float angle);
  void OnLanded(CharacterPlant& seedling);

  engine::Ref<CharacterPlant> parent_;
  engine::Ref<engine::SceneObject> root_;
  PlantsTouchProxy::Plants seedlings_;
  std::vector<SeedlingInfo> seedlingInfo_;  // the line, first follower first
  engine::Action potted_;
  bool shouldUpdate_ = true, lockInput_ = false;
};

}  // namespace Greenvat
