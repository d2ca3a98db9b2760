#pragma once
// A bag with seeds: its sticker shows the species, in a border of one of its colours. A seed grows out below.
#include <memory>

#include "modules/Greenvat/accessories/JiggleBone.h"
#include "modules/Greenvat/chart/ChartPlant.h"
#include "modules/Greenvat/game/UpdateManager.h"
#include "modules/Greenvat/stations/crossbreed/CrossBreedSeed.h"
#include "toolkit/motion/Curves.h"

namespace Greenvat {

class CrossBreedSelector;

class CrossBreedSelectorBox : public engine::Component {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Setup(CrossBreedSelector& selector);
  void SetPlant(const PlantBlueprint& blueprint);
  void Tick(float seconds);
  void Loop();  // it is at the other end of the row now

  void OnTouchStart();
  void OnTouchEnd(bool pullDownBag);
  void SeedAppear(float weight);  // how far it is pulled
  void ReleaseSeed();
  void HideSeed();

  Vector3 velocity;

 private:
  CrossBreedSeed& CurrentSeed();

  engine::Ref<engine::SceneObject> hanging, sticker, poseHolder, seedSpawnPosition;
  Toolkit::Vector2AnimationCurve onTouchScaleCurve;
  CrossBreedSelector* selector_ = nullptr;
  std::unique_ptr<JiggleBone> jiggleBone_;
  int32_t curPlantId_ = 0;
  SeedType seedTypeId_ = SeedType::A;
  std::unique_ptr<ChartPlant> currentPose_;
  CrossBreedSeed* currentSeed_ = nullptr;
  Vector3 prevPos_;
  float sinceTouch_ = 100, sinceSpawn_ = 100;
  bool hasTouch_ = false, playedAppearSound_ = false;
};

}  // namespace Greenvat
