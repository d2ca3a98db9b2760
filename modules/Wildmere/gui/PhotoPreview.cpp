/*
 * Raises the last photo as a card over a dimmed background and lowers it again. Show and Hide set
 * direction_ and start the fade; OnFrame moves previewTime_ between 0 and PreviewDuration and
 * places the card from it. A routine after each marks the animation as finished, and Show is
 * refused until then. CameraToolIndicator lays out the viewfinder frame and hands over its middle
 * as the place where the card rests, without which OnFrame does nothing.
 */
#include "modules/Wildmere/gui/PhotoPreview.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Wildmere/cameras/ScreenShotCameraController.h"
#include "modules/Wildmere/gui/GuiController.h"
#include "modules/Wildmere/motion/DovideTween.h"
#include "modules/Wildmere/tools/CameraTool.h"
#include "modules/Wildmere/tools/ToolController.h"

using namespace engine;

namespace Wildmere {

void PhotoPreview::Fields(FieldVisitor& f) {
  f("PreviewDuration", PreviewDuration), f("Preview", Preview), f("Background", Background),
      f("BackgroundFadeInCurve", BackgroundFadeInCurve), f("BackgroundFadeOutCurve", BackgroundFadeOutCurve),
      f("MaxBackgroundAlpha", MaxBackgroundAlpha);
}

void PhotoPreview::OnStart() {
  guiCam_ = GuiController::Instance()->GuiCamera;
  camVertical_ = guiCam_->orthographicSize;
  const float halfWidth = camVertical_ * guiCam_->Aspect();
  Preview->SetLocalPosition({});
  // The card follows the shorter side and the background the longer one. With an orthographic size
  // of 5 and an aspect of 1.5 the half width is 7.5, so the card gets 7.65 and the background
  // 22.5.
  Preview->SetLocalScale(std::min(camVertical_, halfWidth) * 1.53f);
  Preview->SetActive(false);
  Background->Owner().SetLocalScale(std::max(halfWidth, camVertical_) * 3);
  Background->Get<Renderer>()->SetEnabled(false);
  baseRot_ = Background->Owner().LocalRotation();
}

void PhotoPreview::SetBackgroundAlpha(float alpha) const {
  Material& dimmer = Background->Get<Renderer>()->OwnMaterial();
  dimmer.SetMainColor(dimmer.MainColor().WithAlpha(alpha));
}
bool PhotoPreview::FadeIn(float progress) {
  SetBackgroundAlpha(MaxBackgroundAlpha * progress);
  return true;
}
bool PhotoPreview::FadeOut(float progress) {
  // The default curve falls from 1 to 0, so this multiplies by progress just as FadeIn does.
  if (progress != 1) SetBackgroundAlpha(MaxBackgroundAlpha * progress);
  return true;
}

void PhotoPreview::Show() {
  if (direction_ > 0 || !finishedAnimation_) return;
  DovideTween::Start({this, &PhotoPreview::FadeIn}, 0.5f, BackgroundFadeInCurve, 0.0f);
  finishedAnimation_ = false;
  StartRoutine(FinishShowing());
  targetRot_ = Quaternion::Euler(0, 0, Random::Range(-5.0f, 5.0f));
  direction_ = 1;
  // Made active before its renderer is looked up, because GetBelow isn't told here to include
  // inactive objects.
  Preview->SetActive(true);
  Preview->GetBelow<Renderer>()->OwnMaterial().SetMainTexture(
      ScreenShotCameraController::Instance()->LastScreenShot);
  Background->Enable();
  Background->Get<Renderer>()->SetEnabled(true);
}
Routine PhotoPreview::FinishShowing() {
  co_await Seconds(0.5f);
  finishedAnimation_ = true;
}

void PhotoPreview::Hide() {
  // direction_ is 0 at first, so the first Hide runs in full even if nothing was shown.
  if (direction_ < 0) return;
  direction_ = -1;
  DovideTween::Start({this, &PhotoPreview::FadeOut}, PreviewDuration, BackgroundFadeOutCurve, 0.0f);
  finishedAnimation_ = false;
  StartRoutine(FinishHiding());
}
Routine PhotoPreview::FinishHiding() {
  // With the defaults this is 2 seconds, while the card needs at most 1.5 to go down. Only then is
  // the next photo allowed, if the camera is still the current tool.
  co_await Seconds(PreviewDuration + 0.5f);
  finishedAnimation_ = true;
  Background->Get<Renderer>()->SetEnabled(false);
  Background->Disable();
  if (auto* camera = dynamic_cast<CameraTool*>(ToolController::Instance()->CurrentTool().Get()))
    camera->AllowNextShot();
}

void PhotoPreview::OnFrame() {
  if (!photoIndicator) return;
  previewTime_ = Clamp(previewTime_ + Time::DeltaTime() * direction_, 0.0f, PreviewDuration);
  const Vector3 rest = photoIndicator->Position();
  // Just beyond the near plane, with the background one unit further away, so the card is in front
  // of it.
  const float depth = guiCam_->Owner().Position().z + guiCam_->nearPlane * 1.1f,
              way = Ease::BackEaseOut(previewTime_, 0, 1, PreviewDuration);
  Background->Owner().SetPosition({rest.x, rest.y, depth + 1});
  // At way 0 the card is one full screen height below its rest, 10 units for an orthographic size
  // of 5.
  Preview->SetPosition({rest.x, rest.y - 2 * camVertical_ * (1 - way), depth});
  Preview->SetLocalRotation(Lerp(baseRot_, targetRot_, way));
  // Exact comparison works here and below because Clamp returns the limits themselves.
  if (previewTime_ == 0 && Preview->ActiveSelf()) Preview->SetActive(false);
  // A tap counts only once the card is fully up.
  if (previewTime_ == PreviewDuration && Background->OnPressRelease())
    GuiController::Instance()->HidePhotoPreview();
}

// --- The frame

void CameraToolIndicator::Fields(FieldVisitor& f) {
  f("TopLeftFrame", TopLeftFrame), f("TopRightFrame", TopRightFrame), f("BottomLeftFrame", BottomLeftFrame),
      f("BottomRightFrame", BottomRightFrame), f("MiddleIndicator", MiddleIndicator);
}
void CameraToolIndicator::OnStart() {
  const Camera& cam = *GuiController::Instance()->GuiCamera;
  // Keeps the frame square and inside the shorter side: with a size of 5, half is 3.25 on a wide
  // screen and about 2.44 at an aspect of 0.75.
  const float half = 0.65f * cam.orthographicSize * std::min(1.0f, cam.Aspect());
  const Vector3 middle = MiddleIndicator->Owner().Position();
  TopLeftFrame->Owner().SetPosition(middle + Vector3(-half, half, 0));
  TopRightFrame->Owner().SetPosition(middle + Vector3(half, half, 0));
  BottomLeftFrame->Owner().SetPosition(middle + Vector3(-half, -half, 0));
  BottomRightFrame->Owner().SetPosition(middle + Vector3(half, -half, 0));
  PhotoPreview::Instance()->photoIndicator = &MiddleIndicator->Owner();
}

}  // namespace Wildmere
