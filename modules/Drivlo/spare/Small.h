#pragma once
// Each is a line or two, and no scene has a place for it.
#include "framework/play/navigation/SceneController.h"
#include "modules/Drivlo/car/CarRig.h"
#include "modules/Drivlo/world/Triggers.h"

namespace engine {
class Camera;
}

namespace Drivlo {

class GameSceneController final : public MirelNavigation::SceneController {};
class MainSceneController final : public MirelNavigation::SceneController {};

class CarExternalInputRandom final : public CarExternalInput {};

// Marks what things bounce off.
class QVBouncer final : public QVTriggeredObjectBehaviour {};

// Only tells whoever still uses it what to take instead.
class QVProximityTrigger final : public QVTrigger {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_ActivateRadius", activateRadius), f("m_DeactivateRadius", deactivateRadius);
  }
  void OnStart() override;

 private:
  float activateRadius = 10, deactivateRadius = -1;
};

// Changes between two cameras at each press.
class QVCameraButton final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;

 private:
  static void Switch(const engine::Ref<engine::Camera>& camera, bool on);
  engine::Ref<engine::Camera> carCamera, worldCamera;
  bool okToToggle_ = true;
};

}  // namespace Drivlo
