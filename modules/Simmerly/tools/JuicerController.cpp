#include "modules/Simmerly/tools/JuicerController.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Simmerly/kitchen/Backdrop.h"
#include "modules/Simmerly/kitchen/GameCamera.h"
#include "modules/Simmerly/kitchen/ParticleHub.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"
#include "modules/Simmerly/tray/TrayController.h"
#include "toolkit/physics2d/B2DWorld.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

void JuicerController::Fields(FieldVisitor& f) {
  f("machine", machine), f("body", body), f("lid", lid), f("button", button), f("jarLiquid", jarLiquid),
      f("stream", stream), f("liquid", liquid), f("jar", jar), f("spout", spout);
}

Rect JuicerController::Jar() const {
  Vector3 at = Owner().Position();
  return {at.x + jar.x, at.y + jar.y, jar.width, jar.height};
}

void JuicerController::OnStart() {
  constexpr float kHigh = 6;  // food falls in from above
  Rect inside = Jar();
  BodyHandle walls = B2D::CreateBody(B2DModule::Simmerly().Instance->World(), BodyDef());
  B2D::AddBoxShape(walls, inside.width, 0.5f, {inside.Center().x, inside.y - 0.5f}, 0, ShapeDef());
  for (float side : {-1.f, 1.f})
    B2D::AddBoxShape(walls, 0.5f, kHigh,
                     {inside.Center().x + side * (inside.width / 2 + 0.5f), inside.y + kHigh}, 0, ShapeDef());
  RoradeVoriz::Instance()->AddTouchDelegate({this, &JuicerController::OnTouch}, TouchPriority::TOOL);
  FoodController::Instance()->OnFoodGameObjectSpawned.Add(this, &JuicerController::OnFoodGameObjectSpawned);
}
void JuicerController::OnDestroy() {
  if (FoodController::Instance())
    FoodController::Instance()->OnFoodGameObjectSpawned.Remove(this,
                                                               &JuicerController::OnFoodGameObjectSpawned);
}

void JuicerController::OnTouch(const TouchList& touches) {
  for (STTouch* touch : touches) {
    Vector2 away = FoodController::FingerOf(*touch) - Backdrop::Instance()->InKitchen(button->Position());
    if (state != State::Default || !TrayController::Instance()->IsClosed ||
        !FoodController::IsFresh(*touch) || std::abs(away.x) > 1.1f || std::abs(away.y) > 0.8f)
      continue;
    touch->Used = true;
    pressed_ = 1;
    Play(&GameAudioHub::JuicerButton);
    bool isEmpty = FoodController::Instance()->GetActiveFood().empty();
    StartRoutine(isEmpty ? EmptyMix() : CloseLid(), "Mix");
  }
}

// New food stops it.
void JuicerController::OnFoodGameObjectSpawned(FoodGameObject*) {
  Play(&GameAudioHub::FoodInJuicer);
  if (state != State::Default) OnMixFinished();
}

// --- Mixing

Routine JuicerController::EmptyMix() {
  state = State::EmptyMixing;
  co_await Seconds(0.5f);
  FireEffect(&ParticleHub::Puff, Jar().Center(), 8);
  Play(&GameAudioHub::PuffEffect);
  state = State::Default;
}

Routine JuicerController::CloseLid() {
  constexpr float kClosing = 0.45f, StartMixingDelay = 0.15f;
  state = State::ClosingLid;
  FoodController::Instance()->ReleaseAllActiveFood(false);
  ToolRootController::Instance()->AllowFoodDrag = false;
  Play(&GameAudioHub::JuicerCloseLid);
  co_await Seconds(kClosing + StartMixingDelay);
  mixingTime = 0;
  untilNext_ = 0.5f;
  state = State::Mixing;
}

void JuicerController::Mix() {
  constexpr float kLongest = 6;
  Ref<FoodController> foods = FoodController::Instance();
  float dt = Time::DeltaTime();
  mixingTime += dt;
  untilNext_ -= dt;
  Ref<FoodGameObject> lowest;
  for (const Ref<FoodInstance>& food : foods->GetActiveFood()) {
    if (!food->Object || !food->Object->Eatable()) continue;
    food->Object->Push(Vector2(Random::Range(-22.f, 22.f), Random::Range(-6.f, 20.f)) * dt * 4);
    if (!lowest || food->Object->GetCenterInWorld().y < lowest->GetCenterInWorld().y) lowest = food->Object;
  }
  if (lowest && untilNext_ <= 0) Press(*lowest);
  if (!lowest && untilNext_ <= 0) OnMixFinished();
  if (mixingTime > kLongest) {
    foods->SendAllFoodToTray(nullptr);
    OnMixFinished();
  }
}

void JuicerController::Press(FoodGameObject& food) {
  Ref<FoodInstance> instance = food.Instance;
  untilNext_ = 0.25f + 0.12f * std::min(4.f, instance->HullArea);
  color_ =
      streamTime_ > 0 ? Lerp(color_, instance->RootGetLiquidColor(), 0.5f) : instance->RootGetLiquidColor();
  streamTime_ = untilNext_ + 0.5f;
  FireEffect(&ParticleHub::Slice, food.GetCenterInWorld(), 20, instance->RootGetLiquidColor());
  food.EatUp({Jar().Center().x, Jar().y});
  FoodController::Instance()->Forget(instance);
  FoodController::Instance()->MoveToLiquidFood(instance);
}

void JuicerController::OnMixFinished() {
  StopRoutine("Mix");
  state = State::Default;
  ToolRootController::Instance()->AllowFoodDrag = true;
}

// --- Every frame

void JuicerController::RunStream() {
  float dt = Time::DeltaTime();
  streamTime_ = std::max(0.f, streamTime_ - dt);
  bool isRunning = streamTime_ > 0;
  jarLevel_ = Lerp(jarLevel_, isRunning ? 0.35f : 0, (isRunning ? 5.f : 2.f) * dt);
  jarLiquid->Owner().SetLocalScale({1, jarLevel_, 1});
  jarLiquid->SetColor(color_.WithAlpha(0.9f));
  stream->SetEnabled(isRunning);
  if (!isRunning) return;
  Vector2 from = Owner().Position().XY() + spout, to(liquid->Owner().Position().x, liquid->Surface().y);
  stream->SetPositions({from, Lerp(from, to, 0.25f) + Vector2(0.1f, 0.12f), to});
  stream->Style().SetColors(color_, color_);
  liquid->Fill(color_);
  if (Random::Value() < 14 * dt) FireEffect(&ParticleHub::DeepFryerDripping, to, 1, color_);
  pour_.Play(&GameAudioHub::JuicerPourLoop);
}

void JuicerController::Shake() {
  bool isRunning = state == State::Mixing || state == State::EmptyMixing;
  machine->SetLocalEulerAngles({0, 0, isRunning ? Random::Range(-0.8f, 0.8f) : 0});
  machine->SetLocalPosition(isRunning ? Random::InsideCircle() * 0.04f : Vector2());
  constexpr int kMix = 1;  // among its looks
  body->SetBlendShapeWeight(kMix, isRunning ? 100 : 0);
  if (isRunning)
    motor_.Play(state == State::Mixing ? &GameAudioHub::BlendingFoodLoop : &GameAudioHub::BlendingEmptyLoop);
}

void JuicerController::OnFrame() {
  constexpr float kOpen = 158;  // degrees
  float dt = Time::DeltaTime();
  if (state == State::Mixing) Mix();
  bool isShut = state == State::Mixing || state == State::ClosingLid;
  lidAngle_ = Lerp(lidAngle_, isShut ? 0 : kOpen, 12 * dt);
  lid->SetLocalEulerAngles({0, 0, lidAngle_});
  pressed_ = Lerp(pressed_, state == State::Default ? 0 : 1, 20 * dt);
  button->SetLocalScale({1, 1, 1 - 0.6f * pressed_});
  RunStream();
  Shake();
}

// --- Water

void Hose::Fields(FieldVisitor& f) {
  f("root", root), f("pipe", pipe), f("water", water), f("liquid", liquid);
}

void Hose::OnStart() {
  originalPosition = Owner().Position().XY();
  RoradeVoriz::Instance()->AddTouchDelegate({this, &Hose::OnTouch}, TouchPriority::SHELVES);
}

void Hose::OnTouch(const TouchList& touches) {
  if (std::find(touches.begin(), touches.end(), touch_.Target()) == touches.end()) touch_ = nullptr;
  for (STTouch* touch : touches) {
    Vector2 at = FoodController::FingerOf(*touch), away = at - Owner().Position().XY();
    if (!touch_ && FoodController::IsFresh(*touch) && std::abs(away.x) < 0.8f && std::abs(away.y) < 1.1f) {
      touch->Used = true;
      touch_ = touch;
    }
    if (touch_.Target() != touch) continue;
    finger_ = at;
    if (!touch->Ended()) continue;
    touch_ = nullptr;
    float pitch = Lerp(0.9f, 1.1f, Distance(Owner().Position().XY(), originalPosition) / 1.5f);
    Play(&GameAudioHub::WaterTapRelease, 1, pitch);
  }
}

void Hose::ShowHose() const {
  Vector2 at = Owner().Position().XY(), top = at + Vector2(0, 1.2f), from = root->Position().XY(),
          opening(at.x, at.y - 0.3f), surface(liquid->Owner().Position().x, liquid->Surface().y);
  pipe->SetPositions({from, from + Vector2(0, -0.5f), Lerp(from, top, 0.5f) + Vector2(0.35f, -0.2f),
                      top + Vector2(0, 0.4f), top});
  water->SetEnabled(static_cast<bool>(touch_));
  water->SetPositions({opening, Lerp(opening, surface, 0.45f) + Vector2(0, 0.25f), surface});
}

// A spring pulls it back.
void Hose::OnFrame() {
  float dt = std::min(Time::DeltaTime(), 0.03f);
  Vector2 at = Owner().Position().XY();
  if (touch_) {
    Vector2 target(Clamp(finger_.x, originalPosition.x - 1.5f, originalPosition.x + 0.8f),
                   Clamp(finger_.y, originalPosition.y - 0.9f, originalPosition.y + 0.6f));
    speed_ = (target - at) * 20;
    liquid->FillWater();
    FireEffect(&ParticleHub::DeepFryerDripping, liquid->Surface(), Random::Value() < 12 * dt,
               {0.8f, 0.95f, 1, 1});
    drag_.Play(&GameAudioHub::WaterTapDragLoop, Clamp01(speed_.Length() / 10));
  } else {
    speed_ = speed_ + ((originalPosition - at) * 160 - speed_ * 9) * dt;
  }
  Owner().SetPosition(at + speed_ * dt);
  ShowHose();
}

}  // namespace Simmerly
