/*
 * Lets plates drop onto a pile, shakes the pile at each landing, and later slides it away and
 * brings the tray back empty. AddPlateToStack() appends a plate, Fall() brings it down and starts
 * the bounce, and ShakeOf() turns the running timers into a pose that TickPlate() lays over the
 * resting place. Clearing waits until the last plate has landed and the bounce is over. Three
 * timers steer all this, and a negative value means that one isn't running.
 */
#include "modules/Rollmira/serving/PlateStack.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/plating/PlatingFood.h"
#include "modules/Rollmira/sounds/AudioHub.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "toolkit/sound/AudioManager.h"

using namespace engine;

namespace Rollmira {

static const Toolkit::Vector3AnimationCurve& StackCurve(const char* name) {
  return (*Curves().plateStack)[name];
}
static const ServingSounds& Sounds() { return TheGame().restaurantAudioHub->serving; }

void PlateStack::Fields(FieldVisitor& f) {
  f("stackEndPos", stackEndPos), f("stackMaxHeight", stackMaxHeight), f("plateHeight", plateHeight);
  f("plateScale", plateScale);
}

void PlateStack::Setup() { home_ = Owner().Position(); }

// From the fourth on they lie askew.
void PlateStack::AddPlateToStack(const Plate& plate, std::vector<Meal::Stack> foodStacks) {
  // The running bounce must be settled before the new plate is added, since ShakeOf() takes the
  // last plate for the one that bounces.
  EndBounce();
  plate->RemoveShadow();  // it was made for the belt; the tray has its own
  SceneObject& object = plate->Owner();
  for (Meal::Stack& stack : foodStacks) {
    if (stack.empty()) continue;
    stack.front()->Owner().SetParent(&object);
    foodStacks_.push_back(std::move(stack));
  }
  object.SetParent(&Owner());
  Piled piled;
  piled.plate = plate;
  // Read after the plate has its new parent, so the fall starts from a height measured in the
  // stack's own space, as the resting height is.
  piled.height = object.LocalPosition().y;
  if (plates_.size() >= 3) piled.rotation = Quaternion::AngleAxis(Random::Range(-45.f, 45.f), {0, 1, 0});
  plates_.push_back(piled);
}

void PlateStack::ClearStack() {
  // With nothing piled up the tray stays where it is. Otherwise this only starts the timer, and
  // TickClearing() does the moving.
  if (plates_.empty()) return;
  clearingTime_ = 0;
  if (TheGame().stationManager->IsAt(StationType::Serving))
    Toolkit::AudioManager::PlayEffect(Sounds().servingTrayOut, home_);
}

void PlateStack::Fall(Piled& one, float rest) {
  constexpr float kAcceleration = 18;
  // Speed grows before the height changes: from rest, a frame of 0.05 s gives a speed of 0.9 and a
  // drop of 0.045.
  one.speed += kAcceleration * Time::DeltaTime();
  one.height -= one.speed * Time::DeltaTime();
  if (one.height > rest) return;
  // Set to the exact resting height, so a long frame can't leave the plate sunk into the one
  // below.
  one.height = rest;
  one.landed = true;
  bounceTime_ = 0;
  bool isWooden = one.plate->plateType == PlateType::Wood;
  Toolkit::AudioManager::PlayEffect(isWooden ? Sounds().plateImpactWood : Sounds().plateImpactPorcelain,
                                    home_);
}

// Carried away, neighbours lean to opposite sides, the upper ones a little later.
PlateStack::Shake PlateStack::ClearingShakeOf(size_t index) const {
  constexpr float kStagger = 0.01f, kWobble = 2.5f;
  if (clearingTime_ < 0) return {};
  // Each plate lags 0.01 s behind the one below it. At 0.05 s the plate with index 3 reads the
  // curve at 0.02, while index 7 is still held at 0.
  float time = std::max(clearingTime_ - kStagger * static_cast<float>(index), 0.f);
  float wobble = StackCurve("stackClearingWobelingStrenght").x(time) * kWobble;
  return {0, index % 2 == 0 ? wobble : -wobble, 0};
}

// The plate that landed bounces and turns a little; those under it rattle, the deeper the less.
PlateStack::Shake PlateStack::ShakeOf(size_t index) const {
  constexpr float kWobble = 2, kBounceTurn = 10, kRattle = 2.5f, kRattleTurn = 7.5f;
  size_t top = plates_.size() - 1;
  // The order of these cases matters: a plate in the air only wobbles, and a running bounce goes
  // before the shake of clearing.
  if (!plates_[index].landed) return {0, kWobble, 0};
  if (bounceTime_ < 0) return ClearingShakeOf(index);
  if (index == top)
    return {StackCurve("fallingPlateBounceCurve").x(bounceTime_),
            StackCurve("fallingPlateBounceWobbelingStrenght").x(bounceTime_) * kWobble,
            StackCurve("fallingPlateBounceRotationCurve").x(bounceTime_) * kBounceTurn};
  // The plate right under the top one reads the falloff at 0, the next at 1 and so on. The top one
  // has returned already, so the subtraction can't go below zero.
  float falloff = StackCurve("stackRattleFalloff").x(static_cast<float>(top - 1 - index));
  // The two lowest plates rattle but don't turn.
  float turn = index < 2 ? 0 : StackCurve("stackRattleRotationCurve").x(bounceTime_) * kRattleTurn;
  return {0, StackCurve("stackRattleStrenghtCurve").x(bounceTime_) * kRattle * falloff, turn * falloff};
}

// They stay turned as the bounce left them.
void PlateStack::EndBounce() {
  if (bounceTime_ < 0) return;
  // The turn is put into the lasting rotation in the same order in which TickPlate() combines
  // them, so the plate doesn't jump when the bounce stops. It has to be read while bounceTime_ is
  // still set.
  for (size_t i = 0; i < plates_.size(); ++i)
    plates_[i].rotation = Quaternion::AngleAxis(ShakeOf(i).turn, {0, 1, 0}) * plates_[i].rotation;
  bounceTime_ = -1;
}

void PlateStack::TickPlate(size_t index) {
  constexpr float kFrequency = 20;
  Piled& one = plates_[index];
  float seconds = Time::DeltaTime();
  // With a plateHeight of 0.09 the third plate, index 2, rests at 0.03 + 0.18 = 0.21.
  if (!one.landed) Fall(one, 0.03f + plateHeight * static_cast<float>(index));
  Shake shake = ShakeOf(index);
  // The index shifts the phase, so the plates don't all tilt the same way at once.
  float phase = kFrequency * static_cast<float>(Time::Now()) + static_cast<float>(index);
  SceneObject& object = one.plate->Owner();
  Vector3 place = object.LocalPosition();
  // Sideways the plate closes in on the middle by a share of what remains, about a quarter in a
  // frame of 0.02 s. Height isn't eased, as Fall() governs it.
  object.SetLocalPosition(
      Vector3(Lerp(place.x, 0, 12 * seconds), one.height + shake.lift, Lerp(place.z, 0, 12 * seconds)));
  object.SetLocalRotation(
      Quaternion::Euler(std::sin(phase) * shake.wobble, 0, std::cos(phase) * shake.wobble) *
      Quaternion::AngleAxis(shake.turn, {0, 1, 0}) * one.rotation);
  object.SetLocalScale(Lerp(object.LocalScale(), Vector3(1, 1, 1) * plateScale, 12 * seconds));
}

void PlateStack::Empty() {
  // Food goes first, because its lowest piece hangs from the plate that is destroyed below. Pieces
  // that are already gone are skipped.
  for (const Meal::Stack& stack : foodStacks_)
    for (size_t i = stack.size(); i-- > 0;)
      if (stack[i] && !stack[i]->Destroyed())
        TheGame().foodManager->DestroyFoodInstance(stack[i]->foodInstance);
  foodStacks_.clear();
  for (const Piled& one : plates_) Destroy(&one.plate->Owner());
  plates_.clear();
  bounceTime_ = -1;
}

void PlateStack::TickClearing() {
  // A plate still falling or bouncing holds up the tray, whichever way it is moving.
  if (IsAddingPlate()) return;
  const Toolkit::Vector3AnimationCurve& way = StackCurve("stackClearingMovement");
  if (clearingTime_ >= 0) {
    clearingTime_ += Time::DeltaTime();
    Owner().SetPosition(Lerp(home_, stackEndPos->Position(), way.x(clearingTime_)) +
                        Vector3(0, way.y(clearingTime_), 0));
    if (clearingTime_ < way.Duration()) return;
    Empty();
    clearingTime_ = -1;
    // The way back reads the same curve from its end to its start, so the empty tray retraces its
    // path.
    returnTime_ = way.Duration();
    if (TheGame().stationManager->IsAt(StationType::Serving))
      Toolkit::AudioManager::PlayEffect(Sounds().servingTrayIn, home_);
  } else if (returnTime_ >= 0) {
    returnTime_ -= Time::DeltaTime();
    // Held at 0, so the last step lands on the start of the curve however far the frame overshot.
    float time = std::max(returnTime_, 0.f);
    Owner().SetPosition(Lerp(home_, stackEndPos->Position(), way.x(time)) + Vector3(0, way.y(time), 0));
  }
}

void PlateStack::Tick() {
  if (bounceTime_ >= 0) bounceTime_ += Time::DeltaTime();
  // Checked before the plates are placed, so they already use the settled rotation in this frame.
  if (bounceTime_ >= StackCurve("fallingPlateBounceCurve").Duration()) EndBounce();
  for (size_t i = 0; i < plates_.size(); ++i) TickPlate(i);
  TickClearing();
}

}  // namespace Rollmira
