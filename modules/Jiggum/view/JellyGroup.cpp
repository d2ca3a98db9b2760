/*
 * Carries jellies from the moment they are grabbed until they land. Lift takes one out of the
 * world and Pull takes one from the inventory; both add a group whose controller follows a pan
 * gesture. LateUpdate moves and draws the groups, and once the touch ends LetGo turns a group into
 * a snap, which glides to its target and is handed to the world by Arrive. A controller's
 * positions are in the coordinates of either the game camera or the GUI camera, as inGameCamera_
 * says, so they may only be compared within one of them.
 */
#include "modules/Jiggum/view/JellyGroup.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "modules/Jiggum/gui/GUIManager.h"
#include "modules/Jiggum/inventory/InventoryManager.h"
#include "modules/Jiggum/shell/Jellies.h"
#include "modules/Jiggum/touch/Gestures.h"

using namespace engine;

namespace Jiggum {

using Hub = JelliesAudioHubGame;

static constexpr float kMostStretch = 0.15f, kMostJellies = 30, kFarthestLayer = 10;

JellyGroupController::JellyGroupController(CompoundType type, Vector2 position, bool draggedFromGui,
                                           std::shared_ptr<PanGesture> pan)
    : pan_(std::move(pan)), draggedFromGui_(draggedFromGui), inGameCamera_(!draggedFromGui) {
  matrix_.SetJelly({0, 0}, Jelly(type));
  // The destructor takes this back; the count feeds the depth that Render draws at.
  ++RenderLayerManager::JellyLayer.Counter;
  SetPositionImmediate(position);
  if (type.FilledCount() > 1) InventoryManager::AddFound(Item(type));
  if (Jellies::Tutorial()) Jellies::Tutorial()->SetInteractedWithJelly();
  const Vector2 finger = pan_->PullRawPanStartPositions();
  // The distance from finger to corner is kept, so the jelly does not jump under the finger when
  // it is grabbed.
  panOffset_ =
      position - (inGameCamera_ ? GameCamera::Instance()->ScreenToWorld(finger) : GUICamera::PointAt(finger));
  // The eye is made last, so the first positions are set without one; SetTargetPosition checks for
  // that.
  eye_ = Jellies::Eyes().NewEye();
}

JellyGroupController::~JellyGroupController() {
  StopMergeEffects();
  if (eye_) engine::Destroy(&eye_->Owner());
  --RenderLayerManager::JellyLayer.Counter;
}

void JellyGroupController::SetPositionImmediate(Vector2 position) {
  position_ = lastPosition_ = position;
  SetTargetPosition(position);
}

void JellyGroupController::SetTargetPosition(Vector2 position) {
  targetPosition_ = position;
  if (eye_) eye_->LookAt(position + Size() / 2);
}

// --- In the hand

// It keeps its size on the screen, and then grows or shrinks to the new one.
void JellyGroupController::SetInGameCamera(bool value) {
  // A jelly lifted from the world stays in the game camera for good; only one from the GUI changes
  // sides.
  if (!draggedFromGui_ || value == inGameCamera_) return;
  inGameCamera_ = value;
  const GameCamera& camera = *GameCamera::Instance();
  // The middle is converted rather than the corner, since the size of a cell differs between the
  // cameras.
  const Vector2 half = Size() / 2, middle = position_ + half;
  SetPositionImmediate((value ? camera.PositionFromGuiCamera(middle) : camera.PositionToGuiCamera(middle)) -
                       half);
  Scale = value ? camera.ZoomLevel() : 1 / camera.ZoomLevel();
}

void JellyGroupController::FollowFinger() {
  GameCamera& camera = *GameCamera::Instance();
  const Vector2 screen = pan_->PullRawPanPositions();
  // The camera has to be settled first, because the finger is converted differently on each side.
  SetInGameCamera(!Jellies::Gui()->IsPositionInGui(GUICamera::PointAt(screen)));
  if (!inGameCamera_) return SetTargetPosition(GUICamera::PointAt(screen) + panOffset_);
  const Vector2 finger = camera.ScreenToWorld(screen);
  // The camera is pushed only after the finger has once been outside the border area, so grabbing
  // a jelly near the edge does not scroll at once.
  canPushCamera_ |= !camera.IsWithinAutoPanArea(finger, true);
  // Half a cell is added to find the nearest cell: a corner at 2.6 becomes 3.1 and lands in cell
  // 3.
  SetTargetPosition(CornerOf(CellOf(finger + panOffset_ + Vector2(0.5f, 0.5f))));
  if (canPushCamera_) camera.PushFor(finger);
}

void JellyGroupController::IndicateMerge() {
  const Cell cell = CellOf(position_ + Vector2(0.5f, 0.5f));
  const Jelly below = inGameCamera_ ? Jellies::Here().jellies.JellyAtPosition(cell) : Jelly();
  // Nothing is indicated over the GUI, over an empty cell, or where merging would leave the held
  // type as it is.
  if (!below || matrix_.GetJelly({0, 0}).TypeAfterMergeWithJelly(below) == Type()) return StopMergeEffects();
  Hub::KeepPlaying(&Hub::WaitingForMerge, mergeSound_);
  if (mergeEffect_)
    mergeEffect_->SetPosition(Vector3(MiddleOf(cell), -1));
  else
    mergeEffect_ = JelliesParticleHub::Fire("MergeIndicationJellies", MiddleOf(cell));
}

void JellyGroupController::StopMergeEffects() {
  if (mergeEffect_) mergeEffect_->Stop();
  mergeEffect_ = nullptr;
}

bool JellyGroupController::Update() {
  if (pan_->HasTouch()) FollowFinger();
  IndicateMerge();
  return pan_->HasTouch() && !pan_->HasEnded();
}

// --- Drawn

float JellyGroupController::Speed() const { return 6 - 4 * Size().x * Size().y / kMostJellies; }

void JellyGroupController::Render() {
  const int layer = inGameCamera_ ? 0 : GUICamera::kLayer;
  position_ += (targetPosition_ - position_) * Clamp01(Time::DeltaTime() * Speed());
  // A change of layer means other coordinates; without this reset the jump between them would
  // count as speed and stretch the jelly.
  if (std::exchange(lastRenderLayer_, layer) != layer) lastPosition_ = position_;
  // Movement since the last frame is added and the sum fades by 0.65 each time, so the stretch
  // dies away after a stop.
  force_ = (std::exchange(lastPosition_, position_) - position_ + force_) * 0.65f;
  const float along = Clamp(std::abs(force_.x) - std::abs(force_.y), -kMostStretch, kMostStretch);
  // What is gained along one axis is lost on the other: at the limit a single cell is 1.15 wide
  // and 0.85 high.
  const Vector2 deform{1 + along / Size().x, 1 - along / Size().y}, scale = deform * Scale;
  const float z =
      Depth::MovingJellyStart - kFarthestLayer * RenderLayerManager::JellyLayer.GetZOffset() * 0.5f;
  // Moves the corner so that scaling happens about the middle.
  const Vector2 corner = position_ + Size() * (Vector2(1, 1) - scale) * 0.5f;
  mesh_.RenderCombined({Vector3(corner, z), scale, layer}, Jellies::Drawing(), inGameCamera_);
  if (!eye_) return;
  eye_->Place(Vector3(position_ + Size() / 2, z - 0.1f), deform);
  eye_->Owner().SetLayerBelow(layer);
  eye_->Owner().SetLocalScale(Scale);
}

void JellyGroupController::PrepareDrop() {
  if (eye_) eye_->Sleep();
  StopMergeEffects();
}

// --- All of them

bool JellyGroupManager::Lift(Cell cell, const std::shared_ptr<PanGesture>& pan) {
  const Jelly jelly = Jellies::Here().jellies.JellyAtPosition(cell);
  if (!jelly ||
      !Jellies::Here().jellies.RemoveJellyAtPosition(cell, JellyAnimationFlag::REMOVE_AS_PICKED_UP, false))
    return false;
  Hub::Play(&Hub::JellyGrab);
  // The home stays empty, since a jelly from the world is always let go in the game camera and
  // lands in a cell.
  groups_.push_back(
      {std::make_shared<JellyGroupController>(jelly.CompoundType, CornerOf(cell), false, pan), {}});
  return true;
}

std::weak_ptr<JellyGroupController> JellyGroupManager::Pull(CompoundType type, Vector2 guiMiddle,
                                                            const std::shared_ptr<PanGesture>& pan) {
  Hub::Play(&Hub::PickUpJellyFromInventory);
  const Vector2 corner = guiMiddle - Vector2(0.5f, 0.5f);
  groups_.push_back({std::make_shared<JellyGroupController>(type, corner, true, pan), corner});
  return groups_.back().jelly;
}

void JellyGroupManager::LetGo(const Group& group) {
  JellyGroupController& jelly = *group.jelly;
  Vector2 target = group.home;
  if (jelly.IsInGameCamera()) {
    const Rect& world = CollisionSystem::kWorldBounds;
    const Cell cell = CellOf(jelly.TargetPosition() + Vector2(0.5f, 0.5f));
    // A release outside the world lands in the nearest cell at its border.
    target = CornerOf({Clamp(cell.x, static_cast<int>(world.x), static_cast<int>(world.XMax()) - 1),
                       Clamp(cell.y, static_cast<int>(world.y), static_cast<int>(world.YMax()) - 1)});
  }
  jelly.PrepareDrop();
  const float way = Distance(jelly.Position(), target) / 10;
  // Distances under half a cell take 0.2 seconds. Longer ones take 0.4 seconds per cell up to 0.5,
  // so one cell takes 0.4 and anything from 1.25 cells on takes 0.5.
  snaps_.push_back({group.jelly, jelly.Position(), target, 0, way < 0.05f ? 0.2f : std::min(way * 4, 0.5f)});
}

// It mixes with what is there, becomes a thing, or grows together with its neighbours.
void JellyGroupManager::Arrive(const Snap& snap) {
  // A jelly let go over the GUI has glided home by now and simply vanishes.
  if (!snap.jelly->IsInGameCamera()) return;
  JellyManager& jellies = Jellies::Here().jellies;
  const Cell cell = CellOf(snap.target + Vector2(0.5f, 0.5f));
  const JellyManager::DropJellyResult result = jellies.DropJellyAtPosition(
      Jelly(snap.jelly->Type()), cell,
      snap.jelly->IsFromGui() ? JellyAnimationFlag::APPEAR_AS_NEW : JellyAnimationFlag::APPEAR_AS_MOVED,
      true);
  if (result.wasRefused) return Hub::Play(&Hub::JellyDelete), void();
  Hub::Play(&Hub::JellyPlace);
  if (result.didMerge) {
    Hub::Play(&Hub::JellyMerge);
    Jellies::Gui()->SetDrawCompoundType(jellies.JellyAtPosition(cell).CompoundType);
  }
  if (result.transformedToObject) Hub::Play(&Hub::JellyTransformToObject);
  if (result.didConnect) Hub::Play(&Hub::JellyConnect);
}

void JellyGroupManager::DropAllNow() {
  // The groups must go first: LetGo appends to snaps_, and the loop below then lands those
  // together with the older ones.
  for (const Group& group : std::exchange(groups_, {})) LetGo(group);
  for (const Snap& snap : std::exchange(snaps_, {})) Arrive(snap);
}

void JellyGroupManager::LateUpdate() {
  const float seconds = Time::DeltaTime();
  // The list is swapped out, so groups still held can be pushed back while the old list is walked.
  for (const Group& group : std::exchange(groups_, {})) {
    group.jelly->Scale += (1 - group.jelly->Scale) * Clamp01(seconds * 7);
    if (group.jelly->Update())
      groups_.push_back(group);
    else
      LetGo(group);
  }
  for (const Group& group : groups_) group.jelly->Render();
  for (Snap& snap : std::exchange(snaps_, {})) {
    snap.time += seconds;
    if (snap.time >= snap.duration) {
      Arrive(snap);
      continue;
    }
    const float share = Clamp01(Jellies::Drawing().curves.JellySnapCurve(snap.time / snap.duration));
    snap.jelly->Scale += share * (1 - snap.jelly->Scale);
    // This sets the target too, so the easing in Render adds no movement of its own to the snap.
    snap.jelly->SetPositionImmediate(Lerp(snap.start, snap.target, share));
    snap.jelly->Render();
    snaps_.push_back(snap);
  }
}

}  // namespace Jiggum
