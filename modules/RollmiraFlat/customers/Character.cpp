/*
 * Plays a customer's visit as nested coroutines: Visit() awaits the walk, the greeting, the
 * waiting and the meals in turn, and sets state_ along the way. Eat() judges the whole plate
 * through the face's taste, then has EatStack() take one stack after another to the mouth. Outside
 * calls and touches don't cut into a routine; they set shouldLeave_ or hurries_, which the loops
 * check. Pushes to jelly_ come from all over and are played out in Tick().
 */
#include "modules/RollmiraFlat/customers/Character.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/RollmiraFlat/customers/CharacterManager.h"
#include "modules/RollmiraFlat/food/Food.h"
#include "modules/RollmiraFlat/game/Game.h"
#include "modules/RollmiraFlat/game/ParticleEffectsManager.h"
#include "modules/RollmiraFlat/room/Room.h"
#include "modules/RollmiraFlat/stations/ServingStation.h"
#include "modules/RollmiraFlat/stations/StationManager.h"

using namespace engine;
using Normal = RollmiraFlat::CharacterFoodNormalReaction;

namespace RollmiraFlat {

std::span<const EnumName> EnumNames(CharacterID) {
  static constexpr EnumName names[] = {
      {"None", 0}, {"Character_A", 1}, {"Character_B", 2}, {"Character_C", 3}};
  return names;
}

void Character::Fields(FieldVisitor& f) {
  f("characterID", characterID), f("face", face), f("servingStation", servingStation),
      f("backgroundDoor", backgroundDoor), f("hand", hand), f("phone", phone),
      f("doorPosition", doorPosition), f("fridgePosition", fridgePosition),
      f("servingPosition", servingPosition), f("bellyLimit", bellyLimit);
}

static bool IsPlayerAt(StationType type) { return Game::Instance()->stationManager->IsAt(type); }
static void Say(Sound sound, const Face& face) { Game::Play(sound, face.voicePitch); }

// --- A visit

void Character::EnterRestaurant() {
  // The same object is used for visit after visit, so what is left of the last one has to stop
  // before the flags are reset and a new Visit() starts.
  StopAllRoutines();
  Owner().SetActive(true);
  shouldLeave_ = false;
  itemsInBelly_ = 0;
  StartRoutine(Visit());
}

Routine Character::Visit() {
  state_ = CharacterSate::Entering;
  face->Show(Expression::Smile);
  Owner().SetLocalPosition({doorPosition, 0});
  backgroundDoor->OpenCloseDoor(true);
  co_await Seconds(0.5f);
  co_await WalkTo(fridgePosition);
  backgroundDoor->OpenCloseDoor(false);
  co_await Greet();
  state_ = CharacterSate::MovingToServing;
  co_await WalkTo(servingPosition);
  // The first break comes after 8 seconds of waiting at the table, whatever was left on the timer.
  untilBreak_ = 8;
  // A request to leave takes effect here at the earliest: the way in and the greeting are played
  // to their end first.
  while (!shouldLeave_ && !IsBelyFull()) {
    state_ = CharacterSate::WaitingForFood;
    co_await WaitForFood();
    // WaitForFood() also returns when the customer has to leave, so a meal isn't certain here.
    if (servingStation->HaveMeal()) co_await Eat();
  }
  state_ = CharacterSate::Exiting;
  Say(Sound::Bye, *face);
  face->Show(Expression::Grin);
  // The next customer starts to come in while this one still hops and walks out. From here on the
  // manager's active character is the other one.
  Game::Instance()->characterManager->ActivateNewCharacter();
  // A full stack counts as a full belly in IsBelyFull(), so the plates have to go before a next
  // guest sits down at this station.
  servingStation->plateStack->ClearStack();
  co_await Move(0.7f, 0.3f, 0);
  co_await WalkTo(doorPosition);
  backgroundDoor->OpenCloseDoor(true);
  co_await Seconds(0.6f);
  backgroundDoor->OpenCloseDoor(false);
  state_ = CharacterSate::Exited;
  Owner().SetActive(false);
}

// It stays as long as the child looks for food.
Routine Character::Greet() {
  state_ = CharacterSate::WaitingAtFridge;
  Say(Sound::Hello, *face);
  face->Show(Expression::Grin);
  face->Play("Wave");
  co_await Seconds(1.6f);
  face->Show(Expression::Smile);
  for (float waited = 0; waited < 1 && !IsPlayerAt(StationType::Serving); waited += Time::DeltaTime()) {
    // The second starts anew in each frame that the player is at the fridge. So the customer goes
    // on one second after the player has left it, or at once when the player is at the serving
    // station.
    if (IsPlayerAt(StationType::Fridge)) waited = 0;
    co_await NextFrame();
  }
}

// Who is expected takes the last part of the way only.
Routine Character::WalkTo(float x) {
  constexpr float kSpeed = 4.2f, kSkip = 0.7f;
  float from = Owner().LocalPosition().x, at = from;
  while (std::abs(at - x) > 0.01f) {
    float skipped = Lerp(from, x, kSkip);
    // With the default positions the way goes from 3 to 52, and 70% of it is 37.3. A player at the
    // serving station thus waits for 14.7 units, or 3.5 seconds, instead of nearly 12. The max()
    // suits a walk to the right, which this one is; it also keeps a customer who is already
    // further from being set back.
    if (state_ == CharacterSate::MovingToServing && IsPlayerAt(StationType::Serving))
      at = std::max(at, skipped);
    at = MoveTowards(at, x, kSpeed * Time::DeltaTime());
    Owner().SetLocalPosition({at, 0});
    face->Walk(x - from);
    co_await NextFrame();
  }
  face->Walk(0);
}

bool Character::IsBelyFull() const {
  // Either limit ends the visit: the number of foods eaten, or a stack with no room for another
  // plate.
  return itemsInBelly_ >= bellyLimit || servingStation->plateStack->IsStackFull();
}

Routine Character::WaitForFood() {
  face->Show(Expression::Smile);
  while (!servingStation->HaveMeal() && !shouldLeave_) {
    // The timer runs only in this loop, so it stands still during a meal and during the break
    // itself.
    untilBreak_ -= Time::DeltaTime();
    if (untilBreak_ < 0) co_await IdleBreak();
    co_await NextFrame();
  }
}

// Nothing happens: it dozes off, or takes a picture of the nice restaurant.
Routine Character::IdleBreak() {
  untilBreak_ = Random::Range(14.f, 26.f);
  // Breaks take turns: the first is a nap, the second a photo, and so on.
  bool dozes = idleBreak_++ % 2 == 0;
  face->SetAsleep(dozes);
  phone->SetActive(!dozes);
  for (float time = 0; time < 4 && !servingStation->HaveMeal() && !shouldLeave_; time += Time::DeltaTime()) {
    // The remainder falls back when time passes a multiple of 1.5, so a break of 4 seconds snores
    // or flashes twice, at about 1.5 and 3 seconds.
    float before = std::fmod(time, 1.5f), now = std::fmod(time + Time::DeltaTime(), 1.5f);
    if (now < before && dozes) Game::Play(Sound::Snore, face->voicePitch, 0.6f);
    if (now < before && !dozes) ParticleEffectsManager::Emit(EffectType::PhoneFlash, phone->Position().XY());
    co_await NextFrame();
  }
  // Food or a request to leave can end the loop early, so both signs of a break are cleared here,
  // whichever was on.
  face->SetAsleep(false);
  phone->SetActive(false);
  jelly_.Push(4);
}

void Character::PlateEnterOnConveyorBelt(bool isEmpty) {
  // On the way, during a meal or when leaving, the plate goes unnoticed, so it can't disturb those
  // faces.
  if (state_ != CharacterSate::WaitingForFood) return;
  untilBreak_ = 10;
  jelly_.Push(isEmpty ? -3 : 5);
  face->Show(isEmpty ? Expression::Flat : Expression::Oh);
  Say(isEmpty ? Sound::Dislike : Sound::Like, *face);
  CallAfter(1.2f, [this] { face->Show(Expression::Smile); });
}

// --- A meal

static std::vector<Morsel> Taste(const std::vector<Ref<Food>>& foods) {
  // Copies what matters for the taste out of the foods, in their order, so the judging needs no
  // scene objects.
  std::vector<Morsel> morsels;
  for (const Ref<Food>& food : foods)
    morsels.push_back({food->Blueprint()->type, food->FoodAffectances(), food->RememberedFoodTypes()});
  return morsels;
}

void Character::ShowPlateReaction(CharacterPlateReaction reaction) {
  using Plate = CharacterPlateReaction;
  // An empty and an indifferent result both get the smile, and share the friendly sound and push
  // with a happy one.
  face->Show(reaction == Plate::Happy    ? Expression::Drool
             : reaction == Plate::Unsure ? Expression::Confused
                                         : Expression::Smile);
  jelly_.Push(reaction == Plate::Unsure ? -4 : 4);
  Say(reaction == Plate::Unsure ? Sound::Dislike : Sound::Like, *face);
}

Routine Character::Eat() {
  state_ = CharacterSate::Eating;
  // This looks at the whole meal before the first bite. EatStack() asks the taste again for each
  // stack, with other rules.
  ShowPlateReaction(face->taste->GetPlateReaction(Taste(servingStation->GetFoods())));
  co_await Seconds(0.8f);
  hand->SetActive(true);
  std::vector<Ref<Food>> stack = servingStation->GetPlatingFoodStack();
  while (!stack.empty() && !shouldLeave_) {
    co_await EatStack(stack);
    // The station is asked again after each stack, until it has none left. The plate is put away
    // even if a request to leave ended the loop.
    stack = servingStation->GetPlatingFoodStack();
  }
  co_await PutPlateAway();
  hand->SetActive(false);
}

Routine Character::MoveHand(Vector2 to, float seconds) {
  Vector2 from = hand->Position().XY();
  for (float time = 0; time < seconds; co_await NextFrame()) {
    // Cutting the time off at the end makes the last share exactly 1, where the arch is back at
    // zero, so the hand stops at its goal. Halfway it is 0.35 above the straight line.
    time = std::min(time + Time::DeltaTime(), seconds);
    float share = SmoothStep(0, 1, time / seconds);
    hand->SetPosition(Lerp(from, to, share) + Vector2(0, 0.35f * std::sin(share * kPi)));
  }
}

// The stack is passed by value, so the coroutine holds its own list of foods through all the
// waits. It must not be empty, since back() is used; Eat() checks that.
Routine Character::EatStack(std::vector<Ref<Food>> stack) {
  CharacterFoodReactions reactions = face->taste->GetReactions(Taste(stack));
  itemsInBelly_ += static_cast<int>(stack.size());
  // An earlier poke doesn't count for this stack. One that comes while the hand is still on its
  // way does, and then Chew() ends before its first bite.
  hurries_ = false;
  co_await MoveHand(stack.back()->Owner().Position().XY(), 0.3f);
  // The foods are hung on the hand where they lie now, so the stack keeps its shape while it is
  // carried.
  for (const Ref<Food>& food : stack) {
    food->LieOn(*servingStation, *hand, food->Owner().Position().XY());
    food->Wobble(3);
  }
  Game::Play(Sound::Take);
  face->Show(Expression::Open);
  co_await MoveHand(face->Mouth(), 0.4f);
  for (const Ref<Food>& food : stack) food->FlyTo(face->Mouth());
  co_await Seconds(0.15f);
  co_await Chew(reactions.chewingTime);
  if (reactions.isSpicy) co_await BreatheFire();
  co_await React(reactions.normalReaction);
  face->Show(Expression::Smile);
}

// A poke hurries it.
Routine Character::Chew(float seconds) {
  face->SetChewing(true);
  // Time goes in bites of 0.3 seconds: a single food, with 1 second to chew, gets four munches and
  // takes 1.2. A poke or a request to leave counts after the current bite.
  for (float time = 0; time < seconds && !hurries_ && !shouldLeave_; time += 0.3f) {
    Say(Sound::Munch, *face);
    jelly_.Push(1.5f);
    ParticleEffectsManager::Emit(EffectType::CharacterEatingFood, face->Mouth(), 3, Color(1, 0.93f, 0.78f));
    co_await Seconds(0.3f);
  }
  face->SetChewing(false);
}

Routine Character::PutPlateAway() {
  Vector2 pile = servingStation->plateStack->Owner().Position().XY();
  co_await MoveHand(servingStation->FoodRoot().Position().XY(), 0.25f);
  // The plate changes over when the hand has reached it; the rest of the move goes to the pile.
  servingStation->PutPlateAway();
  co_await MoveHand(pile, 0.35f);
}

// --- How it tastes

Routine Character::React(Normal reaction) {
  Vector2 above = face->Mouth() + Vector2(0, 1.2f);
  switch (reaction) {
    case Normal::Love:
      face->Show(Expression::Grin);
      face->SetTint(Color(1, 0.86f, 0.9f));
      Say(Sound::Love, *face);
      ParticleEffectsManager::Emit(EffectType::Hearts, above, 14);
      face->Play("Cheer");
      co_await Seconds(1.9f);
      break;
    case Normal::Like:
      face->Show(Expression::Grin);
      Say(Sound::Like, *face);
      ParticleEffectsManager::Emit(EffectType::Hearts, above, 2);
      face->Play("Laugh");
      co_await Seconds(1);
      break;
    case Normal::Dislike:
      face->Show(Expression::Yuck);
      Say(Sound::Dislike, *face);
      co_await Move(1.1f, 0, 0.14f);
      break;
    case Normal::Hate:
      face->Show(Expression::Hate);
      face->SetTint(Color(0.72f, 1, 0.55f));
      Say(Sound::Hate, *face);
      ParticleEffectsManager::Emit(EffectType::CharacterSweat, above, 10);
      co_await Move(1.9f, 0, 0.3f);
      break;
    case Normal::None:
      break;
  }
  // The face keeps easing towards the last tint it was given, so without this the pink or green
  // would stay after the reaction.
  face->SetTint(Color::White());
}

Routine Character::BreatheFire() {
  face->SetTint(Color(1, 0.45f, 0.38f));
  face->Show(Expression::Hot);
  Say(Sound::Hot, *face);
  for (int side = -1; side <= 1; side += 2)
    ParticleEffectsManager::Emit(EffectType::CharacterEarSmoke,
                                 face->Mouth() + Vector2(static_cast<float>(side) * 1.3f, 1.4f), 8);
  co_await Move(0.9f, 0, 0.06f);
  face->Show(Expression::Open);
  Game::Play(Sound::Fire);
  // 45 puffs at 0.035 seconds each make a flame of about 1.6 seconds.
  for (int i = 0; i < 45; ++i) {
    ParticleEffectsManager::Emit(EffectType::Fire, face->Mouth(), 2);
    co_await Seconds(0.035f);
  }
  face->SetTint(Color::White());
  face->Show(Expression::Oh);
  ParticleEffectsManager::Emit(EffectType::FinishRollSmoke, face->Mouth(), 5);
  co_await Seconds(0.6f);
}

// Hops and shakes, an even number of times, and is back at its place.
Routine Character::Move(float seconds, float hop, float shake) {
  // Rounding to whole beats brings both sines back to zero at the end: 0.7 seconds give 2 hops,
  // 1.1 seconds give 3 swings. Each beat is one hop, or one full swing to both sides.
  float beats = std::round(seconds / 0.35f), x = Owner().LocalPosition().x;
  for (float time = 0; time < seconds; time += Time::DeltaTime()) {
    float angle = time / seconds * beats * kPi;
    Owner().SetLocalPosition({x + shake * std::sin(2 * angle), hop * std::abs(std::sin(angle))});
    co_await NextFrame();
  }
  // The last frame seldom falls on the exact end, so the rest is taken away here. Otherwise each
  // move would shift the customer a little.
  Owner().SetLocalPosition({x, 0});
}

// --- A finger

Ref<Touchable> Character::TakeTouch(Vector2 at) {
  Vector2 away = at - Owner().Position().XY();
  // The area is 3 wide and reaches from the feet to 3.6 above them. Null means that the touch
  // missed.
  if (std::abs(away.x) > 1.5f || away.y < 0 || away.y > 3.6f) return nullptr;
  hurries_ = true;
  // A poke puts off a break that is close, but doesn't shorten a longer wait.
  untilBreak_ = std::max(untilBreak_, 4.f);
  jelly_.Push(5);
  face->Poke();
  Say(Sound::Poke, *face);
  ParticleEffectsManager::Emit(EffectType::Hearts, at, 1);
  return this;
}

void Character::Tick() {
  float breath = 0.012f * static_cast<float>(std::sin(Time::Now() * 2.2));
  Squash(Owner(), 1, jelly_.Step(220, 7) * 0.4f + breath);
}

}  // namespace RollmiraFlat
