/*
 * Carries jellies from the moment they are taken until they land. JellyGroupManager makes a
 * JellyGroupController from ground jellies or a GUI item and updates and draws it each frame while
 * the finger holds it. Once let go, the group becomes a Snap that glides to a cell or back to its
 * place in the GUI, and Arrive puts its jellies into the ground. Positions are in game or GUI
 * coordinates, depending on inGameCamera_, and have to be converted whenever that changes. A group
 * has its eyes to itself and gives them back when it is destroyed.
 */
#include "modules/Jiggum/jellies/JellyGroup.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Jiggum/game/Jellies.h"
#include "modules/Jiggum/gui/GUIManager.h"
#include "modules/Jiggum/inventory/InventoryManager.h"
#include "modules/Jiggum/touch/Gestures.h"

using namespace engine;

namespace Jiggum {

using Hub = JelliesAudioHubGame;

static constexpr float kMostStretch = 0.15f, kFarthestLayer = 10;

static JellyMatrix Single(CompoundType type) {
  JellyMatrix matrix(1, 1);
  matrix.SetJelly({0, 0}, Jelly(type));
  return matrix;
}

// Goes row by row and skips empty cells. The jelly passed on lives only as long as the visit.
template <class Visit>
static void EachJelly(const JellyMatrix& matrix, const Visit& visit) {
  for (int y = 0; y < matrix.Height; ++y)
    for (int x = 0; x < matrix.Width; ++x)
      if (const Jelly jelly = matrix.GetJelly({x, y})) visit(Cell{x, y}, jelly);
}

JellyGroupController::JellyGroupController(JellyMatrix jellies, Vector2 position, bool draggedFromGui,
                                           std::shared_ptr<PanGesture> pan, std::vector<Ref<JellyEye>> eyes)
    : matrix_(std::move(jellies)),
      pan_(std::move(pan)),
      draggedFromGui_(draggedFromGui),
      inGameCamera_(!draggedFromGui),
      eyes_(std::move(eyes)) {
  // Finds the first filled cell, which stands for the whole group in Type and IndicateMerge. The
  // matrix must hold at least one jelly, or the search never ends within it.
  while (!matrix_.GetJelly(first_))
    first_ = first_.x + 1 < matrix_.Width ? first_ + Cell{1, 0} : Cell{0, first_.y + 1};
  // Paired with the decrement in the destructor, which is one reason why a group can't be copied.
  ++RenderLayerManager::JellyLayer.Counter;
  // Has to come before the eyes' offsets are worked out, since Middle counts from position_.
  SetPositionImmediate(position);
  if (Type().FilledCount() > 1) InventoryManager::AddFound(Item(Type()));
  if (Jellies::Tutorial()) Jellies::Tutorial()->SetInteractedWithJelly();
  // The offset keeps the jelly where it was taken hold of. With its corner at (3, 2) and the
  // finger at (3.4, 2.7) it is (-0.4, -0.7).
  const Vector2 finger = pan_->PullRawPanStartPositions();
  panOffset_ =
      position - (inGameCamera_ ? GameCamera::Instance()->ScreenToWorld(finger) : GUICamera::PointAt(finger));
  // Eyes from the ground still carry their world cell. Measured from the group's middle, the
  // offset holds wherever the group goes.
  for (const Ref<JellyEye>& eye : eyes_) eye->LocalPosition = MiddleOf(eye->cell) - Middle();
  if (eyes_.empty()) AddSingleEye();
}

int JellyGroupController::Count() const {
  int count = 0;
  EachJelly(matrix_, [&](Cell, const Jelly&) { ++count; });
  return count;
}
// A group of exactly the maximum already counts as too heavy.
bool JellyGroupController::IsTooHeavy() const { return Count() >= Jellies::Settings().MaxMovableJellyCount; }

// In the middle of one jelly; on any but that under the finger when there are more.
void JellyGroupController::AddSingleEye() {
  eyes_.push_back(Jellies::Eyes().NewEye(Type()));
  std::vector<Cell> cells;
  EachJelly(matrix_, [&](Cell cell, const Jelly&) {
    // The negated offset is the finger's place within the group. At most one cell is left out, so
    // with two or more jellies there is one to choose from.
    if (cell != CellOf(-panOffset_)) cells.push_back(cell);
  });
  if (Count() > 1)
    eyes_[0]->LocalPosition =
        MiddleOf(cells[static_cast<size_t>(Random::Range(0, static_cast<int>(cells.size())))]) - Size() / 2;
}

JellyGroupController::~JellyGroupController() {
  StopMergeEffects();
  // Clears each reference as it returns the eye to the pool; empty ones are accepted.
  for (Ref<JellyEye>& eye : eyes_) RandomEyes::GiveBack(eye);
  --RenderLayerManager::JellyLayer.Counter;
}

void JellyGroupController::SetPositionImmediate(Vector2 position) {
  // Moving lastPosition_ along means that Render sees no travel, so a jump doesn't stretch the
  // jelly.
  position_ = lastPosition_ = position;
  SetTargetPosition(position);
}

void JellyGroupController::SetTargetPosition(Vector2 position) {
  targetPosition_ = position;
  // The eyes look to where the group is going, not to where it is drawn. While it lags behind they
  // count as moving, which keeps them awake.
  for (const Ref<JellyEye>& eye : eyes_)
    if (eye) eye->LookAt(position + Size() / 2 + eye->LocalPosition);
}

// --- In the hand

// It keeps its size on the screen, and then grows or shrinks to the new one.
void JellyGroupController::SetInGameCamera(bool value) {
  // What came out of the ground stays in the game camera, even when the finger is over the GUI.
  if (!draggedFromGui_ || value == inGameCamera_) return;
  inGameCamera_ = value;
  const GameCamera& camera = *GameCamera::Instance();
  // The middle is converted rather than the corner, because the scale set below works about the
  // middle.
  const Vector2 half = Size() / 2, middle = position_ + half;
  SetPositionImmediate((value ? camera.PositionFromGuiCamera(middle) : camera.PositionToGuiCamera(middle)) -
                       half);
  // Makes up for the zoom at the switch: at a zoom level of 2 it starts at 2 on entering the world
  // and at 0.5 on leaving it. LateUpdate then eases it back to 1.
  Scale = value ? camera.ZoomLevel() : 1 / camera.ZoomLevel();
}

void JellyGroupController::FollowFinger() {
  GameCamera& camera = *GameCamera::Instance();
  const Vector2 screen = pan_->PullRawPanPositions();
  // Comes first, since it decides which coordinates the target below is in.
  SetInGameCamera(!Jellies::Gui()->IsPositionInGui(GUICamera::PointAt(screen)));
  if (!inGameCamera_) return SetTargetPosition(GUICamera::PointAt(screen) + panOffset_);
  const Vector2 finger = camera.ScreenToWorld(screen);
  // Stays set once the finger has been outside the area, so a jelly taken up inside it doesn't
  // push the camera at once.
  canPushCamera_ |= !camera.IsWithinAutoPanArea(finger, true);
  // Rounds the corner to the nearest cell: (3.6, 1.2) becomes (4, 1). Render glides there, so the
  // jelly doesn't jump from cell to cell.
  SetTargetPosition(CornerOf(CellOf(finger + panOffset_ + Vector2(0.5f, 0.5f))));
  if (canPushCamera_) camera.PushFor(finger);
}

void JellyGroupController::IndicateMerge() {
  // Uses the drawn position, not the target, so the hint appears when the jelly is seen to be
  // there. Only the group's first filled cell is tested.
  const Cell cell = CellOf(position_ + Vector2(0.5f, 0.5f)) + first_;
  const Jelly below = inGameCamera_ ? Jellies::Here().jellies.JellyAtPosition(cell) : Jelly();
  // Over the GUI nothing counts as below. A merge that would leave the type as it is gets no hint
  // either.
  if (!below || matrix_.GetJelly(first_).TypeAfterMergeWithJelly(below) == Type()) return StopMergeEffects();
  Hub::KeepPlaying(&Hub::WaitingForMerge, mergeSound_);
  if (mergeEffect_)
    mergeEffect_->SetPosition(Vector3(MiddleOf(cell), -1));
  else
    mergeEffect_ = JelliesParticleHub::Fire("MergeIndicationJellies", MiddleOf(cell));
}

void JellyGroupController::StopMergeEffects() {
  // Clearing the pointer lets the next merge fire a new effect, and makes a second call do
  // nothing.
  if (mergeEffect_) mergeEffect_->Stop();
  mergeEffect_ = nullptr;
}

bool JellyGroupController::Update() {
  if (pan_->HasTouch()) FollowFinger();
  IndicateMerge();
  return pan_->HasTouch() && !pan_->HasEnded();
}

// --- Drawn

float JellyGroupController::Speed() const {
  // Heavier groups lag more: the speed falls from nearly 6 for a single jelly to 4 at half the
  // maximum and 2 at the full count.
  return 6 - 4 * static_cast<float>(Count()) / static_cast<float>(Jellies::Settings().MaxMovableJellyCount);
}

void JellyGroupController::Render() {
  const int layer = inGameCamera_ ? 0 : GUICamera::kLayer;
  position_ += (targetPosition_ - position_) * Clamp01(Time::DeltaTime() * Speed());
  // The two cameras' coordinates can't be compared, so a change of layer must not count as travel.
  // The first call passes here too, as the last layer starts at -1.
  if (std::exchange(lastRenderLayer_, layer) != layer) lastPosition_ = position_;
  // Adds this frame's travel to what is left of earlier ones and keeps 65 percent, so the stretch
  // builds up and dies away over several frames.
  force_ = (std::exchange(lastPosition_, position_) - position_ + force_) * 0.65f;
  const float along = Clamp(std::abs(force_.x) - std::abs(force_.y), -kMostStretch, kMostStretch);
  // Sideways travel makes it wider and lower, upward or downward travel the reverse. Dividing by
  // the size limits the change to 0.15 units: at full stretch a jelly one cell wide gets 1.15, one
  // three cells wide 1.05.
  const Vector2 deform{1 + along / Size().x, 1 - along / Size().y}, scale = deform * Scale;
  const float z = (inGameCamera_ ? Depth::MovingJellyStart : Depth::JellyBeforeInventory) -
                  kFarthestLayer * RenderLayerManager::JellyLayer.GetZOffset() * 0.5f;
  // Shifts the corner so that the mesh scales about its middle: a size of 2 at scale 0.5 moves it
  // by 0.5.
  const Vector2 corner = position_ + Size() * (Vector2(1, 1) - scale) * 0.5f;
  mesh_.RenderCombined({Vector3(corner, z), scale, layer}, Jellies::Drawing(), inGameCamera_);
  for (const Ref<JellyEye>& eye : eyes_) {
    if (!eye) continue;
    eye->Place(Vector3(Middle(), z - 0.1f), deform);
    // The eye also reads this layer to choose the camera for following a touch.
    eye->Owner().SetLayerBelow(layer);
    eye->Owner().SetLocalScale(Scale);
  }
}

void JellyGroupController::PrepareDrop() {
  for (const Ref<JellyEye>& eye : eyes_)
    if (eye) eye->Sleep();
  // Update, which would otherwise end the hint, is no longer called once the group has been let
  // go.
  StopMergeEffects();
}

// --- All of them

bool JellyGroupManager::LiftCluster(Cell cell, const std::shared_ptr<PanGesture>& pan) {
  JellyManager& jellies = Jellies::Here().jellies;
  std::vector<std::pair<Cell, Jelly>> lifted;
  std::vector<Ref<JellyEye>> eyes;
  // Grows into the box around all that is lifted, whose lower left cell becomes the group's
  // origin.
  Cell low = cell, high = cell;
  for (const Cell& at :
       jellies.FloodfillJelliesFromPosition(cell, Jellies::Settings().MaxMovableJellyCount)) {
    if (!jellies.CanRemoveAtPosition(at)) continue;
    lifted.emplace_back(at, jellies.JellyAtPosition(at));
    low = {std::min(low.x, at.x), std::min(low.y, at.y)};
    high = {std::max(high.x, at.x), std::max(high.y, at.y)};
    // The eye leaves the ground's list here and goes along in the group, which gives it back
    // later.
    if (const Ref<JellyEye> eye = Jellies::Eyes().PickUpEyeAtPosition(at)) eyes.push_back(eye);
  }
  // Nothing has been taken out of the ground yet, so there is nothing to undo.
  if (lifted.empty()) return false;
  // The size is known only after the first pass, hence the second. From (3, -2) to (5, -1) it is 3
  // by 2, and the jelly at (4, -1) goes to (1, 1).
  JellyMatrix matrix(high.x - low.x + 1, high.y - low.y + 1);
  for (const auto& [at, jelly] : lifted) {
    matrix.SetJelly(at - low, jelly);
    jellies.RemoveJellyAtPosition(at, JellyAnimationFlag::REMOVE_AS_PICKED_UP);
  }
  Hub::Play(&Hub::JellyGrab);
  groups_.push_back(
      {std::make_shared<JellyGroupController>(std::move(matrix), CornerOf(low), false, pan, std::move(eyes)),
       {}});
  return true;
}

bool JellyGroupManager::Lift(Cell cell, const std::shared_ptr<PanGesture>& pan) {
  if (LiftsClusters) return LiftCluster(cell, pan);
  const Jelly jelly = Jellies::Here().jellies.JellyAtPosition(cell);
  // The jelly is read before it is removed, because its type is needed for the group; a refused
  // removal leaves everything as it was.
  if (!jelly ||
      !Jellies::Here().jellies.RemoveJellyAtPosition(cell, JellyAnimationFlag::REMOVE_AS_PICKED_UP, false))
    return false;
  Hub::Play(&Hub::JellyGrab);
  groups_.push_back(
      {std::make_shared<JellyGroupController>(Single(jelly.CompoundType), CornerOf(cell), false, pan), {}});
  // Lets AddHeldTo name the cell it came from. Clusters don't set this and are left out there.
  groups_.back().jelly->LiftedFrom = cell;
  return true;
}

std::weak_ptr<JellyGroupController> JellyGroupManager::Pull(CompoundType type, Vector2 guiMiddle,
                                                            const std::shared_ptr<PanGesture>& pan,
                                                            Vector2 moved) {
  Hub::Play(&Hub::PickUpJellyFromInventory);
  const Vector2 corner = guiMiddle - Vector2(0.5f, 0.5f);
  groups_.push_back(
      {std::make_shared<JellyGroupController>(Single(type), corner - moved, true, pan), corner});
  groups_.back().jelly->SetPositionImmediate(corner);
  return groups_.back().jelly;
}

void JellyGroupManager::LetGo(const Group& group) {
  JellyGroupController& jelly = *group.jelly;
  // Holds for a group over the GUI; one in the world gets a cell instead.
  Vector2 target = group.home;
  if (jelly.IsInGameCamera()) {
    const Rect& world = CollisionSystem::kWorldBounds;
    const Cell cell = CellOf(jelly.TargetPosition() + Vector2(0.5f, 0.5f));
    const JellyMatrix& matrix = jelly.Matrix();
    // Keeps the whole matrix within the world: with a right edge at 100, a group three cells wide
    // has its corner at 97 at most.
    target =
        CornerOf({Clamp(cell.x, static_cast<int>(world.x), static_cast<int>(world.XMax()) - matrix.Width),
                  Clamp(cell.y, static_cast<int>(world.y), static_cast<int>(world.YMax()) - matrix.Height)});
  }
  jelly.PrepareDrop();
  const float way = Distance(jelly.Position(), target) / 10;
  // Less than half a unit takes 0.2 seconds, 0.8 units take 0.32, and from 1.25 on it is 0.5. The
  // duration is never zero, so LateUpdate can divide by it.
  snaps_.push_back({group.jelly, jelly.Position(), target, 0, way < 0.05f ? 0.2f : std::min(way * 4, 0.5f)});
}

// It mixes with what is there, becomes a thing, or grows together with its neighbours.
void JellyGroupManager::Arrive(const Snap& snap) {
  // Back in the GUI there is nothing to place, and the group goes away with its last reference.
  if (!snap.jelly->IsInGameCamera()) return;
  JellyManager& jellies = Jellies::Here().jellies;
  const Cell corner = CellOf(snap.target + Vector2(0.5f, 0.5f));
  // Starts as refused and is combined with "and", so the drop counts as refused only if every
  // jelly was. The other flags need just one.
  JellyManager::DropJellyResult result{.wasRefused = true};
  Cell cell = corner;
  EachJelly(snap.jelly->Matrix(), [&](Cell at, const Jelly& jelly) {
    const JellyManager::DropJellyResult one = jellies.DropJellyAtPosition(
        jelly, corner + at,
        snap.jelly->IsFromGui() ? JellyAnimationFlag::APPEAR_AS_NEW : JellyAnimationFlag::APPEAR_AS_MOVED,
        true);
    if (one.didMerge) cell = corner + at;
    result.didConnect |= one.didConnect;
    result.didMerge |= one.didMerge;
    result.transformedToObject |= one.transformedToObject;
    result.wasRefused &= one.wasRefused;
  });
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
  // The order matters: LetGo turns held groups into snaps, which the next loop then lands at once
  // along with those already gliding.
  for (const Group& group : std::exchange(groups_, {})) LetGo(group);
  for (const Snap& snap : std::exchange(snaps_, {})) Arrive(snap);
}

void JellyGroupManager::AddHeldTo(std::vector<SpawnOrder>& held) const {
  const auto add = [&](const JellyGroupController& jelly) {
    if (jelly.LiftedFrom)
      held.push_back(
          {.position = *jelly.LiftedFrom, .realm = Jellies::Here().Id, .jelly = Jelly(jelly.Type())});
  };
  for (const Group& group : groups_) add(*group.jelly);
  for (const Snap& snap : snaps_) add(*snap.jelly);
}

void JellyGroupManager::LateUpdate() {
  const float seconds = Time::DeltaTime();
  // The list is emptied before the walk, so groups still held can be put back into it while the
  // old one is gone through.
  for (const Group& group : std::exchange(groups_, {})) {
    group.jelly->Scale += (1 - group.jelly->Scale) * Clamp01(seconds * 7);
    if (group.jelly->Update())
      groups_.push_back(group);
    else
      LetGo(group);
  }
  for (const Group& group : groups_) group.jelly->Render();
  // Includes groups let go just above, so they are drawn this frame as well.
  for (Snap& snap : std::exchange(snaps_, {})) {
    snap.time += seconds;
    if (snap.time >= snap.duration) {
      Arrive(snap);
      // By now the jellies have been handed to the ground, so the group is neither drawn nor kept.
      continue;
    }
    const float share = Clamp01(Jellies::Drawing().curves.JellySnapCurve(snap.time / snap.duration));
    snap.jelly->Scale += share * (1 - snap.jelly->Scale);
    snap.jelly->SetPositionImmediate(Lerp(snap.start, snap.target, share));
    snap.jelly->Render();
    snaps_.push_back(snap);
  }
}

}  // namespace Jiggum
