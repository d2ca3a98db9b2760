/*
 * Moves a glass that can be dragged, dropped and drunk from through a straw. Each frame the glass
 * either follows its finger or falls to the height it started at, and both ways share velocity_
 * and gravity_, so a released glass keeps its swing. The straw watches the distance between its
 * bend and the guest's mouth, times the sips and tells the glass to empty. Speeds here are per
 * frame of 1/60 second, which Frames() converts.
 */
#include "modules/Simmerly/tools/DrinkingGlass.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/core/Time.h"
#include "modules/Simmerly/cameras/GameCamera.h"
#include "modules/Simmerly/effects/ParticleHub.h"
#include "modules/Simmerly/guests/CharacterController.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"
#include "modules/Simmerly/sounds/AudioHubs.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

static constexpr float kNowhere = -999;
static float lastX = kNowhere;  // where the child left it, also on the next visit

// Motions are so much a frame; frames of another length count as a part of one, or as more.
static float Frames() { return std::min(3.f, 60 * Time::DeltaTime()); }

// --- The glass

void DrinkingGlass::OnStart() {
  constexpr float kLeft = 1.4f, kBell = 2.2f, kHigh = 0.5f;
  Rect view = GameCamera::Instance()->View();
  orgPos_ = Owner().Position().XY();
  minX_ = view.x + kLeft;
  maxX_ = view.XMax() - kBell;
  if (lastX != kNowhere) Owner().SetPosition({lastX, orgPos_.y});
  // An empty glass is switched off before it asks for touches.
  if (FoodController::Instance()->Liquid.filledPercent <= 0) return Owner().SetActive(false);
  RoradeVoriz::Instance()->AddTouchDelegate({this, &DrinkingGlass::OnTouch}, TouchPriority::GLASS);
  // The flag is used up here, so the drop onto the table and the guest's reaction come once for
  // each time it is set.
  if (!std::exchange(*WasUpdated, false)) return;
  Owner().Translate({0, kHigh});
  gravity_ = -0.25f;
  if (CharacterController::Instance()) CharacterController::Instance()->ReactToSpawnLiquid(&Owner());
}

void DrinkingGlass::OnDestroy() { lastX = Owner().Position().x; }

// What is gripped at its foot is held by its foot.
void DrinkingGlass::OnTouch(const TouchList& touches) {
  if (std::ranges::find(touches, touch_.Target()) == touches.end()) touch_ = nullptr;
  for (STTouch* one : touches) {
    Vector2 at = FoodController::FingerOf(*one), away = at - Owner().Position().XY();
    if (!touch_ && FoodController::IsFresh(*one) && std::abs(away.x) < 0.8f && away.y > -0.2f &&
        away.y < 2.2f) {
      one->Used = true;
      one->UserData = this;
      touch_ = one;
      // The offset keeps the glass where it was gripped. Above 0.4 it is lifted as well: a grip at
      // 0.9 adds half of liftOffset, one at 1.4 or higher all of it.
      touchOffset_ = -away + Vector2(0, Clamp01(away.y - 0.4f) * FoodController::Instance()->liftOffset);
    }
    if (touch_.Target() != one) continue;
    finger_ = at;
    if (one->Ended()) touch_ = nullptr;
  }
}

void DrinkingGlass::Move(Vector2 place, float tilt) {
  Owner().SetPosition(place);
  float angle = LerpAngle(Owner().LocalEulerAngles().z, tilt, Clamp01(20 * Time::DeltaTime()));
  Owner().SetLocalEulerAngles({0, 0, angle});
}

// Before a face it stays below the mouth, so that the straw ends there, and not at the nose.
float DrinkingGlass::HighestAt(float x) {
  constexpr float kStraw = 2.4f, kFace = 1.2f, kSteep = 4;
  const Ref<CharacterController>& guest = CharacterController::Instance();
  if (!guest) return std::numeric_limits<float>::max();
  Vector2 mouth = guest->MouthCenter();
  return mouth.y - kStraw + kSteep * std::max(std::abs(x - mouth.x) - kFace, 0.0f);
}

void DrinkingGlass::Follow() {
  constexpr float kMoved = 0.025f, kTilt = 25;
  Vector2 before = Owner().Position().XY(), target = finger_ + touchOffset_;
  target.x = Clamp(target.x, minX_, maxX_);
  if (GotDrink()) target.y = std::min(target.y, HighestAt(target.x));
  Vector2 place = Lerp(before, target, Clamp01(10 * Time::DeltaTime()));
  // Comes after the limit at the face, so the glass never sinks below its table height even if the
  // mouth is low.
  place.y = std::max(place.y, orgPos_.y);
  velocity_ = (place - before) / Frames();
  // Heard just in the frame in which it comes down, not while it is pushed along the table.
  if (before.y > orgPos_.y && place.y <= orgPos_.y)
    Play(&GameAudioHub::GlassHitTable, Clamp01(velocity_.Length() * 8));
  if (velocity_.Length() > kMoved) {
    liquid->MoveSurface();
    Spill();
  }
  bool stands = place.y <= orgPos_.y + 0.001f;
  Move(place, stands ? 0 : kTilt * Clamp(4 * velocity_.x, -1.f, 1.f));
  // Fall goes on from this speed, so a glass let go on its way up still rises a little.
  gravity_ = velocity_.y;
}

// A full one slops over its rim.
void DrinkingGlass::Spill() {
  constexpr float kFast = 0.025f, kFull = 0.98f;
  // Only sideways motion spills, and only from a glass that is almost full; the drops leave at the
  // rim on the side it moves to.
  if (std::abs(velocity_.x) < kFast || liquid->Filled() < kFull) return;
  FireEffect(&ParticleHub::DeepFryerDripping,
             Owner().TransformPoint({velocity_.x < 0 ? -0.6f : 0.6f, 1.9f}).XY(), 1, liquid->GetColor());
}

void DrinkingGlass::Fall() {
  constexpr float kWeight = 0.45f, kFastest = 0.5f, kHeard = 0.006f;
  float dt = Time::DeltaTime();
  gravity_ = Clamp(gravity_ - kWeight * dt, -kFastest, kFastest);
  velocity_.x = MoveTowards(velocity_.x, 0, 0.25f * dt);
  Vector2 place = Owner().Position().XY() + Vector2(velocity_.x, gravity_) * Frames();
  place.x = Clamp(place.x, minX_, maxX_);
  if (place.y < orgPos_.y) {
    gravity_ *= -0.2f;
    // Resting also lands here each frame: at 1/60 second gravity_ is about -0.0075 and bounces to
    // 0.0015, too little to be heard. A very long frame could pass kHeard from rest, hence the
    // limit on dt.
    if (gravity_ >= kHeard && dt < 0.09f) Play(&GameAudioHub::GlassHitTable, Clamp01(gravity_ * 8));
    place.y = orgPos_.y;
  }
  Move(place, 0);
}

void DrinkingGlass::ShowShadow() {
  const Ref<ToolRootController>& tool = ToolRootController::Instance();
  if (!tool || !shadow) return;
  float gap = Owner().Position().y - orgPos_.y;
  // With a ShadowDistance of 5 the shadow has 0.8 of its alpha on the table and is gone at a gap
  // of 4.
  shadow->SetColor(
      tool->ShadowColor.WithAlpha(tool->ShadowColor.a * Clamp01(1 - (gap + 1) / tool->ShadowDistance)));
  shadow->Owner().SetPosition({Owner().Position().x, orgPos_.y});
  shadow->Owner().SetEulerAngles({0, 0, 0});
}

void DrinkingGlass::OnFrame() {
  touch_ ? Follow() : Fall();
  ShowShadow();
}

// --- The straw

void DrinkingStraw::StopSip(bool mustGetOut) {
  if (mustGetOut) {
    needsToGetOut_ = true;
    getOutTimer_ = 0;
  }
  drinkTime_ = drinkTime2_ = 0;
  isDrinkingForReal_ = false;
}

// A sip is short; then the straw leaves the mouth for a while.
void DrinkingStraw::Sip() {
  constexpr float kSip = 1.2f, kOut = 1, DrinkingRange = 0.9f, kSippingRange = 1.6f;
  const Ref<CharacterController>& guest = CharacterController::Instance();
  const Ref<DrinkingGlass>& glass = DrinkingGlass::Instance();
  float dt = Time::DeltaTime();
  if (!guest || !glass) return;
  if (needsToGetOut_) {
    getOutTimer_ += dt;
    // Letting go of the glass ends the pause early.
    if (getOutTimer_ > kOut || !glass->GotTouch()) needsToGetOut_ = false;
    isDrinkingForReal_ = false;
    return;
  }
  Vector2 mouth = guest->MouthCenter(), bend = Joint(0.25f, 2.15f);
  // A sip begins within 1.9 of the mouth but goes on up to 2.6 from where the mouth was at its
  // start, so small movements of guest or glass do not break it off.
  bool isNear = glass->GotDrink() && Distance(bend, isDrinkingForReal_ ? storedCP_ : mouth) <
                                         (isDrinkingForReal_ ? kSippingRange : DrinkingRange) + 1;
  if (!isNear) {
    if (glass->GotDrink() && (!isDrinkingForReal_ || guest->CanDrink())) guest->QuitDrinking();
    // Pulling the straw away in the middle of a sip brings the pause too; merely passing by does
    // not.
    return StopSip(drinkTime2_ > 0);
  }
  drinkTime_ += dt;
  // The guest is asked only after DrinkDelay, and again on each frame as long as Drink() refuses.
  if (drinkTime_ <= DrinkDelay || !guest->Drink()) {
    drinkTime2_ = 0;
    isDrinkingForReal_ = false;
    return;
  }
  if (!std::exchange(isDrinkingForReal_, true)) storedCP_ = mouth;
  drinkTime2_ += dt;
  if (drinkTime2_ >= kSip) return StopSip(true);
  // Drains on each frame from DrinkForRealDelay until the sip ends at 1.2 seconds.
  if (drinkTime2_ > DrinkForRealDelay) glass->EmptyLiquid();
}

// It bends towards the mouth, and stretches to it.
void DrinkingStraw::Bend() {
  constexpr float kShort = 0.8f;
  const Ref<CharacterController>& guest = CharacterController::Instance();
  if (!guest) return;
  float dt = Time::DeltaTime();
  // Zero stands for not yet set; starting at the mouth spares the straw a sweep across the scene.
  if (targetPos_ == Vector2()) targetPos_ = guest->MouthCenter();
  targetPos_ = Lerp(targetPos_, guest->MouthCenter(), Clamp01(30 * dt));
  Vector2 foot = Joint(-0.25f, 0.25f), bend = Joint(0.25f, 2.15f), way = targetPos_ - bend;
  bend.x -= Clamp(0.05f * way.x, -0.3f, 0.3f);
  // Taken again because the bend has just moved away from the mouth by up to 0.3.
  way = targetPos_ - bend;
  length_ = Lerp(length_, isDrinkingForReal_ ? way.Length() : kShort, Clamp01(20 * dt));
  Vector2 top = bend + way.Normalized() * length_, middle = Lerp(foot, bend, 0.92f);
  line->SetPositions(
      {Vector3(foot), Vector3(middle), Vector3(Lerp(bend, Lerp(middle, top, 0.5f), 0.2f)), Vector3(top)});
}

// Sip goes first, so that Bend stretches the straw by the state of this frame.
void DrinkingStraw::OnFrame() {
  Sip();
  Bend();
}

}  // namespace Simmerly
