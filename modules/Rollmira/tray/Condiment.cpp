/*
 * Moves a condiment's bottle from the tray to the finger and back, and lets its drops meet food.
 * Four timers hold the state, and a negative one is off: liftTime_ while a finger holds it,
 * shakeTime_ during a shake, returnTime_ on the way home and landingTime_ for the bounce.
 * TouchTick drives the first two, Tick the last two. Both work out position_, rotation_ and
 * scale_, which WritePose puts on the pivots. A shake makes the tray emit drops, and
 * CondimentCollisionDetection looks where they come down.
 */
#include "modules/Rollmira/tray/Condiment.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/physics2d/Physics2D.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/Layer.h"
#include "modules/Rollmira/game/Tracking.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/plating/PlatingTool.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tools/ToolManager.h"
#include "modules/Rollmira/tray/TrayManager.h"

using namespace engine;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Rollmira {

void CondimentParticles::Fields(FieldVisitor& f) {
  f("particleSystemPrefab", particleSystemPrefab), f("color", color), f("emitCount", emitCount);
  f("emitSpeed", emitSpeed), f("emitRadius", emitRadius), f("gravityFactor", gravityFactor);
  f("splatFood", splatFood);
}

void Condiment::Fields(FieldVisitor& f) {
  f("touchCollider", touchCollider), f("moveRotatePivot", moveRotatePivot), f("scalePivot", scalePivot);
  f("shakeRotation", shakeRotation), f("pickUpRotation", pickUpRotation), f("particles", particles);
  f("foodAffectances", foodAffectances), f("type", type), f("spout", spout_);
}

static const Toolkit::Vector3AnimationCurve& BottleCurve(const char* name) {
  return (*Curves().condiments)[name];
}

void Condiment::Setup() {
  if (!moveRotatePivot) moveRotatePivot = &Owner();
  if (!scalePivot) scalePivot = &Owner();
  home_ = position_ = previousPosition_ = moveRotatePivot->Position();
  homeRotation_ = rotation_ = moveRotatePivot->Rotation();
  homeScale_ = scale_ = fullScale_ = scalePivot->LocalScale();
}

void Condiment::UpdatePosition(const Vector3& position, float size) {
  home_ = position;
  // Taken from the full scale, so calls don't add up: a size of 0.5 given twice is still half, not
  // a quarter.
  homeScale_ = fullScale_ * size;
  if (liftTime_ >= 0 || returnTime_ >= 0) return;  // it comes there by itself
  position_ = previousPosition_ = home_;
  scale_ = homeScale_;
  WritePose();
}

void Condiment::OnLayerChange(int targetLayer) {
  if (GetLayer() == targetLayer) return;
  const TrayManager& tray = *TheGame().trayManager;
  Vector3 moved =
      Utils::Reproject(tray.GetTrayCamera(GetLayer()), tray.GetTrayCamera(targetLayer), position_);
  // Both positions shift by the same amount, so Tick doesn't take the change of camera for speed:
  // going from 1.9 and 2 to 4.9 and 5 still leaves a step of 0.1.
  previousPosition_ += moved - position_;
  position_ = moved;
  Owner().SetLayerBelow(targetLayer);
  moveRotatePivot->SetPosition(position_);
}

// --- The finger

void Condiment::TouchTick() {
  if (!touch_) return;
  Ref<STTouch> touch = touch_;
  if (touch->Ended()) {
    OnTouchEnd(touch.Get());
    touch_ = nullptr;
  } else if (touch->State == STTouchState::Press) {
    OnTouchStart(*touch);
  } else {
    OnTouchUpdate(*touch);
  }
}

void Condiment::ReleaseTouch() {
  OnTouchEnd(touch_.Get());
  touch_ = nullptr;
}

void Condiment::OnTouchStart(STTouch& touch) {
  TrayManager& tray = *TheGame().trayManager;
  // Comes first, because the layer decides which camera turns the finger into a tray position, and
  // position_ is moved with it. What follows then starts from the right place.
  OnLayerChange(Layer::kTray);
  returnTime_ = landingTime_ = -1;
  screenTilt_ = wobble_ = {};
  liftTime_ = 0;
  startPosition_ = position_;
  startRotation_ = rotation_;
  startScale_ = scale_;
  Tracking::RegisterCondimentTypeUsage(type);
  tray.audioController->LiftCondiment(type, touch);
  finger_ = tray.ScreenPosToTrayPos(touch.Position, GetLayer()).XY();
  heightOffset_ = 0;
}

void Condiment::OnTouchEnd(STTouch* touch) {
  // Without a finger, or with a bottle already put back, nothing happens, so the way home and its
  // sound start once.
  if (!touch || liftTime_ < 0) return;
  OnLayerChange(Layer::kCondimentsTray);
  liftTime_ = shakeTime_ = -1;
  returnTime_ = 0;
  startPosition_ = position_;
  startRotation_ = rotation_;
  startScale_ = scale_;
  Vector3 way = position_ - home_;
  // How far it has to go sets how hard it wobbles: 1.5 units give 0.5, which StepLanding turns
  // into a factor of 0.5 * 13 + 2 = 8.5. From 3 units on it stays at 15.
  bounceStrength_ = way.Length() / 3;
  bounceAxis_ = Vector3(way.y, way.z, way.x).Normalized();
  TheGame().trayManager->audioController->PutBackCondiment(type, *touch);
}

void Condiment::Shake() {
  // One shake at a time. Further ones during it are remembered as a single one, which DetectShake
  // starts when this has run out.
  if (shakeTime_ >= 0) {
    isPendingToShake_ = true;
    return;
  }
  shakeTime_ = 0;
  shakeSpeed_ = isPendingToStillShake_ ? 1.5f : 1;
  isPendingToShake_ = isPendingToStillShake_ = false;
}

// A finger that turns from down to up, or rests.
void Condiment::DetectShake(const STTouch& touch, float lift) {
  Vector2 target = TheGame().trayManager->ScreenPosToTrayPos(touch.Position, GetLayer()).XY(),
          before = finger_;
  // Smoothed, so a trembling finger isn't so easily read as a shake: at 60 frames a second it goes
  // halfway to the finger in each frame.
  finger_ = Lerp(finger_, target, Time::DeltaTime() * 30);
  float rise = finger_.y - before.y;
  // Above 1 the lift is over, so the way up from the tray can't set off a shake.
  if (lift > 1) {
    if (shakeTime_ < 0 && Distance(finger_, before) < 0.1f) {
      untilStillShake_ -= Time::DeltaTime();
      if (untilStillShake_ < 0) isPendingToShake_ = isPendingToStillShake_ = true;
    } else {
      untilStillShake_ = Random::Range(1.9f, 2.1f);
    }
    // Down, then up: a lastRise_ of -0.02 followed by a rise of 0.02 shakes, but a second 0.02
    // doesn't. Steps of 0.01 or less leave lastRise_ alone, so a short stop at the bottom doesn't
    // lose the turn.
    if ((isPendingToShake_ && shakeTime_ < 0) || (rise > 0.01f && lastRise_ < -0.0001f)) {
      Shake();
      untilStillShake_ = Random::Range(1.9f, 2.1f);
    }
  }
  if (std::abs(rise) > 0.01f) lastRise_ = rise;
}

// On a spring, a little above it.
void Condiment::Follow(const STTouch& touch, float lift) {
  const TrayManager& tray = *TheGame().trayManager;
  Vector3 target = tray.ScreenPosToTrayPos(touch.Position, GetLayer());
  target.z = tray.GetOverlayDepth();
  // A long frame counts as 1/15 second at most, which keeps the spring from flinging the bottle
  // far away. At 1/60 the pull is 5 times the distance, and a third of the old speed is lost.
  float seconds = std::min(Time::DeltaTime(), 1 / 15.f), damping = std::min(seconds * 20, 1.f);
  // The height is taken off before the spring and put back after it, otherwise the spring would
  // pull against it.
  position_.y -= heightOffset_;
  velocity_ = (target - position_) * (seconds * 300) + velocity_ * (1 - damping);
  if (velocity_.Length() > 300) velocity_ = velocity_.Normalized() * 300;
  position_ += velocity_ * seconds;
  heightOffset_ = BottleCurve("pickUpCondimentCurve").x(lift);
  position_.y += heightOffset_;
  position_.z = target.z;
}

Vector3 Condiment::StepShake(const STTouch& touch) {
  if (shakeTime_ < 0) return {};
  const Curve& curve = BottleCurve("shakeCondimentCurve");
  float before = shakeTime_, duration = curve.Duration();
  shakeTime_ += Time::DeltaTime() * shakeSpeed_;
  Vector3 shake = curve.Evaluate(shakeTime_);
  // True in just one frame of a shake, the one that passes 65 percent: with a duration of 0.4 that
  // is at 0.26 seconds, so a shake pours once.
  if (before < 0.65f * duration && shakeTime_ >= 0.65f * duration) {
    TrayManager& tray = *TheGame().trayManager;
    tray.condimentsTray.Emit(*this, tray.IsScreenPositionOverTray(touch.Position, 0, -1) ? GetLayer() : -1);
    tray.audioController->ShakeCondiment(type, touch);
  }
  if (shakeTime_ >= duration) shakeTime_ = -1;
  return shake;
}

// By where it is on the screen, and into its way.
Quaternion Condiment::Tilt(const STTouch& touch, float lifted) {
  Vector2 half(static_cast<float>(Screen::Width()) / 2, static_cast<float>(Screen::Height()) / 2);
  float up = Utils::SignedLerp(0, 60, -(touch.Position.y - half.y) / half.y);
  float side = Utils::SignedLerp(0, 30, (touch.Position.x - half.x) / half.x);
  Quaternion target = Slerp({}, Quaternion::Euler(side, side, up), Clamp01((lifted - 0.5f) * 2));
  screenTilt_ = Slerp(screenTilt_, target, Clamp01(Time::DeltaTime() * 50));
  lerpedVelocity_ = Lerp(lerpedVelocity_, velocity_, Time::DeltaTime() * 10);
  Quaternion lean = Quaternion::Euler(0, Clamp(-6 * lerpedVelocity_.x, -50.f, 50.f),
                                      Clamp(6 * lerpedVelocity_.y, -50.f, 50.f));
  return lean *
         Slerp({}, Quaternion::Euler(pickUpRotation), BottleCurve("pickUpCondimentRotCurve").x(liftTime_)) *
         screenTilt_;
}

void Condiment::OnTouchUpdate(STTouch& touch) {
  if (liftTime_ < 0) return;
  const Curve& pickUp = BottleCurve("pickUpCondimentCurve");
  liftTime_ += Time::DeltaTime();
  float lifted = liftTime_ / std::max(pickUp.Duration(), 0.01f);
  // DetectShake comes before StepShake so that a new shake moves in the same frame, and Follow
  // before Tilt, which leans by the velocity_ it sets.
  DetectShake(touch, lifted);
  Follow(touch, liftTime_);
  Vector3 shake = StepShake(touch), grown = pickUp.Evaluate(liftTime_);
  scale_ = Utils::MemberWiseLerp(startScale_, homeScale_ * 1.2f, {grown.y, grown.z, grown.y}) +
           Scale(homeScale_, {shake.y, shake.z, shake.y});
  rotation_ = Tilt(touch, lifted) * homeRotation_;
  rotation_ = Utils::SlerpUnclamped(rotation_, Quaternion::Euler(shakeRotation), shake.x);
  // Blends away from the old rotation in the first 0.05 seconds, so the pick-up doesn't begin with
  // a jerk.
  rotation_ = Slerp(startRotation_, rotation_, Clamp01(liftTime_ / 0.05f));
  WritePose();
}

// --- The way back

void Condiment::WritePose() {
  moveRotatePivot->SetPosition(position_);
  moveRotatePivot->SetRotation(rotation_ * wobble_);
  scalePivot->SetLocalScale(scale_);
}

void Condiment::StepReturn() {
  const Curve& curve = BottleCurve("releaseCondimentCurve");
  returnTime_ += Time::DeltaTime();
  Vector3 share = curve.Evaluate(returnTime_);
  float done = returnTime_ / curve.Duration();
  const Curve& squash = BottleCurve("releaseCondimentScaleCurve");
  // home_ is read anew in each frame, so a bottle whose place moves meanwhile still arrives there.
  position_ = startPosition_ + (home_ - startPosition_) * share.x;
  position_.y += BottleCurve("releaseCondimentHeightCurve").x(done);
  rotation_ = Utils::SlerpUnclamped(startRotation_, homeRotation_, share.y);
  scale_ = startScale_ + (homeScale_ - startScale_) * share.z +
           Scale(homeScale_, {squash.x(done), squash.y(done), squash.x(done)});
  if (returnTime_ < curve.Duration()) return;
  returnTime_ = -1;
  landingTime_ = 0;
}

void Condiment::StepLanding() {
  const Curve &bounce = BottleCurve("releaseCondimentBounceCurve"),
              &turn = BottleCurve("releaseCondimentBounceRotationCurve");
  landingTime_ += Time::DeltaTime();
  Vector3 now = bounce.Evaluate(landingTime_);
  float angle = turn.x(landingTime_ / bounce.Duration()) * (std::min(bounceStrength_, 1.f) * 13 + 2);
  position_ = home_ + homeRotation_ * Vector3(0, now.x, 0);
  rotation_ = homeRotation_;
  wobble_ = bounceAxis_.Length() > 0 ? Quaternion::AngleAxis(angle, bounceAxis_) : Quaternion();
  scale_ = homeScale_ + Scale(homeScale_, {now.y, now.z, now.y});
  if (landingTime_ < bounce.Duration()) return;
  landingTime_ = -1;
  wobble_ = {};
}

void Condiment::Tick() {
  if (returnTime_ >= 0) {
    StepReturn();
    WritePose();
  } else if (landingTime_ >= 0) {
    StepLanding();
    WritePose();
  }
  // While lifted, the spring sets the speed. Otherwise it is measured, so a lift on the way home
  // goes on with the speed it had. A frame that takes no time is left out, as it would divide by
  // zero.
  if (Time::DeltaTime() > 0 && liftTime_ < 0) velocity_ = (position_ - previousPosition_) / Time::DeltaTime();
  previousPosition_ = position_;
}

// --- The drops

// Those that come down to where food lies.
bool CondimentCollisionDetection::Meets(const Vector3& place) {
  Station& station = *TheGame().stationManager->station;
  FoodManager& foods = *TheGame().foodManager;
  Ref<FoodInstance> hit;
  bool hasLanded;
  if (station.type == StationType::PlatePresentation) {
    Ref<PlatingTool> plating = TheGame().toolManager->Get<PlatingTool>(ToolType::Plating);
    hit = plating->FoodAt(place);
    hasLanded = place.y < plating->PlateHeight();
  } else {
    std::array<Ref<Collider2D>, 1> found;
    float above = station.IsFlipped() ? -station.GetFoodSpawnPlane().DistanceTo(place) : 0;
    hasLanded =
        station.IsFlipped() ? above > -0.01f : place.y < station.physicsPlaneTransform->Position().y - 2;
    bool isDeep = !station.IsFlipped() || above > -0.12f;
    // When flipped, food can catch a drop a little before the ground does: at -0.05 it may hit
    // food, but if there is none it falls on, since landing needs more than -0.01.
    if (isDeep && Physics2D::OverlapPoint(place.XY(), found, {.layers = Layer::Mask(Layer::kFood)}) > 0)
      if (Ref<Food> food = foods.GetFood(found[0].Get())) hit = food->foodInstance;
  }
  if (hit) {
    hit->OnCondimentParticleCollision(condiment->particles, condiment->foodAffectances, place);
  } else if (hasLanded) {
    station.OnCondimentParticleEnter(*condiment, place);
    if (station.isInterestedInCollisionsWithNonFoods) station.OnCondimentParticleCollision(*condiment, place);
  }
  return hit || hasLanded;
}

void CondimentCollisionDetection::OnFrame() {
  if (!isOverScene || !condiment || !TheGame().stationManager->station) return;
  Ref<ParticleSystem> system = Get<ParticleSystem>();
  // A drop meets something once, since its life is then set to 0 and spent ones are passed over.
  // In its first 0.05 seconds it meets nothing.
  for (Particle& particle : system->Particles())
    if (particle.Age() > 0.05f && particle.remainingLifetime > 0 && Meets(system->WorldPositionOf(particle)))
      particle.remainingLifetime = 0;
}

}  // namespace Rollmira
