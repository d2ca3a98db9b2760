#pragma once
// What lasts for a whole visit: the child's plants, and what the current one takes along from scene to scene.
#include <memory>
#include <string>

#include "modules/Greenvat/saves/ApplicationDataManager.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Greenvat {

class SceneController;

class GameManager : public Toolkit::SingleBehaviour<GameManager, Toolkit::SinglePolicy::kHolderClears> {
 public:
  // Made by the first scene that asks.
  static GameManager& Of(const engine::Ref<PlantHub>& plants);
  void OnPause(bool paused) override;
  void OnDestroy() override;

  const PlantHub& Plants() const { return *plantHub; }
  ApplicationDataManager& Data() { return *applicationDataManager_; }
  void SaveData();
  const PlantSaveData& CurrentPlant();
  // Its seedlings stay behind.
  void ChangeSavedCurrentPlant(int32_t id);

  engine::Ref<SceneController> currentSceneController;
  std::string previousLoadedSceneName;  // where the plant comes from
  NurtureEffectType savedNurtureEffect = NurtureEffectType::None;
  static constexpr int kMostSeedlings = 5;
  int numberOfSeedlings = 0;
  int32_t seedlingParent = 0;
  bool openWithEvolvedPlant = false;  // the chart shows who the current plant has become

 private:
  void CheckResetData();
  engine::Ref<PlantHub> plantHub;
  std::unique_ptr<ApplicationDataManager> applicationDataManager_;
};

inline GameManager& Game() { return *GameManager::Instance(); }

}  // namespace Greenvat
