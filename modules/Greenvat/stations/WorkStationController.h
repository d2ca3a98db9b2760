#pragma once
// A station takes care of the plant at hand. The view comes nearer as the station appears.
#include "modules/Greenvat/cameras/WorkStationCameraController.h"
#include "modules/Greenvat/character/CharacterSceneController.h"
#include "modules/Greenvat/game/SceneController.h"

namespace Greenvat {

class WorkStationController : public SceneController {
 public:
  void Fields(engine::FieldVisitor& f) override;

 protected:
  void OnFadeInStart() override { cameraController->ZoomIn(); }
  void OnFadeOutStart() override { cameraController->ZoomOut(); }
  // Where the station has its place for it.
  CharacterPlant& PlacePlant(const PlantSaveData& plant);
  template <class T>
  void Lead(std::unique_ptr<CharacterLocomotionController> locomotion) {
    currentPlant->Movement().SetLocomotion(std::move(locomotion));
    currentPlant->SetCharacterSceneController(std::make_unique<T>());
  }
  engine::Ref<WorkStationCameraController> cameraController;
  engine::Ref<engine::SceneObject> currentCharacterAttachPoint;
};

}  // namespace Greenvat
