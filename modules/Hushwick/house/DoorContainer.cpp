#include "modules/Hushwick/house/DoorContainer.h"

#include "engine/render/Camera.h"
#include "modules/Hushwick/animation/RendererHelpers.h"
#include "modules/Hushwick/ghost/GhostContainer.h"

using namespace engine;

namespace Hushwick {

DoorContainer::DoorContainer() = default;
DoorContainer::~DoorContainer() = default;

void DoorContainer::Fields(FieldVisitor& f) {
  f("levelToLoad", levelToLoad), f("goToThisTransformName", goToThisTransformName), f("fadeTime", fadeTime);
  f("highLightLerpTime", highLightLerpTime), f("lerpStartColor", lerpStartColor),
      f("lerpEndColor", lerpEndColor);
  f("transitionSpeed", transitionSpeed), f("behindDoorTransform", behindDoorTransform),
      f("lerpTransform", lerpTransform);
}

void DoorContainer::OnCreate() {
  switchRoom_ =
      std::make_unique<SwitchRoom>(&Owner(), levelToLoad, goToThisTransformName, fadeTime, "FadeToBlack");
  switchRoomArea_ = GetCBArea("AreaForSwitchRoom");
  if (GetBelow<Renderer>(Inactive::kInclude) || lerpTransform)
    lerpHighlight_ = std::make_unique<LerpMaterialColor>(&Owner(), false, lerpStartColor, lerpEndColor,
                                                         lerpTransform.Get());
}

void DoorContainer::OnEnable() {
  if (containsTouch_) containsTouch_->Reset();
  Listen(Events::ReleaseGhost, this, &DoorContainer::CheckGhostInsideOnRelease);
  Listen(Events::GaspoButtonPressed, this, &DoorContainer::StopForShout);
  Listen(Events::StartEatingProcess, this, &DoorContainer::StopRoomTransition);
  Listen(Events::GhostForceReleased, this, &DoorContainer::LerpBackwardsIfEndColor);
  if (lerpHighlight_) lerpHighlight_->ResetColor(false);
  StartRoutine(FindGhost());
}

void DoorContainer::OnDisable() {
  Container::OnDisable();
  heard_.End();
  ghost_ = nullptr;
}

Routine DoorContainer::FindGhost() {
  while (!GhostContainer::instance) co_await Seconds(0.1f);
  ghost_ = GhostContainer::instance;
  heard_.To(ghost_->MovementDelegator, this, &DoorContainer::CheckContainsTouch);
  containsTouch_ = std::make_unique<ContainsTouch>(&Owner(), GetCBArea("AreaForLerpColor"));
  containsTouch_->TouchEnteredCallback = {this, &DoorContainer::Lerp};
  containsTouch_->TouchExitedCallback = {this, &DoorContainer::LerpBackwards};
}

void DoorContainer::CheckContainsTouch(VTouch* touch) {
  if (touch) containsTouch_->CheckTouchInside(*touch, ghost_->GetTouchOffset());
}

// --- The glow

void DoorContainer::Highlight(bool backwards) {
  if (lerpHighlight_) StartRoutine(lerpHighlight_->DoTheFading(highLightLerpTime, backwards));
}
void DoorContainer::LerpBackwardsIfEndColor() {
  if (containsTouch_) containsTouch_->Reset();
  if (!lerpHighlight_) return;
  Color now = lerpHighlight_->GetCurrentColor();
  float r = now.r - lerpEndColor.r, g = now.g - lerpEndColor.g, b = now.b - lerpEndColor.b,
        a = now.a - lerpEndColor.a;
  if (r * r + g * g + b * b + a * a < 1e-10f) LerpBackwards();
}

// --- Through it

void DoorContainer::CheckGhostInsideOnRelease(VTouch* touch) {
  Ref<Camera> camera = Camera::Main();
  if (!ghost_) ghost_ = GhostContainer::instance;
  if (!ghost_ || !touch || !camera || !switchRoomArea_) return;
  Vector3 point = camera->ScreenToWorld(touch->position);
  if (!switchRoomArea_->Contains(point.x, point.y + ghost_->GetTouchOffset())) return;
  ghost_->transitioning = true;
  StopRoutine("SwitchRoomNextFrame");
  StartRoutine(SwitchRoomNextFrame(), "SwitchRoomNextFrame");
}

Routine DoorContainer::SwitchRoomNextFrame() {
  co_await EndOfFrame();
  if (!ghost_ || ghost_->IsListening()) {
    if (ghost_) ghost_->transitioning = false;
    co_return;
  }
  Vector3 behind = behindDoorTransform ? behindDoorTransform->Position() : Owner().Position();
  Bus::Broadcast(Events::StartRoomTransition, behind, transitionSpeed);
  std::vector<Ref<SceneObject>> ghosts{&ghost_->Owner()};
  StartRoutine(switchRoom_->SwitchRoomDelayed(ghosts));
}

void DoorContainer::StopRoomTransition() {
  if (ghost_ && Routines::IsRunning(*this, "SwitchRoomNextFrame")) ghost_->transitioning = false;
  StopRoutine("SwitchRoomNextFrame");
}

}  // namespace Hushwick
