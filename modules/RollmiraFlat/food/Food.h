#pragma once
// A piece of food: a body, with what was poured on it. It lies somewhere or hangs on a
// finger, and is soft.
#include <algorithm>

#include "modules/RollmiraFlat/food/FoodBlueprint.h"
#include "modules/RollmiraFlat/food/FoodBody.h"
#include "modules/RollmiraFlat/food/Outline.h"
#include "modules/RollmiraFlat/food/RollText.h"
#include "modules/RollmiraFlat/game/Jelly.h"
#include "modules/RollmiraFlat/stations/FoodPlace.h"

namespace engine {
class Mesh;
}

namespace RollmiraFlat {

class Food : public Touchable {
 public:
  static constexpr float kSmallest = 0.12f;  // area: smaller pieces can't be held and are thrown away
  static constexpr size_t kMost = 90;        // pieces in the whole restaurant
  static engine::Ref<Food> Make(const engine::Ref<FoodBlueprint>& blueprint, engine::Vector2 at);
  static const std::vector<Food*>& All() { return all_; }
  static engine::Ref<Food> TopAt(engine::Vector2 at);
  static std::vector<engine::Ref<Food>> Below(const engine::SceneObject& parent);  // the lowest first
  static const engine::Ref<Food>& Held() { return lastHeld_; }  // by a finger now; none when none is

  const engine::Ref<FoodBlueprint>& Blueprint() const { return blueprint_; }
  float Area() const { return AreaOf(outline_); }
  engine::Vector2 Size() const;  // of the box around it
  bool Covers(engine::Vector2 at) const;
  bool IsFree() const { return !gone_ && !(place_ && !place_->GivesFood()); }
  int Order() const { return order_; }
  FoodLook Look() const;  // of its skin and what is below it
  std::vector<FoodAffectance> FoodAffectances() const;

  bool IsTooSmall() const { return Area() < kSmallest; }
  // Along a line through the world. None when it passes beside it.
  engine::Ref<Food> CutInTwo(engine::Vector2 from, engine::Vector2 to);
  void Season(const engine::Ref<engine::Sprite>& splat, const engine::Color& color,
              const std::vector<FoodAffectance>& effects, engine::Vector2 at);
  // It goes wherever the food goes, or the piece on which it lies.
  void Attach(engine::SceneObject& object, const std::vector<FoodAffectance>& effects);
  void Detach(engine::SceneObject& object);
  int CountAttached() const { return static_cast<int>(seasonings_.size()); }
  // It was wrapped into this one, which tastes of it.
  void RememberFood(const engine::Ref<FoodBlueprint>& blueprint);
  void RememberFood(const Food& food);
  std::vector<FoodType> RememberedFoodTypes() const;
  // Of the same food, and as warm, brown and salty.
  engine::Ref<Food> Remade(const engine::Ref<FoodBlueprint>& blueprint, engine::Vector2 at) const;
  // By how much it is done; 1 is black. It gets warm sooner.
  void Fry(float amount);
  void Cool(float amount) { warmth_ = std::max(0.f, warmth_ - amount); }
  float Warmth() const { return warmth_; }

  // --- Where it is
  const engine::Ref<FoodPlace>& Place() const { return place_; }
  void SetPlace(FoodPlace& place) { place_ = &place; }
  void LieOn(FoodPlace& place, engine::SceneObject& parent, engine::Vector2 at);  // jumps there
  void RestAt(engine::Vector2 local, float degrees, float scale);                 // where its place wants it
  void Shift(engine::Vector2 way) { target_ += way; }
  void Orbit(float degrees);  // about its parent's middle, as on a plate seen from the side
  engine::Vector2 Target() const { return target_; }
  void Hop(float height = 0.5f);
  void Wobble(float strength) { jelly_.Push(strength); }
  void Slide(engine::Vector2 speed, float spin);  // until it comes to rest
  void ThrowAway(engine::Vector2 speed);          // off the table; it falls out of view
  void Vanish();                                  // shrinks
  void FlyTo(engine::Vector2 mouth);              // and shrinks; nobody can take it any more
  bool isFreshFromBox = false;

  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  void MoveTouch(engine::Vector2 from, engine::Vector2 to) override;
  void EndTouch(engine::Vector2 at) override;
  int TouchOrder() const override { return order_; }
  bool CanTurn() const override { return held_; }
  void Turn(float degrees, float) override { targetAngle_ += degrees; }
  void Tick() override;
  void OnEnable() override { all_.push_back(this); }
  void OnDisable() override { std::erase(all_, this); }

 private:
  struct Seasoning {
    engine::Ref<engine::SceneObject> splat;
    std::vector<FoodAffectance> effects;
  };
  void SetOutline(const Outline& outline);  // in the picture's own place; the piece is moved to its middle
  void Prepare(const engine::Ref<FoodBlueprint>& blueprint, const FoodBody& body);
  void ComeToTop(int lowest);
  void PutUnder(engine::SceneObject* parent);
  engine::Vector2 ToPicture(engine::Vector2 world) const;
  void ShareSeasonings(Food& other);
  void ShareRemembered(Food& other);
  void AddTrash();
  void ShareTrash(Food& other, engine::Vector2 from, engine::Vector2 to);
  void PushNeighbours();
  void Move();
  void Fly();
  void ShowHeight();

  static inline std::vector<Food*> all_;
  static inline engine::Ref<Food> lastHeld_;
  engine::Ref<FoodBlueprint> blueprint_;
  engine::Ref<FoodPlace> place_;  // where it lies, or lay before it was taken
  FoodBody body_;
  engine::Ref<engine::Mesh> shadow_;
  Outline outline_;
  engine::Vector2 middle_, spot_, target_, taken_, grip_;  // the spot is where it would be if it didn't hop
  struct Trash {
    engine::Ref<FoodBlueprint> blueprint;
    engine::Ref<engine::SceneObject> object;
    int cutsBeforeDisappear;
  };
  std::vector<Trash> trash_;
  std::vector<Seasoning> seasonings_;
  std::vector<engine::Ref<FoodBlueprint>> remembered_;
  std::vector<FoodAffectance> rememberedEffects_;
  Jelly jelly_;
  std::optional<engine::Vector2> thrown_;  // its speed
  float spin_ = 0;
  float scale_ = 0.6f, targetScale_ = 1, angle_ = 0, targetAngle_ = 0, friedFactor_ = 0, warmth_ = 0;
  float hop_ = 0, hopTime_ = 1, takenTime_ = 0;  // its height, and how much of the hop is over
  int order_ = 0;
  bool held_ = false, gone_ = false;
};

}  // namespace RollmiraFlat
