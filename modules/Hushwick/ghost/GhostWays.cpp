// Where the ghost goes by itself: out from behind furniture, into hiding, through doors, away from a snake.
#include <algorithm>
#include <limits>

#include "engine/core/Log.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Hushwick/ghost/AnimationLists.h"
#include "modules/Hushwick/ghost/GhostContainer.h"
#include "modules/Hushwick/rooms/RoomsHandler.h"

using namespace engine;

namespace Hushwick {

void GhostContainer::MoveTo(Vector2 place, float speed) {
  // A lean left over from PeekOut would otherwise last through the new flight.
  tilt_->StopForceTilt();
  movement_->ForceMovePos({place.x, place.y, 0}, speed);
}

// Only the edge on the place's own side is checked, so the screen must reach to both sides of 0.
// With a right edge at 8, x 9.5 becomes 8; with a left edge at -8, x -3 stays.
Vector2 GhostContainer::ClampPositionInScreen(Vector2 place) const {
  return {place.x > 0 ? std::min(place.x, rightCameraEdge) : std::max(place.x, screenBounds.x),
          place.y > 0 ? std::min(place.y, screenBounds.y) : std::max(place.y, screenBottom)};
}

// The puff comes out behind.
void GhostContainer::OnChangeHorizontalDirection(MoveSmooth::HorizontalDirection direction) {
  if (plumFloatParticles.empty() || !plumFloatParticles[0]) return;
  SceneObject& puff = plumFloatParticles[0]->Owner();
  bool left = direction == MoveSmooth::LEFT;
  Vector3 at = puff.LocalPosition();
  // In a flight to the left it sits at local x 1, on the right; its height and depth stay.
  puff.SetLocalPosition({left ? 1.0f : -1.0f, at.y, at.z});
  puff.SetEulerAngles({0, left ? 90.0f : 270.0f, 0});
}

void GhostContainer::StopForcingDepth() {
  // In hallways the value forced by PostSwitchedRoom has to outlast shouts and greetings.
  if (!RoomsHandler::IsHallway()) depth_->StopForcingDepth();
}

// --- Hidden or not

// Behind a button in an upper corner no finger could take it again.
bool GhostContainer::ComeOutOfCorner() {
  Ref<Camera> camera = Camera::Main();
  if (!camera || hidden_ || isGaspoing_ || !movement_->movementAllowed) return false;
  // With an orthographicSize of 5 and the camera at height 0, the corners are 2.6 wide and 3.35
  // high. The view's top is 5, so a ghost at y 3 near a side goes down to 1.6.
  const float wide = 0.52f * camera->orthographicSize, high = 0.67f * camera->orthographicSize;
  const Vector2 me = Owner().Position().XY(), corner = camera->ViewportToWorld({1, 1, 0}).XY();
  const bool isAside = me.x > corner.x - wide || me.x < camera->ViewportToWorld({0, 1, 0}).x + wide;
  if (!isAside || me.y <= corner.y - high) return false;
  // The extra 0.05 puts the target clear of the limit, so once there the ghost isn't moved again.
  MoveTo({me.x, corner.y - high - 0.05f}, moveSpeed);
  return true;
}

// Behind a thing that covers it wholly the ghost looks out at the nearest edge.
void GhostContainer::PeekOut() {
  if (transitioning || (touchInputParser && touchInputParser->IsTouching())) return;
  if (ComeOutOfCorner()) return;
  DepthHandler* cover = depth_->GetOrigoBehindHandler();
  if (!cover || !depth_->IsOrigoBehindOther() || cover->IsTransparent()) return;
  CBArea* area = cover->GetAreaTest();
  if (!area || !visibilityArea_ || !area->OverlapsCompletely(*visibilityArea_)) return;
  Vector2 left = area->GetLeft(), right = area->GetRight(), top = area->GetTop(),
          me = Owner().Position().XY();
  auto away = [&](Vector2 place) { return (place - me).SqrLength(); };
  // Squared distances compare like plain ones. The top wins only when nearer than both sides: left
  // 4, right 9 and top 16 give left, and a tie between the sides goes left.
  if (away(top) < std::min(away(left), away(right))) return MoveTo({top.x, top.y - peekOffSet}, moveSpeed);
  bool toLeft = away(left) <= away(right);
  tilt_->TiltSmooth(toLeft ? tiltMax : -tiltMax);
  Vector2 place = toLeft ? left + Vector2(peekOffSet, 0) : right - Vector2(peekOffSet, 0);
  // MoveTo would end the lean just begun.
  movement_->ForceMovePos({place.x, place.y, 0}, moveSpeed);
}

// A power-up stays in sight when the ghost hides.
void GhostContainer::SetRenderers(bool shown) {
  for (const Ref<Renderer>& renderer : GetAllBelow<Renderer>(Inactive::kInclude))
    if (shown || !renderer->Owner().HasTag("Particles")) renderer->SetEnabled(shown);
}

void GhostContainer::ShowGhost() {
  if (!hidden_) return;
  StopRoutine("SetHiddenFalseDelayed");
  StartRoutine(SetHiddenFalseDelayed(), "SetHiddenFalseDelayed");
  if (touchInputParser) {
    touchInputParser->SetEnabled(true);
    touchInputParser->overrideOtherTouches = true;
  }
  // The pictures come first and hidden_ clears 0.1 seconds later; until then IsVisible stays
  // false.
  SetRenderers(true);
  Bus::Broadcast(Events::ShowGhost);
  if (!FoodContainer::touchingFoods.empty()) OpenMouth();
}
Routine GhostContainer::SetHiddenFalseDelayed() {
  co_await Seconds(0.1f);
  hidden_ = false;
}

void GhostContainer::GoToHotSpot(Ref<SceneObject> spot, bool tutorial) {
  if (!movement_ || !spot) return;
  listenReady = false;
  LockInputs();
  if (touchInputParser) touchInputParser->SetEnabled(true);
  // One still waiting would make hidden_ false again shortly after the next line.
  StopRoutine("SetHiddenFalseDelayed");
  hidden_ = true;
  depth_->ForceToAbsoluteFront();
  MoveTo(spot->Position().XY(), moveSpeed);
  hotSpot_ = spot;
  tutorialHotSpot_ = tutorial;
  StartRoutine(HideRendererDelayed(), "HideRendererDelayed");
}

Routine GhostContainer::HideRendererDelayed() {
  co_await Seconds(0.3f);
  // In a tutorial spot the input stays locked until something else unlocks it.
  if (!tutorialHotSpot_) UnlockInputs();
  SetRenderers(false);
  if (touchInputParser) touchInputParser->overrideOtherTouches = false;
  // The flight may not be over after 0.3 seconds; this sets the ghost on the spot before its
  // position is broadcast.
  if (hotSpot_) movement_->ForcePosition(hotSpot_->Position());
  Bus::Broadcast(Events::ReachedHotSpot, Owner().Position().XY());
  listenReady = true;
}

// --- From room to room

void GhostContainer::StartRoomTransition(Vector3 target, float speed) {
  if (!movement_) return;
  StopRoutine("HideRendererDelayed");  // furniture in front of a door doesn't keep the ghost
  // The routine just stopped may not have got as far as its unlock, so that has to happen here.
  if (hidden_) {
    UnlockInputs();
    ShowGhost();
  }
  transitioning = true;
  listenReady = false;
  depth_->InitDepth();
  MoveTo(target.XY(), speed);
}

void GhostContainer::PreSwitchRoom(CRoom*) {
  // Frees the old room's pictures before PostSwitchedRoom makes the next room's; both slots are
  // empty in between.
  gaspoBigAnimator_.reset();
  successAnimator_.reset();
  TurnOffFloatParticles();
}

void GhostContainer::PostSwitchedRoom() {
  if (!movement_) return;
  gaspoBigAnimator_ = MakeRoomSlot(animations_->gaspoBigAnimations, animations_->gaspoBigAnimStrings);
  successAnimator_ = MakeRoomSlot(animations_->successAnimations, animations_->successAnimStrings);
  // StairsEast has its own value, so it is tested before the hallways in general.
  if (RoomsHandler::CurrentRoomName() == "StairsEast")
    depth_->ForceToValue(-2.2f);
  else if (RoomsHandler::IsHallway())
    depth_->ForceToValue(-1.8f);
  else
    depth_->StopForcingDepth();
  SetMovementBounds();
  if (FoodContainer::touchingFoods.empty() && HasOpenMouth()) {
    // AnimateIdle would return while the open mouth keeps poses_ busy.
    poses_.SetBusy(false);
    AnimateIdle();
  }
  listenReady = true;
  // A game that ends in a hallway goes on until the next normal room.
  if (RoomsHandler::sessionEnding && RoomsHandler::IsNormalRoom()) FallAsleep();
}

// The end of a game: nothing answers any more but what begins the next one.
void GhostContainer::FallAsleep() {
  Bus::Broadcast(Events::EndAllThings);
  if (sessionEndTemplate) InstantiateAt(&*sessionEndTemplate, Vector3(-6, 0, -2.5f), Quaternion());
  LockInputs();
  scaredVictims_.clear();
  Bus::Broadcast(Events::GhostAsleep);
}

void GhostContainer::SetMovementBounds() {
  std::string room = RoomsHandler::CurrentRoomName();
  Ref<SceneObject> bound = World::FindWithTag("GhostBound");
  if (room == RoomsHandler::ATTIC) {
    // The attic is open to the right, and its left and lower limits stay as they were.
    movement_->maxX = std::numeric_limits<float>::max();
    if (bound) movement_->maxY = bound->Position().y;
    return;
  }
  if (Ref<Camera> camera = Camera::Main()) {
    Vector3 low = camera->ViewportToWorld({0, 0, 0}), high = camera->ViewportToWorld({1, 1, 0});
    movement_->minX = low.x;
    movement_->minY = low.y;
    movement_->maxX = high.x;
    movement_->maxY = high.y;
  }
  // Comes after the camera's values, which would overwrite it. With a view from -8 to 8 and the
  // bound at 5, the ghost keeps between -8 and 5 here.
  if (room == "StairsEast" && bound) movement_->maxX = bound->Position().x;
  if (room == "Closet" && bound) movement_->minX = bound->Position().x;
}

void GhostContainer::ForceToDoor(float) {
  if (!movement_) return;
  transitioning = false;
  listenReady = true;
  doors_->MoveToTransformOfName(moveToTransformName);
  StartRoutine(GlideOutOfDoor(afterFadeDelay), "GlideOutOfDoor");
}
Routine GhostContainer::GlideOutOfDoor(float delay) {
  co_await Seconds(delay);
  // For Closet.Right this looks for Closet.RightFinish. The name is read after the wait, so a
  // change during it counts.
  if (Ref<SceneObject> place = World::Find(moveToTransformName + "Finish"))
    MoveTo(place->Position().XY(), doorTransitionSpeed);
}

void GhostContainer::EnableGhost() {
  isInTheDark_ = false;
  ShowGhost();
  UnlockInputs();
  PostSwitchedRoom();
}

// The attic's camera went on without it.
void GhostContainer::GoIntoView() {
  Ref<Camera> camera = Camera::Main();
  Ref<Renderer> renderer = GetBelow<Renderer>();
  if (!movement_ || !camera || !renderer || camera->Sees(renderer->WorldBounds())) return;
  ShowGhost();
  MoveTo({camera->Owner().Position().x, 0}, moveSpeed);
}

void GhostContainer::GetRektBySnake(Vector3 position, float delay) {
  LockInputs();
  StartRoutine(GetRektDelayed(position, delay));
}
Routine GhostContainer::GetRektDelayed(Vector3 position, float delay) {
  co_await Seconds(delay);
  ShowGhost();  // out of its hiding place
  MoveTo(position.XY(), scaredBySnakeSpeed);
  // The way back borrows the glide out of a door, so the door's name must be set before that
  // starts.
  moveToTransformName = "Closet.Right";
  StartRoutine(GlideOutOfDoor(returnAfterSnakeScareTime), "GlideOutOfDoor");
  // By default the glide starts at 5 seconds and the input returns at 6, which gives the glide a
  // second before the finger counts.
  co_await Seconds(returnAfterSnakeScareTime + 1);
  UnlockInputs();
}

}  // namespace Hushwick
