/*
 * Holds a button's state, its finger and its selection, and passes enabling and capturing on to
 * the touch collider. The collider's events set the state, the queries compare it, and OnLateFrame
 * ages it. Subclasses can replace the press and release handlers as well as Enable and Disable,
 * while a ButtonView enters itself in view and reads the state from there.
 */
#pragma once
// A collider that can be tapped. What happens to it is a state that lasts for one frame, for whoever looks.
#include "engine/core/Event.h"
#include "toolkit/touch/STColliderButton.h"

namespace Wildmere {

// Only declared here, because ButtonView.h includes this header.
class ButtonView;

// PRESSED and NORMAL last until an event changes them; the other four are replaced at the next
// OnLateFrame.
enum class ButtonState { PRESSED, NORMAL, RELEASED, DOWN, MOUSEOUT, MOUSEENTER };

class Button : public engine::Component {
 public:
  using STColliderButton = Toolkit::STColliderButton;
  using STTouch = Toolkit::STTouch;
  using Object = engine::Ref<engine::SceneObject>;
  using Vector3 = engine::Vector3;
  using Quaternion = engine::Quaternion;
  using BackCheck = engine::Action;
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;
  void OnLateFrame() override;

  virtual void Enable() { TouchButton->Enable(); }
  virtual void Disable() { TouchButton->Disable(); }
  bool TakesTouches() const { return TouchButton->TakesTouches(); }
  void ReleaseTouch();  // somebody else takes the finger
  void CaptureTouch(STTouch& finger) { TouchButton->CaptureTouch(finger); }

  ButtonState State() const { return state; }
  // True only between the press and the next OnLateFrame; from then on Pressed() is true instead.
  bool OnPress() const { return state == ButtonState::DOWN; }
  bool OnPressRelease() const { return state == ButtonState::RELEASED; }
  bool OnPressOut() const { return state == ButtonState::MOUSEOUT; }
  bool OnPressIn() const { return state == ButtonState::MOUSEENTER; }
  bool Pressed() const { return state == ButtonState::PRESSED; }

  engine::Ref<STColliderButton> TouchButton;
  engine::Ref<ButtonView> view;
  Object SelectedTarget;  // its icon: it wobbles while the button is selected
  bool Selected = false;
  bool ToolBarActive = false;  // pressed or selected
  // Set on press, leave, enter and move. Release and cancel leave it as it was, so it says nothing
  // about whether a finger is down; the state does.
  engine::Ref<STTouch> touch;
  engine::Event<> OnDoBack;  // when the back key goes up

 protected:
  // An override has to set the state itself or call this one, otherwise OnPressRelease() does not
  // report the release.
  virtual void OnReleased(STColliderButton*, STTouch*) { state = ButtonState::RELEASED; }
  virtual void OnPressed(STColliderButton*, STTouch* finger) { Touched(ButtonState::DOWN, finger); }
  void Touched(ButtonState next, STTouch* finger);
  void CheckBackKey() const;
  void Wobble();
  ButtonState state = ButtonState::NORMAL;
  bool animateSelectedTarget = true;

 private:
  // Goes straight to NORMAL, so a cancelled touch does not look like a release to those who query
  // the state.
  void OnCancelled(STColliderButton*, STTouch*) { state = ButtonState::NORMAL; }
  void OnOut(STColliderButton*, STTouch* finger) { Touched(ButtonState::MOUSEOUT, finger); }
  void OnIn(STColliderButton*, STTouch* finger) { Touched(ButtonState::MOUSEENTER, finger); }
  void OnMove(STColliderButton*, STTouch* finger) { touch = finger; }
  Quaternion originalRotation_;
  Vector3 originalPosition_, pressedPosition_;
  float rotationTime_ = 0;
  bool releaseTouch_ = false;
};

}  // namespace Wildmere
