/*
 * Turns touches that begin beside the interface into camera moves and the choice of a machine, and
 * keeps the controls of the chosen machine. OnFrame passes each touch to FingerDown, Orbit or
 * FingerUp and then lets Pinch measure the gap. A tap ends in SelectCharacter, which hands the
 * machine to ToolController; that one swaps the controls, and its IsHeld in turn keeps Pinch from
 * zooming.
 */
#include "modules/Gizmoro/touch/TouchController.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "engine/core/Fields.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "engine/ui/EventSystem.h"
#include "modules/Gizmoro/cameras/CameraController.h"
#include "modules/Gizmoro/gui/HUDModuleBase.h"
#include "modules/Gizmoro/sounds/Sounds.h"

using namespace engine;

namespace Gizmoro {

void TouchController::Fields(FieldVisitor& f) {
  f("cameraController", cameraController), f("cameraTarget", cameraTarget);
}
// Replaces the shared list that PickCharacter searches, inactive characters included.
void TouchController::OnCreate() { Character::All() = engine::World::FindAll<Character>(Inactive::kInclude); }

Character* TouchController::PickCharacter(Vector2 position) const {
  Ref<Camera> camera = Camera::Main();
  if (!camera) return nullptr;
  Ray ray = camera->ScreenRay(position);
  Character* nearest = nullptr;
  float best = std::numeric_limits<float>::infinity(), hit;
  for (const Ref<Character>& character : Character::All()) {
    Vector3 place = character->Owner().Position();
    float distance = (place - camera->Owner().Position()).Length();
    // The box is centred one unit above the character's position. Among those hit, the nearest is
    // chosen by the distance from the camera to that position, not to the point of the hit.
    if (!Bounds{place + Vector3(0, 1, 0), character->bounds}.Raycast(ray, hit) || distance >= best) continue;
    best = distance;
    nearest = character.Get();
  }
  return nearest;
}

// Without activateControllers only the camera changes its subject; the driven machine and its
// controls stay.
void TouchController::SelectCharacter(Character& character, bool activateControllers) {
  if (activateControllers)
    if (Ref<ToolController> tools = engine::World::FindFirst<ToolController>())
      tools->SetActiveCharacter(&character);
  if (cameraTarget) cameraTarget->target = &character.followObject();
}

void TouchController::FingerDown(const Touch& touch) {
  Ref<EventSystem> events = engine::World::FindFirst<EventSystem>();
  // A finger that goes down on the interface isn't recorded, so it can't turn, zoom or choose
  // later, even if it slides off.
  if (events && events->IsPointerOverObject(touch.finger)) return;
  worldFingers_.push_back(touch.finger);
  // The newest finger takes over the camera, and its pick replaces the candidate of an earlier
  // one.
  cameraReceiver_ = touch.finger;
  if (selectCharactersInWorld) pickedCharacterCandidate_ = PickCharacter(touch.position);
}

void TouchController::OnFrame() {
  for (const Touch& touch : Input::Touches()) {
    if (touch.phase == TouchPhase::kBegan) FingerDown(touch);
    if (touch.phase == TouchPhase::kMoved && touch.finger == cameraReceiver_ && cameraController)
      cameraController->Orbit(touch.delta);
    if (touch.phase == TouchPhase::kEnded || touch.phase == TouchPhase::kCancelled) FingerUp(touch);
  }
  // Comes after the loop, so worldFingers_ already knows the fingers that came and went in this
  // frame.
  Pinch();
}

// Whichever finger lifts, the machine that was touched before isn't meant any more.
void TouchController::FingerUp(const Touch& touch) {
  Ref<Character> candidate = std::exchange(pickedCharacterCandidate_, {});
  // No other finger inherits the camera; turning resumes with the next one that goes down.
  if (cameraReceiver_ == touch.finger) cameraReceiver_ = -1;
  if (std::erase(worldFingers_, touch.finger) == 0 || !candidate) return;
  // The finger must lift over the same machine on which it went down.
  if (PickCharacter(touch.position) != candidate.Get()) return;
  SelectCharacter(*candidate, true);
  AudioManager::Play("select");
}

void TouchController::Pinch() {
  Ref<ToolController> tools = engine::World::FindFirst<ToolController>();
  if (tools && tools->IsHeld()) {
    // Forgets the gap, so that zooming doesn't jump once the control is let go.
    gap_ = 0;
    return;
  }
  std::vector<Vector2> places;
  for (const Touch& touch : Input::Touches())
    if (std::find(worldFingers_.begin(), worldFingers_.end(), touch.finger) != worldFingers_.end())
      places.push_back(touch.position);
  // Anything but exactly two fingers counts as no gap.
  float gap = places.size() == 2 ? (places[1] - places[0]).Length() : 0;
  // Needs a gap from the frame before: the first frame with two fingers only records it. From 100
  // to 120 pixels, Zoom gets 20.
  if (gap > 0 && gap_ > 0 && cameraController) cameraController->Zoom(gap - gap_);
  gap_ = gap;
}

// --- Controls

void ToolController::Fields(FieldVisitor& f) { f("toolSets", toolSets); }

// The order matters to listeners: the old machine is told before the change, the new one once
// active_ names it, and the old one again when the controls are already replaced. An empty
// reference leaves no machine driven.
void ToolController::SetActiveCharacter(const Ref<Character>& character) {
  if (!(active_ == character)) {
    Ref<Character> before = active_;
    if (before) before->willDeactivateCharacter();
    active_ = character;
    if (active_) {
      active_->willBecomeActive();
      active_->isIdling = false;
    }
    UpdateTools();
    if (before) before->didDeactivacteCharacter();
  }
  // Raised even if the same machine is chosen again.
  changedActiveCharacter(active_.Get());
}

void ToolController::UpdateTools() {
  // The old controls remove themselves through HideAndDie. The list is emptied at once, so IsHeld
  // no longer asks them.
  for (const Ref<HUDModuleBase>& tool : tools_)
    if (tool) tool->HideAndDie();
  tools_.clear();
  const ToolSet* set = active_ ? SetFor(active_->toolSet) : nullptr;
  if (!set) return;
  for (const Ref<SceneObject>& original : set->controls) {
    Ref<HUDModuleBase> tool = Instantiate(original, &Owner())->Get<HUDModuleBase>();
    tool->targetCharacter = active_;
    tools_.push_back(tool);
  }
}

// Machines without a set of their own have the crane's.
const ToolController::ToolSet* ToolController::SetFor(int number) const {
  constexpr int kCrane = 2;
  const ToolSet* crane = nullptr;
  for (const ToolSet& set : toolSets) {
    if (set.number == number) return &set;
    if (set.number == kCrane) crane = &set;
  }
  return crane;
}

bool ToolController::IsHeld() const {
  return std::any_of(tools_.begin(), tools_.end(),
                     [](const Ref<HUDModuleBase>& tool) { return tool && tool->IsHeld(); });
}

// Switches the objects off but keeps them in tools_, unlike UpdateTools; ShowHud instead leaves
// showing and hiding to each control.
void ToolController::DeactivateTools() {
  for (const Ref<HUDModuleBase>& tool : tools_)
    if (tool) tool->Owner().SetActive(false);
}
void ToolController::ShowHud(bool show) {
  for (const Ref<HUDModuleBase>& tool : tools_)
    if (tool) show ? tool->ShowHUD() : tool->HideHUD();
}

}  // namespace Gizmoro
