#pragma once
// A piece of food: a part of its kind's picture, with what was poured on it. It lies on a station or hangs on
// a finger.
#include <algorithm>

#include "modules/Rollmira/food/FoodBlueprint.h"
#include "modules/Rollmira/food/Outline.h"
#include "modules/Rollmira/stations/Station.h"

namespace engine {
class Mesh;
}

namespace Rollmira {

class Food : public Touchable {
 public:
  static constexpr float kSmallest = 0.12f;  // area: smaller pieces can't be held
  static engine::Ref<Food> Make(const engine::Ref<FoodBlueprint>& blueprint, engine::Vector2 at);

  const engine::Ref<FoodBlueprint>& Blueprint() const { return blueprint_; }
  float Area() const { return AreaOf(outline_); }
  bool Covers(engine::Vector2 at) const;
  static engine::Ref<Food> TopAt(engine::Vector2 at);
  bool IsFree() const { return !gone_ && !(station_ && !station_->GivesFood()); }  // nobody is eating it
  int Order() const { return order_; }
  std::vector<FoodAffectance> FoodAffectances() const;

  // Along a line through the world. None when a piece would be too small: then nothing happens.
  engine::Ref<Food> CutInTwo(engine::Vector2 from, engine::Vector2 to);
  void Season(const engine::Ref<engine::Sprite>& splat, const engine::Color& color,
              const std::vector<FoodAffectance>& effects, engine::Vector2 at);
  // It goes wherever the food goes, or the piece on which it lies.
  void Attach(engine::SceneObject& object, const std::vector<FoodAffectance>& effects);
  void Detach(engine::SceneObject& object);
  void LieOn(Station& station, engine::SceneObject& parent, engine::Vector2 at);  // slides there
  // It was wrapped into this one, which tastes of it.
  void RememberFood(const engine::Ref<FoodBlueprint>& blueprint);
  void RememberFood(const Food& food);
  std::vector<FoodType> RememberedFoodTypes() const;
  // As much of the same food in another shape.
  engine::Ref<Food> Reshaped(const engine::Ref<engine::Sprite>& shape, engine::Vector2 at) const;
  // By how much it is done; 1 is black. It gets warm sooner.
  void Fry(float amount);
  void Cool(float amount) { warmth_ = std::max(0.f, warmth_ - amount); }
  float Warmth() const { return warmth_; }
  void Jump() { scale_ = 1.25f; }
  void ComeFrom(Station& station) { station_ = &station; }
  void Vanish();                      // shrinks
  void FlyTo(engine::Vector2 mouth);  // and shrinks; nobody can take it any more

  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  void MoveTouch(engine::Vector2 from, engine::Vector2 to) override;
  void EndTouch(engine::Vector2 at) override;
  int TouchOrder() const override { return order_; }
  void Tick() override;

 private:
  struct Seasoning {
    engine::Ref<engine::SceneObject> splat;
    std::vector<FoodAffectance> effects;
  };
  void SetOutline(const Outline& outline);  // in the picture's own place; the piece is moved to its middle
  void Prepare(const engine::Ref<FoodBlueprint>& blueprint);
  void MakeLayer(const std::string& name, const engine::Color& color);
  void ComeToTop();
  void ShowEnd();
  void ShowColor();
  engine::Vector2 ToPicture(engine::Vector2 world) const;
  void ShareSeasonings(Food& other);
  void ShareRemembered(Food& other);

  engine::Ref<FoodBlueprint> blueprint_;
  engine::Ref<Station> station_;  // on which it lies, or lay before it was taken
  engine::Ref<engine::Mesh> mesh_;
  Outline outline_;
  engine::Vector2 middle_, target_, taken_, grip_;
  std::vector<Seasoning> seasonings_;
  std::vector<engine::Ref<FoodBlueprint>> remembered_;
  std::vector<FoodAffectance> rememberedEffects_;
  engine::Ref<engine::SceneObject> end_;
  float scale_ = 0.6f, targetScale_ = 1, friedFactor_ = 0, warmth_ = 0;
  int order_ = 0;
  bool held_ = false, gone_ = false;
};

}  // namespace Rollmira
