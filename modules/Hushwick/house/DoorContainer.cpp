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
  switchRoom =
      std::make_unique<SwitchRoom>(&Owner(), levelToLoad, goToThisTransformName, fadeTime, "FadeToBlack");
  switchRoomArea = GetCBArea("AreaForSwitchRoom");
  if (GetBelow<Renderer>(Inactive::kInclude) || lerpTransform)
    lerpHighlight = std::make_unique<LerpMaterialColor>(&Owner(), false, lerpStartColor, lerpEndColor,
                                                        lerpTransform.Get());
}

void DoorContainer::OnEnable() {
  if (containsTouch) containsTouch->Reset();
  Listen(Events::ReleaseGhost, this, &DoorContainer::CheckGhostInsideOnRelease);
  Listen(Events::GaspoButtonPressed, this, &DoorContainer::StopForShout);
  Listen(Events::StartEatingProcess, this, &DoorContainer::StopRoomTransition);
  Listen(Events::GhostForceReleased, this, &DoorContainer::LerpBackwardsIfEndColor);
  if (lerpHighlight) lerpHighlight->ResetColor(false);
  StartRoutine(FindGhost());
}

void DoorContainer::OnDisable() {
  Container::OnDisable();
  if (ghost) ghost->MovementDelegator.Remove({this, &DoorContainer::CheckContainsTouch});
  ghost = nullptr;
}

Routine DoorContainer::FindGhost() {
  while (!GhostContainer::instance) co_await Seconds(0.1f);
  ghost = GhostContainer::instance;
  ghost->MovementDelegator.Add({this, &DoorContainer::CheckContainsTouch});
  containsTouch = std::make_unique<ContainsTouch>(&Owner(), GetCBArea("AreaForLerpColor"));
  containsTouch->TouchEnteredCallback = {this, &DoorContainer::Lerp};
  containsTouch->TouchExitedCallback = {this, &DoorContainer::LerpBackwards};
}

void DoorContainer::CheckContainsTouch(VTouch* touch) {
  if (touch) containsTouch->CheckTouchInside(*touch, ghost->GetTouchOffset());
}

// --- The glow

void DoorContainer::Highlight(bool backwards) {
  if (lerpHighlight) StartRoutine(lerpHighlight->DoTheFading(highLightLerpTime, backwards));
}
void DoorContainer::LerpBackwardsIfEndColor() {
  if (containsTouch) containsTouch->Reset();
  if (!lerpHighlight) return;
  Color now = lerpHighlight->GetCurrentColor();
  float r = now.r - lerpEndColor.r, g = now.g - lerpEndColor.g, b = now.b - lerpEndColor.b,
        a = now.a - lerpEndColor.a;
  if (r * r + g * g + b * b + a * a < 1e-10f) LerpBackwards();
}

// --- Through it

void DoorContainer::CheckGhostInsideOnRelease(VTouch* touch) {
  Ref<Camera> camera = Camera::Main();
  if (!ghost) ghost = GhostContainer::instance;
  if (!ghost || !touch || !camera || !switchRoomArea) return;
  Vector3 point = camera->ScreenToWorld(touch->position);
  if (!switchRoomArea->Contains(point.x, point.y + ghost->GetTouchOffset())) return;
  ghost->transitioning = true;
  StopRoutine("SwitchRoomNextFrame");
  StartRoutine(SwitchRoomNextFrame(), "SwitchRoomNextFrame");
}

Routine DoorContainer::SwitchRoomNextFrame() {
  co_await EndOfFrame();
  if (!ghost || ghost->IsListening()) {
    if (ghost) ghost->transitioning = false;
    co_return;
  }
  Vector3 behind = behindDoorTransform ? behindDoorTransform->Position() : Owner().Position();
  Bus::Broadcast(Events::StartRoomTransition, behind, transitionSpeed);
  std::vector<Ref<SceneObject>> ghosts{&ghost->Owner()};
  StartRoutine(switchRoom->SwitchRoomDelayed(ghosts));
}

void DoorContainer::StopRoomTransition() {
  if (ghost && Routines::IsRunning(*this, "SwitchRoomNextFrame")) ghost->transitioning = false;
  StopRoutine("SwitchRoomNextFrame");
}

}  // namespace Hushwick
