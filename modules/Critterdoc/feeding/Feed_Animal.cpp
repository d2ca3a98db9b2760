/*
 * Runs the guest's meal in the kitchen. OnStart gathers the foods, finds the mouth, gives it a
 * MouthScript and tells the foods where it is; the MouthScript then sets the eating flag of a
 * food, which OnFrame looks for when it starts a round of bites. A round first sends off the foods
 * whose next bite is the last, then bites what touches the mouth, and ends in a reaction.
 * amountOfFoodsLeft_ falls as foods set off, and at zero the guest gets sleepy and the scene
 * changes.
 */
#include "modules/Critterdoc/feeding/Feed_Animal.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "framework/play/navigation/SceneObjectUtil.h"
#include "modules/Critterdoc/game/GUI_Controller.h"
#include "modules/Critterdoc/touch/ViewPlane.h"

using namespace engine;
using MirelNavigation::SceneObjectUtil;

namespace Critterdoc {

void Feed_Animal::Fields(FieldVisitor& f) {
  f("ParallaxObjects", ParallaxObjects), f("ParallaxSpeed", ParallaxSpeed), f("eatPieces", eatPieces),
      f("customChewTime", customChewTime), f("eatDelay", eatDelay);
}

void Feed_Animal::OnStart() {
  // The delay is also the flight time in MoveToMouth, which divides by it, so it must stay above
  // zero.
  eatDelay = std::max(eatDelay, 0.1f);
  MyFoods = World::FindAll<Food>();
  amountOfFoodsLeft_ = static_cast<int>(MyFoods.size());
  for (const Ref<Food>& food : MyFoods) food->Owner().SetParent(SceneObjectUtil::RootTransform());
  FeedTransform = Owner().FindBelow("FeedPosition");
  if (!FeedTransform) FeedTransform = Owner().FindBelow("Mouth");
  if (!FeedTransform) return Log::Error("No mouth!");
  FeedTransform->GetOrAdd<MouthScript>();
  float depth = 0;
  for (const Ref<Food>& food : MyFoods) {
    food->FeedTransform = FeedTransform;
    // The shift grows by 0.1 per food (0.1, 0.2, 0.3), so foods that start at one depth end up at
    // different ones.
    food->Owner().Translate({0, 0, depth += 0.1f}, true);
  }
  // Lean measures from savePos, not from where a part happens to be, so the leaning does not add
  // up.
  for (ParallaxObject& part : ParallaxObjects) part.savePos = part.targPos = part.ObjectTransform->Position();
  AnimalSpriteAnimHelpers = GetAllBelow<SpriteAnimsHelper>();
  PlayAll("Happy");
  EatAudio = GetBelow<AudioSource>();
  if (!EatAudio) Log::Error("No eat audio!");
  hasBrokenEat_ = std::any_of(AnimalSpriteAnimHelpers.begin(), AnimalSpriteAnimHelpers.end(),
                              [](const auto& helper) { return helper->FindAnimation("StartEat"); });
}

void Feed_Animal::PlayAll(const char* clip) const {
  for (const Ref<SpriteAnimsHelper>& helper : AnimalSpriteAnimHelpers) helper->Play(clip);
}

// The first helper with a length above zero decides for all of them; 0 means that none has the
// clip.
float Feed_Animal::LengthOfFirst(const char* clip) const {
  for (const Ref<SpriteAnimsHelper>& helper : AnimalSpriteAnimHelpers)
    if (float length = helper->GetLengthSeconds(clip); length > 0) return length;
  return 0;
}

// --- What it notices

Ref<Food> Feed_Animal::FoodInMouth() const {
  // MyFoods is not pruned when a food is destroyed, so each ref is tested before use.
  auto found = std::find_if(MyFoods.begin(), MyFoods.end(),
                            [](const Ref<Food>& food) { return food && food->eating && !food->busy; });
  return found == MyFoods.end() ? nullptr : *found;
}

Ref<Food> Feed_Animal::WatchedFood() const {
  constexpr float kFast = 5;
  // The first match in list order wins, not the nearest or the fastest food.
  auto found = std::find_if(MyFoods.begin(), MyFoods.end(), [](const Ref<Food>& food) {
    return food && (food->foodGrabbed || food->Speed() > kFast);
  });
  return found == MyFoods.end() ? nullptr : *found;
}

void Feed_Animal::OnFrame() {
  if (!FeedTransform) return;
  if (Ref<Food> food = FoodInMouth()) {
    saveFood_ = food;
    // A running round is left alone if the guest eats in three phases or the food has several
    // pieces. Otherwise the food in the mouth starts the round afresh; both kinds of round share
    // one routine name, so either can be stopped here.
    bool goesOn = busyEating_ && (hasBrokenEat_ || food->MaxPiecesNotOne());
    if (!goesOn) {
      StopRoutine("OfferFood");
      StartRoutine(hasBrokenEat_ ? BrokenOfferFood() : OfferFood(), "OfferFood");
    }
  }
  Lean();
}

void Feed_Animal::Lean() {
  Ref<Food> food = WatchedFood();
  // Without a watched food the way is zero, and the parts drift back to savePos. A food 2 to the
  // right and 1 up, with a multiplier of (0.1, 0.2), gives a target 0.2 right and 0.2 up.
  Vector3 way = food ? food->Owner().Position() - FeedTransform->Position() : Vector3();
  for (ParallaxObject& part : ParallaxObjects) {
    part.targPos =
        part.savePos + Vector3(way.x * part.ParallaxMultiplier.x, way.y * part.ParallaxMultiplier.y, 0);
    SceneObject& object = *part.ObjectTransform;
    // Covers a share of what is left, so parts slow down near the target: speed 7 and a frame of
    // 0.02 s make 14 percent.
    object.SetPosition(Lerp(object.Position(), part.targPos, ParallaxSpeed * Time::DeltaTime()));
  }
}

// --- Bites

// When the last food is on its way, nothing can be touched any more.
bool Feed_Animal::Finish(Food& food) {
  // A busy food has been counted already; refusing it here keeps the counter to one step per food.
  if (food.busy || !food.testFinishFood(eatPieces)) return false;
  if (--amountOfFoodsLeft_ <= 0) VirtualTouch::inputBusy = true;
  food.MoveToMouth(eatDelay, SeenAt(FeedTransform->Position(), food.Owner().Position().z));
  return true;
}

// A given food is tried first, even if it no longer touches the mouth. If it does not finish, the
// foods in the mouth get their turn.
bool Feed_Animal::tryFinishFood(const Ref<Food>& food) {
  if (food && Finish(*food)) return true;
  bool any = false;
  // Finish stands left of the "or" so that it still runs for later foods after one has succeeded.
  for (const Ref<Food>& one : MyFoods) any = (one && one->eating && Finish(*one)) || any;
  return any;
}

bool Feed_Animal::Bite(Food& food) {
  BiteSound(food);
  food.EatFood(eatPieces);
  return true;
}

// A given food is bitten whatever its flags say; ignoreBusy counts only when the whole list is
// searched.
bool Feed_Animal::EatSomeFood(const Ref<Food>& food, bool ignoreBusy) {
  if (food) return Bite(*food);
  bool any = false;
  for (const Ref<Food>& one : MyFoods)
    if (one && one->eating && (ignoreBusy || !one->busy)) any = Bite(*one);
  return any;
}

// --- Eating

Routine Feed_Animal::OfferFood() {
  busyEating_ = true;
  while (busyEating_) {
    PlayAll("Eat");
    float eatTime = LengthOfFirst("Eat");
    // Foods on their last bite set off now and fly for eatDelay, the same time that is waited
    // before the bite.
    tryFinishFood(nullptr);
    co_await Seconds(eatDelay);
    // Busy foods are included, because the call above has just made the last ones busy. If nothing
    // is bitten, the food that was in the mouth last gets the bite, so pulling it away during the
    // delay does not save it.
    if (!EatSomeFood(nullptr, true) && saveFood_) {
      tryFinishFood(saveFood_);
      EatSomeFood(saveFood_, false);
    }
    // The rest of the clip: with 1 s of "Eat" and a delay of 0.3 s this waits 0.7 s.
    co_await Seconds(eatTime - eatDelay);
    busyEating_ = static_cast<bool>(FoodInMouth());
  }
  ShowReaction();
}

Routine Feed_Animal::BrokenOfferFood() {
  busyEating_ = true;
  PlayAll("StartEat");
  co_await Seconds(LengthOfFirst("StartEat"));
  if (FoodInMouth()) {
    co_await ChewAll();
  } else if (saveFood_) {  // it was taken away too late
    tryFinishFood(saveFood_);
    EatSomeFood(saveFood_, false);
  }
  PlayAll("EndEat");
  // Waits at least eatDelay, so that a food sent off just above has its flight time before the
  // reaction.
  co_await Seconds(std::max(LengthOfFirst("EndEat"), eatDelay));
  busyEating_ = false;
  ShowReaction();
}

Routine Feed_Animal::ChewAll() {
  PlayAll("Eat");
  float eatTime = LengthOfFirst("Eat");
  do {
    // Without customChewTime there is one round of bites per length of "Eat". With it,
    // EatFoodCustom bites at its own pace and this loop only watches the mouth: a clip of 1 s and
    // a chew time of 0.25 s make about four bites per clip.
    if (customChewTime <= 0) {
      tryFinishFood(nullptr);
      EatSomeFood(nullptr, false);
    } else if (!chewing_) {
      StartRoutine(EatFoodCustom());
    }
    co_await Seconds(eatTime);
  } while (FoodInMouth());
}

// Ends only when busyEating_ is cleared, which is after "EndEat". If a new meal begins before it
// notices, it simply goes on, and chewing_ keeps ChewAll from starting a second one.
Routine Feed_Animal::EatFoodCustom() {
  chewing_ = true;
  while (busyEating_) {
    tryFinishFood(nullptr);
    EatSomeFood(nullptr, false);
    co_await Seconds(customChewTime);
  }
  chewing_ = false;
}

void Feed_Animal::ShowReaction() {
  if (amountOfFoodsLeft_ < 1) {
    PlayAll("Sleepy");
    // Leaves a quarter second before the clip ends, but waits at least that long: 2 s give 1.75 s,
    // 0.4 s give 0.25 s.
    StartRoutine(GoToCharSel(std::max(LengthOfFirst("Sleepy") - 0.25f, 0.25f)));
    return;
  }
  PlayAll("VeryHappy");
  for (const Ref<SpriteAnimsHelper>& helper : AnimalSpriteAnimHelpers)
    if (!helper->Owner().IsActive()) helper->Play("Happy");
}

Routine Feed_Animal::GoToCharSel(float waitTime) {
  VirtualTouch::inputBusy = true;
  co_await Seconds(waitTime);
  // Clouds matter here: it is the transition after which GUI_Controller checks whether the game is
  // done.
  GUI_Controller::SwitchScene("_CharacterSelect", GUI_Controller::TransitionType::Clouds);
}

// --- The mouth

void MouthScript::OnStart() {
  MyFoods = World::FindAll<Food>();
  // A mouth with a collider relies on trigger events. The routine needs at least one food, since
  // it divides by their number.
  if (!Get<Collider2D>() && !MyFoods.empty()) StartRoutine(CheckInTurn());
}

void MouthScript::Tell(Collider2D& other, bool touches) {
  Ref<Food> food = other.GetAbove<Food>(Inactive::kInclude);
  if (food && (!food->NeedToHoldForFeed || food->foodGrabbed)) food->SetEating(touches);
}

// Two foods push each other away from its middle.
bool MouthScript::IsMetBy(const Food& food) const {
  // Tests the middle and a point 0.25 to each side, above and below; one hit is enough.
  constexpr float kBeside = 0.25f;
  const Vector2 mouth = SeenAt(Owner().Position(), food.Owner().Position().z).XY();
  constexpr Vector2 kPlaces[] = {{}, {kBeside, 0}, {-kBeside, 0}, {0, kBeside}, {0, -kBeside}};
  return std::ranges::any_of(kPlaces,
                             [&](Vector2 place) { return food.curCollider->OverlapPoint(mouth + place); });
}

Routine MouthScript::CheckInTurn() {
  // Spreads the checks over checkSpeed: 0.15 s and three foods make one check every 0.05 s.
  const float each = checkSpeed / static_cast<float>(MyFoods.size());
  for (size_t i = 0;; i = (i + 1) % MyFoods.size()) {
    if (const Ref<Food>& food = MyFoods[i]; food && food->curCollider) food->SetEating(IsMetBy(*food));
    co_await Seconds(each);
  }
}

}  // namespace Critterdoc
