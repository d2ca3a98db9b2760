#pragma once
// A customer: comes through the door, greets at the fridge, sits down, waits, eats, shows how it tastes, and
// leaves when it's full.
#include "engine/physics3d/Collider3D.h"
#include "modules/Rollmira/customers/CharacterAnimator.h"
#include "modules/Rollmira/customers/PathManager.h"
#include "modules/Rollmira/sounds/AudioHub.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/touch/STTouch.h"
#include "toolkit/touch/STTouchProxy.h"

namespace Rollmira {

class PresentationPlate;

enum class CharacterID { None, Character_A, Character_B, Character_C };
std::span<const engine::EnumName> EnumNames(CharacterID);
enum class CharacterSate {
  None,
  Entering,
  WaitingAtFridge,
  MovingToServing,
  WaitingForFood,
  Eating,
  Exiting,
  Exited
};

// A voice.
class CharacterAudioPack final : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  SoundEffect greeting, godbye, idleBreakEffect, phonePhotoFX, poke, plateEnter, plateEnterEmpty,
      plateEnterHappy, plateEnterUnsure, pickUpFood, swallow, loveReaction, likeReaction, dislikeReaction,
      hateReaction, spicyReaction, step;
};

class Character final : public Toolkit::MasterBehaviour {
 public:
  using Vector3 = engine::Vector3;
  using Stack = std::vector<engine::Ref<PlatingFood>>;
  void Fields(engine::FieldVisitor& f) override;

  void EnterRestaurant();
  void LeaveRestaurant();
  void PlateEnterOnConveyorBelt(bool isEmpty);
  void PokeAtServingStation();
  bool IsAtServing() const {
    return state_ == CharacterSate::WaitingForFood || state_ == CharacterSate::Eating;
  }
  bool IsLeavingRestaurant() const { return shouldLeave_ || state_ >= CharacterSate::Exiting; }
  bool IsTouched(const Toolkit::STTouch& touch) const;

  CharacterID characterID = CharacterID::None;
  engine::Ref<CharacterAnimator> characterAnimator;

 private:
  using Path = PathManager::Path;
  engine::Routine Visit();
  engine::Routine WaitAtFridge();
  engine::Routine WaitForFood();
  engine::Routine IdleBreak();
  engine::Routine Walk(const Path& path, bool maySkip = false);
  engine::Routine Eat();
  engine::Routine EatStack(Stack stack);
  engine::Routine Carry(engine::SceneObject& food, float seconds);
  engine::Routine Chew(const Stack& stack, float seconds);
  engine::Routine React(CharacterFoodNormalReaction reaction);
  engine::Routine BreatheFire();
  engine::Routine PutPlateAway();
  void ShowPlateReaction(CharacterPlateReaction reaction);
  void Say(const SoundEffect& sound) const;
  void Greet() { Say(audioPack->greeting); }
  void Step() { Say(audioPack->step); }
  void TakeChopsticks();
  void PutChopsticksDown() { chopsticks->SetActive(false); }
  bool IsBelyFull() const;
  engine::Ref<CharacterAudioPack> audioPack;
  engine::Ref<engine::Collider3D> touchCollider;
  engine::Ref<engine::SceneObject> phone, chopsticks;
  engine::Vector2 idleBreakRange{20, 40};
  float walkingSpeed = 2, voicePitch = 1;
  int bellyLimit = 30;

  CharacterSate state_ = CharacterSate::None;
  float untilBreak_ = 20;
  int itemsInBelly_ = 0, idleBreak_ = 0;
  bool shouldLeave_ = false, hurries_ = false;
};

}  // namespace Rollmira
