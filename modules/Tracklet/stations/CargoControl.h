#pragma once
// A place for one load: on the wagon, on the hook, on the ground. What lies there may be hidden; its kind
// still counts.
#include <string>

#include "engine/scene/Component.h"
#include "modules/Tracklet/touch/TouchManager.h"

namespace Tracklet {

class CargoControl final : public engine::Component, public TouchHandler {
 public:
  void setCargoType(const std::string& type);  // the template of that name
  std::string getCargoType() const { return currentCargo_ ? currentCargo_->Name() : std::string(); }
  void show() { SetShown(true); }
  void hide() { SetShown(false); }
  bool IsShown() const { return currentCargo_ && currentCargo_->ActiveSelf(); }
  void Activate() { TouchManager::AddListener(TouchPriority::GUIControls, this); }
  void Deactivate() { TouchManager::RemoveListener(this); }

 private:
  void SetShown(bool shown) {
    if (currentCargo_) currentCargo_->SetActive(shown);
  }
  bool OnFingerDown(int finger, Vector2 position) override;
  bool OnFingerUp(int finger, Vector2 position, float held) override;
  engine::Ref<engine::SceneObject> currentCargo_;
};

// Touches on the crane's arm count as touches on the load.
class CraneTouchArea final : public engine::Component, public TouchHandler {
 public:
  void Activate() { TouchManager::AddListener(TouchPriority::GUIControls, this); }
  void Deactivate() { TouchManager::RemoveListener(this); }

 private:
  bool OnFingerUp(int finger, Vector2 position, float held) override;
};

}  // namespace Tracklet
