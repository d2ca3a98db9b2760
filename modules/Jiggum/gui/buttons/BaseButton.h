#pragma once
// A button that is a thing of the scene: it grows below the finger, sounds, and acts when the finger lifts.
#include "engine/ui/AuthoredEvent.h"
#include "modules/Jiggum/gui/base/ScreenAlign.h"
#include "toolkit/sound/SABase.h"

namespace Jiggum {

class BaseButton : public GuiBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void OnAspectRatioChange() override { Positioner.Place(Owner()); }
  void SetScale(float scale);  // at rest
  virtual void PerformAction() {}

 protected:
  // Where the finger is, as the camera sees it that draws the buttons.
  static engine::Vector2 PointOf(const TiTouch& touch);
  bool IsTouchedBy(const TiTouch& touch);
  virtual engine::SceneObject& TouchedObject() { return Owner(); }
  GuiPositioner Positioner;
  engine::Ref<Toolkit::SAEffect> onButtonPressedSound;
  int onButtonPressedSoundPlayId_ = -1;

 private:
  Sphere sphere_;
  bool UseBoundsForCollisionTest = false;
  TouchPriority touchPriority_ = GUI;
  engine::Vector3 originalScale_, previousScale_;
  std::shared_ptr<TouchReceiver> touchReceiver_;
  std::unique_ptr<ButtonGesture> button_;
};

// Does what content says.
class MethodCallButton : public BaseButton {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void PerformAction() override { MethodToCall(); }

 private:
  engine::AuthoredEvent<> MethodToCall;
};

}  // namespace Jiggum
