/*
 * Runs the eraser creature. Touches give it a target cell, a time and a state, and Tick moves its
 * head by that state: at home, in flight or in a warp. In Move it flies without eating until it is
 * near the finger; in MoveDelete it eats what lies on its way. Once no move has come for a while
 * it warps home. Position, scale and angle ease towards targets, except that a warp sets its own
 * scale.
 */
#include "modules/Jiggum/gui/toolbar/DeleteItem.h"

#include <cmath>

#include "engine/core/Time.h"
#include "modules/Jiggum/game/Jellies.h"

using namespace engine;

namespace Jiggum {

using Hub = JelliesAudioHubGame;

static constexpr float kRest = 0.06f, kBite = 0.5f, kSilence = 0.1f, kWarpOut = 0.15f, kWarpIn = 0.15f,
                       kBetweenWarps = 1.25f, kSmall = 0.4f, kDepth = -5;

void DeleteMonsterAnimationPlayer::Fields(FieldVisitor& f) {
  f("GuiIdle", GuiIdleSet), f("GuiActive", GuiActiveSet), f("Fly", FlySet), f("Bite", BiteSet);
}
void DeleteMonsterAnimationPlayer::Setup() {
  AnimationPlayer::Setup();
  returnSet_ = &GuiIdleSet;
  GuiIdle();
}
void DeleteMonsterAnimationPlayer::Play(const AnimationSet& set, float blend, bool skipOutro) {
  // The blend time is set before the set is queued, so that it belongs to this change.
  lerpDuration_ = blend;
  QueNextSet(set, skipOutro);
}

void DeleteMonsterAnimationPlayer::Bite() {
  // A bite during a bite starts over instead of queueing the same set again.
  if (IsBite()) return ForcePlay();
  Play(BiteSet, 0.05f);
}

void DeleteItem::Fields(FieldVisitor& f) {
  GuiItem::Fields(f);
  f("HeadTransform", HeadTransform), f("DeleteMonster", DeleteMonster);
  f("FrameColor", FrameColor), f("PopupCurve", PopupCurve);
}

void DeleteItem::Init() {
  GuiItem::Init();
  InitSubComponent(DeleteMonster);
}
void DeleteItem::Setup() {
  ToolItem::Setup();
  // Home is wherever the head stands before anything has moved it.
  originalLocalPosition_ = HeadTransform->LocalPosition();
}

float DeleteItem::Since(double time) const { return static_cast<float>(Time::Now() - time); }

void DeleteItem::SetSelected(bool selected) {
  if (selected == IsSelected()) return;
  GuiItem::SetSelected(selected);
  Jellies::Input().SetMode(selected ? WorldInputMode::Delete : WorldInputMode::Normal);
  // Ends any flight or warp. Near home UpdateHome eases the head back; farther away than about 3.2
  // units, whose square is 10, it warps instead of crossing the screen.
  state_ = State::Normal;
  if (selected)
    DeleteMonster.GuiActive();
  else
    DeleteMonster.GuiIdle();
  if (!selected && (HeadTransform->LocalPosition() - originalLocalPosition_).XY().SqrLength() > 10)
    WarpTo(originalLocalPosition_, kWarpOut, State::Normal);
  if (selected) Jellies::Gui()->ToolFrame().SetDeleteMaterial(FrameColor);
  Jellies::Gui()->ShowTool(selected);
}

// --- Led by a finger

static Vector2 MiddleOfCellAt(Vector2 at) { return MiddleOf(CellOf(at)); }

void DeleteItem::MoveTo(Vector2 at) {
  lastMoveTime_ = Time::Now();
  targetWorldPosition_ = MiddleOfCellAt(at);
}

void DeleteItem::PrepareNewMove(Vector2 at) {
  // Only a resting creature begins a flight. One already eating or warping goes on as it is.
  if (state_ == State::Normal) state_ = State::Move;
  // Puts the creature in the touched cell at once, so the first bite needs no flight.
  worldPosition_ = MiddleOfCellAt(at);
  if (TryDeleteStuff()) DeleteMonster.Bite();
}

void DeleteItem::OnCarriedIntoWorld(Vector2 at) {
  PrepareNewMove(at);
  MoveTo(at);
}

// After a pause it is there at once instead of flying.
void DeleteItem::OnWorldTouch(const PanGesture& pan) {
  if (pan.PullReleased()) Hub::Play(&Hub::ReleaseEraseTool);
  if (!pan.PullIsPanning()) return;
  const Vector2 at = GameCamera::Instance()->ScreenToWorld(pan.PullRawPanPositions());
  if (pan.PullPressed()) PrepareNewMove(at);
  // Must come before MoveTo, which resets the time tested here. Three frames are allowed for when
  // frames are slow: at 0.05 s each the pause has to exceed 0.15 s, not 0.1 s. An out time of 0
  // skips the shrinking, so it grows at the finger right away.
  if (Since(lastMoveTime_) > std::max(kSilence, 3 * Time::DeltaTime()))
    WarpTo(LocalPositionAt(MiddleOfCellAt(at)), state_ == State::Warp ? kWarpOut : 0, State::MoveDelete);
  MoveTo(at);
}

// --- Eating

bool DeleteItem::CanDeleteStuff() const {
  const Cell cell = CellOf(worldPosition_);
  const Realm& here = Jellies::Here();
  // Only what the camera shows can be eaten. An object is enough by itself; a jelly must also be
  // removable.
  return GameCamera::Instance()->GetFrustum().Contains(worldPosition_) &&
         (here.objects.ObjectAt(worldPosition_) ||
          (here.jellies.JellyAtPosition(cell) && here.jellies.CanRemoveAtPosition(cell)));
}

bool DeleteItem::TryDeleteStuff() {
  if (!CanDeleteStuff()) return false;
  const bool ateJelly =
      Jellies::Here().jellies.RemoveJellyAtPosition(CellOf(worldPosition_), JellyAnimationFlag::NONE, false);
  if (ateJelly) Hub::Play(&Hub::EraserEatsJelly);
  // The objects come first in this condition, so they are deleted even if a jelly was eaten
  // already.
  return Jellies::Here().DeleteCollidingObjects(RectOf(CellOf(worldPosition_))) || ateJelly;
}

// --- Its ways

float DeleteItem::ScaleAt(Vector2 guiPosition) const {
  return Jellies::Gui()->IsPositionInGui(guiPosition) ? 1 : ScaleInWorld();
}
// Shrinks as the zoom level grows: at level 2 it is 0.7.
float DeleteItem::ScaleInWorld() { return 1.4f / GameCamera::Instance()->ZoomLevel(); }
Vector3 DeleteItem::LocalPositionAt(Vector2 world) const {
  const Vector3 gui(GameCamera::Instance()->PositionToGuiCamera(world), kDepth);
  // The head is placed in its parent's space, so a world point goes through the GUI camera first
  // and then into the parent.
  return HeadTransform->Parent()->InverseTransformPoint(gui);
}

void DeleteItem::WarpTo(const Vector3& localPosition, float outDuration, State next) {
  warpOutDuration_ = outDuration;
  postWarpState_ = next;
  targetScale_ = ScaleAt(HeadTransform->Parent()->TransformPoint(localPosition).XY());
  // A warp that is still shrinking gets only a new goal and keeps its clock and starting scale.
  // Otherwise a moving finger would restart the shrinking again and again.
  if (state_ != State::Warp || Since(warpTime_) >= outDuration) {
    warpTime_ = Time::Now();
    // Read from y, because x carries the sign of the facing.
    warpStartScale_ = std::abs(HeadTransform->LocalScale().y);
  }
  warpLocalPosition_ = localPosition;
  state_ = State::Warp;
}

void DeleteItem::GoHome() {
  // Lets a bite finish, and leaves at least 1.25 s between the start of the last warp and this
  // one.
  if (DeleteMonster.IsBite() || Since(warpTime_) < kBetweenWarps) return;
  hasLeftGui_ = false;
  DeleteMonster.GuiActive();
  WarpTo(originalLocalPosition_, kWarpOut, State::Normal);
}

void DeleteItem::UpdateHome() {
  HeadTransform->SetLocalPosition(
      Lerp(HeadTransform->LocalPosition(), originalLocalPosition_, Clamp01(Time::DeltaTime() * 5)));
  targetScale_ = 1;
  targetAngle_ = 0;
  if (!IsSelected())
    DeleteMonster.GuiIdle();
  else if (DeleteMonster.IsBite())
    DeleteMonster.GuiActive();
}

void DeleteItem::UpdateFlight() {
  if (Since(lastMoveTime_) > kSilence) GoHome();
  Hub::KeepPlaying(&Hub::EraserMoves, moveSoundSource_);
  // After eating, the bite gets half a second before the flying animation may replace it.
  if (state_ != State::MoveDelete || Since(lastDeleteTime_) >= kBite) DeleteMonster.Fly();
  // It stays in place for a moment after each bite.
  if (state_ == State::MoveDelete && Since(lastDeleteTime_) < kRest) return;
  const float speed = state_ == State::Move ? 10 : 5;
  // The time step is capped at 0.1 s. At speed 5 a long frame therefore covers at most half of the
  // remaining way, and fewer cells are skipped uneaten.
  worldPosition_ +=
      (targetWorldPosition_ - worldPosition_) * Clamp01(std::min(Time::DeltaTime(), 0.1f) * speed);
  const Vector2 gui = GameCamera::Instance()->PositionToGuiCamera(worldPosition_);
  HeadTransform->SetPosition({gui.x, gui.y, kDepth});
  // Once outside the GUI it keeps its world size, even when it passes over the GUI again, until
  // GoHome clears the flag.
  hasLeftGui_ |= !Jellies::Gui()->IsPositionInGui(gui);
  targetScale_ = hasLeftGui_ ? ScaleInWorld() : 1;
  const Vector2 way = targetWorldPosition_ - worldPosition_;
  // Within about 0.55 units of the target, whose square is 0.3, it begins to eat.
  if (state_ == State::Move && way.SqrLength() < 0.3f) state_ = State::MoveDelete;
  if (state_ == State::MoveDelete && TryDeleteStuff()) {
    DeleteMonster.Bite();
    lastDeleteTime_ = Time::Now();
  }
  TurnTowards(way);
}

void DeleteItem::TurnTowards(Vector2 way) {
  // Small sideways steps don't turn it round, so it doesn't flicker when flying straight up or
  // down.
  if (std::abs(way.x) > 0.05f) facing_ = way.x < 0 ? -1.0f : 1.0f;
  // A way of (1, 1) is 45 degrees and gives 27. A way of (-1, 1) gives -27, since the mirrored
  // head has to tilt the other way.
  targetAngle_ =
      way.SqrLength() < 0.001f ? 0 : facing_ * std::atan2(way.y, std::abs(way.x)) * kRadToDeg * 0.6f;
}

// It shrinks away here and grows there.
void DeleteItem::UpdateWarp() {
  const float time = Since(warpTime_);
  float scale = 0;
  if (time < warpOutDuration_) {
    scale = Lerp(warpStartScale_, kSmall, PopupCurve(time / warpOutDuration_));
  } else {
    // The jump happens while it is smallest, and the tilt is dropped so that it appears upright.
    HeadTransform->SetLocalPosition(warpLocalPosition_);
    angle_ = targetAngle_ = 0;
    scale = Lerp(kSmall, targetScale_, PopupCurve(Clamp01((time - warpOutDuration_) / kWarpIn)));
  }
  HeadTransform->SetLocalScale({scale * facing_, scale, scale});
  // Follows the head, so that eating looks at the cell where it is seen and a later flight starts
  // from there.
  worldPosition_ = GameCamera::Instance()->PositionFromGuiCamera(HeadTransform->Position().XY());
  if (postWarpState_ == State::MoveDelete && time >= warpOutDuration_ && TryDeleteStuff())
    DeleteMonster.Bite();
  if (time >= warpOutDuration_ + kWarpIn) state_ = postWarpState_;
}

void DeleteItem::Tick() {
  ToolItem::Tick();
  if (state_ == State::Warp)
    UpdateWarp();
  else if (state_ == State::Normal)
    UpdateHome();
  else
    UpdateFlight();
  const float seconds = std::min(Time::DeltaTime(), 0.1f);
  angle_ += (targetAngle_ - angle_) * Clamp01(seconds * 2.75f);
  HeadTransform->SetLocalEulerAngles({0, 0, angle_});
  // Reads the state again after the update. A warp has set the scale itself, and easing it here
  // would spoil that.
  if (state_ == State::Warp) return;
  const float before = std::abs(HeadTransform->LocalScale().y),
              scale = before + (targetScale_ - before) * Clamp01(seconds * 5);
  // One size for all axes, with x mirrored by the facing.
  HeadTransform->SetLocalScale({scale * facing_, scale, scale});
}

}  // namespace Jiggum
