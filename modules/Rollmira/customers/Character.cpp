#include "modules/Rollmira/customers/Character.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Rollmira/Managers.h"
#include "modules/Rollmira/serving/ChopstickHolder.h"

using namespace engine;
using Normal = Rollmira::CharacterFoodNormalReaction;

namespace Rollmira {

std::span<const EnumName> EnumNames(CharacterID) {
  static constexpr EnumName names[] = {
      {"None", 0}, {"Character_A", 1}, {"Character_B", 2}, {"Character_C", 3}};
  return names;
}

void CharacterAudioPack::Fields(FieldVisitor& f) {
  f("greeting", greeting), f("godbye", godbye), f("idleBreakEffect", idleBreakEffect),
      f("phonePhotoFX", phonePhotoFX);
  f("poke", poke), f("plateEnter", plateEnter), f("plateEnterEmpty", plateEnterEmpty);
  f("plateEnterHappy", plateEnterHappy), f("plateEnterUnsure", plateEnterUnsure), f("pickUpFood", pickUpFood);
  f("swallow", swallow), f("loveReaction", loveReaction), f("likeReaction", likeReaction);
  f("dislikeReaction", dislikeReaction), f("hateReaction", hateReaction), f("spicyReaction", spicyReaction),
      f("step", step);
}

void Character::Fields(FieldVisitor& f) {
  f("characterID", characterID), f("characterAnimator", characterAnimator), f("audioPack", audioPack);
  f("touchCollider", touchCollider), f("phone", phone), f("chopsticks", chopsticks),
      f("idleBreakRange", idleBreakRange);
  f("walkingSpeed", walkingSpeed), f("voicePitch", voicePitch), f("bellyLimit", bellyLimit);
  f.Operation("RightStep", this, &Character::Step), f.Operation("LeftStep", this, &Character::Step);
  f.Operation("Greet", this, &Character::Greet);
}

static bool IsPlayerAt(StationType type) { return TheGame().stationManager->IsAt(type); }
static ServingStation& Serving() {
  return *TheGame().stationManager->GetStation<ServingStation>(StationType::Serving);
}

void Character::Say(const SoundEffect& sound) const {
  const SceneObject& camera = TheGame().cameraManager->mainCamera->Owner();
  float volume = (*Curves().characterAudio)["audioVolumeFromDistance"].x(
      Distance(camera.Position(), Owner().Position()));
  if (volume > 0.01f) Toolkit::AudioManager::PlayEffect(sound, Owner().Position(), volume, voicePitch);
}

// --- A visit

void Character::EnterRestaurant() {
  Owner().SetActive(true);
  StopAllRoutines();
  shouldLeave_ = false;
  itemsInBelly_ = 0;
  StartRoutine(Visit());
}

void Character::LeaveRestaurant() {
  if (IsAtServing()) shouldLeave_ = hurries_ = true;
}

Routine Character::Visit() {
  const PathManager& paths = *TheGame().pathManager;
  CharacterManager& manager = *TheGame().characterManager;
  state_ = CharacterSate::Entering;
  characterAnimator->Show(Expression::Smile);
  manager.backgroundDoor->OpenCloseDoor(true, true);
  co_await Walk(paths.enterPath);
  manager.backgroundDoor->OpenCloseDoor(false, true);
  co_await WaitAtFridge();
  state_ = CharacterSate::MovingToServing;
  co_await Walk(paths.walkingToServingPath, true);
  Owner().SetPosition(paths.servingPosition);
  characterAnimator->Turn(Quaternion::AngleAxis(180, {0, 1, 0}));
  untilBreak_ = Random::Range(idleBreakRange.x, idleBreakRange.y);
  while (!shouldLeave_ && !IsBelyFull()) {
    state_ = CharacterSate::WaitingForFood;
    co_await WaitForFood();
    if (!shouldLeave_) co_await Eat();
  }
  state_ = CharacterSate::Exiting;
  Say(audioPack->godbye);
  characterAnimator->Show(Expression::Grin);
  characterAnimator->Rest("Idle");
  manager.ActivateNewCharacter();
  Serving().plateStack->ClearStack();
  co_await Walk(paths.exitPath);
  manager.backgroundDoor->OpenCloseDoor(true, true);
  co_await Walk(paths.exitedPath);
  manager.backgroundDoor->OpenCloseDoor(false, true);
  state_ = CharacterSate::None;
  Owner().SetActive(false);
}

// It stays as long as the child looks for food.
Routine Character::WaitAtFridge() {
  state_ = CharacterSate::WaitingAtFridge;
  characterAnimator->Turn(Quaternion::AngleAxis(180, {0, 1, 0}));
  characterAnimator->Show(Expression::Grin);
  characterAnimator->Play("Wave");
  for (float time = 0; time < 1.6f && !IsPlayerAt(StationType::Serving); time += Time::DeltaTime())
    co_await NextFrame();
  characterAnimator->Show(Expression::Smile);
  for (float waited = 0; waited < 1 && !IsPlayerAt(StationType::Serving); waited += Time::DeltaTime()) {
    if (IsPlayerAt(StationType::Fridge)) waited = 0;
    co_await NextFrame();
  }
}

static Vector3 PointOn(const PathManager::Path& path, float way, Vector3& ahead) {
  for (size_t i = 1; i < path.size(); ++i) {
    Vector3 part = path[i] - path[i - 1];
    float length = part.Length();
    ahead = part.Normalized();
    if (way <= length) return path[i - 1] + ahead * way;
    way -= length;
  }
  return path.back();
}

static float LengthOf(const PathManager::Path& path) {
  float length = 0;
  for (size_t i = 1; i < path.size(); ++i) length += Distance(path[i - 1], path[i]);
  return length;
}

// Who is expected takes the last part of the way only.
Routine Character::Walk(const Path& path, bool maySkip) {
  constexpr float kSkip = 0.7f;
  float length = LengthOf(path), way = 0;
  characterAnimator->Rest("Walk");
  while (way < length) {
    if (maySkip && IsPlayerAt(StationType::Serving)) way = std::max(way, kSkip * length);
    way += walkingSpeed * Time::DeltaTime();
    Vector3 ahead;
    Owner().SetPosition(PointOn(path, way, ahead));
    characterAnimator->Turn(Quaternion::LookRotation(ahead));
    co_await NextFrame();
  }
  characterAnimator->Rest("Idle");
}

bool Character::IsBelyFull() const {
  return itemsInBelly_ >= bellyLimit || Serving().plateStack->IsStackFull();
}

Routine Character::WaitForFood() {
  characterAnimator->Show(Expression::Smile);
  while (!TheGame().GetBelow<Meal>()->ServingHasPresentationPlate() && !shouldLeave_) {
    untilBreak_ -= Time::DeltaTime();
    if (untilBreak_ < 0) co_await IdleBreak();
    co_await NextFrame();
  }
}

// Nothing happens: it dozes off, or takes a picture of the nice restaurant.
Routine Character::IdleBreak() {
  untilBreak_ = Random::Range(idleBreakRange.x, idleBreakRange.y);
  bool dozes = idleBreak_ == 0;
  idleBreak_ = (idleBreak_ + 1) % 2;
  characterAnimator->SetAsleep(dozes);
  phone->SetActive(!dozes);
  float untilSound = 0;
  for (float time = 0;
       time < 4 && !TheGame().GetBelow<Meal>()->ServingHasPresentationPlate() && !shouldLeave_;
       time += Time::DeltaTime()) {
    untilSound -= Time::DeltaTime();
    if (untilSound < 0) {
      untilSound = 1.5f;
      Say(dozes ? audioPack->idleBreakEffect : audioPack->phonePhotoFX);
      if (!dozes) ParticleEffectsManager::Play(EffectType::PhoneFlash, phone->Position());
    }
    co_await NextFrame();
  }
  characterAnimator->SetAsleep(false);
  phone->SetActive(false);
  characterAnimator->Poke();
}

void Character::PlateEnterOnConveyorBelt(bool isEmpty) {
  if (state_ != CharacterSate::WaitingForFood) return;
  untilBreak_ = std::max(untilBreak_, 10.f);
  characterAnimator->Poke();
  characterAnimator->Show(isEmpty ? Expression::Flat : Expression::Oh);
  Say(isEmpty ? audioPack->plateEnterEmpty : audioPack->plateEnter);
  CallAfter(1.2f, [this] { characterAnimator->Show(Expression::Smile); });
}

// --- A meal

static FoodInstance::List InstancesOf(const std::vector<Ref<PlatingFood>>& foods) {
  FoodInstance::List all;
  for (const Ref<PlatingFood>& food : foods) all.push_back(food->foodInstance);
  return all;
}

void Character::ShowPlateReaction(CharacterPlateReaction reaction) {
  using Plate = CharacterPlateReaction;
  bool isUnsure = reaction == Plate::Unsure;
  characterAnimator->Show(reaction == Plate::Happy ? Expression::Drool
                          : isUnsure               ? Expression::Confused
                                                   : Expression::Smile);
  characterAnimator->Poke();
  Say(isUnsure ? audioPack->plateEnterUnsure : audioPack->plateEnterHappy);
}

Routine Character::Eat() {
  Meal& meal = *TheGame().GetBelow<Meal>();
  state_ = CharacterSate::Eating;
  hurries_ = false;
  TakeChopsticks();
  ShowPlateReaction(
      characterAnimator->tastePreference->GetPlateReaction(InstancesOf(meal.GetVisibleFoods())));
  co_await Seconds(0.8f);
  while (meal.GetFoodCount() > 0 && !shouldLeave_) co_await EatStack(meal.GetPlatingFoodStack());
  PutChopsticksDown();
  co_await PutPlateAway();
}

// From the holder, which rattles.
void Character::TakeChopsticks() {
  if (chopsticks->IsActive()) return;
  chopsticks->SetParent(&characterAnimator->Hand(), KeepPose::kLocal);
  chopsticks->SetActive(true);
  TheGame().GetBelow<ChopstickHolder>()->Rattle();
}

// With the chopsticks, in an arc.
Routine Character::Carry(SceneObject& food, float seconds) {
  Vector3 start = food.Position(), size = food.LocalScale();
  Ref<SceneObject> alive(&food);
  const SceneObject& hand = characterAnimator->Hand();
  for (float time = 0; time < seconds && !alive->Destroyed(); time += Time::DeltaTime()) {
    float share = SmoothStep(0, 1, time / seconds), last = Clamp01(share * 4 - 3);
    food.SetPosition(Lerp(start, characterAnimator->Mouth().Position(), share) +
                     Vector3(0, 0.25f * std::sin(share * kPi), 0));
    food.SetLocalScale(size * (1 - 0.6f * last));
    chopsticks->SetRotation(Quaternion::LookRotation(food.Position() - hand.Position()));
    co_await NextFrame();
  }
}

Routine Character::EatStack(Stack stack) {
  CharacterFoodReactions reactions = characterAnimator->tastePreference->GetReactions(InstancesOf(stack));
  itemsInBelly_ += static_cast<int>(stack.size());
  hurries_ = shouldLeave_;
  if (stack.empty()) co_return;
  Say(audioPack->pickUpFood);
  characterAnimator->Play("Bite");
  PlatingTool::JumpUp(stack);
  co_await Seconds(0.3f);
  characterAnimator->Show(Expression::Open);
  co_await Carry(stack.front()->Owner(), 0.7f);
  co_await Chew(stack, reactions.chewingTime);
  characterAnimator->Show(Expression::Smile);
  if (hurries_) co_return;
  if (reactions.isSpicy) co_await BreatheFire();
  co_await React(reactions.normalReaction);
  characterAnimator->Show(Expression::Smile);
}

Routine Character::Chew(const Stack& stack, float seconds) {
  std::vector<Color> crumbs;
  for (const Ref<PlatingFood>& food : stack) crumbs.push_back(food->foodInstance->GetParticleColor());
  for (size_t i = stack.size(); i-- > 0;) TheGame().foodManager->DestroyFoodInstance(stack[i]->foodInstance);
  characterAnimator->SetChewing(true);
  float untilBite = 0;
  for (float time = 0; time < seconds && !hurries_; time += Time::DeltaTime()) {
    untilBite -= Time::DeltaTime();
    if (untilBite < 0) {
      untilBite = 0.3f;
      const Color& color = crumbs[static_cast<size_t>(Random::Range(0, static_cast<int>(crumbs.size())))];
      ParticleEffectsManager::Emit(EffectType::CharacterEatingFood, characterAnimator->Mouth().Position(), 3,
                                   color);
      Say(audioPack->swallow);
    }
    co_await NextFrame();
  }
  characterAnimator->SetChewing(false);
}

Routine Character::PutPlateAway() {
  Meal& meal = *TheGame().GetBelow<Meal>();
  Ref<PresentationPlate> plate = meal.GetPresentationPlate();
  if (!plate) co_return;
  const ServingSounds& sounds = TheGame().restaurantAudioHub->serving;
  bool isWooden = plate->plateType == PlateType::Wood;
  Toolkit::AudioManager::PlayEffect(isWooden ? sounds.plateGrabWood : sounds.plateGrabPorcelain,
                                    Owner().Position());
  characterAnimator->Play("Reach");
  Vector3 start = plate->Owner().Position(),
          end = Serving().plateStack->Owner().Position() + Vector3(0, 0.9f, 0);
  for (float time = 0; time < 0.5f; time += Time::DeltaTime()) {
    float share = SmoothStep(0, 1, time / 0.5f);
    plate->Owner().SetPosition(Lerp(start, end, share) + Vector3(0, 0.4f * std::sin(share * kPi), 0));
    co_await NextFrame();
  }
  meal.ClearMeal();
  Serving().plateStack->AddPlateToStack(plate);
}

// --- How it tastes

Routine Character::React(Normal reaction) {
  switch (reaction) {
    case Normal::Love:
      characterAnimator->Show(Expression::Grin);
      characterAnimator->SetTint(Color(1, 0.86f, 0.9f));
      Say(audioPack->loveReaction);
      characterAnimator->Play("Cheer");
      co_await Seconds(1.9f);
      break;
    case Normal::Like:
      characterAnimator->Show(Expression::Grin);
      Say(audioPack->likeReaction);
      characterAnimator->Play("Laugh");
      co_await Seconds(1);
      break;
    case Normal::Dislike:
      characterAnimator->Show(Expression::Yuck);
      Say(audioPack->dislikeReaction);
      characterAnimator->Play("Sad");
      co_await Seconds(1.1f);
      break;
    case Normal::Hate:
      characterAnimator->Show(Expression::Hate);
      characterAnimator->SetTint(Color(0.72f, 1, 0.55f));
      Say(audioPack->hateReaction);
      for (const Ref<SceneObject>& ear : characterAnimator->Ears())
        ParticleEffectsManager::Play(EffectType::CharacterSweat, ear->Position());
      characterAnimator->Play("Startle");
      co_await Seconds(1.9f);
      break;
    case Normal::None:
      break;
  }
  characterAnimator->SetTint(Color::White());
}

// Smoke comes out of its ears.
Routine Character::BreatheFire() {
  characterAnimator->SetTint(Color(1, 0.45f, 0.38f));
  characterAnimator->Show(Expression::Hot);
  Say(audioPack->spicyReaction);
  for (const Ref<SceneObject>& ear : characterAnimator->Ears())
    ParticleEffectsManager::Play(EffectType::CharacterEarSmoke, ear->Position());
  characterAnimator->Play("Startle");
  co_await Seconds(2);
  characterAnimator->SetTint(Color::White());
}

// --- A finger

bool Character::IsTouched(const Toolkit::STTouch& touch) const {
  RaycastHit3D hit;
  return Owner().IsActive() && touchCollider->Raycast(touch.ToRay(), 100, hit);
}

// While it chews, it hurries on.
void Character::PokeAtServingStation() {
  hurries_ = true;
  untilBreak_ = std::max(untilBreak_, 4.f);
  characterAnimator->Poke();
  Say(audioPack->poke);
}

}  // namespace Rollmira
