#pragma once
// The kitchen: two floors full of blobs and toys, and a big monster between them. Its parts find each other
// through it.
#include "engine/physics2d/PhysicsSettings2D.h"
#include "modules/Creakhall/cameras/CameraController.h"
#include "modules/Creakhall/game/Room.h"
#include "modules/Creakhall/kitchen/KitchenAudioHub.h"
#include "modules/Creakhall/kitchen/RoomCollidersController.h"
#include "modules/Creakhall/kitchen/bigmonster/KitchenBigMonster.h"
#include "modules/Creakhall/kitchen/blobs/KitchenNodeMonsterManager.h"
#include "modules/Creakhall/kitchen/layouts/SerializedKitchenNodeStructure.h"
#include "modules/Creakhall/kitchen/slime/SlimeCheapRendering.h"
#include "modules/Creakhall/kitchen/toys/KitchenToyDispenser.h"
#include "modules/Creakhall/kitchen/vacuum/KitchenVacuum.h"
#include "toolkit/effects/StickyParticles.h"

namespace Creakhall {

class Kitchen : public Room {
 public:
  using Layout = SerializedKitchenNodeStructure::KitchenNodeStructure;
  static engine::Ref<Kitchen> Instance() { return Game::RoomAs<Kitchen>(); }
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void LateSetup() override;
  void OnRoomExit() override;
  void Unsetup() override;
  void LoadNodeStructure();

  static inline engine::Ref<KitchenAspectAssetGroup> aspectAssetGroup;  // that of this shape of screen
  engine::Ref<KitchenToysManager> toysManager;
  engine::Ref<KitchenTentaclesManager> tentaclesManager;
  engine::Ref<KitchenNodeMonsterManager> nodesManager;
  engine::Ref<KitchenBigMonster> bigMonster;
  engine::Ref<KitchenVacuum> suctioningVacuum, blowingVacuum;
  engine::Ref<KitchenToyDispenser> toyDispenser;
  engine::Ref<RoomCollidersController> roomColliders;
  engine::Ref<Toolkit::StickyParticles> stickyParticles;    // may be none
  engine::Ref<engine::ParticleSystem> slimeSplatParticles;  // may be none
  std::vector<engine::Ref<engine::AreaEffector2D>> blowAreaEffectors;
  engine::Ref<Toolkit::AudioMarkerData> kitchenMusicAudioMarkerData;  // may be none

 private:
  engine::Routine LayOut();
  const Layout* GetStartingLayout() const;
  std::vector<engine::Ref<SerializedKitchenNodeStructure>> startingNodeStructures;
  engine::PhysicsSettings2D otherPhysics_;  // what holds outside
  float otherStep_ = 0;
};

}  // namespace Creakhall
