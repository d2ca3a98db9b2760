#pragma once
// A button that stands in the scene. Its first child is its face: it pops up, swells under a finger, and pops
// away. The collider is the button's own.
#include <string>

#include "engine/scene/Component.h"
#include "modules/Tracklet/touch/TouchManager.h"

namespace Tracklet {

class NiceButton : public engine::Component, public TouchHandler {
 public:
  // The template of that name, in place of the face before.
  void setButtonFace(const std::string& type);
  std::string getButtonFace() const { return currentFace_ ? currentFace_->Name() : std::string(); }
  void show(float inDelay);
  void hide(float inDelay);
  void hideQuick();
  void Activate() { TouchManager::AddListener(TouchPriority::GUIControls, this); }
  void Deactivate() { TouchManager::RemoveListener(this); }
  virtual void buttonPressed() {}
  virtual void buttonReleased() {}

 protected:
  engine::SceneObject* Face() const { return Owner().ChildCount() ? &Owner().Child(0) : nullptr; }

 private:
  bool OnFingerDown(int finger, Vector2 position) override;
  bool OnFingerMove(int finger, Vector2 position) override;
  bool OnFingerUp(int finger, Vector2 position, float held) override;
  bool IsUnder(Vector2 position) const;
  void Grow(bool grown);
  void Pop(bool shown, float delay);
  engine::Ref<engine::SceneObject> currentFace_;
  bool isGrown_ = false;
};

}  // namespace Tracklet
