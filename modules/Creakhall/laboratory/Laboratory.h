#pragma once
// The laboratory. What stands on the table goes into the flask, the mix into a balloon, and the balloon at
// the monster that waits at the other end of the room.
#include "modules/Creakhall/cameras/CameraController.h"
#include "modules/Creakhall/house/Game.h"
#include "modules/Creakhall/laboratory/LabEffects.h"
#include "modules/Creakhall/laboratory/LabMixingController.h"
#include "modules/Creakhall/laboratory/LabMonster.h"
#include "modules/Creakhall/laboratory/MixPanel.h"
#include "modules/Creakhall/laboratory/MixingButton.h"
#include "modules/Creakhall/laboratory/Tubes.h"
#include "modules/Creakhall/laboratory/Vials.h"

namespace Creakhall {

// The containers come in one after the other, and the monster waves.
class LaboratoryIntroductionController : public Toolkit::SubComponent {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("containers", containers), f("secondsBetween", secondsBetween);
  }
  void Tick() override;
  std::vector<engine::Ref<LabBaseIngredientContainer>> containers;

 private:
  float secondsBetween = 0.28f, time_ = -1.2f, waveTimer_ = 4;
  size_t next_ = 0;
};

class Laboratory : public Room {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Init() override { InitSubComponent(labIntroductionController); }
  void Setup() override;
  void LoadData() override;
  void UpdateSaveData() override;
  static Laboratory& Here() { return *Game::RoomAs<Laboratory>(); }

  CameraTargetController& GetCameraTargets() const { return *cameraController.As<CameraTargetController>(); }
  bool IsAtThrowingStation() const { return cameraController->GetCameraTargetID() == 1; }
  double LastTouchTime() const { return lastTouchTime_; }
  void ExplodeTable(float strength);  // all that hangs there swings

  engine::Ref<LabMixingController> mixingController;
  engine::Ref<LabFlaskReactionController> flaskReactionController;
  engine::Ref<LabLightingController> labLightingController;
  engine::Ref<LabMonsterColorSetController> colorSets;
  engine::Ref<Flash> flash;
  engine::Ref<LabMonster> labMonster;
  engine::Ref<Flask> mainFlask;
  engine::Ref<MixPanel> mixPanel;
  engine::Ref<ShootablePool> shootablePool;
  engine::Ref<LiquidTubeConnector> liquidTube;
  engine::Ref<SuctionTube> suctionTube;
  engine::Ref<MixingButton> mixLiquidButton, deleteLiquidButton;
  engine::Ref<engine::SceneObject> tableTransform, floorTransform;
  engine::Ref<VialManager> vialManager;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  LaboratoryIntroductionController labIntroductionController;
  double lastTouchTime_ = 0;
};

}  // namespace Creakhall
