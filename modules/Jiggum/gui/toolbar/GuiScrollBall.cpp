/*
 * Moves the camera by the fingers on the ball and turns the ball by the movement of the view. The
 * two are coupled only through rotationSpeed_: TickPans pans the camera,
 * UpdateRotationSpeedWithWorldDiff takes in how far the view went, and Roll turns the ball by that
 * speed. Without a panning finger, Brake lets the speed die away.
 */
#include "modules/Jiggum/gui/toolbar/GuiScrollBall.h"

#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "modules/Jiggum/game/Jellies.h"

using namespace engine;

namespace Jiggum {

using Hub = JelliesAudioHubGame;

static constexpr float kLeastScale = 1.2f, kRolls = 0.0001f;

void GuiScrollBall::Fields(FieldVisitor& f) {
  f("ballTransform", ballTransform), f("inactiveOutline", inactiveOutline), f("activeOutline", activeOutline);
  f("scrollMultiplier", scrollMultiplier), f("downScrollMultiplier", downScrollMultiplier);
  f("MaxScale", MaxScale);
}

void GuiScrollBall::Init() {
  InitSubComponent(HideLerp_);
  Screen::OnChanged().Add(this, &GuiScrollBall::OnAspectRatioChange);
  OnAspectRatioChange();
}

void GuiScrollBall::Setup() {
  sphere_ = Sphere::BoundingSphereForGameObject(*ballTransform);
  receiver_ =
      std::make_shared<TouchReceiver>(GUI, TouchReceiver::TouchCondition(this, &GuiScrollBall::IsTouchedBy));
  pendingPan_ = CreatePanGesture();
}

bool GuiScrollBall::IsTouchedBy(const TiTouch& touch) {
  return Owner().IsActive() && sphere_.Contains(*ballTransform, GUICamera::PointOf(touch));
}

// Smaller on very wide screens.
void GuiScrollBall::OnAspectRatioChange() {
  // Up to an aspect of 2.3 the ball has MaxScale, from 2.7 on kLeastScale. With a MaxScale of 2,
  // an aspect of 2.5 is halfway and gives 1.6.
  const float aspect = static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height()),
              scale = Lerp(MaxScale, kLeastScale, Clamp01((aspect - 2.3f) / 0.4f));
  Owner().SetLocalScale(std::max(scale, kLeastScale));
}

GuiScrollBall::Pan GuiScrollBall::CreatePanGesture() { return std::make_shared<PanGesture>(receiver_); }

void GuiScrollBall::ReleaseAllTouches() {
  for (const Pan& pan : pans_) pan->Release();
  pans_.clear();
}

void GuiScrollBall::UpdateRotationSpeedWithWorldDiff(Vector2 diff) {
  // Closes part of the gap to the new movement, which smooths jerks: from rest, a steady diff of 1
  // gives 0.5, then 0.75. While the world is dragged, 0.9 of the gap keeps the ball closer to the
  // finger.
  rotationSpeed_ += (diff - rotationSpeed_) * (worldInputSteered_ ? 0.9f : 0.5f);
}

void GuiScrollBall::TickPans() {
  GameCamera& camera = *GameCamera::Instance();
  if (pendingPan_->PullPressed()) {
    // The pressed gesture joins the active ones and a fresh one takes its place, so that a further
    // finger can be noticed while this one is still down.
    pans_.push_back(std::exchange(pendingPan_, CreatePanGesture()));
    camera.StopFollowing();
  }
  if (pans_.empty() || !pans_.back()->PullIsPanning()) return Brake();
  lastMoveWasManual_ = true;
  if (Jellies::Tutorial()) Jellies::Tutorial()->SetInteractedWithScroll();
  Vector2 way = camera.ScreenToWorld(pans_.back()->PullRawPanPositions()) -
                camera.ScreenToWorld(pans_.back()->PullRawPreviousPanPosition());
  if (rotationSpeed_.SqrLength() > kRolls) {
    Hub::KeepPlaying(&Hub::MoveScrollBall, moveSoundSource_);
    if (way.y < 0) way = way * downScrollMultiplier;
  }
  if (camera.AllowsPan()) camera.PanByAmount(way * scrollMultiplier, 0.2f);
}

void GuiScrollBall::Brake() {
  // A frame of 0.1 s leaves 0.8 of the speed. The clamp stops a frame longer than half a second
  // from turning the roll backwards.
  rotationSpeed_ = rotationSpeed_ * (1 - Clamp01(2 * Time::DeltaTime()));
  // Once the ball is slow this stays false until a finger pans again, so movement of the view
  // alone does not start the brake sound.
  lastMoveWasManual_ &= rotationSpeed_.SqrLength() > kRolls;
  if (lastMoveWasManual_) Hub::KeepPlaying(&Hub::BrakeScrollBall, brakeSoundSource_);
}

void GuiScrollBall::Roll() {
  if (rotationSpeed_.SqrLength() <= 0.00005f) return;
  const float degrees = 57.3f * 20 / 60 / GameCamera::Instance()->ZoomLevel();
  ballTransform->Rotate({rotationSpeed_.y * degrees, -rotationSpeed_.x * degrees, 0}, true);
}

void GuiScrollBall::Tick() {
  // While the world is steered neither pans nor Brake run here; the speed then changes only
  // through UpdateRotationSpeedWithWorldDiff.
  if (!worldInputSteered_) TickPans();
  std::erase_if(pans_, [](const Pan& pan) { return pan->HasEnded(); });
  activeOutline->SetActive(IsInUse());
  inactiveOutline->SetActive(!IsInUse());
  Roll();
}

}  // namespace Jiggum
