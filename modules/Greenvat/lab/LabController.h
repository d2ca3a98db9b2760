/*
 * Gives the room one meeting point: its machines, plants and seedlings reach each other through
 * Instance() and then ask for the camera, the plant list or the vicinity graph. The list of plants
 * is shared, since the vicinity graph reads it by reference. A plant about to be destroyed
 * therefore has to be handed to Forget first, as a potted seedling is. The seedling manager and
 * the touch proxy are owned here by unique pointer, while machines, camera and can are held
 * through Ref.
 */
#pragma once
// The room where plants live. Machines on its shelves lead to the stations.
#include "modules/Greenvat/cameras/LabCameraController.h"
#include "modules/Greenvat/can/WateringCan.h"
#include "modules/Greenvat/chart/ChartOpener.h"
#include "modules/Greenvat/game/SceneController.h"
#include "modules/Greenvat/lab/LabWorkStation.h"
#include "modules/Greenvat/lab/PlantsTouchProxy.h"
#include "modules/Greenvat/lab/SeedlingManager.h"
#include "modules/Greenvat/lab/TutorialManager.h"
#include "modules/Greenvat/lab/VicinityGraph.h"

namespace Greenvat {

class LabController : public SceneController, public ITickable {
 public:
  static constexpr float MIN_TIME_BETWEEN_MUSIC_SNIPPETS = 7, MAX_TIME_BETWEEN_MUSIC_SNIPPETS = 13;
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void SetCurrentPlant(const PlantSaveData& plant) override;
  void TransitionBack() override { TransitionTo(""); }
  void ShakeCamera(float amount, const Vector3& direction) override;

  // The cast gives null while the running scene has another kind of controller, so code that uses
  // the result at once must belong to this room.
  static LabController* Instance() { return dynamic_cast<LabController*>(SceneController::Instance()); }
  LabCameraController& Eye() const { return *labCameraController; }
  LabWorkStation* WorkStationForScene(const std::string& scene) const;
  const PlantsTouchProxy::Plants& AllPlants() const { return allPlants_; }
  void Forget(const CharacterPlant& plant);  // it is gone
  bool PlantHasTouch() const;
  const WateringCan& Can() const { return *wateringCan; }
  SeedlingManager& Seedlings() { return *seedlingManager_; }
  const VicinityGraph& Vicinity() const { return vicinityGraph_; }

  // --- What the plants' fingers want of the room
  void HandToCamera(Toolkit::STTouch& touch) const;
  void FollowPlant() const { Eye().ForceFollow(); }
  bool IsShowingSomething() const { return Eye().IsTemporaryFollowing(); }
  Vector3 ToyNear(const Vector3& place) const;
  float ViewNearest(float x) const { return labCamera->NearestX(x); }

 private:
  void OnCharacterFootstep(const Vector3& foot, CharacterPlant& plant);
  void ShowTutorial();
  bool ShowsWayBack() const override { return !tutorialManager_.IsPlayingTutorial(); }
  void ZoomInOnCharacter() const;
  std::vector<engine::Ref<LabWorkStation>> workStations;
  engine::Ref<LabCameraController> labCameraController;
  engine::Ref<LabCamera> labCamera;
  engine::Ref<engine::SceneObject> currentCharacterAttachPoint;
  PlantsTouchProxy::Plants allPlants_;  // the one at hand first, then its seedlings
  // It keeps a reference to allPlants_, not a copy, so the list has to outlive it. Members are
  // destroyed in reverse order, which grants this as long as allPlants_ is declared first.
  VicinityGraph vicinityGraph_{allPlants_};
  std::unique_ptr<PlantsTouchProxy> plantsTouchProxy_;
  std::unique_ptr<SeedlingManager> seedlingManager_;
  TutorialManager tutorialManager_;
  float nextMusicQueue_ = MAX_TIME_BETWEEN_MUSIC_SNIPPETS;
  engine::Ref<ChartOpener> chartOpener;
  engine::Ref<WateringCan> wateringCan;
  engine::Ref<Cistern> cistern;
  void OnCeilingSmashed();
};

}  // namespace Greenvat
