/*
 * Holds what the stations share: the course of a visit, the tracking of a finger, sliders, waving
 * liquid and hanging ropes. Station listens for evolutions and the back button, and remembers in
 * newBlobEvolved which scene comes next. A slider gets its finger through HeldTouch in the touch
 * callback, moves in OnFrame and publishes Percent for its station to read.
 */
#include "modules/Periodo/stations/Station.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics3d/Colliders3D.h"
#include "engine/physics3d/Physics3D.h"
#include "modules/Periodo/Toy.h"
#include "modules/Periodo/effects/DropShadow.h"
#include "modules/Periodo/game/SceneSwitch.h"
#include "modules/Periodo/gui/BackButton.h"
#include "modules/Periodo/saves/EvolutionTracker.h"
#include "modules/Periodo/sounds/AudioManager.h"
#include "modules/Periodo/sounds/Music.h"
#include "toolkit/ropes/TubeRenderer.h"

using namespace engine;
using Toolkit::RoradeVoriz;
using Toolkit::STTouchState;

namespace Periodo {

float RandomOf(float most) { return Random::Range(-most, most); }

void Station::OnCreate() { Time::SetTargetFrameRate(60); }

void Station::OnStart() {
  // Subclasses use bc in their OnFrame, so an override of OnStart has to call this one.
  bc = BlobController::Instance();
  bc->OnBlobEvo.Add(this, &Station::OnBlobEvo);
  BackButton::Instance()->OnBackButton.Add(this, &Station::OnBackButton);
  RoomAmbience::SetPlaying(true);
  RoomAmbience::SetVolumeLevel(true);
}

// Compared with what was known when the visit began.
void Station::OnBlobEvo(const Ref<BlobDescription>& element) {
  // Asked before the save below, and overwritten by each evolution, so the flag speaks for the
  // latest element.
  newBlobEvolved = !EvolutionTracker::Instance()->ElementHasBeenEvolved(element->AtomicNumber);
  if (SceneSwitch::Instance()) SceneSwitch::Instance()->ForceCongratulations = newBlobEvolved;
  EvolutionTracker::Save();
}

void Station::OnBackButton() {
  SceneSwitch::Instance()->StartFaidOut(newBlobEvolved ? "Congratulations" : "Lab");
  if (newBlobEvolved) RoomAmbience::SetPlaying(false);
}

// --- Fingers

bool HeldTouch::Hits(const STTouch& touch, const Collider3D& collider) {
  RaycastHit3D hit;
  return collider.Raycast(touch.ToRay(), 100, hit);
}

bool HeldTouch::Follow(const TouchList& touches, const Collider3D& collider, bool asksUsed) {
  // While a finger is held no other is considered, and the answer is false, so callers see true
  // just once per grab.
  if (touch_) {
    Check();
    return false;
  }
  for (STTouch* touch : touches) {
    // Only a fresh press counts: a finger that slides onto the collider later is not taken.
    if (touch->State != STTouchState::Press || (asksUsed && touch->Used) || !Hits(*touch, collider)) continue;
    touch_ = touch;
    return true;
  }
  return false;
}
void HeldTouch::Check() {
  if (touch_ && touch_->Ended()) touch_ = {};
}

// --- Sliders

void StationSlider::Fields(FieldVisitor& f) {
  f("MinLimit", MinLimit), f("MaxLimit", MaxLimit), f("ColliderScale", ColliderScale);
}

void StationSlider::OnStart() {
  // Enlarged so that the handle is easier to hit than it looks; by default three times its size.
  if (Ref<BoxCollider3D> area = Get<BoxCollider3D>()) area->SetSize(area->Size() * ColliderScale);
  posX_ = MinLimit;
  AudioManager::PreLoad(Click());
  UpdatePercent();
  RoradeVoriz::Instance()->AddTouchDelegate({this, &StationSlider::OnTouch}, TouchPriority::GUI);
}

void StationSlider::OnTouch(const TouchList& touches) {
  if (touch_.Follow(touches, *Get<Collider3D>())) OnTaken();
}

void StationSlider::OnFrame() {
  static constexpr float kClick = 0.5f;
  touch_.Check();
  if (!touch_) return;
  const float before = posX_;
  posX_ = Clamp(touch_->ScreenPositionAtDepthOnPlane(Owner().Position().z).x, MinLimit, MaxLimit);
  // Measured after clamping, so a finger pulling beyond a limit makes no clicks. Movement in both
  // directions adds up; at 0.2 per frame every third frame clicks.
  clickDist_ += std::abs(posX_ - before);
  if (clickDist_ > kClick) {
    clickDist_ = 0;
    AudioManager::Play(Click());
  }
  UpdatePercent();
}

void StationSlider::UpdatePercent() {
  // The limits must differ, or this divides by zero. With limits -1 and 1, a posX_ of 0.5 gives
  // 0.75.
  Percent = (posX_ - MinLimit) / (MaxLimit - MinLimit);
  const Vector3 at = Owner().Position();
  Owner().SetPosition({posX_, at.y, at.z});
}
void StationSlider::SetPercent(float percent) {
  // The inverse of UpdatePercent, without clamping: a percent outside 0 to 1 puts the handle
  // beyond its limits.
  posX_ = MinLimit + (MaxLimit - MinLimit) * percent;
  UpdatePercent();
}

// --- Liquids and ropes

void LiquidController::Fields(FieldVisitor& f) {
  f("waterLimit", waterLimit), f("PerFrameProgress", PerFrameProgress), f("MaxWaveHeight", MaxWaveHeight);
}
void LiquidController::OnFrame() {
  progress_ += PerFrameProgress * Intencity;
  Material& liquid = Get<Renderer>()->OwnMaterial();
  liquid.SetFloat("_Progress", progress_);
  liquid.SetFloat("_WaveHeight", Intencity * MaxWaveHeight);
  if (!waterLimit) return;
  // Gets the same progress and height as the shader, so that what floats agrees with the waves
  // that are drawn.
  waterLimit->progress = progress_;
  waterLimit->waveHeight = MaxWaveHeight * Intencity;
}

void RopeSegment::Fields(FieldVisitor& f) { f("child", child), f("Percent", Percent), f("Speed", Speed); }
void RopeSegment::OnStart() {
  place_ = Owner().Position();
  if (child) offset_ = place_ - child->Position();
}
void RopeSegment::OnLateFrame() {
  if (!child) return;
  // At the default speed and 60 frames a second, a sixth of the gap closes per frame. The cap at 1
  // keeps a long frame from overshooting.
  place_ +=
      (child->Position() + offset_ - place_) * std::min(1.0f, Clamp01(Percent) * Speed * Time::DeltaTime());
  Owner().SetPosition(place_);
}

void Cable::OnLateFrame() {
  static constexpr int kPieces = 12;
  const Vector3 a = from->Position(), b = through->Position(), c = to->Position();
  std::vector<Vector3> line;
  for (int i = 0; i <= kPieces; ++i) {
    const float share = static_cast<float>(i) / kPieces;
    // A quadratic Bézier curve. The middle point is a quarter a, half b and a quarter c, so the
    // cable bends towards b without touching it, unless the three lie in line.
    line.push_back(Lerp(Lerp(a, b, share), Lerp(b, c, share), share));
  }
  Get<Toolkit::TubeRenderer>()->SetLine(std::move(line));
}

}  // namespace Periodo
