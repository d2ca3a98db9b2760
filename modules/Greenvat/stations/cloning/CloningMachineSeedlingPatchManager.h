#pragma once
// The row of patches. Who has popped out follows the plant into the lab.
#include "modules/Greenvat/stations/cloning/CloningMachineSeedlingPatch.h"

namespace Greenvat {

class CloningMachineSeedlingPatchManager {
 public:
  using Patches = std::vector<engine::Ref<CloningMachineSeedlingPatch>>;
  void Fields(engine::FieldVisitor& f) { f("patches", patches); }
  void Setup(CharacterPlant& parentPlant);
  void WaterSeedling(size_t i, float strength) const;
  CloningMachineSeedlingPatch* GetLastInteractedSeedling() const;
  CharacterPlant* TouchRayToPlant(const engine::Ray& ray) const;
  bool AllSeedlingsPopped() const;
  void LookAt(const engine::Vector3& position, float lastInteractedTime, float interactionStartTime) const;
  float MakePoppedOutSeedlingsExit() const;  // gives the seconds that it takes

 private:
  static void OnSeedlingPop();
  Patches patches;
};

}  // namespace Greenvat
