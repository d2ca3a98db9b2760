/*
 * Animates the dashed ring and the rotation guide, both on top of GuiGrowth, which turns frame
 * time into a size along two curves. Appear and Disappear calls just change the state; the OnFrame
 * methods then advance it and write scales, places and materials. When a growth has shrunk to its
 * end it resets itself, and the owner sees that from its enabled flag right after Tick. In
 * RotationGUI the button and the guide take turns.
 */
#include "modules/Rollmira/gui/SelectionGUI.h"

#include <cmath>

#include "engine/core/Time.h"
#include "modules/Rollmira/cameras/CameraManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/sounds/AudioHub.h"
#include "toolkit/sound/AudioManager.h"

using namespace engine;

namespace Rollmira {

void GuiGrowth::Leave() {
  // A second call must not restart the shrinking.
  if (state != State::Appear) return;
  state = State::Disappear;
  // Starts the shrinking at the matching point: something grown to 0.3 begins at 0.7 and so is
  // gone sooner.
  disappearT = 1 - Clamp01(appearT);
}

float GuiGrowth::Tick(const Curve& appear, const Curve& disappear, float appearTime, float disappearTime) {
  if (state == State::None) return 0;
  if (state == State::Appear) {
    enabled = true;
    appearT = std::min(appearT + Time::DeltaTime() / appearTime, 1.f);
    // Below zero the share is a wait, and nothing shows yet.
    return appearT > 0 ? appear(appearT) : 0;
  }
  disappearT += Time::DeltaTime() / disappearTime;
  // Runs back as well, so an Appear in the middle of the shrinking goes on from here. The guide
  // also takes its alpha from it.
  appearT = std::max(appearT - Time::DeltaTime() / disappearTime, 0.f);
  if (disappearT > 1) {
    Disable();
    return 0;
  }
  return disappear(disappearT);
}

// --- The ring

void SelectionGUI::Fields(FieldVisitor& f) {
  f("circularMesh", circularMesh), f("appearCurve", appearCurve), f("disappearCurve", disappearCurve);
  f("appearTime", appearTime), f("disappearTime", disappearTime), f("ringAppearTime", ringAppearTime);
  f("uvOffsetTime", uvOffsetTime);
}

void SelectionGUI::OnCreate() {
  // Must be read before Disable shrinks the owner.
  endScale_ = Owner().LocalScale();
  Disable();
}

void SelectionGUI::Disable() {
  growth_.Disable();
  circleAmountT_ = 0;
  Owner().SetLocalScale(0.0001f);
}

void SelectionGUI::Appear() {
  // The share isn't reset, so a ring that is just leaving grows again from where it is.
  growth_.state = GuiGrowth::State::Appear;
  growth_.enabled = true;
  lastTimeInteracted_ = static_cast<float>(Time::Now());
}

void SelectionGUI::OnFrame() {
  if (!growth_.enabled) return;
  // Read before Tick, which may reset the state.
  bool comes = growth_.state == GuiGrowth::State::Appear;
  float size = growth_.Tick(appearCurve, disappearCurve, appearTime, disappearTime);
  // Tick has cleared just the growth; this also resets the ring's amount and the owner's scale.
  if (!growth_.enabled) return Disable();
  circleAmountT_ = Clamp01(circleAmountT_ + (comes ? 1 : -1) * Time::DeltaTime() / ringAppearTime);
  // The mesh notices the new amount in its own Tick and rebuilds.
  circularMesh->circleAmount = std::max(circleAmountT_, 0.001f);
  Owner().SetLocalScale(endScale_ * std::max(size, 0.0001f));
  // The dashes move on by one repeat in uvOffsetTime seconds.
  uvOffset_ = std::fmod(uvOffset_ + Time::DeltaTime() / uvOffsetTime, 1.f);
  constexpr float kDashes = 14;
  Material& dashes = circularMesh->ccMeshRenderer->OwnMaterial();
  // The mesh's uv reaches 1 at the full circle, so half a ring shows about 7 repeats and the
  // dashes keep their length while it opens.
  dashes.SetTextureScale("_MainTex", {kDashes, 1});
  dashes.SetTextureOffset("_MainTex", {-uvOffset_, 0});
}

// --- The guide

void RotationGUI::Fields(FieldVisitor& f) {
  f("rotationButton", rotationButton), f("backMesh", backMesh);
  f("touchPositionDiscMesh", touchPositionDiscMesh), f("lineMaterial", lineMaterial);
  f("appearCurve", appearCurve), f("disappearCurve", disappearCurve);
  f("rotationButtonChangePosCurve", rotationButtonChangePosCurve), f("appearTime", appearTime);
  f("disappearTime", disappearTime), f("lineAppearTime", lineAppearTime);
}

void RotationGUI::OnStart() {
  // Both scales are kept as full size before anything is shrunk.
  discScale_ = touchPositionDiscMesh->Owner().LocalScale();
  buttonScale_ = rotationButton->LocalScale();
  // Has to exist before Show, which switches it.
  touchPositionLine_ = std::make_unique<LineGUI>(lineMaterial, &Owner());
  Show(false);
  rotationButton->SetLocalScale(0.0001f);
}

void RotationGUI::Show(bool guide) {
  backMesh->Owner().SetActive(guide);
  touchPositionDiscMesh->Owner().SetActive(guide);
  touchPositionLine_->EnableRenderer(guide, true);
}

void RotationGUI::Appear() {
  // A guide that is still shrinking skips this: it turns round without a new sound, and its line
  // keeps its length.
  if (!guide_.enabled) {
    guide_.Disable();
    lineLerpT_ = 0;
    Show(true);
    Toolkit::AudioManager::PlayEffect(TheGame().restaurantAudioHub->presentation.guiRotationAppear, foodPos_);
  }
  guide_.state = GuiGrowth::State::Appear;
  guide_.enabled = true;
  DisappearRotationButton();
}

void RotationGUI::Disappear(bool appearRotationButton) {
  // Checked before Leave changes the state, so the sound plays once for each guide that goes.
  if (guide_.state == GuiGrowth::State::Appear)
    Toolkit::AudioManager::PlayEffect(TheGame().restaurantAudioHub->presentation.guiRotationDisappear,
                                      foodPos_);
  guide_.Leave();
  if (appearRotationButton) AppearRotationButton();
}

// Not at once: a short drag needs no hint.
void RotationGUI::AppearRotationButton() {
  // Counting from -1 to 0 takes one whole appearTime, so with 0.5 the button stays away for half a
  // second first.
  if (!button_.enabled) button_.appearT = -1;
  button_.state = GuiGrowth::State::Appear;
  button_.enabled = true;
}

// The button stands aside, and keeps on the screen.
void RotationGUI::SetFoodPosition(const Vector3& position) {
  constexpr float kAside = 0.3f, kLeft = 0.4f, kHigh = 0.78f;
  foodPos_ = position;
  Vector3 seen = TheGame().cameraManager->mainCamera->WorldToViewport(position);
  Vector3 offset(seen.x < kLeft ? -kAside : kAside, seen.y > kHigh ? -kAside : kAside, 0);
  // The offset changes when the food crosses 0.4 of the view's width or 0.78 of its height, and on
  // the first call. That starts the extra curve which TickButton adds to the size.
  if (Distance(offset, buttonOffset_) > 0.001f) changePosT_ = 0;
  buttonOffset_ = offset;
  rotationButton->SetPosition(position + offset);
}

void RotationGUI::TickButton() {
  if (!button_.enabled) return;
  float size = button_.Tick(appearCurve, disappearCurve, appearTime, disappearTime);
  if (changePosT_ >= 0) {
    changePosT_ += Time::DeltaTime();
    // Adds nothing during the wait, or the button would show too early.
    size += button_.appearT > 0 ? rotationButtonChangePosCurve(changePosT_) : 0;
    if (changePosT_ > rotationButtonChangePosCurve.Duration()) changePosT_ = -1;
  }
  // Also runs in the frame where the growth ended, which brings the button down to almost nothing.
  rotationButton->SetLocalScale(buttonScale_ * std::max(size, 0.0001f));
  // Turned like the camera, so that it faces the viewer.
  rotationButton->SetRotation(TheGame().cameraManager->mainCamera->Owner().Rotation());
}

void RotationGUI::TickGuide() {
  constexpr float kWide = 0.08f;
  if (!guide_.enabled) return;
  bool comes = guide_.state == GuiGrowth::State::Appear;
  float size = guide_.Tick(appearCurve, disappearCurve, appearTime, disappearTime);
  // Here the pieces are switched off and not just made small.
  if (!guide_.enabled) return Show(false);
  lineLerpT_ = Clamp01(lineLerpT_ + (comes ? 1 : -1) * Time::DeltaTime() / lineAppearTime);
  SceneObject& disc = touchPositionDiscMesh->Owner();
  const Quaternion& turn = TheGame().cameraManager->mainCamera->Owner().Rotation();
  disc.SetLocalScale(discScale_ * std::max(size, 0.0001f));
  disc.SetPosition(touchPos_);
  disc.SetRotation(turn);
  // The line grows from the finger towards the food and narrows to a point. At 0.5 it reaches half
  // way and is 0.04 wide at the finger.
  touchPositionLine_->UpdateLine(touchPos_, Lerp(touchPos_, foodPos_, lineLerpT_), lineLerpT_ * kWide, 0, 0);
  // Follows the plain share and not the curve, so the fade is even.
  backMesh->ccMeshRenderer->OwnMaterial().SetFloat("_Alpha", Clamp01(guide_.appearT));
  backMesh->Owner().SetPosition(foodPos_);
  backMesh->Owner().SetRotation(turn);
}

void RotationGUI::OnFrame() {
  TickButton();
  TickGuide();
}

}  // namespace Rollmira
