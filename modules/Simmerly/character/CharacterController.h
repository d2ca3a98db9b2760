#pragma once
// The guest at the table: opens its mouth for food that is held to it, chews, and shows how it tastes.
#include "engine/particles/ParticleSystem.h"
#include "engine/render/Renderer.h"
#include "modules/Simmerly/character/CharacterFoodEvaluation.h"
#include "modules/Simmerly/food/FoodGameObject.h"
#include "toolkit/registry/SingleBehaviour.h"
#include "toolkit/sound/VezaraVeved.h"

namespace Simmerly {

// How one verdict is shown.
struct CharacterReaction {
  void Fields(engine::FieldVisitor& f);
  FoodValue value = FoodValue::NONE;
  engine::Ref<engine::Sprite> mouth;
  engine::Ref<Toolkit::SAEffect> sound;
  engine::Ref<engine::ParticleSystem> particles;
  int count = 0;  // of particles
  engine::Color tint = engine::Color::White();
  float hop = 0, shake = 0, seconds = 1;
  bool busy = false;  // it can't eat meanwhile
};

class CharacterController : public Toolkit::SingleBehaviour<CharacterController> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  bool Eat(FoodGameObject& food);  // false when it isn't at the mouth, or isn't wanted
  bool Drink(const std::vector<FoodInstance>& drink, engine::Vector2 glass);  // as Eat
  engine::Vector2 MouthCenter() const { return mouth->Owner().Position().XY(); }
  static constexpr float kDrinkingTime = 1.8f;  // seconds

 private:
  enum class CharacterState { IDLE, EATING, GAPEING, REACTING, BUSY } state = CharacterState::IDLE;
  engine::Routine EatCO(FoodValue value, float area);
  engine::Routine DrinkCO(FoodValue value);
  engine::Routine React(FoodValue value);
  void Show(const CharacterReaction& reaction);
  void Calm();
  const CharacterReaction* ReactionTo(FoodValue value) const;
  bool IsAtMouth(engine::Vector2 place) const;
  bool WillIgnoreFood(const FoodGameObject& food) const;
  FoodGameObject* GotFood() const;  // in a hand, at the mouth
  void OpenMouth(const FoodGameObject& food);
  void Move();
  void Look();
  FoodGameObject* FoodToLookAt();
  FoodValue CountBites(FoodValue value);

  engine::Ref<CharacterFoodEvaluation> FoodEvaluation;
  engine::Ref<engine::SpriteRenderer> body, mouth;
  engine::Ref<engine::SceneObject> pupils, lids;
  engine::Ref<engine::Sprite> smile, open, chewing, chewingToo, drinking;
  engine::Ref<engine::ParticleSystem> crumbs;
  engine::Ref<Toolkit::SAEffect> gape, bite, chew, gulp;
  float BurpTimeingCountDelay = 4;
  int BurpCount = 3;
  std::vector<CharacterReaction> reactions;

  CharacterReaction shown_;  // moves and tints it
  engine::Vector2 home_, pupilsHome_;
  engine::Ref<FoodGameObject> glance_;
  float time_ = 0, untilBlink_ = 2, untilGlance_ = 0, closeMouthTimer_ = 0, gapeTime_ = 0;
  double lastEatTime_ = -100;
  int eatInRow_ = 0;
};

}  // namespace Simmerly
