/*
 * Keeps the belly's residents and passes every event on to the monster's parts. Nodes come in
 * through Add and leave through Remove or Get, and each part hears of both. The touch controller
 * gathers the fingers, calls the monster's OnTouch methods, which offer each touch to all parts,
 * and moves the camera back if no part took the touch.
 */
#include "modules/Creakhall/kitchen/bigmonster/KitchenBigMonster.h"

#include "engine/core/Time.h"
#include "modules/Creakhall/cameras/CameraController.h"
#include "modules/Creakhall/game/Game.h"
#include "modules/Creakhall/kitchen/Kitchen.h"
#include "modules/Creakhall/kitchen/KitchenAudioController.h"

using namespace engine;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Creakhall {

// Follows the whole chain unchecked, so call it only while a Game with a current room and its
// camera controller exists.
static CameraController& RoomCamera() { return *Game::Instance()->currentRoom->cameraController; }

void KitchenBigMonster::Fields(FieldVisitor& f) {
  f("physics", physics), f("holdPoints", holdPoints), f("tentacles", tentacles), f("eyes", eyes);
  f("lookAt", lookAt), f("animator", animator), f("brain", brain), f("monsterRenderer", monsterRenderer);
  f("initialResidents", initialResidents), f("selectedShapeEnum", selectedShapeEnum);
}

void KitchenBigMonster::Init() {
  monsterSubComponents_ = {&touchController, &physics,  &holdPoints, &monsterRenderer, &tentacles, &eyes,
                           &lookAt,          &animator, &brain};
  for (KitchenBigMonsterSubComponent* part : monsterSubComponents_) {
    // Set before the part is added, so that a part can reach its monster from its first call on.
    // The order of the list is also the order in which parts hear of nodes and touches.
    part->monster = this;
    AddSubComponent(*part);
  }
}

void KitchenBigMonster::LateSetup() {
  for (const Ref<KitchenNodeMonster>& node : initialResidents) Add(*node);
}

void KitchenBigMonster::Add(KitchenNodeMonster& node) {
  nodes.emplace_back(&node);
  node.DisablePhysics();
  node.Owner().SetActive(true);
  // Somewhere in a ring round the middle: with a soft radius of 2, between 0.6 and 1.2 away from
  // it.
  const Vector2 way = Random::InsideCircle().Normalized() * Random::Range(0.3f, 0.6f) * physics.softRadius();
  node.ResetAtPosition(Owner().Position() + Vector3(way, 0), true);
  if (selectedShapeEnum != NodeShapeEnum::None) node.Manager().ChangeShapeTo(node, selectedShapeEnum, -1);
  // Last, when the node is already listed, placed and given its shape, so the parts find it
  // complete.
  for (KitchenBigMonsterSubComponent* part : monsterSubComponents_) part->OnNodeAdd(node);
}

void KitchenBigMonster::Remove(KitchenNodeMonster& node) {
  // A node that is not in the belly changes nothing, and the parts are not told.
  if (std::erase(nodes, &node) == 0) return;
  for (KitchenBigMonsterSubComponent* part : monsterSubComponents_) part->OnNodeRemove(node);
}

Ref<KitchenNodeMonster> KitchenBigMonster::Get() {
  // A copy of the Ref, not a reference into the list, because Remove erases that very entry.
  const Ref<KitchenNodeMonster> first = nodes.empty() ? nullptr : nodes.front();
  if (first) Remove(*first);
  return first;
}

void KitchenBigMonster::Tick() {
  isVisible_ = RoomCamera().GetCameraCurrentID() != RoomCamera().GetCameraStartTargetID();
}

void KitchenBigMonster::ChangeInsideNodesTo(NodeShapeEnum shape) {
  // Each node draws its own value from 0.5 to 1, whatever its place in the list.
  for (const Ref<KitchenNodeMonster>& node : nodes)
    node->Manager().ChangeShapeTo(*node, shape, Random::Range(0.5f, 1.0f));
}

Vector3 KitchenBigMonster::PointOf(const STTouch& touch) const {
  const Ray ray = touch.ToRay();
  // Follows the ray to the monster's depth: from z -10 with a z direction of 0.5 to a monster at 0
  // takes 20 steps of the direction. A ray parallel to that plane would divide by zero, so it
  // gives its origin.
  return ray.At(ray.direction.z == 0 ? 0 : (Owner().Position().z - ray.origin.z) / ray.direction.z);
}

void KitchenBigMonster::OnTouchStart(STTouch& touch) {
  for (KitchenBigMonsterSubComponent* part : monsterSubComponents_) part->OnTouchStart(touch);
}
void KitchenBigMonster::OnTouchUpdate(STTouch& touch) {
  for (KitchenBigMonsterSubComponent* part : monsterSubComponents_) part->OnTouchUpdate(touch);
}
void KitchenBigMonster::OnTouchEnd(STTouch& touch) {
  for (KitchenBigMonsterSubComponent* part : monsterSubComponents_) part->OnTouchEnd(touch);
}

// --- Fingers

void KitchenBigMonsterTouchController::Setup() {
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &KitchenBigMonsterTouchController::OnTouch},
                                                     STTouchPriority::GUI - 1);
}

void KitchenBigMonsterTouchController::OnTouch(const Toolkit::TouchList& all) {
  // Visibility matters only for new presses. A finger taken on before the view changed is followed
  // to its end.
  if (monster->IsVisible())
    for (STTouch* touch : all)
      if (touch->State == STTouchState::Press && !touch->Used) touches.push_back(touch);
  // Backwards, so that erasing one touch does not shift those still to come.
  for (size_t i = touches.size(); i-- > 0;) {
    // Its own Ref, since the entry in the list is erased below while the touch is still needed.
    const Ref<STTouch> touch = touches[i];
    if (touch->State == STTouchState::Hold) {
      monster->OnTouchUpdate(*touch);
    } else if (touch->State == STTouchState::Press) {
      monster->OnTouchStart(*touch);
      // The touch came into the list unused, so if it is used now, it was claimed during
      // OnTouchStart, and its release leaves the camera alone.
      subComponentTookTouch_ = touch->Used;
    } else {
      touches.erase(touches.begin() + static_cast<ptrdiff_t>(i));
      if (!subComponentTookTouch_) CheckCamera(*touch);
      monster->OnTouchEnd(*touch);
    }
  }
  touchPositions.clear();
  averagedTouchPosition = {};
  // Takes in all fingers on the screen, up to 20, not only those in touches. Points at x 2 and 4
  // add 1 and 2 and give 3; without points the average stays zero and nothing is divided.
  for (const STTouch* touch : all)
    if (touchPositions.size() < kMostPoints) touchPositions.push_back(monster->PointOf(*touch));
  for (const Vector3& point : touchPositions)
    averagedTouchPosition += point / static_cast<float>(touchPositions.size());
}

// A slide or a quick flick upward goes back to the floor below.
void KitchenBigMonsterTouchController::CheckCamera(const STTouch& touch) const {
  // The least frame time of 0.001 keeps a standing clock from dividing by zero.
  const Vector2 speed =
      (touch.Position - touch.PrevPosition) * (STTouch::DPIFactor() / std::max(Time::DeltaTime(), 0.001f));
  // A flick may lean, but not too far: at 400 upward, 700 sideways still counts and 900 does not.
  if ((touch.VerticallySlided() && !touch.HorizontallySlided()) ||
      (speed.y > 300 && std::abs(speed.x) < 2 * speed.y))
    RoomCamera().Previous();
}

void KitchenBigMonsterTouchController::Tick() {
  if (HasTouches()) monster->monsterRenderer.SetDeformPosition(averagedTouchPosition);
  // Closes a tenfold share of the frame time: at 60 frames a second, a sixth of the gap each
  // frame. The clamp keeps a frame longer than 0.1 seconds from overshooting.
  pressedWeight = Lerp(pressedWeight, HasTouches() ? 1 : 0, Clamp01(Time::DeltaTime() * 10));
}

// --- The burp

void KitchenBigMonsterAnimationEvents::Fields(FieldVisitor& f) {
  f.Operation("BigMonsterBlurp", this, &KitchenBigMonsterAnimationEvents::BigMonsterBlurp);
}

void KitchenBigMonsterAnimationEvents::BigMonsterBlurp() {
  // A room whose audio controller is of another kind gives null here, and the burp stays silent.
  if (auto sounds = Game::Instance()->currentRoom->audioController.As<KitchenAudioController>())
    sounds->PlayBlurp();
}

}  // namespace Creakhall
