#pragma once
// The laboratory. What stands on the table goes into the flask, the mix into a balloon, and the balloon at
// the monster that waits at the other end of the room.
#include "modules/Creakhall/cameras/CameraController.h"
#include "modules/Creakhall/game/Game.h"
#include "modules/Creakhall/laboratory/LabEffects.h"
#include "modules/Creakhall/laboratory/LabMixingController.h"
#include "modules/Creakhall/laboratory/LabMonster.h"
#include "modules/Creakhall/laboratory/MixPanel.h"
#include "modules/Creakhall/laboratory/MixingButton.h"
#include "modules/Creakhall/laboratory/Tubes.h"
#include "modules/Creakhall/laboratory/Vials.h"
#include "modules/Creakhall/props/Interactible.h"

namespace Creakhall {

// The containers come in one after the other, and the monster waves.
class LaboratoryIntroductionController : public Toolkit::SubComponent {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override { triggerWaveTimer_ = triggerWaveTimer; }
  void Tick() override;
  void DoIntroduction() { state_ = State::WaitingForPanToEnd; }
  bool IsDoingTableIntroduction() const { return state_ != State::None; }

 private:
  enum class State { None, WaitingForPanToEnd, IntroducingTable } state_ = State::None;
  void IntroduceTable(float seconds);
  std::vector<engine::Ref<LabBaseIngredientContainer>> containers;
  engine::Curve animationTriggerCurve{"linear 0:0 1.7:1.1"};  // which share of them has come
  float triggerWaveTimer = 1, triggerWaveTimer_ = 0, introductionAnimationTime_ = -1;
  size_t containerTriggerIndex_ = 0;
};

// Both shake what is loose there.
class LabThrowingAreaController : public Toolkit::SubComponent {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("simpleTransformations", simpleTransformations), f("simpleRotations", simpleRotations);
  }
  void Explode(float strength) const;

 private:
  std::vector<engine::Ref<SimpleTransformation>> simpleTransformations;
  std::vector<engine::Ref<SimpleRotateInteractible>> simpleRotations;
};

class LabTableAreaController : public Toolkit::SubComponent {
 public:
  void Fields(engine::FieldVisitor& f) override { f("vialSpawners", vialSpawners); }
  void Explode(float strength) const;  // the first arm swings most

 private:
  std::vector<engine::Ref<VialSpawner>> vialSpawners;
};

class Laboratory : public Room {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void Setup() override;
  void LoadData() override;
  void UpdateSaveData() override;
  void Save();  // at once: what was brewed outlives a crash
  static Laboratory& Here() { return *Game::RoomAs<Laboratory>(); }

  CameraTargetController& GetCameraTargets() const { return *cameraController.As<CameraTargetController>(); }
  bool IsAtThrowingStation() const { return cameraController->GetCameraTargetID() == 1; }

  LaboratoryIntroductionController labIntroductionController;
  LabThrowingAreaController throwingAreaController;
  LabTableAreaController tableAreaController;
  engine::Ref<AppearLocations> appearLocations;
  engine::Ref<LabMixingController> mixingController;
  engine::Ref<LabFlaskReactionController> flaskReactionController;
  engine::Ref<ParticleEffectGroup> particleEffects;
  engine::Ref<LaboratoryParticlesHub> particlesHub;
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
  engine::Ref<engine::Collider3D> vialHolderCillider;  // what the arms hang from
};

}  // namespace Creakhall
