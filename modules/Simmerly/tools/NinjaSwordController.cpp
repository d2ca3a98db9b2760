#include "modules/Simmerly/tools/NinjaSwordController.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "modules/Simmerly/kitchen/GameCamera.h"
#include "modules/Simmerly/kitchen/ParticleHub.h"
#include "modules/Simmerly/tray/TrayController.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

static constexpr float kLiftingDelay = 0.1f;  // seconds: who moves slowly after that wants to carry the food
static constexpr float kStroke = 4, kFast = 16;  // units a second

void NinjaSwordController::OnStart() {
  FoodController::Instance()->LiftingDelay = kLiftingDelay;
  SwishEffect->SetEmitting(false);
  RoradeVoriz::Instance()->AddTouchDelegate({this, &NinjaSwordController::OnTouch}, TouchPriority::LAST);
}
void NinjaSwordController::OnDestroy() {
  if (FoodController::Instance()) FoodController::Instance()->LiftingDelay = 0;
}

void NinjaSwordController::OnTouch(const TouchList& touches) {
  if (std::find(touches.begin(), touches.end(), touch_.Target()) == touches.end()) touch_ = nullptr;
  for (STTouch* touch : touches) {
    if (!touch_ && touch->State == STTouchState::Press && !FoodController::IsOnButton(*touch) &&
        (!touch->Used || FoodController::FoodOf(*touch))) {
      touch->Used = true;
      touch_ = touch;
      timeAtTouch = Time::Now();
      hasLast_ = false;
    }
    if (touch_.Target() == touch && touch->Ended()) touch_ = nullptr;
  }
}

void NinjaSwordController::OnFrame() {
  if (!touch_) return SwishEffect->SetEmitting(false);
  Vector2 at = FoodController::FingerOf(*touch_);
  SwishEffect->Owner().SetPosition(at);
  if (!hasLast_) SwishEffect->Clear();
  SwishEffect->SetEmitting(hasLast_);
  if (hasLast_) Follow(at);
  lastTouchP = at;
  hasLast_ = true;
}

void NinjaSwordController::Follow(Vector2 to) {
  Vector2 way = to - lastTouchP;
  float speed = way.Length() / std::max(Time::DeltaTime(), 0.001f);
  bool isLate = Time::Now() - timeAtTouch >= kLiftingDelay;
  if (speed > kStroke && (isLate || way.y < 0)) {
    if (FoodGameObject* food = FoodController::FoodOf(*touch_)) {
      food->ReleaseTouch();
      touch_->UserData = nullptr;
    }
    swipe_.Play(&GameAudioHub::NinjaSwordSwipeLoop, 1, 0.95f + 0.15f * Clamp01(speed / 40));
    if (speed > kFast && Time::Now() - lastFastCutTime > 0.2) {
      lastFastCutTime = Time::Now();
      Play(&GameAudioHub::NinjaSwordFastCut);
    }
    Stroke(lastTouchP, to);
  } else if (isLate && FoodController::FoodOf(*touch_)) {
    touch_ = nullptr;
  }
}

// It reaches a little farther than the finger.
void NinjaSwordController::Stroke(Vector2 from, Vector2 to) {
  if (Time::Now() - lastCutTime < 0.3) return;
  Vector2 way = (to - from).Normalized(), start = from - way * (way.y < 0 ? 1.2f : 0.7f), end = to + way;
  Ref<FoodGameObject> food = HitTestLine(start, end);
  if (!food) return;
  lastCutTime = Time::Now();
  SliceFoodGameObject(*food, start - way * 10, end + way * 10);
}

Ref<FoodGameObject> NinjaSwordController::HitTestLine(Vector2 from, Vector2 to) const {
  constexpr int kSteps = 30;
  const FoodController::Foods& foods = FoodController::Instance()->GetActiveFood();
  for (size_t i = foods.size(); i-- > 0;) {
    Ref<FoodGameObject> food = foods[i]->Object;
    if (!food || food->IsFloating() || food->Dragging()) continue;
    for (int step = 0; step <= kSteps; ++step)
      if (food->Covers(Lerp(from, to, static_cast<float>(step) / kSteps))) return food;
  }
  return nullptr;
}

void NinjaSwordController::SliceFoodGameObject(FoodGameObject& food, Vector2 from, Vector2 to) {
  if (food.CutTrash(from, to)) Play(&GameAudioHub::CutTrashFood);
  Vector2 at = food.GetCenterInWorld();
  Ref<FoodGameObject> half = food.Cut(from, to);
  if (!half) return;
  FoodController::Instance()->AddPiece(half, food);
  for (FoodGameObject* piece : {half.Get(), &food}) {
    if (piece->HullArea() >= FoodGameObject::kSmallest) continue;
    FoodController::Instance()->Forget(piece->Instance);
    piece->FallDown();
  }
  Color juice = food.Instance->GetSliceColor();
  FireEffect(&ParticleHub::Slice, at, 14, juice);
  FireEffect(&ParticleHub::SliceSplash, at, 1);
  Play(&GameAudioHub::PerformedCutFood);
  float soft = food.Instance->OriginBlueprint->Squishiness;
  Play(soft > 0.5f ? &GameAudioHub::FoodCut : &GameAudioHub::FoodRoughness,
       soft > 0.5f ? 0.1f + 1.8f * (soft - 0.5f) : 0.5f);
}

}  // namespace Simmerly
