/*
 * Runs the button from press to release. A finger down or the start of a drag presses it, and
 * letting go over it posts ChangeActiveCamera. The button doesn't switch cameras itself: it hears
 * of the change through OnActiveCameraChanged, which ends the press and the blinking.
 * cameraButtonHasTouch_ ties these paths together, so that one press gives one change.
 */
#include "modules/Tracklet/gui/CameraButton.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "modules/Tracklet/game/Messenger.h"
#include "modules/Tracklet/game/Utils.h"
#include "toolkit/motion/Tweens.h"

using namespace engine;
using namespace Toolkit;

namespace Tracklet {

void CameraButton::OnCreate() {
  TouchManager::AddListener(TouchPriority::GUIControls, this);
  Messenger<bool>::addListener(MessageType::ShowCameraButton, {this, &CameraButton::ShowCameraButton});
  Messenger<std::string>::addListener(MessageType::OnActiveCameraChanged,
                                      {this, &CameraButton::OnActiveCameraChanged});
  Messenger<>::addListener(MessageType::PulseButton, {this, &CameraButton::PulseButton});
  Messenger<int, TrackEventType>::addListener(MessageType::OnLeavingStation,
                                              {this, &CameraButton::OnLeavingStation});
  // Away from a notch.
  RectTransform& rect = *RectTransform::Of(&Owner());
  // Without a positioner the button stays put; an offset of 50 moves it 30 to the left.
  const float notch = notchPositioner ? notchPositioner->GetNotchOffsetInPixels() : 0;
  rect.SetAnchoredPosition(rect.AnchoredPosition() - Vector2(0.6f * notch, 0));
}

void CameraButton::ShowCameraButton(bool show) {
  Show = show;
  // Merely transparent, the object stays active and still gets touches, which is why the handlers
  // ask Show.
  Get<CanvasGroup>()->SetAlpha(show ? 1 : 0);
}
void CameraButton::OnActiveCameraChanged(std::string) {
  blinker_.Stop();
  cameraButtonHasTouch_ = false;
  SetPressed(false);
}
void CameraButton::PulseButton() {
  // Start stops an earlier blinking first, so repeated messages don't pile up.
  blinker_.Start(Owner(), "Sounds/tick2",
                 {this, [this](bool bright) { Lighten(Owner(), bright ? 1.5f : 1); }});
}

bool CameraButton::Holds(Vector2 position) const {
  return RectTransform::Of(&Owner())->ContainsScreenPoint(position, nullptr);
}

void CameraButton::SetPressed(bool pressed) {
  Get<Image>()->SetSprite(pressed ? OutsideCameraPressedTexture : OutsideCameraDeafultTexture);
}

bool CameraButton::OnFingerDown(int, Vector2 position) {
  if (!Show || !Holds(position)) return false;
  // A drag that starts after the finger went down comes here again; exchange keeps the sound from
  // playing twice, while the touch is still claimed.
  if (!std::exchange(cameraButtonHasTouch_, true)) {
    Utils::Play("Sounds/button_down", 0.5f);
    SetPressed(true);
  }
  return true;
}

bool CameraButton::OnDragEnd(Vector2 position) {
  // Cleared before the message goes out, since listeners run within postMessage. A second report
  // of the same release finds false and changes nothing.
  if (!std::exchange(cameraButtonHasTouch_, false)) return false;
  Utils::Play("Sounds/button_up", 0.5f);
  SetPressed(false);
  // Sliding off the button before letting go calls the change off.
  if (Holds(position)) Messenger<>::postMessage(MessageType::ChangeActiveCamera);
  return true;
}

bool CameraButton::OnFingerUp(int, Vector2 position, float) {
  return Show && Holds(position) && OnDragEnd(position);
}

}  // namespace Tracklet
