#pragma once
// The guest at the table: opens its mouth for food that is held to it, chews, and shows how it tastes. Its
// moves are clips, and what comes out of its mouth is called by them.
#include "engine/animation/Animation.h"
#include "modules/Simmerly/Toy.h"
#include "modules/Simmerly/effects/ParticleHub.h"
#include "modules/Simmerly/food/FoodGameObject.h"
#include "modules/Simmerly/guests/CharacterEyesController.h"
#include "modules/Simmerly/guests/CharacterFoodEvaluation.h"
#include "modules/Simmerly/sounds/AudioHubs.h"

namespace Simmerly {

// How one verdict is shown.
struct CharacterReaction {
  void Fields(engine::FieldVisitor& f);
  FoodValue value = FoodValue::NONE;
  std::string clip;
  Effect sound;
  bool busy = false;     // it can't eat meanwhile
  int eyesOff = 0;       // it looks at nothing else: 1 from the start, 2 from the sound on
  bool isWhole = false;  // its clip is seen to the end
  float endsEarly = 0;   // seconds before that
};

// What all guests say, each in its own pitch.
class CharacterVoice : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  std::vector<CharacterReaction> Reactions;
  Effect Bite, ChewSmall, ChewMedium, ChewBig, ChewCrunshy, Drinking, Gaping, DrinkGaping, Ignore, Idle,
      IdleLooking, Greeting, HappyReaction1, HappyReaction2, DislikeReaction, HotFood, ReatToOverSpice;
};

class CharacterController : public Toolkit::SingleBehaviour<CharacterController> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

  void Eat(FoodGameObject& food);  // unless its mouth is shut, or it doesn't want it
  bool AnticipateEating(const FoodGameObject& food) const {
    return state == CharacterState::GAPEING && gapeingState == CharacterGapeingState::NORMAL &&
           !WillIngoreFood(food);
  }
  bool IsIdle() const { return state == CharacterState::IDLE; }
  engine::Vector2 MouthCenter() const { return face->Mouth(); }

  // --- Through a straw
  bool Drink();  // while the straw is at the mouth: does it drink?
  bool CanDrink() const {
    return (state == CharacterState::EATING || state == CharacterState::GAPEING) &&
           gapeingState == CharacterGapeingState::DRINK;
  }
  void QuitDrinking();

  // --- What goes on in the kitchen
  void ReactToSpawnFood(const engine::Ref<FoodGameObject>& food);
  void ReactToSpawnFoodDelayed(const engine::Ref<FoodGameObject>& food) { StartRoutine(ReactLater(food)); }
  void ReactToSpawnLiquid(const engine::Ref<engine::SceneObject>& glass) {
    StartRoutine(ReactToLiquid(glass));
  }
  // Of a food, or of a drink, which it then looks at.
  void ReactToOverSpice(const FoodInstance* food, const engine::Ref<engine::SceneObject>& drink = nullptr);

  static inline PerVisit<bool> DoGreetingAnimation{false};  // when the next guest comes

 private:
  enum class CharacterState { IDLE, EATING, GAPEING, REACTING, BUSY } state = CharacterState::IDLE;
  enum class CharacterGapeingState { NORMAL, IGNORE, DRINK } gapeingState = CharacterGapeingState::NORMAL;

  bool WillIngoreFood(const FoodGameObject& food) const;
  void OpenMouth(bool willIgnore, bool drink);
  void CloseMouth();
  void Gape(bool isServed);
  void GlanceAround();
  void FaceCamera();

  void StartEating(FoodGameObject& food, bool skipDelay);
  engine::Routine EatCO(engine::Ref<FoodInstance> food, float delay, bool forceFeeding);
  engine::Routine DrinkCO();
  engine::Routine ReactRoFoodCO(FoodValue value, float delay, bool force);
  engine::Routine ReactLater(engine::Ref<FoodGameObject> food);
  engine::Routine ReactToLiquid(engine::Ref<engine::SceneObject> glass);
  engine::Routine React(std::string clip, Effect sound, CharacterState during);
  engine::Routine Greet();
  void ReactTo(FoodValue value);
  FoodValue CountBites(FoodValue value);
  FoodValue EveluateDrink() const;

  void Now(const std::string& clip);
  void Then(const std::string& clip) { animation->CrossFadeQueued(clip, 0.12f); }
  float Length(const std::string& clip) const;
  void Say(const Effect& sound);  // in place of what it said before
  void Fire(ParticleHub::ParticleEffect ParticleHub::*effect, int count, const engine::Color& color);

  void Particle_CharacterChew(int count);
  void Particle_CharacterSneeze();
  void Particle_CharacterSpit();
  void Particle_CharacterSpit2();
  void Particle_CharacterHotFood();
  void Particle_CharacterThirsty();
  void Particle_CharacterHotSpicy();
  void Particle_CharacterSour();
  void Particle_CharacterSweat();
  void Particle_CharacterBurp();
  void Particle_CharacterLove();
  void Particle_CharacterDizzy();

  engine::Ref<CharacterFoodEvaluation> FoodEvaluation;
  engine::Ref<CharacterVoice> voice;
  engine::Ref<CharacterFace> face;
  engine::Ref<engine::Animation> animation;
  engine::Ref<CharacterEyesController> cec;
  float voicePitch = 1, BigChewingArea = 2.6f, MediumChewingArea = 1.2f;
  float BurpTimeingCountDelay = 1.5f;  // seconds: bites closer together count as in a row
  int BurpCount = 2;

  engine::Ref<FoodGameObject> gapeFgo_, lastLookAtFood_;
  engine::Color currentEatingColor_ = engine::Color::White();
  const FoodInstance* lastCombineOverSpiceObject_ = nullptr;
  bool lastWasDrink_ = false;
  float closeMouthTimer_ = 0, lookAtFoodRandomlyTimer_ = 8, lastEatArea_ = 0;
  double lastEatTime_ = -100, lastGapeing_ = -100;
  int eatInRow_ = 0, lastPlayId_ = 0;
};

}  // namespace Simmerly
