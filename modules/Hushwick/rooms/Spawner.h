#pragma once
// Where somebody enters a room: the one who lives there, or something from a list.
#include "modules/Hushwick/game/Container.h"

namespace Hushwick {

class Spawner : public Container {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  static engine::Ref<Spawner> OfVictims();  // in the room

 private:
  void SpawnRegular();
  void SpawnAfterLeaving(std::string) { SpawnAuto(7); }
  void SpawnAuto(float delay);
  engine::Routine WaitForGhost(float delay);
  void DoTheAutoSpawn();
  void Spawn(bool automatic);
  engine::Ref<engine::SceneObject> SpawnVictim(bool automatic);
  std::string ChooseVictim() const;
  void IfNeedsToFadeIn();

  std::vector<engine::Ref<engine::SceneObject>> templates;
  bool spawnVictims = false, handleFadeToClear = true;
  int spawnsBeforeSelfDestruct = 0;  // 0: for ever
  float successRate = 1;
  std::string spawnThisVictim;
};

}  // namespace Hushwick
