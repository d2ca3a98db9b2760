/*
 * Keeps food inside a round wall, cooks it, and lets the tool shake. At the start it builds the
 * wall and hooks itself into the FoodController, which from then on asks it for the scale and
 * place of new food and reports spawns and hits. Hits and the held finger both end in
 * ReactToMovement, which merely sets targets; Wobble eases the visible pivot towards them frame by
 * frame. A spawned food gets its behaviour at once, but who must leave for the tray is settled at
 * the end of that frame.
 */
#include "modules/Simmerly/tools/FryingPanController.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Simmerly/cameras/GameCamera.h"
#include "modules/Simmerly/effects/ParticleHub.h"
#include "modules/Simmerly/food/CookingStates.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"
#include "modules/Simmerly/tray/TrayController.h"
#include "toolkit/physics2d/B2DWorld.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

void FryingPanController::Fields(FieldVisitor& f) {
  f("PanRadius", PanRadius), f("CookingEffect", CookingEffect), f("CookingDuration", CookingDuration),
      f("CollisionRotationPivot", CollisionRotationPivot),
      f("MaxRotationOnCollision", MaxRotationOnCollision), f("SpeedForMaxRotation", SpeedForMaxRotation),
      f("MinSpeedForFeedback", MinSpeedForFeedback);
}

void FryingPanController::OnStart() {
  constexpr int kSides = 28;
  constexpr float kThick = 3;  // half of it: fingers don't pull food through
  BodyDef def;
  def.position = Center();
  def.userData = FoodBody::kContainer;
  BodyHandle wall = B2D::CreateBody(B2DModule::Simmerly().Instance->World(), def);
  ShapeDef shape;
  shape.catogoryBits = 1 | FoodBody::kVessel;
  for (int i = 0; i < kSides; ++i) {
    float angle = 2 * kPi * static_cast<float>(i) / kSides;
    Vector2 way(std::cos(angle), std::sin(angle));
    // The sizes are half extents. Each box is centred kThick outside PanRadius, so its inner face
    // touches the circle. Its half length is taken at the outer rim, where neighbours would gape
    // first: with a radius of 3.9 that is 9.9 * pi / 28, about 1.11.
    B2D::AddBoxShape(wall, kThick, (PanRadius + 2 * kThick) * kPi / kSides, way * (PanRadius + kThick), angle,
                     shape);
  }
  // Must be read before the first Wobble, which would otherwise pull the pivot towards the origin.
  rest_ = target_ = CollisionRotationPivot->LocalPosition().XY();
  FoodController& foods = *FoodController::Instance();
  foods.OnComputeFoodSpawnScale = {this, &FryingPanController::ComputeFoodSpawnScale};
  foods.OnComputeFoodSpawnPosition = {this, &FryingPanController::ComputeFoodSpawnPosition};
  foods.OnFoodGameObjectSpawned.Add(this, &FryingPanController::OnFoodGameObjectSpawned);
  foods.OnFoodCollision.Add(this, &FryingPanController::OnFoodHitsWall);
  // Looked at once, here: a derived tool has to clear takesFingers_ before this runs.
  if (takesFingers_)
    RoradeVoriz::Instance()->AddTouchDelegate({this, &FryingPanController::Touched}, TouchPriority::LAST);
}

// --- Fingers

void FryingPanController::Touched(const TouchList& touches) {
  // A held finger that is missing from the list has gone without an end being seen, so it is let
  // go here.
  if (std::find(touches.begin(), touches.end(), touch_.Target()) == touches.end()) touch_ = nullptr;
  for (STTouch* touch : touches) {
    Vector2 at = FoodController::FingerOf(*touch);
    // A fresh finger is taken wherever it lands, but the tool answers with OnTouch only within
    // twice the radius. While one is held, others are left unused.
    if (!touch_ && FoodController::IsFresh(*touch)) {
      touch->Used = true;
      touch_ = touch;
      if (Distance(at, Center()) < 2 * PanRadius) OnTouch(at);
    }
    if (touch_.Target() != touch) continue;
    finger_ = at;
    if (touch->Ended()) touch_ = nullptr;
  }
}

void FryingPanController::OnTouch(Vector2 at) {
  Play(&GameAudioHub::FoodHitsPan);
  // Between one and two radii there is a sound but no fizzling.
  if (Distance(at, Center()) < PanRadius) FireEffect(&ParticleHub::FryingFizzling, at, 6);
}

// --- It shakes

void FryingPanController::ReactToMovement(Vector2 speed) {
  constexpr float kFar = 0.1f;
  float fast = speed.Length();
  // Also keeps the divisions by fast below from meeting a speed of zero.
  if (fast <= MinSpeedForFeedback) return;
  // Grows from 0 at the minimum speed to 1 at twice that: with a minimum of 1, a speed of 1.5
  // gives 0.5.
  float share = Clamp01((fast - MinSpeedForFeedback) / MinSpeedForFeedback);
  // Pushes add up from the present target, but it stays within kFar of the rest. Speed 1.5 asks
  // for a step of 0.4 * 0.5 = 0.2, which is cut to 0.1.
  Vector2 away = target_ - rest_ + speed * (0.4f * share / fast);
  target_ = rest_ + away.Normalized() * std::min(kFar, away.Length());
  targetTilt_ = speed * (MaxRotationOnCollision * Clamp01(fast / SpeedForMaxRotation) / fast);
}

void FryingPanController::Wobble() {
  constexpr float kThere = 0.01f;
  float dt = Time::DeltaTime();
  // The factor is capped at 1 so that a long frame can't overshoot: 0.1 s would give 1.5.
  Vector2 place = Lerp(CollisionRotationPivot->LocalPosition().XY(), target_, std::min(1.f, 15 * dt));
  CollisionRotationPivot->SetLocalPosition(place);
  // Once the pushed place is nearly reached, the target falls back to the rest, and the same
  // easing brings the pivot home.
  if (Distance(place, target_) < kThere) target_ = rest_;
  tilt_ = Lerp(tilt_, targetTilt_, std::min(1.f, 5 * dt));
  // The tilt turns back when it is within half the greatest rotation of its target, so it needn't
  // get there.
  if (Distance(tilt_, targetTilt_) < 0.5f * MaxRotationOnCollision) targetTilt_ = {};
  // The axis (y, -x) stands at right angles to the speed, so the tool tips along the push.
  CollisionRotationPivot->SetLocalEulerAngles({tilt_.y, -tilt_.x, 0});
}

void FryingPanController::OnFrame() {
  time_ += Time::DeltaTime();
  Wobble();
  // Cleared every frame, so it is zero as soon as the finger is gone. Wobble has already run by
  // now: what the finger sets below shows in the next frame.
  CollisionReactionMovement = {};
  if (touch_) {
    Vector2 away = finger_ - Center();
    float share = Clamp01(away.Length() / PanRadius);
    CollisionReactionMovement = away.Normalized() * Lerp(MinSpeedForFeedback, SpeedForMaxRotation, share);
    ReactToMovement(CollisionReactionMovement);
  }
  Cook();
}

void FryingPanController::ApplyCookiingEffect() {
  // Each frame adds its share of the duration: at 5 seconds and sixty frames a second that is
  // 1/300, adding up to 1 after 5 seconds.
  for (const Ref<FoodInstance>& food : FoodController::Instance()->GetActiveFood())
    food->RootApplyToolEffect(Time::DeltaTime() / CookingDuration, CookingEffect);
}

// --- Hits against the wall

void FryingPanController::OnFoodHitsWall(FoodGameObject* food, int kind, Vector2 speed) {
  // The kind OnStart gave the wall's body. Hits on anything else neither sound nor shake the tool
  // here.
  if (kind != FoodBody::kContainer) return;
  OnFoodCollision(*food, speed);
  ReactToMovement(speed);
  OnCollision(speed);
}

void FryingPanController::SoundOfHit(FoodGameObject& food, Vector2 speed, Effect GameAudioHub::*sound,
                                     float loudest) {
  constexpr double kPause = 0.2;
  constexpr float kLoudest = 5;
  if (Time::Now() - food.lastCollisionSound <= kPause) return;
  // Noted before the direction is checked, so a silent, sliding hit also uses up the pause.
  food.lastCollisionSound = Time::Now();
  Vector2 out = (food.Center() - Center()).Normalized();
  // The parts of the speed towards the wall and along it. Speed (3, 1) with the wall to the right
  // gives 3 against 1, so it is heard, at 3/5 of the loudest.
  float straight = std::abs(Dot(speed, out)), along = std::abs(speed.x * out.y - speed.y * out.x);
  if (straight > along) Play(sound, loudest * Clamp01(straight / kLoudest));
}

void FryingPanController::OnFoodCollision(FoodGameObject& food, Vector2 speed) {
  SoundOfHit(food, speed, &GameAudioHub::FoodHitsPan);
}

// --- New food

Vector2 FryingPanController::SnapPositionToPan(Vector2 at, float size) const {
  Vector2 away = at - Center();
  // With radius 3.9, food of size 2 may be 2.9 from the centre. Food wider than the pan gets 0 and
  // lands in the middle.
  float most = std::max(0.f, PanRadius - size / 2);
  return away.Length() > most ? Center() + away.Normalized() * most : at;
}

// Never wider than the pan.
float FryingPanController::ComputeFoodSpawnScale(const FoodInstance& food, float&) {
  Vector2 size = food.RootAABB().Size();
  // The longer side has to fit the diameter: 10 long at a tool scale of 1 in a pan of radius 3.9
  // gives 0.78.
  return std::min(1.f, 2 * PanRadius / (std::max(size.x, size.y) * FoodController::ToolScale()));
}

// Beside what lies there.
Vector2 FryingPanController::ComputeFoodSpawnPosition(FoodGameObject& food) {
  // The search works with the food's middle, while the result is a body position; offset is the
  // difference and is taken off again at the end.
  const Vector2 centre = food.Middle(), offset = centre - food.Body().b2dPosition,
                half = food.Instance->RootAABB().Size() * (food.Scale() / 2);
  const float width = 2 * std::max(half.x, half.y);
  Vector2 sum;
  float count = 0;
  for (const Ref<FoodInstance>& instance : FoodController::Instance()->GetActiveFood()) {
    Ref<FoodGameObject> other = instance->Object;
    if (!other || other.Get() == &food || !other->Eatable()) continue;
    Vector2 its = instance->RootAABB().Size() * (food.Scale() / 2), away = centre - other->Middle();
    if (std::abs(away.x) > half.x + its.x || std::abs(away.y) > half.y + its.y) continue;
    // Each overlapping food proposes a place away from itself, by half of both widths: 2 and 1
    // wide gives 1.5. The proposals are averaged, so neighbours on opposite sides cancel out.
    sum += centre + away.Normalized() * ((width + 2 * std::max(its.x, its.y)) / 2);
    ++count;
  }
  const Vector2 at = SnapPositionToPan(count > 0 ? sum / count : centre, width) - offset;
  return ToolRootController::Instance()->AllowFoodInnerCollision ? FindRoom(food, at) : at;
}

// The nearest place where it touches nothing: what it lies on would have to go. In a full pan, that place.
Vector2 FryingPanController::FindRoom(FoodGameObject& food, Vector2 at) const {
  constexpr int kWays = 16;
  constexpr float kStep = 0.25f;
  // Trying a place moves the food itself. What counts is the returned place, not where the food
  // stands afterwards.
  food.PutAt(at);
  if (food.IsFree()) return at;
  // Rings of sixteen places grow by a quarter up to the pan's diameter, so the first fit is the
  // nearest to within a step. Radius 3.9 means 31 rings, 496 tries at most.
  for (float away = kStep; away < 2 * PanRadius; away += kStep)
    for (int i = 0; i < kWays; ++i) {
      const float angle = 2 * kPi * static_cast<float>(i) / kWays;
      const Vector2 place = at + Vector2(std::cos(angle), std::sin(angle)) * away;
      food.PutAt(place);
      if (IsInside(food) && food.IsFree()) return place;
    }
  return at;
}

bool FryingPanController::IsInside(const FoodGameObject& food) const {
  const Rect box = food.Instance->RootAABB();
  const Matrix4 place = food.Place();
  // Testing the corners is enough: if all four lie in a circle, so does the box. They go through
  // the food's matrix, so its turn counts too.
  return std::ranges::all_of(
      std::array{Vector2(box.x, box.y), Vector2(box.XMax(), box.y), Vector2(box.x, box.YMax()),
                 Vector2(box.XMax(), box.YMax())},
      [&](Vector2 corner) { return Distance(place.Point(Vector3(corner)).XY(), Center()) < PanRadius; });
}

Ref<AttachableComponent> FryingPanController::AttachTo(FoodGameObject& food) {
  return food.Owner().Add<FryingFood>();
}

void FryingPanController::OnFoodGameObjectSpawned(FoodGameObject* food) {
  StartRoutine(TidyUp(food, AttachTo(*food)));
}

void FryingPanController::PushNewFood(FoodGameObject& food) {
  // What arrives in the first half second stays where it was put.
  if (time_ > 0.5f) food.SetVelocity((Center() - food.Center()).Normalized() * Random::Range(2.5f, 7.5f));
}

// Food that had to shrink has the tool for itself.
Routine FryingPanController::TidyUp(Ref<FoodGameObject> food, Ref<AttachableComponent> behaviour) {
  // The food may be gone or no longer eatable after the wait, so both are checked again.
  co_await EndOfFrame();
  if (!food || !food->Eatable()) co_return;
  FoodController& foods = *FoodController::Instance();
  // A little under the full scale, so that rounding doesn't make whole food count as shrunk.
  float whole = FoodController::ToolScale() * 0.999f;
  if (food->Scale() < whole) {
    foods.SendAllFoodToTray(food.Get());
    co_return;
  }
  // The other way round: a newcomer of full size drives out food that had shrunk.
  for (const Ref<FoodInstance>& other : FoodController::Foods(foods.GetActiveFood()))
    if (other->Object && other->Object->Scale() < whole)
      TrayController::Instance()->AbsorbFood(*other->Object);
  PushNewFood(*food);
  if (behaviour && ToolRootController::Instance()->AllowFoodInnerCollision)
    behaviour->SetInitialOverlaps(foods.Overlapping(*food));
}

}  // namespace Simmerly
