/*
 * Runs an oven door that can be dragged, tapped or opened by other events, and bakes the active
 * food while it is shut. Each frame MoveDoor turns the door first, then CheckOpenState decides
 * whether the oven switches, and after that heat is applied. Switch tells listeners through
 * OnOvenClose and OnOvenOpen. The egg clock hangs on these two: closing winds it up, then it
 * counts down and rings, each step starting the next when its animation is over.
 */
#include "modules/Simmerly/tools/OvenController.h"

#include <algorithm>
#include <cmath>

#include "engine/audio/AudioClip.h"
#include "engine/core/Time.h"
#include "modules/Simmerly/cameras/GameCamera.h"
#include "modules/Simmerly/food/CookingStates.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"
#include "modules/Simmerly/tray/TrayController.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

void OvenController::Fields(FieldVisitor& f) {
  f("Hatch", Hatch), f("LightObject", LightObject), f("FoodSpawnerTransform", FoodSpawnerTransform),
      f("OvenLightAnimationObject", OvenLightAnimationObject), f("HeatParticleSystem", HeatParticleSystem),
      f("CookingDuration", CookingDuration), f("DragPower", DragPower), f("size", size),
      f("OvenOpenCurve", OvenOpenCurve), f("OvenCloseCurve", OvenCloseCurve);
}

// The door swings open when the child comes.
void OvenController::OnStart() {
  constexpr float kFrom = -55;  // degrees: from inside
  startTime_ = Time::Now();
  angle_ = kFrom;
  Switch(false);
  RoradeVoriz::Instance()->AddTouchDelegate({this, &OvenController::OnTouch}, TouchPriority::SHELVES);
  FoodController& foods = *FoodController::Instance();
  // The controller asks these for the size and place of arriving food. The position relies on the
  // scale and size that the other one stored.
  foods.OnComputeFoodSpawnScale = {this, &OvenController::ComputeFoodSpawnScale};
  foods.OnComputeFoodSpawnPosition = {this, &OvenController::ComputeSpawnPosition};
  foods.OnFoodGameObjectSpawned.Add(this, &OvenController::OnFoodGameObjectSpawned);
  TrayController& tray = *TrayController::Instance();
  tray.OnTrayItemMovedDelegate.Add(this, &OvenController::ForceOpen);
  tray.OnTrayOpen.Add(this, &OvenController::ForceRelease);
  tray.OnTrayClose.Add(this, &OvenController::ForceRelease);
}

// True as soon as the door is more than 10 degrees from fully open, so a half-open door counts as
// closed here. Heat depends on isClosed_ instead, which Switch sets.
bool OvenController::IsClosed() const { return std::abs(angle_ - OPEN_ROTATION) > 10; }

// The door goes on as if the finger had let it go.
void OvenController::ForceRelease() {
  // The touch is cleared before OnRelease, and without a touch nothing happens, so a door in
  // motion isn't restarted.
  if (std::exchange(touch_, nullptr)) OnRelease();
}

void OvenController::ForceOpen() {
  // A door that is open to within 10 degrees is left alone, and its animation doesn't begin anew.
  if (!IsClosed()) return;
  direction_ = prevDirection_ = Direction::Down;
  OnRelease();
}

// --- The door

// The open door hangs below its hinge.
bool OvenController::Hits(Vector2 at) const {
  Vector2 away = at - Hatch->Position().XY();
  // At angle 0 the area reaches from 0.5 below the hinge to size.y above it. At 90 degrees the
  // cosine is about -0.52, so with a size.y of 2 it reaches from 1.57 below to 0.3 above. The
  // fixed limits keep a strip to grasp when the height passes through zero.
  float height = size.y * std::cos(angle_ * 1.35f * kDegToRad);
  return std::abs(away.x) < size.x / 2 && away.y > std::min(-0.5f, 1.5f * height) &&
         away.y < std::max(0.3f, height);
}

void OvenController::OnTouch(const TouchList& touches) {
  constexpr float kTap = 0.2f;
  if (TrayController::Instance()->HasItemInScene()) return;
  if (std::ranges::find(touches, touch_.Target()) == touches.end()) ForceRelease();
  for (STTouch* one : touches) {
    if (!touch_ && FoodController::IsFresh(*one) && Hits(FoodController::FingerOf(*one))) {
      one->Used = true;
      touch_ = one;
      tapTimer_ = 0;
      isFirst_ = true;
    }
    if (touch_.Target() != one || !one->Ended()) continue;
    touch_ = nullptr;
    // A tap turns the last direction round, so it shuts a door that was opening or open. A drag
    // doesn't get here, because MoveDoor sets the timer to 1000.
    if (tapTimer_ < kTap)
      prevDirection_ = prevDirection_ == Direction::Down ? Direction::Up : Direction::Down;
    OnRelease();
  }
}

// It goes on along its curve from where the finger left it.
void OvenController::OnRelease() {
  constexpr float kStep = 0.01f;
  bool opens = prevDirection_ == Direction::Down;
  const Curve& curve = opens ? OvenOpenCurve : OvenCloseCurve;
  float share = angle_ / OPEN_ROTATION;
  originalXRot_ = opens ? CLOSED_ROTATION : OPEN_ROTATION;
  targetRotation_ = opens ? OPEN_ROTATION : CLOSED_ROTATION;
  // animateDoorTime_ is both the seconds passed and the place on the curve, so this is also the
  // last place that MoveDoor reads. A door that closes from less than half open gets the shorter
  // time.
  maxAnimationTime_ = !opens && 1 - share > 0.5f ? 0.4f : 0.75f;
  animateDoorTime_ = 0;
  // Searches the curve in steps of 0.01 for the place that matches the present angle, so that the
  // door doesn't jump back to the start of its swing. If none matches, the time ends just above 1
  // and MoveDoor cuts it down to the maximum.
  while (animateDoorTime_ <= 1) {
    float there = Lerp(originalXRot_, targetRotation_, Clamp01(curve(animateDoorTime_)));
    if (opens ? there >= angle_ : there <= angle_) break;
    animateDoorTime_ += kStep;
  }
}

void OvenController::MoveDoor() {
  float dt = Time::DeltaTime(), wanted = targetRotation_;
  if (!touch_) {
    animateDoorTime_ = std::min(animateDoorTime_ + dt, maxAnimationTime_);
    const Curve& curve = prevDirection_ == Direction::Down ? OvenOpenCurve : OvenCloseCurve;
    // The curve isn't clamped here, unlike in the search, so a curve that rises above 1 swings the
    // door beyond its end before it comes back.
    wanted = originalXRot_ + (targetRotation_ - originalXRot_) * curve(animateDoorTime_);
  } else {
    // An upward finger gives a positive turn, which lowers the angle and closes the door: from 40,
    // a turn of 5 leads to 35.
    float y = FoodController::FingerOf(*touch_).y, turn = (y - std::exchange(touchLastY_, y)) * DragPower;
    tapTimer_ += dt;
    // In the first frame touchLastY_ is still that of an earlier touch, so the turn is ignored and
    // the door stays where it was grasped.
    if (std::exchange(isFirst_, false)) {
      targetRotation_ = angle_;
    } else if (std::abs(turn) > 0.01f) {
      direction_ = prevDirection_ = turn < 0 ? Direction::Down : Direction::Up;
      tapTimer_ = 1000;
      targetRotation_ = Clamp(targetRotation_ - turn, CLOSED_ROTATION, OPEN_ROTATION);
    } else {
      // prevDirection_ is kept, so a finger that rests before it lets go still sends the door the
      // way it last moved.
      direction_ = Direction::None;
    }
    wanted = targetRotation_;
  }
  // At sixty frames a second the door covers a quarter of the remaining way in each frame, which
  // also smooths the change between finger and curve.
  angle_ = Lerp(angle_, wanted, Clamp01(15 * dt));
  Hatch->SetLocalEulerAngles({angle_, 0, 0});
}

// --- Heat

void OvenController::CheckOpenState() {
  float away = std::abs(angle_ - CLOSED_ROTATION);
  // The two distances overlap, and the direction decides between them. At 5 degrees from closed, a
  // door going up switches the oven on and one going down switches it off, so it can't flicker
  // while the door rests there.
  if (!isClosed_ && away < 15) {
    if (prevDirection_ == Direction::Up) Switch(true);
  } else if (isClosed_ && away > 1 && prevDirection_ == Direction::Down) {
    Switch(false);
  }
}

void OvenController::Switch(bool closed) {
  // Set before the listeners are called, so that they find the new state.
  isClosed_ = closed;
  closed ? OnOvenClose() : OnOvenOpen();
  if (closed) FoodController::Instance()->ReleaseAllActiveFood(true);
  LightObject->SetActive(closed);
  OvenLightAnimationObject->CrossFade(closed ? "OnLoop" : "OffLoop", 0.5f);
  closed ? HeatParticleSystem->Play() : HeatParticleSystem->Stop();
  Play(closed ? &GameAudioHub::OvenClose : &GameAudioHub::OvenOpen);
}

void OvenController::OnFrame() {
  MoveDoor();
  CheckOpenState();
  if (!isClosed_) return;
  // The shares add up to 1 after CookingDuration seconds with the door shut: with a duration of
  // 10, each second gives 0.1.
  for (const Ref<FoodInstance>& food : FoodController::Instance()->GetActiveFood())
    food->RootApplyToolEffect(Time::DeltaTime() / CookingDuration, ToolEffect::BAKEING);
}

// --- Food comes

void OvenController::OnFoodGameObjectSpawned(FoodGameObject* food) {
  food->Owner().Add<OvenFood>();
  ForceOpen();
}

void OvenController::OnFoodRelease(FoodGameObject& food) {
  if (!IsClosed()) return;
  // The food is handed over later, not within its own release. It may be gone or no longer eatable
  // by then, so both are tested at that time.
  CallAfter(0, [food = Ref<FoodGameObject>(&food)] {
    if (food && food->Eatable()) TrayController::Instance()->AbsorbFood(*food);
  });
}

float OvenController::ComputeFoodSpawnScale(const FoodInstance& food, float& degrees) {
  const Rect& room = ToolRootController::Instance()->Room;
  Vector2 size = food.RootAABB().Size() * FoodController::ToolScale();
  foodWidth_ = size.x;
  foodHeight_ = size.y;
  // Food may be turned to fit only in the first second, when it is carried in; after that no angle
  // is passed on.
  bool isNew = Time::Now() - startTime_ < 1;
  scale_ = FoodInstance::ScaleFoodForSquareArea(foodHeight_, foodWidth_, room.height, room.width,
                                                isNew ? &degrees : nullptr);
  return scale_;
}

// What is carried in is moved down from the roof, and away from the walls.
Vector2 OvenController::ComputeSpawnPosition(FoodGameObject& food) {
  Vector2 at = food.Body().b2dPosition;
  if (Time::Now() - startTime_ > 1) return at;
  const Rect& room = ToolRootController::Instance()->Room;
  // The stored width and height contain ToolScale already, while Center() still needs it. The
  // body's position may lie away from the middle of the food, so the edges are measured from the
  // centre.
  Vector2 centre = at + food.Instance->Center() * (scale_ * FoodController::ToolScale()),
          half(foodWidth_ * scale_ / 2, foodHeight_ * scale_ / 2);
  // Subtracting the offset puts the middle of the food, not its origin, at the centre of the room:
  // with the room's centre at 0 and an offset of 0.5, at.y becomes -0.5.
  if (room.YMax() < centre.y + half.y) at.y = room.Center().y - (centre.y - at.y);
  if (room.x > centre.x - half.x || room.XMax() < centre.x + half.x)
    at.x = room.Center().x - (centre.x - at.x);
  return at;
}

// --- The clock

void EggClock::OnStart() {
  OvenController::Instance()->OnOvenClose.Add(this, &EggClock::OnOvenClose);
  OvenController::Instance()->OnOvenOpen.Add(this, &EggClock::OnOvenOpen);
}

void EggClock::Play(const char* clip, float speed, Action then) {
  Ref<Animation> animation = Get<Animation>();
  // The wait for the previous clip is ended first, or it would wake up in the middle of this one
  // and call the new step too early.
  StopRoutine("AnimationCoroutine");
  activeClip_ = clip;
  postAnimationDelegate_ = std::move(then);
  animation->State(clip)->speed = speed;
  animation->Rewind(clip);
  animation->Play(clip);
  StartRoutine(AnimationCoroutine(), "AnimationCoroutine");
}

Routine EggClock::AnimationCoroutine() {
  Ref<AnimationState> state = Get<Animation>()->State(activeClip_);
  // Playing speed stretches the wait: a clip of 1 second at speed 0.5 is over after 2.
  co_await Seconds(state->Length() / state->speed);
  // The step is taken out before it is called, because it may call Play and store the next one;
  // clearing afterwards would erase that.
  if (Action then = std::exchange(postAnimationDelegate_, {})) then();
}

// It winds up for as long as that sounds.
void EggClock::OnOvenClose() {
  constexpr float kLonger = 1.7f;
  Effect wind = GameAudioHub::Instance()->EggClockWind;
  Ref<AudioClip> sound = wind ? wind->GetClipByIndex(0) : nullptr;
  clockWindSource_ = VezaraVeved::Instance()->PlayEffect(wind);
  // For a clip of 1 second and a sound of 2, the winding takes 3.4 seconds. Without a sound, 0.5
  // is used as its length.
  Play("Wind", 1 / (kLonger * (sound ? sound->Length() : 0.5f)), {this, &EggClock::AnimateCountDown});
}

void EggClock::AnimateCountDown() {
  playTickingNoise_ = true;
  Play("CountDown", 1 / EggClockTime, {this, &EggClock::Ring});
}

void EggClock::Ring() {
  playTickingNoise_ = false;
  // The namespace is needed, since the clock's own Play hides the free function.
  Simmerly::Play(&GameAudioHub::EggClockRing);
  Play("Ring", 1, {});
  RingDelegate();
}

// Opened early, it runs out quickly or unwinds, and doesn't ring.
void EggClock::OnOvenOpen() {
  playTickingNoise_ = false;
  // Nothing is pending before the first winding or once the ring has begun, so an opening then
  // leaves the animation alone.
  if (!postAnimationDelegate_) return;
  Ref<AnimationState> state = Get<Animation>()->State(activeClip_);
  // With the step removed, a countdown that runs out at ten times the speed ends silently even
  // though its routine still wakes up.
  postAnimationDelegate_ = {};
  if (activeClip_ == "CountDown") {
    state->speed *= 10;
  } else if (activeClip_ == "Wind") {
    if (clockWindSource_) VezaraVeved::Instance()->StopSource(clockWindSource_);
    state->speed *= -1;
    StopAllRoutines();
  }
}

void EggClock::OnFrame() {
  // The flag holds from the end of the winding until the ring or the opening of the door.
  if (playTickingNoise_) tickingNoiseSource_.Play(&GameAudioHub::TickingNoiseLoop);
}

}  // namespace Simmerly
