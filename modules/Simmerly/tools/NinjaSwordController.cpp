/*
 * Turns the way of one finger into cuts. OnTouch picks the finger, and OnFrame compares its place
 * with that of the frame before. Move decides between a stroke and a slow drag, which is left to
 * the food under the finger. A stroke looks for food along a lengthened line, and
 * SliceFoodGameObject cuts it, makes the pieces part and shows the effects.
 */
#include "modules/Simmerly/tools/NinjaSwordController.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "modules/Simmerly/cameras/GameCamera.h"
#include "modules/Simmerly/effects/ParticleHub.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

// Ways of the finger within one frame.
static constexpr float kStroke = 0.05f, kFast = 0.2f, kFastest = 0.75f;

void NinjaSwordController::OnStart() {
  // As if a cut had just been made: the first 0.3 seconds cut nothing.
  lastCutTime_ = Time::Now();
  SwishEffect->SetEmitting(false);
  RoradeVoriz::Instance()->AddTouchDelegate({this, &NinjaSwordController::OnTouch}, TouchPriority::LAST);
}

void NinjaSwordController::OnTouch(const TouchList& touches) {
  // A finger that is no longer listed is dropped first, so that a new press in the same call can
  // take its place.
  if (std::find(touches.begin(), touches.end(), touch_.Target()) == touches.end()) touch_ = nullptr;
  for (STTouch* one : touches) {
    // A touch that something else has used is still taken if it holds food, since a stroke may
    // begin on the food itself.
    if (!touch_ && one->State == STTouchState::Press && !FoodController::IsOnButton(*one) &&
        (!one->Used || FoodController::FoodOf(*one))) {
      one->Used = true;
      touch_ = one;
      timeAtTouch_ = Time::Now();
      // Without this the first stroke would run from where the previous finger was.
      hasLast_ = validData_ = false;
    }
    if (touch_.Target() == one && one->Ended()) touch_ = nullptr;
  }
}

void NinjaSwordController::OnFrame() {
  if (!touch_) return SwishEffect->SetEmitting(false);
  Vector2 at = FoodController::FingerOf(*touch_);
  SwishEffect->Owner().SetPosition(at);
  // The trail is cleared at the new place before it emits, or it would draw a line across from the
  // last stroke.
  if (!hasLast_) SwishEffect->Clear();
  SwishEffect->SetEmitting(hasLast_);
  if (hasLast_) Move(at);
  lastTouchP_ = at;
  hasLast_ = true;
  bool isLate = Time::Now() - timeAtTouch_ > FoodController::Instance()->LiftingDelayCuttingBoard;
  // Move may have dropped the touch already, so it is tested again. After the delay, a finger that
  // still holds food carries it and cuts no more.
  if (touch_ && isLate && FoodController::FoodOf(*touch_)) touch_ = nullptr;
}

void NinjaSwordController::Move(Vector2 to) {
  Vector2 way = to - lastTouchP_;
  // The first movement after a press or a standstill cuts nothing; it just makes the next one
  // valid.
  if (way.Length() == 0 || !validData_) {
    playedFastCut_ = false;
    validData_ = way.Length() > 1e-5f;
    return;
  }
  bool isLate = Time::Now() - timeAtTouch_ >= FoodController::Instance()->LiftingDelayCuttingBoard;
  // Until the delay is over only downward strokes cut, so food can be lifted quickly without being
  // sliced.
  if (way.Length() > kStroke && (isLate || way.y < 0)) return Stroke(to);
  playedFastCut_ = false;
  if (FoodController::FoodOf(*touch_)) touch_ = nullptr;  // it is carried
}

void NinjaSwordController::Swish(float way) {
  // The pitch lies between 0.95 and 1.1 and is approached gradually: a way of 0.375 aims at 1.025.
  swishPitchLerp_ = Lerp(swishPitchLerp_, 0.95f + 0.15f * std::min(way / kFastest, 1.f),
                         std::min(1.f, 10 * Time::DeltaTime()));
  // Once for each fast run: Move clears playedFastCut_ when the finger slows down.
  if (way > kFast && !playedFastCut_ && Time::Now() - lastFastCutTime_ > 0.2) {
    playedFastCut_ = true;
    lastFastCutTime_ = Time::Now();
    Play(&GameAudioHub::NinjaSwordFastCut);
  }
  loopSource_.Play(&GameAudioHub::NinjaSwordSwipeLoop, 1, swishPitchLerp_);
}

// It reaches farther than the finger, and downward strokes farther back.
void NinjaSwordController::Stroke(Vector2 to) {
  // The food lets go of the finger before the cut, so that it isn't dragged along by the stroke.
  if (FoodGameObject* food = FoodController::FoodOf(*touch_)) {
    food->ReleaseTouch();
    touch_->UserData = nullptr;
  }
  Vector2 way = to - lastTouchP_, direction = way.Normalized();
  Swish(way.Length());
  if (Time::Now() - lastCutTime_ <= 0.3) return;
  FoodController& foods = *FoodController::Instance();
  // A finger going straight down from (0, 2) tests the line from (0, 3.25) to (0, 1).
  Vector2 start = lastTouchP_ - direction * (way.y < 0 ? 1.25f : 0.75f);
  Ref<FoodGameObject> food = foods.HitTestLine(start, lastTouchP_ + direction);
  if (!food) return;
  // Set as soon as food is met, so a stroke that fails to divide it also starts the pause of 0.3
  // seconds.
  lastCutTime_ = Time::Now();
  if (SliceFoodGameObject(*food, to, start, direction) && to.x < GameCamera::Instance()->View().Center().x)
    foods.MoveToFront(food->Instance);
}

bool NinjaSwordController::SliceFoodGameObject(FoodGameObject& food, Vector2 touchPoint, Vector2 origin,
                                               Vector2 direction) {
  constexpr float kBack = 0.75f, kReach = 25;
  Vector2 start = origin - direction * kBack, end = start + direction * kReach;
  // A stroke that detaches something is used up by that, and the food itself stays whole.
  if (food.DetachAll(start, end)) {
    Play(&GameAudioHub::CutTrashFood);
    return false;
  }
  // Measured before the cut, because food itself remains as one of the two pieces.
  float area = food.HullArea();
  Ref<FoodGameObject> half = food.Cut(start, end);
  if (!half) return false;
  FoodController::Instance()->AddPiece(half, food);
  food.CheckValidObject();
  MakeRoom(*half, start, {direction.y, -direction.x});
  for (auto [piece, size] : {std::pair(&food, area), {half.Get(), half->HullArea()}}) {
    Vector2 away = (piece->GetCenterInWorld() - touchPoint).Normalized();
    // A hull area of 0.5 gives a push of 22; the 5 makes sure that tiny pieces move too.
    if (!piece->Dragging()) piece->PushBodyAtPoint(touchPoint, away * (size * 34 + 5));
  }
  ShowCut(*half->Instance, touchPoint, (food.GetCenterInWorld() + half->GetCenterInWorld()) / 2, direction);
  return true;
}

// All pieces move away from the cut, so far that its faces are seen when they tip over. They stay on the board.
void NinjaSwordController::MakeRoom(const FoodGameObject& half, Vector2 start, Vector2 aside) {
  constexpr float kGap = 0.08f, kTipped = 0.45f;
  // A thickness of 0.4 gives a way of 0.08 + 0.18 = 0.26.
  const float thick = half.Instance->DisplayMesh->GetBounds().extents.z * half.Scale(),
              way = kGap + kTipped * thick;
  for (const Ref<FoodInstance>& piece : FoodController::Instance()->GetActiveFood()) {
    const Ref<FoodGameObject>& food = piece->Object;
    if (!food || food->Dragging() || piece->OriginInstanceID != half.Instance->OriginInstanceID) continue;
    // The sign of the dot product tells the side of the cut. For a downward cut at x = 1, aside is
    // (-1, 0); a piece at x = 1.5 gives -0.5 and so moves 0.26 to the right.
    food->Shift(aside * std::copysign(way, Dot(aside, food->Center() - start)));
    food->KeepInRoom();
  }
}

void NinjaSwordController::ShowCut(const FoodInstance& half, Vector2 touchPoint, Vector2 hit,
                                   Vector2 way) const {
  Color juice = half.GetSliceColor();
  FireEffect(&ParticleHub::Slice, hit, 14, juice);
  FireEffect(&ParticleHub::SliceSplash, touchPoint, 1, juice, std::atan2(way.y, way.x) * kRadToDeg);
  Play(&GameAudioHub::PerformedCutFood);
  // Soft and firm food sound different, each louder towards its end of the range: 0.75 plays
  // FoodCut at 0.55, and 0.25 plays FoodRoughness at 0.3.
  float soft = half.OriginBlueprint->Squishiness;
  if (!foodSound || soft <= 0) return;
  if (soft > 0.5f)
    Play(&GameAudioHub::FoodCut, 0.1f + 0.9f * std::min(1.f, (soft - 0.5f) * 2));
  else
    Play(&GameAudioHub::FoodRoughness, 0.1f + 0.4f * std::min(1.f, 2 * soft));
}

}  // namespace Simmerly
