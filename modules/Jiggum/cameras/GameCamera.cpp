/*
 * Moves and zooms the view, keeps it inside the world and fits the sky to it. Pushing, panning and
 * following all write panSpeed_, the step for one frame, and LateTick() applies it through
 * JumpTo(), which holds the view within the bounds. What is followed is either a character or a
 * fixed position. The zoom shown eases towards TargetZoomLevel, and the backdrops are fitted after
 * the view has moved.
 */
#include "modules/Jiggum/cameras/GameCamera.h"

#include "engine/core/Time.h"
#include "modules/Jiggum/cameras/Backdrop.h"
#include "modules/Jiggum/characters/JCharacterController.h"
#include "modules/Jiggum/game/Jellies.h"
#include "modules/Jiggum/gui/GUIManager.h"
#include "modules/Jiggum/gui/toolbar/GuiScrollBall.h"

using namespace engine;

namespace Jiggum {

// kPush is a step per frame in world units. Below kStill a movement counts as over, and so does
// the rest of a zoom.
static constexpr float kPush = 0.1f, kStill = 0.005f;
static constexpr Color kOutsideSky{0.75f, 0.9f, 1, 1}, kInsideSky{0.29f, 0.2f, 0.42f, 1},
    kEvening{0.42f, 0.6f, 0.96f, 1}, kSpace{0.2f, 0.17f, 0.42f, 1};
// The sky begins to change when the middle of the view is at height 26 and is done 40 higher, at
// 66.
static constexpr float kDayEnds = 26, kDusk = 40;

void GameCamera::Fields(FieldVisitor& f) {
  f("m_Sky", m_Sky), f("m_InsideSky", m_InsideSky);
  f("m_StartFollowAnimationCurve", m_StartFollowAnimationCurve);
}

void GameCamera::Begin(Vector2 position, ZoomLevelType zoom, bool inside) {
  ChangeSkyQuadToRealm(inside);
  // Target and current level are set together, so a world opens without easing. The zoom comes
  // before JumpTo(), which needs the size of the view to keep it inside.
  TargetZoomLevel = currentZoomLevel_ = ZoomLevelFromZoomLevelType(zoom);
  SetZoomLevel(TargetZoomLevel);
  JumpTo(position);
}

void GameCamera::JumpTo(Vector2 position) {
  Owner().SetPosition({position.x, position.y, Owner().Position().z});
  ConstrainPositionToWorld();
}

void GameCamera::ConstrainPositionToWorld() {
  const Rect view = GetFrustum(), &world = CollisionSystem::kWorldBounds;
  const Vector2 half = view.Size() / 2, at = view.Center();
  // The middle stays half a view away from each edge: in a world from 0 to 100, a view 20 wide has
  // its middle between 10 and 90.
  const Vector2 inside{Clamp(at.x, world.x + half.x, world.XMax() - half.x),
                       Clamp(at.y, world.y + half.y, world.YMax() - half.y)};
  // Stops the movement only along the axis that hit the edge; the view still glides along the
  // other.
  if (inside.x != at.x) panSpeed_.x = 0;
  if (inside.y != at.y) panSpeed_.y = 0;
  Owner().SetPosition({inside.x, inside.y, Owner().Position().z});
}

// --- Zoom

ZoomLevelType GameCamera::GetCurrentZoomLevelType() const {
  // Goes by the target and not by the eased level, so the answer changes as soon as a zoom begins.
  return TargetZoomLevel > 1.5f ? ZoomLevelType::Medium : ZoomLevelType::Close;
}

void GameCamera::SetZoomLevel(float zoom) {
  zoomLevel_ = zoom;
  Get<WidthProjectionCamera>()->SetZoom(zoom);
  ConstrainPositionToWorld();
}

// What is followed keeps its place on the screen.
void GameCamera::EaseZoom(float seconds) {
  const float before = currentZoomLevel_;
  // Each frame takes a share of what is left; the clamp keeps a long frame from shooting past the
  // target.
  currentZoomLevel_ += (TargetZoomLevel - before) * Clamp01(seconds * ZoomSpeed);
  if (std::abs(zoomLevel_ - TargetZoomLevel) <= kStill) return;
  SetZoomLevel(currentZoomLevel_);
  if (IsFollowing()) JumpTo(TargetFollowPosition() + (Position() - TargetFollowPosition()) / before);
}

// --- What it follows

bool GameCamera::ShouldOverTakeCurrentFollowedObject(const JCharacterController* character) const {
  // A character that is being dragged keeps the view, unless the new one is selected in the GUI.
  // Null always gets through, to let go.
  const GUIManager* gui = Jellies::Gui();
  return !character || !followedObject_ || !followedObject_->IsBeingDragged() ||
         (gui && gui->IsCharacterSelected(character));
}

void GameCamera::SetFollowedObject(const JCharacterController* character, Vector2 followOffset) {
  followPosition_.reset();
  // The same character again starts no new animation, so repeated calls don't hold the view back.
  if (character != followedObject_ && ShouldOverTakeCurrentFollowedObject(character)) {
    followedObject_ = character;
    StartFollowAnimation();
  }
  followOffset_ = followOffset;
}

void GameCamera::SetFollowPosition(Vector2 position, Vector2 followOffset) {
  followedObject_ = nullptr;
  const bool isNew = !followPosition_ || !(*followPosition_ == position);
  followPosition_ = position;
  if (isNew) StartFollowAnimation();
  followOffset_ = followOffset;
}

void GameCamera::StopFollowing() {
  followedObject_ = nullptr;
  followPosition_.reset();
}

Vector2 GameCamera::GetFollowPosition() const {
  return followedObject_ ? followedObject_->Position() : followPosition_.value_or(Vector2());
}

void GameCamera::StartFollowAnimation() {
  if (!IsFollowing()) return;
  startFollowPosition_ = Position();
  // Without this, the way from the last followed place to the new one would look like a very fast
  // run to UpdateFollowSpeedOffset().
  lastFollowPosition_ = GetFollowPosition();
  startFollowTime_ = Time::Now();
  // 0.15 s for each unit of distance, within 0.5 and 2 s: 10 units take 1.5 s.
  startFollowAnimationDuration_ =
      Clamp(Distance(startFollowPosition_, lastFollowPosition_) * 0.15f, 0.5f, 2.0f);
}

// The faster somebody runs, the farther the view stays behind.
void GameCamera::UpdateFollowSpeedOffset(float seconds) {
  if (!followedObject_) {
    followSpeedOffset_ = {};
    return;
  }
  // Movement divided by time is the speed. Somebody who runs to the right at 4 units a second
  // gives -1.8; the limit below is 3 sideways and 2 up or down. The lower bound for seconds avoids
  // a division by zero.
  const Vector2 at = GetFollowPosition(),
                behind = (at - lastFollowPosition_) * (-0.45f / std::max(seconds, 0.001f));
  followSpeedOffset_ +=
      (Vector2(Clamp(behind.x, -3.0f, 3.0f), Clamp(behind.y, -2.0f, 2.0f)) - followSpeedOffset_) *
      Clamp01(2 * seconds);
  lastFollowPosition_ = at;
}

void GameCamera::Follow() {
  const float share =
      Clamp01(static_cast<float>(Time::Now() - startFollowTime_) / startFollowAnimationDuration_);
  // The target may move during the animation, so it is read anew each frame. Factor 1 makes
  // panSpeed_ the whole way, and a push or pan of the same frame is overwritten.
  PanCameraTo(Lerp(startFollowPosition_, TargetFollowPosition(), m_StartFollowAnimationCurve(share)), 1);
}

// --- Pushed

void GameCamera::PanCameraTo(Vector2 position, float lerpFactor) {
  panSpeed_ = (position - Position()) * Clamp01(lerpFactor);
}
void GameCamera::PanByAmount(Vector2 amount, float lerpFactor) {
  // Goes part of the way from the present speed to the amount: 0.5 halfway, 1 all at once.
  panSpeed_ += (amount - panSpeed_) * Clamp01(lerpFactor);
}

// As wide on all four sides.
bool GameCamera::IsWithinAutoPanArea(Vector2 position, bool withMargin) const {
  const Rect view = GetFrustum();
  // The border is a share of the width on every side: with a length of 0.1 and a view 20 wide it
  // is 2 units, with the margin 3.
  return !Grown(view, -view.width * (Jellies::Settings().PushCameraLength + (withMargin ? 0.05f : 0)))
              .Contains(position);
}

bool GameCamera::AllowsPan() const { return !Jellies::Tutorial() || Jellies::Tutorial()->AllowsCameraPan(); }

void GameCamera::LateTick() {
  const float seconds = Time::DeltaTime();
  if (pushForPosition_ && AllowsPan() && IsWithinAutoPanArea(*pushForPosition_))
    panSpeed_ = (*pushForPosition_ - Position()).Normalized() * kPush;
  // A push holds for one frame, so PushFor() has to be called again for as long as it should last.
  pushForPosition_.reset();
  UpdateFollowSpeedOffset(seconds);
  EaseZoom(seconds);
  if (IsFollowing()) Follow();
  JumpTo(Position() + panSpeed_);
  // After JumpTo(), which has set the speed to 0 along an edge, so the ball doesn't roll on while
  // the view stands.
  if (GuiScrollBall* ball = GuiScrollBall::Instance()) ball->UpdateRotationSpeedWithWorldDiff(panSpeed_);
  // Runs out by itself, about 4% a frame at 60 frames a second. Follow() sets the speed anew each
  // time and needs no braking.
  if (!IsFollowing()) panSpeed_ = panSpeed_ * (1 - Clamp01(seconds * 2.5f));
  if (panSpeed_.Length() < kStill) panSpeed_ = {};
  FitSky();
}

// --- From world to world

Vector2 GameCamera::ScreenToWorld(Vector2 screen) const {
  return ItsCamera().ScreenToWorld({screen.x, screen.y, 0}).XY();
}
Vector2 GameCamera::PositionFromGuiCamera(Vector2 guiPosition) const {
  // The two cameras may see different areas, so the place is handed over as a share of the screen.
  const Vector3 share = GUICamera::Instance()->ItsCamera().WorldToViewport(Vector3(guiPosition));
  return ItsCamera().ViewportToWorld({share.x, share.y, 0}).XY();
}
Vector2 GameCamera::PositionToGuiCamera(Vector2 position) const {
  const Vector3 share = ItsCamera().WorldToViewport(Vector3(position));
  return GUICamera::Instance()->ItsCamera().ViewportToWorld({share.x, share.y, 0}).XY();
}

// --- The sky: it lies far away

void GameCamera::ChangeSkyQuadToRealm(bool inside) {
  isInside_ = inside;
  if (m_Sky) m_Sky->SetActive(!inside);
  if (m_InsideSky) m_InsideSky->SetActive(inside);
  // Only the active sky is fitted, so the one that was just switched on has to be put in place
  // here.
  FitSky();
}

// High above the ground the day fades.
void GameCamera::FitSky() {
  const Rect view = GetFrustum();
  const Ref<SceneObject>& sky = isInside_ ? m_InsideSky : m_Sky;
  const float height = Clamp01((view.Center().y - kDayEnds) / kDusk);
  // Blends three colours without a kink: halfway up it is a quarter day, half evening and a
  // quarter space.
  ItsCamera().backgroundColor =
      isInside_ ? kInsideSky
                : Lerp(Lerp(kOutsideSky, kEvening, height), Lerp(kEvening, kSpace, height), height);
  if (!sky) return;
  for (SceneObject* part : sky->Children())
    if (const Ref<Backdrop> backdrop = part->Get<Backdrop>()) backdrop->Fit(view, zoomLevel_);
}

}  // namespace Jiggum
