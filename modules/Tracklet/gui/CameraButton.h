/*
 * Joins the touch handlers of the button with the messages that show it, make it blink and calm
 * it. Drag and finger events share one press state, so either kind can begin or end a press.
 */
#pragma once
// Changes between the cab and the outside. Blinks when it is time to go on.
#include "engine/core/Fields.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Component.h"
#include "modules/Tracklet/gui/Blinker.h"
#include "modules/Tracklet/touch/TouchManager.h"
#include "modules/Tracklet/train/TrackEvents.h"
#include "toolkit/screen/GuiNotchPositioner.h"

namespace Tracklet {

class CameraButton final : public engine::Component, public TouchHandler {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_OutsideCameraDeafultTexture", OutsideCameraDeafultTexture);
    f("m_OutsideCameraPressedTexture", OutsideCameraPressedTexture);
    f("m_NotchPositioner", notchPositioner);
  }
  void OnCreate() override;

 private:
  void ShowCameraButton(bool show);
  void OnActiveCameraChanged(std::string type);
  void PulseButton();
  // Both arguments are unused but needed, as a listener must have the form in which the message is
  // posted.
  void OnLeavingStation(int, TrackEventType) { blinker_.Stop(); }
  bool Holds(Vector2 position) const;
  void SetPressed(bool pressed);

  // Claims the tap without acting on it; pressing and releasing do the work.
  bool OnTap(Vector2 position) override { return Show && Holds(position); }
  bool OnFingerDown(int finger, Vector2 position) override;
  bool OnFingerUp(int finger, Vector2 position, float held) override;
  // OnFingerDown ignores the finger's number, so 0 will do.
  bool OnDragStart(Vector2 start) override { return OnFingerDown(0, start); }
  // Claims the drag as long as the press lasts, even away from the button.
  bool OnDragMove(Vector2, Vector2) override { return cameraButtonHasTouch_; }
  bool OnDragEnd(Vector2 position) override;

  // May be empty; OnCreate then takes the offset as 0.
  engine::Ref<Toolkit::GuiNotchPositioner> notchPositioner;
  engine::Ref<engine::Sprite> OutsideCameraDeafultTexture, OutsideCameraPressedTexture;
  bool Show = true, cameraButtonHasTouch_ = false;
  Blinker blinker_;
};

}  // namespace Tracklet
