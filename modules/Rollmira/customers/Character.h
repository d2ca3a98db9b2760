#pragma once
// A customer: comes, waits, eats, shows how it tastes, and leaves when it's full.
#include "engine/render/Renderer.h"
#include "modules/Rollmira/customers/Taste.h"
#include "modules/Rollmira/game/Touchable.h"

namespace Rollmira {

class Food;
class ServingStation;

enum class Expression : uint8_t { Smile, Flat, Open, Chew, Grin, Yuck };  // in the order of `mouths`

class Character : public Touchable {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  engine::Routine Visit(engine::Ref<ServingStation> serving);
  bool IsWaitingForFood() const { return waiting_; }
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;

 private:
  bool IsBellyFull() const { return itemsInBelly_ >= bellyLimit || plates_ >= plateLimit; }
  engine::Routine WalkTo(float x);
  engine::Routine Eat(engine::Ref<ServingStation> serving);
  engine::Routine EatStack(std::vector<engine::Ref<Food>> stack);
  engine::Routine React(CharacterFoodNormalReaction reaction);
  engine::Routine BreatheFire();
  engine::Routine Move(float seconds, float hop, float shake);
  void Show(Expression expression);
  void ShowPlateReaction(CharacterPlateReaction reaction);
  void Scatter(const engine::Ref<engine::Sprite>& picture, int count, const engine::Color& color,
               float speed);
  engine::Vector2 Mouth() const { return mouth->Owner().Position().XY(); }

  engine::Ref<CharacterTastePreference> taste;
  engine::Ref<engine::SpriteRenderer> body, mouth;
  std::vector<engine::Ref<engine::SceneObject>> eyes, pupils;
  std::vector<engine::Ref<engine::Sprite>> mouths;
  engine::Ref<engine::Sprite> heart, flame, puff, crumb;
  float seat = 0, door = 0, voicePitch = 1;
  int bellyLimit = 30, plateLimit = 2;

  int itemsInBelly_ = 0, plates_ = 0;
  bool waiting_ = false, chewing_ = false;
  float untilBlink_ = 2;
  engine::Color tint_ = engine::Color::White();
};

}  // namespace Rollmira
