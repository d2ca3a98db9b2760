/*
 * Runs the juicer: food drops into a jar of movable walls, the button shuts the lid, and the
 * ground sinks until all is mixed. Press locks the button and starts the "Mix" routine, which goes
 * through PreMixing if the heap is too high, then ClosingLid, then Mixing. From there OnFrame
 * drives Mix, and OnMixFinished puts everything back to Default. FindHighest refreshes the top of
 * the heap every frame, and routines and Mix decide by it. With an empty jar there is just a short
 * EmptyMixing.
 */
#include "modules/Simmerly/tools/JuicerController.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Simmerly/cameras/Backdrop.h"
#include "modules/Simmerly/cameras/GameCamera.h"
#include "modules/Simmerly/effects/ParticleHub.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"
#include "modules/Simmerly/tools/JuiceStream.h"
#include "modules/Simmerly/tray/TrayController.h"
#include "toolkit/physics2d/B2DWorld.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

static constexpr float kOpen = 158;  // degrees, of the lid

void JuicerController::Fields(FieldVisitor& f) {
  f("machine", machine), f("body", body), f("lid", lid), f("button", button), f("jar", jar),
      f("FoodSpawnerTransform", FoodSpawnerTransform), f("FullLimit", FullLimit),
      f("StartMixingDelay", StartMixingDelay), f("FailSafeTime", FailSafeTime),
      f("ShakeFrequency", ShakeFrequency), f("ShakeRotationAmount", ShakeRotationAmount);
}

Rect JuicerController::Jar() const {
  Vector3 at = Owner().Position();
  return {at.x + jar.x, at.y + jar.y, jar.width, jar.height};
}

void JuicerController::OnStart() {
  // Food that comes within the first moments after this is treated as the jar's first filling: it
  // may be turned, stacked and swapped more freely.
  startTime_ = Time::Now();
  mixLimit_ = Jar().y;
  BuildJar();
  FoodController& foods = *FoodController::Instance();
  foods.OnComputeFoodSpawnScale = {this, &JuicerController::ComputeFoodSpawnScale};
  foods.OnComputeFoodSpawnPosition = {this, &JuicerController::ComputeSpawnPosition};
  foods.OnFoodGameObjectSpawned.Add(this, &JuicerController::OnFoodGameObjectSpawned);
  RoradeVoriz::Instance()->AddTouchDelegate({this, &JuicerController::OnTouch}, TouchPriority::TOOL);
}

void JuicerController::BuildJar() {
  constexpr float kHigh = 6;   // food falls in from above
  constexpr float kThick = 3;  // half of it: fingers don't pull food into them
  Rect inside = Jar();
  // Kinematic bodies go where they are put and aren't pushed by food, yet can have a velocity, as
  // Mix needs for the ground.
  BodyDef def(BodyType::KINEMATIC_BODY);
  def.userData = FoodBody::kJuicer;
  auto make = [&](Vector2 at, Vector2 half, Vector2 from) {
    def.position = at;
    BodyHandle made = B2D::CreateBody(B2DModule::Simmerly().Instance->World(), def);
    B2D::AddBoxShape(made, half.x, half.y, from, 0, ShapeDef());
    return made;
  };
  // The box hangs one below its body, so the body's y is the ground's upper face. It is twice as
  // wide as the jar.
  ground_ = make({inside.Center().x, inside.y}, {inside.width, 1}, {0, -1});
  for (int side : {0, 1}) {
    float out = side == 0 ? -1 : 1;
    // Each body sits at the foot of the jar's side, with its box moved outwards so that the inner
    // face is on the edge. When PrepareForMixing turns the wall, it swings about that foot.
    walls_[side] =
        make({inside.Center().x + out * inside.width / 2, inside.y}, {kThick, kHigh}, {out * kThick, 2});
  }
}

// --- How high food stands

static float Extent(const FoodGameObject& food) {
  // Half the height of the box as it is turned now: half sizes of 2 and 1 give 1 when upright and
  // 2 after a quarter turn.
  Vector2 half = food.Instance->RootAABB().Size() * (food.Scale() / 2);
  float angle = food.Body().b2dAngle;
  return std::abs(std::sin(angle)) * half.x + std::abs(std::cos(angle)) * half.y;
}
float JuicerController::GetHighestPoint(const FoodGameObject& food) { return food.Center().y + Extent(food); }
float JuicerController::GetLowestPoint(const FoodGameObject& food) { return food.Center().y - Extent(food); }

void JuicerController::FindHighest() {
  // Without eatable food this stays far below every limit, which Mix takes as being done.
  highestY_ = -1e6f;
  highest_ = nullptr;
  for (const Ref<FoodInstance>& food : FoodController::Instance()->GetActiveFood()) {
    if (!food->Object || !food->Object->Eatable() || GetHighestPoint(*food->Object) < highestY_) continue;
    highest_ = food->Object;
    highestY_ = GetHighestPoint(*highest_);
  }
}

// --- Fingers

void JuicerController::OnTouch(const TouchList& touches) {
  bool isTrayOpen = !TrayController::Instance()->IsClosed;
  for (STTouch* touch : touches) {
    // The lock is asked for each finger, so two on the button in one frame press it once.
    if (touchLocked_ || !FoodController::IsFresh(*touch)) continue;
    Vector2 at = FoodController::FingerOf(*touch),
            away = at - Backdrop::Instance()->InKitchen(button->Position());
    if (isTrayOpen) {
      // With the tray open the button is dead. The jar takes fingers on it, except those over the
      // tray.
      touch->Used |= Jar().Contains(at) && !TrayController::Instance()->IsOver(at);
    } else if (std::abs(away.x) < 1.1f && std::abs(away.y) < 0.8f) {
      touch->Used = true;
      Press();
    }
  }
}

void JuicerController::Press() {
  FoodController& foods = *FoodController::Instance();
  Play(&GameAudioHub::JuicerButton);
  // Held until EmptyMix or OnMixFinished lets go; a new way out of mixing has to do the same.
  touchLocked_ = true;
  if (foods.GetActiveFood().empty()) {
    state = State::EmptyMixing;
    // Later than the 0.5 s of EmptyMix, so the puff follows when the machine has already stopped.
    CallAfter(0.6f, [this] {
      FireEffect(&ParticleHub::Puff, Jar().Center(), 8);
      Play(&GameAudioHub::PuffEffect);
    });
    StartRoutine(EmptyMix());
    return;
  }
  foods.ReleaseAllActiveFood(false);
  ToolRootController::Instance()->AllowFoodDrag = false;
  // Measured afresh, because the choice below depends on it. A heap under the limit goes straight
  // to the lid. The routine's name lets new food stop it.
  FindHighest();
  StartRoutine(highestY_ < Jar().y + FullLimit ? CloseLid() : PrepareForMixing(), "Mix");
}

// --- Food comes

float JuicerController::ComputeFoodSpawnScale(const FoodInstance& food, float& degrees) {
  constexpr float kWatermelon = 0.95f;
  Vector2 size = food.RootAABB().Size() * FoodController::ToolScale();
  float height = size.y;
  // This width and scale_ are read again in ComputeSpawnPosition, which therefore has to be called
  // after this, for the same food.
  foodWidth_ = size.x;
  bool isNew = Time::Now() - startTime_ < 1;
  // Food may be turned to fit better only in the first second; later it gets no angle.
  scale_ = FoodInstance::ScaleFoodForSquareArea(height, foodWidth_, jar.height, jar.width,
                                                isNew ? &degrees : nullptr);
  return food.OriginBlueprint->Type == FoodType::WATERMELON ? std::min(scale_, kWatermelon) : scale_;
}

// All food falls in from above, wherever it comes from. The first pieces are stacked: one that is brought along
// with others finds its place above them, unless the heap would be too high.
Vector2 JuicerController::ComputeSpawnPosition(FoodGameObject& food) {
  constexpr float kStep = 0.25f, kHighest = 2.5f;
  Rect inside = Jar();
  Vector2 at = FoodSpawnerTransform->Position().XY();
  // How far the middle of the food's box lies from its origin. Without it, lopsided food would be
  // let through on one side and stick into the wall.
  float offset = food.Instance->RootAABB().Center().x * scale_ * FoodController::ToolScale(),
        half = foodWidth_ * scale_ / 2;
  if (at.x + offset - half < inside.x || at.x + offset + half > inside.XMax())
    at.x = inside.Center().x - offset;
  if (Time::Now() - startTime_ >= 0.5) return at;
  // The first pieces start ever higher, by at most 8 * 0.25 = 2.
  if (foodPieceIndex_ <= 7) at.y += kStep * static_cast<float>(++foodPieceIndex_);
  // Ten tries, from 0 to 2.25 above that. If none is free, the piece goes to the unraised try and
  // may overlap.
  for (float higher = 0; higher < kHighest; higher += kStep) {
    food.PutAt(at + Vector2(0, higher));
    if (food.IsFree()) return at + Vector2(0, higher);
  }
  return at;
}

// Two foods at once are one too many, and what a new one falls into goes to the tray. New food stops the
// machine.
void JuicerController::OnFoodGameObjectSpawned(FoodGameObject* food) {
  int origin = food->Instance->OriginInstanceID;
  if (Time::Now() - startTime_ > 0.5) {
    // Pieces of one origin may come together; a different food within 0.1 s is the one too many.
    // It isn't noted as the last one spawned.
    if (timeSinceLastSpawn_ < 0.1f && origin != lastSpawnedFoodOriginId_) {
      StartRoutine(AbsorbFoodDelayed(food));
      return;
    }
    timeSinceLastSpawn_ = 0;
  }
  Play(&GameAudioHub::FoodInJuicer);
  if (state != State::Default) {
    // The routine has to be stopped before the reset, or it would go on to shut the lid over the
    // new food.
    StopRoutine("Mix");
    OnMixFinished(food);
  }
  // Skipped if something has just made room. Otherwise the heap was over the limit before this
  // food, so the highest is looked at again once things have settled.
  if (!MakeRoomFor(*food) && highestY_ > Jar().y + FullLimit && origin != lastSpawnedFoodOriginId_)
    StartRoutine(DoubleCheckFullLimit(food, highest_));
  lastSpawnedFoodOriginId_ = origin;
}

bool JuicerController::MakeRoomFor(FoodGameObject& food) {
  bool isNew = Time::Now() - startTime_ < 0.5;
  std::vector<Ref<FoodGameObject>> inTheWay = FoodController::Instance()->Overlapping(food);
  if (inTheWay.empty()) return false;
  // Later on, one food at most makes way; in the beginning all that overlap do. The result is true
  // only in the later case, so the first filling still gets its check for height.
  if (!isNew) inTheWay.resize(1);
  for (const Ref<FoodGameObject>& other : inTheWay) TrayController::Instance()->AbsorbFood(*other);
  return !isNew;
}

Routine JuicerController::AbsorbFoodDelayed(Ref<FoodGameObject> food) {
  co_await EndOfFrame();
  if (food && food->Eatable()) TrayController::Instance()->AbsorbFood(*food);
}

Routine JuicerController::DoubleCheckFullLimit(Ref<FoodGameObject> food, Ref<FoodGameObject> highest) {
  co_await Seconds(0.3f);
  TrayController& tray = *TrayController::Instance();
  // If the piece that stood too high is gone by now, the newcomer goes in its place. If it has
  // sunk below the limit, both stay.
  if (!highest || !highest->Eatable()) {
    if (food && food->Eatable()) tray.AbsorbFood(*food);
  } else if (GetHighestPoint(*highest) > Jar().y + FullLimit) {
    tray.AbsorbFood(*highest);
  }
}

// --- Mixing

Routine JuicerController::EmptyMix() {
  co_await Seconds(0.5f);
  state = State::Default;
  touchLocked_ = false;
}

// The ground sinks by what is too much, and the walls wiggle until the heap has settled.
Routine JuicerController::PrepareForMixing() {
  constexpr float kFarTooHigh = 0.75f, kDeepest = 12.5f, kWiggle = 0.3f;
  Rect inside = Jar();
  float full = inside.y + FullLimit, preparingTime = 0;
  // A heap far too high may still be falling, so it gets time to come down before it is measured.
  if (highestY_ > full + kFarTooHigh) co_await Seconds(0.75f);
  state = State::PreMixing;
  FoodController::Instance()->ReleaseAllActiveFood(false);
  float excess = Clamp(highestY_ - full, 0.f, kDeepest);
  // The ground goes a quarter deeper than the limit for mixing. A heap 1 too high lowers the
  // ground by 1.25 and the limit by 1, so the lowest food is already under the limit when mixing
  // starts.
  B2D::SetTransform(ground_, {inside.Center().x, inside.y - (excess > 0 ? excess + 0.25f : 0)}, 0);
  mixLimit_ = inside.y - excess;
  float from = 0;
  // highestY_ changes during the waits inside, since OnFrame measures it anew; without them this
  // loop could not end by the heap sinking.
  while (highestY_ > full && preparingTime <= FailSafeTime) {
    for (float share = 0; share < 1;) {
      share += Time::DeltaTime() / kWiggle;
      for (const BodyHandle& wall : walls_)
        B2D::SetTransform(wall, B2D::GetPosition(wall), Lerp(from, colliderRotationValue_, Clamp01(share)));
      co_await NextFrame();
    }
    from = colliderRotationValue_;
    // The other way next, and half a percent farther each time.
    colliderRotationValue_ *= -1.005f;
    preparingTime += Time::DeltaTime();
  }
  for (const BodyHandle& wall : walls_) B2D::SetTransform(wall, B2D::GetPosition(wall), 0);
  if (preparingTime <= FailSafeTime) co_return co_await CloseLid();
  // The heap didn't settle. The food has to go to the tray first, as OnMixFinished destroys what
  // is left.
  FoodController::Instance()->SendAllFoodToTray(nullptr);
  OnMixFinished(nullptr);
}

Routine JuicerController::CloseLid() {
  constexpr float kClosing = 0.45f;
  state = State::ClosingLid;
  lidSpeed_ = 1;
  Play(&GameAudioHub::JuicerCloseLid);
  co_await Seconds(kClosing + StartMixingDelay);
  // Set before the state, because OnFrame calls Mix as soon as it is Mixing.
  mixingTime_ = 0;
  state = State::Mixing;
}

void JuicerController::Mix() {
  constexpr float kLongest = 6, kNearlyDone = 0.25f;
  bool isSlow = Random::Value() < 0.3f;
  // A new speed each frame, slow in three of ten, makes the ground sink in jerks: about 0.37 a
  // second on average.
  B2D::SetLinearVelocity(ground_,
                         {0, isSlow ? -Random::Range(0.025f, 0.125f) : -Random::Range(0.25f, 0.75f)});
  // Bodies at rest fall asleep and would not follow the sinking ground.
  for (const Ref<FoodInstance>& food : FoodController::Instance()->GetActiveFood())
    if (food->Object) B2D::SetAwake(food->Object->Body().Handle(), true);
  mixingTime_ += Time::DeltaTime();
  if (mixingTime_ > kLongest) {
    FoodController::Instance()->SendAllFoodToTray(nullptr);
    return OnMixFinished(nullptr);
  }
  // True when the last piece is below the limit or no food is left. Slightly before that the whirl
  // begins to slow, so it runs out with the mixing.
  if (highestY_ < mixLimit_)
    OnMixFinished(nullptr);
  else if (highestY_ < mixLimit_ + kNearlyDone)
    LiquidStream::Instance()->StopRotation();
}

void JuicerController::OnMixFinished(const FoodGameObject* newFood) {
  FoodController& foods = *FoodController::Instance();
  // New food is already falling in, so the lid flies open four times as fast.
  lidSpeed_ = newFood ? 4 : 1;
  state = State::Default;
  touchLocked_ = false;
  ToolRootController::Instance()->AllowFoodDrag = true;
  Rect inside = Jar();
  mixLimit_ = inside.y;
  // Everything but the newcomer is destroyed here; callers who want to keep food send it to the
  // tray beforehand.
  for (const Ref<FoodInstance>& food : FoodController::Foods(foods.GetActiveFood()))
    if (food->Object && food->Object.Get() != newFood) foods.DestroyFoodGameObject(*food->Object);
  B2D::SetTransform(ground_, {inside.Center().x, inside.y}, 0);
  // A kinematic body keeps its velocity, so without this the ground would go on sinking.
  B2D::SetLinearVelocity(ground_, {});
  // The routine may have been stopped in mid swing, with the walls still leaning.
  for (const BodyHandle& wall : walls_) B2D::SetTransform(wall, B2D::GetPosition(wall), 0);
  LiquidStream::Instance()->StopRotation();
}

// --- Every frame

void JuicerController::Shake() {
  bool isRunning = state == State::Mixing || state == State::EmptyMixing;
  float share = Clamp01(15 * Time::DeltaTime());
  auto any = [&] { return Random::Range(-ShakeRotationAmount, ShakeRotationAmount); };
  if (state == State::Default) shake_ = topShake_ = {};
  // lastShakeTime_ holds when the next jolt is due. In between, the machine eases towards the last
  // one, while the lid takes its angles at once.
  if (isRunning && Time::Now() >= lastShakeTime_) {
    lastShakeTime_ = Time::Now() + ShakeFrequency;
    shake_ = {any(), any(), any()};
    topShake_ = {any(), any(), any()};
  }
  auto shaken = [&](SceneObject& part, const Vector3& rest, const Vector3& shake) {
    part.SetLocalRotation(Slerp(part.LocalRotation(), Quaternion::Euler(rest + shake), share));
  };
  shaken(*machine, {}, shake_);
  lid->SetLocalEulerAngles({topShake_.x, topShake_.y, lidAngle_ + topShake_.z});
  constexpr int kMix = 1;  // among its looks
  body->SetBlendShapeWeight(kMix, isRunning ? 100 : 0);
  if (isRunning)
    blendFoodSource_.Play(state == State::Mixing ? &GameAudioHub::BlendingFoodLoop
                                                 : &GameAudioHub::BlendingEmptyLoop);
}

// What has sunk below the jar's ground is inside the machine.
void JuicerController::OnFrame() {
  float dt = Time::DeltaTime();
  timeSinceLastSpawn_ += dt;
  // Has to come before Mix, which compares this frame's height with the limit.
  FindHighest();
  for (const Ref<FoodInstance>& food : FoodController::Instance()->GetActiveFood())
    if (food->Object) food->Object->floor = Jar().y;
  if (state == State::Mixing) Mix();
  // The lid stays open during PreMixing, while the heap is still being shaken down.
  bool isShut = state == State::Mixing || state == State::ClosingLid;
  lidAngle_ = Lerp(lidAngle_, isShut ? 0 : kOpen, Clamp01(12 * lidSpeed_ * dt));
  pressed_ = Lerp(pressed_, touchLocked_ ? 1 : 0, Clamp01(30 * dt));
  // Pushed in to 0.4 of its depth for as long as the button is locked.
  button->SetLocalScale({1, 1, 1 - 0.6f * pressed_});
  Shake();
}

}  // namespace Simmerly
