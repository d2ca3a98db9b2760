/*
 * Runs the guest through its states: idle, gaping at food, eating or drinking, reacting, and idle
 * again. Each frame looks for dragged food near the face, opens the mouth for it and eats it after
 * a while; Eat and Drink can also be called from outside. Both stop the running routines before
 * they start their own, so two never compete for the state and the mouth. The verdict picks a
 * reaction, which is kept in shown_ and which Move plays out until Calm clears it.
 */
#include "modules/Simmerly/character/CharacterController.h"

#include <cmath>
#include <numbers>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Simmerly/food/FoodController.h"

using namespace engine;

namespace Simmerly {

static constexpr float kReach = 2;  // of the face, whose middle lies above the mouth
static constexpr Vector2 kFace{0, 0.7f};
static constexpr float kPatience = 3;  // seconds until it eats out of the hand

void CharacterReaction::Fields(FieldVisitor& f) {
  f("value", value), f("mouth", mouth), f("sound", sound), f("particles", particles), f("count", count);
  f("tint", tint), f("hop", hop), f("shake", shake), f("seconds", seconds), f("busy", busy);
}

void CharacterController::Fields(FieldVisitor& f) {
  f("FoodEvaluation", FoodEvaluation), f("body", body), f("mouth", mouth), f("pupils", pupils),
      f("lids", lids);
  f("smile", smile), f("open", open), f("chewing", chewing), f("chewingToo", chewingToo),
      f("drinking", drinking), f("gulp", gulp), f("crumbs", crumbs);
  f("gape", gape), f("bite", bite), f("chew", chew), f("reactions", reactions);
  f("BurpTimeingCountDelay", BurpTimeingCountDelay), f("BurpCount", BurpCount);
}

// Move and Look set positions relative to these two homes, so they must be read before the first
// frame shifts anything.
void CharacterController::OnStart() {
  home_ = Owner().LocalPosition().XY();
  pupilsHome_ = pupils->LocalPosition().XY();
  Calm();
}

void CharacterController::Calm() {
  state = CharacterState::IDLE;
  shown_ = {};
  mouth->SetSprite(smile);
}

// --- Food at its mouth

bool CharacterController::IsAtMouth(Vector2 place) const {
  return Distance(place, MouthCenter() + kFace) < kReach;
}

bool CharacterController::WillIgnoreFood(const FoodGameObject& food) const {
  return FoodEvaluation->EvaluateScore(FoodEvaluation->EvaluateFood(food.Instance)) == FoodValue::IGNORE;
}

FoodGameObject* CharacterController::GotFood() const {
  for (FoodGameObject* food : FoodGameObject::Instances())
    if (food->Dragging() && IsAtMouth(food->GetCenterInWorld())) return food;
  return nullptr;
}

void CharacterController::OpenMouth(const FoodGameObject& food) {
  state = CharacterState::GAPEING;
  closeMouthTimer_ = 0;
  // Shows the refusal without the React routine, so no timer ends it. The state stays GAPEING
  // until the food has gone, and then OnFrame calms the guest.
  if (WillIgnoreFood(food)) return Show(*ReactionTo(FoodValue::IGNORE));
  mouth->SetSprite(open);
  PlayEffect(gape);
}

bool CharacterController::Eat(FoodGameObject& food) {
  // EATING is not refused here: a new piece cuts off the chewing of the last one and starts over.
  // Drink does refuse it.
  if (state == CharacterState::BUSY || !IsAtMouth(food.GetCenterInWorld()) || WillIgnoreFood(food))
    return false;
  StopAllRoutines();
  shown_ = {};
  FoodValue value = CountBites(FoodEvaluation->Evaluate(food.Instance));
  food.FlyInto(MouthCenter());
  // The routine gets only the verdict and the area, so it does not rely on the food while it
  // chews.
  StartRoutine(EatCO(value, food.HullArea()));
  return true;
}

// Who eats too fast has to burp.
FoodValue CharacterController::CountBites(FoodValue value) {
  // With a delay of 4 seconds and a BurpCount of 3, quick pieces count 0, 1, 2, 3, so the fourth
  // one brings the burp. The count then starts again from 0.
  eatInRow_ = Time::Now() - lastEatTime_ < BurpTimeingCountDelay ? eatInRow_ + 1 : 0;
  lastEatTime_ = Time::Now();
  if (eatInRow_ < BurpCount) return value;
  eatInRow_ = 0;
  return FoodValue::BURP;
}

Routine CharacterController::EatCO(FoodValue value, float area) {
  state = CharacterState::EATING;
  mouth->SetSprite(open);
  co_await Seconds(0.2f);
  PlayEffect(bite);
  // An area of 1 gives 4 bites of 0.3 seconds each; small food still takes 3, and large food no
  // more than 7.
  int bites = Clamp(static_cast<int>(2 + area * 2), 3, 7);
  for (int i = 0; i < bites; ++i) {
    mouth->SetSprite(chewing);
    PlayEffect(chew);
    crumbs->Emit(3);
    co_await Seconds(0.16f);
    mouth->SetSprite(chewingToo);
    co_await Seconds(0.14f);
  }
  co_await React(value);
}

bool CharacterController::Drink(const std::vector<FoodInstance>& drink, Vector2 glass) {
  if (state == CharacterState::BUSY || state == CharacterState::EATING || !IsAtMouth(glass)) return false;
  StopAllRoutines();
  shown_ = {};
  StartRoutine(DrinkCO(FoodEvaluation->EvaluateDrink(drink)));
  return true;
}

Routine CharacterController::DrinkCO(FoodValue value) {
  // BUSY keeps Eat and Drink from cutting the drink short.
  state = CharacterState::BUSY;
  mouth->SetSprite(drinking);
  for (float time = 0; time < kDrinkingTime; time += 0.3f) {
    PlayEffect(gulp);
    co_await Seconds(0.3f);
  }
  co_await React(value);
}

// --- How it tastes

const CharacterReaction* CharacterController::ReactionTo(FoodValue value) const {
  for (const CharacterReaction& reaction : reactions)
    if (reaction.value == value) return &reaction;
  // Callers dereference the result unchecked, so the list must cover each verdict that can come
  // up, including IGNORE and BURP.
  throw std::runtime_error("The guest has no reaction to " + std::string(NameOf(value)) + ".");
}

void CharacterController::Show(const CharacterReaction& reaction) {
  shown_ = reaction;
  // Starts the hops and shakes from the beginning, also when another reaction was still under way.
  time_ = 0;
  mouth->SetSprite(reaction.mouth);
  PlayEffect(reaction.sound);
  if (reaction.particles) reaction.particles->Emit(reaction.count);
}

Routine CharacterController::React(FoodValue value) {
  Show(*ReactionTo(value));
  // While REACTING the guest can still be fed, which cuts the reaction off; BUSY makes it finish
  // first.
  state = shown_.busy ? CharacterState::BUSY : CharacterState::REACTING;
  co_await Seconds(shown_.seconds);
  Calm();
}

// --- Every frame

void CharacterController::OnFrame() {
  FoodGameObject* food = GotFood();
  if (state == CharacterState::IDLE && food) OpenMouth(*food);
  // The mouth stays open for 0.2 seconds after the food has left, so that a finger wavering at the
  // edge of reach doesn't make it flap.
  closeMouthTimer_ = food ? 0 : closeMouthTimer_ + Time::DeltaTime();
  if (state == CharacterState::GAPEING && closeMouthTimer_ > 0.2f) Calm();
  // Counts only while gaping, so the patience starts anew each time the mouth opens. Food it
  // ignores gets this far too, but Eat turns it down.
  gapeTime_ = state == CharacterState::GAPEING ? gapeTime_ + Time::DeltaTime() : 0;
  if (food && gapeTime_ > kPatience) Eat(*food);
  Move();
  Look();
}

// Hops and shakes, an even number of times, and is back at its place.
void CharacterController::Move() {
  time_ += Time::DeltaTime();
  // A reaction of 1 second gives round(2.86) = 3 beats. The angle ends at 3 pi, where both sines
  // are zero, so the guest stops at home without a jump.
  float beats = std::max(1.f, std::round(shown_.seconds / 0.35f)),
        angle = Clamp01(time_ / shown_.seconds) * beats * std::numbers::pi_v<float>;
  Owner().SetLocalPosition(
      home_ + Vector2(shown_.shake * std::sin(2 * angle), shown_.hop * std::abs(std::sin(angle))));
  float breath = 0.008f * static_cast<float>(std::sin(Time::Now() * 2.6));
  Owner().SetLocalScale({1 - breath, 1 + breath, 1});
  body->SetColor(Lerp(body->GetColor(), shown_.tint, 6 * Time::DeltaTime()));
}

// Food in a hand; now and then some that lies there, for a while.
FoodGameObject* CharacterController::FoodToLookAt() {
  const std::vector<FoodGameObject*>& foods = FoodGameObject::Instances();
  for (FoodGameObject* food : foods)
    if (food->Dragging()) return food;
  untilGlance_ -= Time::DeltaTime();
  if (untilGlance_ < 0) {
    untilGlance_ = Random::Range(5.f, 8.f);
    glance_ = foods.empty() ? nullptr
                            : foods[static_cast<size_t>(Random::Range(0, static_cast<int>(foods.size())))];
  }
  // The timer starts at 5 to 8 seconds and the glance holds only above 3, so it looks for 2 to 5
  // seconds and then rests for 3.
  return glance_ && untilGlance_ > 3 ? &*glance_ : nullptr;
}

void CharacterController::Look() {
  FoodGameObject* food = FoodToLookAt();
  Vector2 way = food ? food->GetCenterInWorld() - pupils->Position().XY() : Vector2();
  // The pupils move a tenth of the distance, at most 0.15, which is reached at 1.5 units. Without
  // food the offset is zero and they ease back home.
  Vector2 look = way.Normalized() * std::min(0.15f, way.Length() * 0.1f);
  pupils->SetLocalPosition(
      Lerp(pupils->LocalPosition(), Vector3(pupilsHome_ + look), 10 * Time::DeltaTime()));
  untilBlink_ -= Time::DeltaTime();
  // The lids show only while the timer runs from 0 down to -0.13, which makes a blink of about
  // 0.13 seconds.
  lids->SetActive(untilBlink_ < 0);
  if (untilBlink_ < -0.13f) untilBlink_ = Random::Range(1.5f, 4.5f);
}

}  // namespace Simmerly
